using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The race for symbols against the other islanders.</summary>
internal sealed class Tournament(Player player) : Feature<Tournament.State>(player, data => data.Tournament)
{
    public static AccountPart Part { get; } = new AccountPart<Tournament>(player => player.Tournament)
    {
        Properties =
        {
            ["t_symbols"] = tournament => tournament.Data.Symbols,
            ["t_type"] = tournament => tournament.Data.Type,
            ["t_id"] = tournament => tournament.Data.Id,
            ["tc_type"] = tournament => tournament.Data.CurrentType,
            ["tc_id"] = tournament => tournament.Data.CurrentId,
        },
        Requests =
        {
            { "reqTournamentBoard", tournament => tournament.ShowBoard() },
            { "reqOldTournamentPlaceByID", tournament => tournament.Call("onReqOldTournamentPlaceByID", tournament.Data.Place) },
            { "reqUseTournamentReward", (Tournament tournament, ulong _, int _) => tournament.Claim() },
        },
    };

    /// <summary>A result not yet claimed keeps the player out of the next tournament.</summary>
    public bool IsInTournament => Data.CurrentId != 0 && Data.Id == Data.CurrentId && Player.Tutorial.IsBaseDone;

    public GameTournament? Row => IsInTournament ? RowOf(Data.Type) : null;

    /// <summary>By type: the event itself may have left the settings while the player was away.</summary>
    private GameTournament? RowOf(int type) => Settings.tournaments.Find(row => row.type == type);

    public override void KeepTime()
    {
        var running = Game.ActiveEvent(GameEventType.Tournament) is { } found && !Player.Events.IsSpent(found) ? found : null;
        if ((running?.id ?? 0) != Data.CurrentId)
        {
            if (Data.CurrentId != 0)
            {
                End();
            }

            if (running is not null && Settings.tournaments.Find(row => row.event_key == running.event_key) is { } row)
            {
                Data.CurrentId = running.id;
                Data.CurrentType = row.type;
                Join();
                PushAll();
                Call("setTournamentStarted");
            }
        }

        KeepResultFindable();
    }

    private void End()
    {
        var ended = Data.CurrentId;
        Data.CurrentId = 0;
        Data.CurrentType = 0;
        Player.Events.Spend(ended);
        var hasPlayed = Data.Id == ended;
        var hasResult = hasPlayed && Data.Symbols >= (RowOf(Data.Type)?.start_trigger_amount ?? int.MaxValue);
        if (hasResult)
        {
            Data.Place = PlaceIn(Places(ended, 1));

            // Next time the others are as good as he was, and a little better if he was good.
            Data.Pace = Math.Max(StartValues.TournamentPace / 4, (Data.Pace + Data.Symbols) / 2);
        }
        else if (hasPlayed)
        {
            Data.Id = 0;
            Data.Type = 0;
        }

        PushAll();
        Call("setTournamentFinished");
        if (hasResult)
        {
            Call("setTournamentResult", Data.Place);
        }
    }

    /// <summary>
    /// The client finds a result's prize by the tournament's event. When the settings no longer hold that one, the last of
    /// the same kind stands for it.
    /// </summary>
    private void KeepResultFindable()
    {
        var id = Data.Id;
        if (id == 0 || id == Data.CurrentId || Settings.events.Exists(entry => entry.id == id))
        {
            return;
        }

        var key = RowOf(Data.Type)?.event_key;
        if (Settings.events.FindLast(entry => entry.event_key == key && entry.end_time <= Now) is { } last)
        {
            Data.Id = last.id;
            Push("t_id");
        }
    }

    private void Join()
    {
        if (Data.Id == 0)
        {
            Data.Id = Data.CurrentId;
            Data.Type = Data.CurrentType;
            Data.Symbols = 0;
            Data.Boxes = 0;
            Data.Place = 0;
        }
    }

    private void PushAll()
    {
        foreach (var name in new[] { "t_symbols", "t_type", "t_id", "tc_type", "tc_id" })
        {
            Push(name);
        }
    }

    public void AddSymbols(long amount, EFrom from)
    {
        if (Row is not { } row || amount <= 0)
        {
            return;
        }

        Call("setTournamentSymbols", Data.Symbols, amount, (int)from);
        Data.Symbols += (uint)amount;
        Push("t_symbols");

        // A box flies out only after symbols have flown in, and those of strikes do not fly.
        while (from == EFrom.spin && TakeBox(row) is { } box)
        {
            Player.Rewards.Give(SettingRewardType.Tournament_progress, box);
        }
    }

    private UReward? TakeBox(GameTournament row) =>
        Data.Boxes < row.main_progress_reward.Count && Data.Symbols >= row.main_progress_reward[Data.Boxes].amount
            ? row.main_progress_reward[Data.Boxes++].ureward
            : null;

    private List<(ulong Id, uint Symbols)> Places(int eventId, double passed) =>
        [.. Bots.Regular.Select(id => (id, Bots.Symbols(id, eventId, passed, Data.Pace)))
            .Append((Player.DbId, Data.Symbols))
            .OrderByDescending(entry => entry.Item2)];

    private int PlaceIn(List<(ulong Id, uint Symbols)> places) => places.FindIndex(entry => entry.Id == Player.DbId) + 1;

    private void ShowBoard()
    {
        var id = Data.Id;
        var entry = Settings.events.Find(row => row.id == id);
        var passed = entry is null ? 1 : Math.Clamp((Now - entry.start_time) / (double)(entry.end_time - entry.start_time), 0, 1);
        var places = Places(id, passed);
        Call(
            "onReqTournamentBoard",
            places.Take(Leaders.BoardLength).Select(place => Leaders.ToPlace(Player.Look(place.Id)!, "symbols", place.Symbols)),
            PlaceIn(places));
    }

    /// <summary>The place is the one kept here; what the client sends is not read.</summary>
    private void Claim()
    {
        if (Data.Id == 0 || Data.Id == Data.CurrentId)
        {
            return;
        }

        if (RowOf(Data.Type) is { } row)
        {
            var places = row.reward_id_by_place;
            Player.Rewards.Draw(CollectPrize((places.Find(prize => prize.place == Data.Place) ?? places[^1]).ureward, row));
        }

        Data.Id = 0;
        Data.Type = 0;
        Data.Symbols = 0;
        if (Data.CurrentId != 0)
        {
            Join();
        }

        PushAll();
    }

    /// <summary>Coins and spins fly from the popup, so they are one reward, and the capsule that opens after it is another.</summary>
    private List<Reward> CollectPrize(UReward prize, GameTournament row)
    {
        const SettingRewardType type = SettingRewardType.tournament_place;
        List<Reward> rewards = [Player.Rewards.Collect(type, prize with { chest_amount = 0 })];

        // Boxes that the last strikes reached.
        while (TakeBox(row) is { } box)
        {
            foreach (var element in Player.Rewards.Collect(type, box).Elements)
            {
                rewards[0].Elements.Add(element);
            }
        }

        if (prize.chest_amount > 0)
        {
            rewards.Add(Player.Rewards.Collect(type, new UReward { chest_id = prize.chest_id, chest_amount = prize.chest_amount }));
        }

        rewards.RemoveAll(reward => reward.Elements.Count == 0);
        return rewards;
    }

    public sealed class State
    {
        public int Id { get; set; }
        public int Type { get; set; }
        public int CurrentId { get; set; }
        public int CurrentType { get; set; }
        public uint Symbols { get; set; }
        public int Boxes { get; set; }
        public int Place { get; set; }

        /// <summary>What the other islanders take as their measure in this tournament.</summary>
        public uint Pace { get; set; } = StartValues.TournamentPace;
    }
}
