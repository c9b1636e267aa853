using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The race for symbols against the other islanders. Prizes of earlier races wait beside the one that runs.</summary>
internal sealed class Tournament(Player player) : Feature<Tournament.State>(player, data => data.Tournament)
{
    private bool _isTellingResult;

    public static AccountPart Part { get; } = new AccountPart<Tournament>(player => player.Tournament)
    {
        Properties =
        {
            ["t_symbols"] = tournament => tournament._isTellingResult || tournament.Data.CurrentId == 0 ? tournament.Waiting?.Symbols ?? 0 : tournament.Data.Symbols,
            ["t_type"] = tournament => tournament.Waiting?.Type ?? tournament.Data.CurrentType,
            ["t_id"] = tournament => tournament.Waiting?.Id ?? tournament.Data.CurrentId,
            ["tc_type"] = tournament => tournament.Data.CurrentType,
            ["tc_id"] = tournament => tournament.Data.CurrentId,
        },
        Requests =
        {
            { "reqTournamentBoard", tournament => tournament.ShowBoard() },
            { "reqOldTournamentPlaceByID", tournament => tournament.TellResult("onReqOldTournamentPlaceByID") },
            { "reqUseTournamentReward", (Tournament tournament, ulong _, int _) => tournament.Claim() },
        },
    };

    public bool IsInTournament => Data.CurrentId != 0 && Player.Tutorial.IsBaseDone;

    public GameTournament? Row => IsInTournament ? RowOf(Data.CurrentType) : null;

    /// <summary>The result whose prize is the next to be claimed.</summary>
    private Result? Waiting => Data.Results.FirstOrDefault();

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
                PushAll();
                Call("setTournamentStarted");
            }
        }

        KeepResultsFindable();
    }

    private void End()
    {
        var result = new Result(Data.CurrentId, Data.CurrentType, Data.Symbols, Data.Boxes, PlaceIn(Places(Data.CurrentId, 1)));
        var isPlaced = Data.Symbols >= (RowOf(Data.CurrentType)?.start_trigger_amount ?? int.MaxValue);
        if (isPlaced)
        {
            Data.Results.Add(result);

            // Next time the others are as good as he was, and a little better if he was good.
            Data.Pace = Math.Max(StartValues.TournamentPace / 4, (Data.Pace + Data.Symbols) / 2);
        }

        Player.Events.Spend(Data.CurrentId);
        (Data.CurrentId, Data.CurrentType, Data.Symbols, Data.Boxes) = (0, 0, 0, 0);
        PushAll();
        Call("setTournamentFinished");
        if (isPlaced)
        {
            TellResult("setTournamentResult");
        }
    }

    /// <summary>The client keeps the symbols that it knows when it hears of a place; those of a race that runs come after them.</summary>
    private void TellResult(string call)
    {
        _isTellingResult = true;
        Push("t_symbols");
        Call(call, Waiting?.Place ?? 0);
        _isTellingResult = false;
        Push("t_symbols");
    }

    /// <summary>
    /// The client finds a result's prize by the tournament's event. When the settings no longer hold that one, the last of
    /// the same kind stands for it.
    /// </summary>
    private void KeepResultsFindable()
    {
        for (var i = 0; i < Data.Results.Count; i++)
        {
            var result = Data.Results[i];
            if (!Settings.events.Exists(entry => entry.id == result.Id)
                && Settings.events.FindLast(entry => entry.event_key == RowOf(result.Type)?.event_key && entry.end_time <= Now) is { } last)
            {
                Data.Results[i] = result with { Id = last.id };
                Push("t_id");
            }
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
        while (from == EFrom.spin && Data.Boxes < row.main_progress_reward.Count && Data.Symbols >= row.main_progress_reward[Data.Boxes].amount)
        {
            Player.Rewards.Give(SettingRewardType.Tournament_progress, row.main_progress_reward[Data.Boxes++].ureward);
        }
    }

    private List<(ulong Id, uint Symbols)> Places(int eventId, double passed) =>
        [.. Bots.Regular.Select(id => (id, Bots.Symbols(id, eventId, passed, Data.Pace)))
            .Append((Player.DbId, Data.Symbols))
            .OrderByDescending(entry => entry.Item2)];

    private int PlaceIn(List<(ulong Id, uint Symbols)> places) => places.FindIndex(entry => entry.Id == Player.DbId) + 1;

    private void ShowBoard()
    {
        var entry = Settings.events.Find(row => row.id == Data.CurrentId);
        var passed = entry is null ? 1 : Math.Clamp((Now - entry.start_time) / (double)(entry.end_time - entry.start_time), 0, 1);
        var places = Places(Data.CurrentId, passed);
        Call(
            "onReqTournamentBoard",
            places.Take(Leaders.BoardLength).Select(place => Leaders.ToPlace(Player.Look(place.Id)!, "symbols", place.Symbols)),
            PlaceIn(places));
    }

    /// <summary>The place is the one kept here; what the client sends is not read.</summary>
    private void Claim()
    {
        if (Waiting is not { } result)
        {
            PushAll();
            return;
        }

        Data.Results.RemoveAt(0);
        if (RowOf(result.Type) is { } row)
        {
            var places = row.reward_id_by_place;
            Player.Rewards.Draw(CollectPrize((places.Find(prize => prize.place == result.Place) ?? places[^1]).ureward, BoxesLeft(row, result)));
        }

        PushAll();
        if (Waiting is not null)
        {
            TellResult("setTournamentResult");
        }
    }

    /// <summary>Boxes that the last strikes reached.</summary>
    private static IEnumerable<UReward> BoxesLeft(GameTournament row, Result result) =>
        row.main_progress_reward.Skip(result.Boxes).TakeWhile(box => result.Symbols >= box.amount).Select(box => box.ureward);

    /// <summary>Coins and spins fly from the popup, so they are one reward, and the capsule that opens after it is another.</summary>
    private List<Reward> CollectPrize(UReward prize, IEnumerable<UReward> boxes)
    {
        const SettingRewardType type = SettingRewardType.tournament_place;
        List<Reward> rewards = [Player.Rewards.Collect(type, prize with { chest_amount = 0 })];

        foreach (var box in boxes)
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
        public int CurrentId { get; set; }
        public int CurrentType { get; set; }
        public uint Symbols { get; set; }
        public int Boxes { get; set; }

        /// <summary>Earlier races whose prizes are still to be claimed, the oldest first.</summary>
        public List<Result> Results { get; set; } = [];

        /// <summary>What the other islanders take as their measure in this tournament.</summary>
        public uint Pace { get; set; } = StartValues.TournamentPace;
    }

    public sealed record Result(int Id, int Type, uint Symbols, int Boxes, int Place);
}
