using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The bonus for finishing a location soon after arriving there, while an event offers it.</summary>
internal sealed class IslandBonus(Player player) : Feature<IslandBonus.State>(player, data => data.IslandBonus)
{
    /// <summary>The client's countdown begins when its popup opens, some time after the arrival.</summary>
    private const int IslandTolerance = 900;

    public static AccountPart Part { get; } = new AccountPart<IslandBonus>(player => player.IslandBonus)
    {
        Requests =
        {
            { "reqIslandEventComplete", (IslandBonus bonus, bool isWon, int id) => bonus.Complete(isWon, id) },
        },
    };

    public void Win()
    {
        if (Game.ActiveEvent(GameEventType.Island) is { } running && Player.Village.ArrivedAt >= running.start_time
            && Settings.islands.Find(row => row.event_key == running.event_key && !Player.Events.IsMarked(row.complete_slot, row.complete_mask)) is { } island
            && Now <= Player.Village.ArrivedAt + island.timer + IslandTolerance)
        {
            Data.Wins.Add(island.id);
        }
    }

    /// <summary>
    /// Paid once. A client that claims again has lost the first answer: it is shown the same goods, because only they close
    /// its popup.
    /// </summary>
    private void Complete(bool isWon, int id)
    {
        if (Settings.islands.Find(row => row.id == id) is not { } island)
        {
            return;
        }

        var isDue = Data.Wins.Remove(id);
        if (isWon)
        {
            Player.Rewards.Draw(isDue ? Player.Rewards.Collect(SettingRewardType.reward_type_event_island, island.ureward) : Player.Rewards.Describe(SettingRewardType.reward_type_event_island, island.ureward));
        }

        Player.Events.Spend(island.event_key);
        Player.Events.Mark(island.complete_slot, island.complete_mask, isDone: true);
    }

    public sealed class State
    {
        /// <summary>Island bonuses won and not yet claimed.</summary>
        public HashSet<int> Wins { get; set; } = [];
    }
}
