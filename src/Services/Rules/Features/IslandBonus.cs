using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The bonus for finishing a location soon after arriving there, while an event offers it.</summary>
internal sealed class IslandBonus(Player player) : Feature<IslandBonus.State>(player, data => data.IslandBonus)
{
    /// <summary>The client's countdown begins when its popup opens, some time after the arrival, or after the event's start for who was there before.</summary>
    private const int IslandTolerance = 900;

    public static AccountPart Part { get; } = new AccountPart<IslandBonus>(player => player.IslandBonus)
    {
        Requests =
        {
            { "reqIslandEventComplete", (IslandBonus bonus, bool isWon, int id) => bonus.Complete(isWon, id) },
        },
    };

    /// <summary>The latest win counts: of an earlier one that was not claimed the player may never have heard, and it promised less.</summary>
    public void Win()
    {
        if (Game.ActiveEvent(GameEventType.Island) is { } running
            && Settings.islands.Find(row => row.event_key == running.event_key && !Player.Events.IsMarked(row.complete_slot, row.complete_mask)) is { } island
            && Now <= Math.Max(Player.Village.ArrivedAt, running.start_time) + island.timer + IslandTolerance)
        {
            Data.Wins[island.id] = new(running.id, IsPaid: false, ShownLevel);
        }
    }

    private void Complete(bool isWon, int id)
    {
        if (Settings.islands.Find(row => row.id == id) is not { } island)
        {
            return;
        }

        if (isWon)
        {
            Collect(island);
        }
        else
        {
            // The client's time was up, and that is what the player saw.
            Data.Wins.Remove(id);
            Settle(island, Player.Events.Offered(island.event_key));
        }
    }

    /// <summary>
    /// Paid once. A client that claims again has lost the first answer: it is shown the same goods, because only they close
    /// its popup. Who has not won sees that there is nothing.
    /// </summary>
    private void Collect(GameIsland island)
    {
        const SettingRewardType type = SettingRewardType.reward_type_event_island;
        if (Data.Wins.GetValueOrDefault(island.id) is not { } win)
        {
            Player.Rewards.Refuse(type);
            return;
        }

        // The player has travelled on, and was promised what the coins were worth before.
        var level = win.ShownLevel > 0 ? win.ShownLevel - 1 : Player.Level;
        var promise = island.ureward with { coins = (ulong)Player.Rewards.Scale(island.ureward.coins, level) };
        if (win.IsPaid)
        {
            Player.Rewards.Draw(Player.Rewards.Describe(type, promise));
        }
        else
        {
            Data.Wins[island.id] = win with { IsPaid = true };
            Player.Rewards.Draw(Player.Rewards.Collect(type, promise, hasRawCoins: true));
            Settle(island, win.Event);
        }
    }

    /// <summary>Only the event in which it began is over for the player: by now the next may offer the same island.</summary>
    private void Settle(GameIsland island, int eventId)
    {
        Player.Events.Spend(eventId);
        if (Player.Events.Offered(island.event_key) == eventId)
        {
            Player.Events.Mark(island.complete_slot, island.complete_mask, isDone: true);
        }
    }

    public sealed class State
    {
        /// <summary>The last win at each island.</summary>
        public Dictionary<int, BonusWin> Wins { get; set; } = [];
    }

    /// <param name="Event">The event that offered the bonus.</param>
    /// <param name="ShownLevel">The player's when he won; older wins have none.</param>
    public sealed record BonusWin(int Event, bool IsPaid, int ShownLevel = 0);
}
