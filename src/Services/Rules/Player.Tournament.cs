/*
 * Runs a player's part in tournament events and sends the leaderboards. CurrentTournamentId is the
 * running event, while TournamentId is the one his symbols, boxes and place belong to; he competes
 * while the two are equal. WatchTournament compares the running event with the stored one, ends
 * the old and starts the new. An ended event with enough symbols leaves TournamentId behind as a
 * result, and JoinTournament does nothing until ClaimTournament has paid and cleared it.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private const int BoardLength = 50;

    /// <summary>A result not yet claimed keeps the player out of the next tournament.</summary>
    private bool IsInTournament => _data.CurrentTournamentId != 0 && _data.TournamentId == _data.CurrentTournamentId && IsBaseTutorialDone;

    /// <summary>
    /// Null unless he competes right now, which is how AddSymbols ignores symbols at other times.
    /// ClaimTournament asks RowOf instead, because the event is no longer current by then.
    /// </summary>
    private GameTournament? TournamentRow => IsInTournament ? RowOf(_data.TournamentType) : null;

    /// <summary>By type: the event itself may have left the settings while the player was away.</summary>
    private GameTournament? RowOf(int type) => Settings.tournaments.Find(row => row.type == type);

    private void WatchTournament()
    {
        var running = ActiveEvent(GameEventType.Tournament) is { } found && !IsSpent(found) ? found : null;
        if ((running?.id ?? 0) != _data.CurrentTournamentId)
        {
            if (_data.CurrentTournamentId != 0)
            {
                EndTournament();
            }

            // Without a row for the event's key the current id stays 0, so the next call tries
            // again.
            if (running is not null && Settings.tournaments.Find(row => row.event_key == running.event_key) is { } row)
            {
                _data.CurrentTournamentId = running.id;
                _data.CurrentTournamentType = row.type;
                JoinTournament();
                PushTournament();
                Call("setTournamentStarted");
            }
        }

        KeepResultFindable();
    }

    private void EndTournament()
    {
        // Kept in a local, because the fields are cleared first and the id is still needed for the
        // comparison and the ranking.
        var ended = _data.CurrentTournamentId;
        _data.CurrentTournamentId = 0;
        _data.CurrentTournamentType = 0;
        Spend(ended);
        // False when he still holds an older result; that one is left untouched. A missing row
        // sets the threshold to int.MaxValue instead of letting any score count.
        var hasPlayed = _data.TournamentId == ended;
        var hasResult = hasPlayed && _data.Symbols >= (RowOf(_data.TournamentType)?.start_trigger_amount ?? int.MaxValue);
        if (hasResult)
        {
            // The place must be fixed before the pace changes, since the bots' symbols are
            // computed from the pace. With a pace of 400 and 600 symbols the next pace is 500,
            // unless a quarter of the starting pace is higher.
            _data.TournamentPlace = PlaceIn(Places(ended, 1));

            // Next time the others are as good as he was, and a little better if he was good.
            _data.TournamentPace = Math.Max(StartValues.TournamentPace / 4, (_data.TournamentPace + _data.Symbols) / 2);
        }
        else if (hasPlayed)
        {
            _data.TournamentId = 0;
            _data.TournamentType = 0;
        }

        PushTournament();
        Call("setTournamentFinished");
        if (hasResult)
        {
            Call("setTournamentResult", _data.TournamentPlace);
        }
    }

    /// <summary>
    /// The client finds a result's prize by the tournament's event. When the settings no longer hold that one, the last of
    /// the same kind stands for it.
    /// </summary>
    private void KeepResultFindable()
    {
        var id = _data.TournamentId;
        // Only a result whose event has left the settings needs a substitute. The prize does not
        // depend on the new id, as place and type are stored separately.
        if (id == 0 || id == _data.CurrentTournamentId || Settings.events.Exists(entry => entry.id == id))
        {
            return;
        }

        var key = RowOf(_data.TournamentType)?.event_key;
        if (Settings.events.FindLast(entry => entry.event_key == key && entry.end_time <= Now) is { } last)
        {
            _data.TournamentId = last.id;
            Push("t_id");
        }
    }

    private void JoinTournament()
    {
        if (_data.TournamentId == 0)
        {
            _data.TournamentId = _data.CurrentTournamentId;
            _data.TournamentType = _data.CurrentTournamentType;
            _data.Symbols = 0;
            _data.TournamentBoxes = 0;
            _data.TournamentPlace = 0;
        }
    }

    private void PushTournament()
    {
        foreach (var name in new[] { "t_symbols", "t_type", "t_id", "tc_type", "tc_id" })
        {
            Push(name);
        }
    }

    private void AddSymbols(long amount, EFrom from)
    {
        if (TournamentRow is not { } row || amount <= 0)
        {
            return;
        }

        // Sent before the addition: the client gets the old total and the gain as separate values.
        Call("setTournamentSymbols", _data.Symbols, amount, (int)from);
        _data.Symbols += (uint)amount;
        Push("t_symbols");

        // A box flies out only after symbols have flown in, and those of strikes do not fly.
        while (from == EFrom.spin && TakeBox(row) is { } box)
        {
            Give(SettingRewardType.Tournament_progress, box);
        }
    }

    /// <summary>
    /// Hands out at most one box per call and moves the counter past it, so callers loop. With
    /// thresholds 10 and 30, a jump from 5 to 35 symbols yields both boxes, then null.
    /// </summary>
    private UReward? TakeBox(GameTournament row) =>
        _data.TournamentBoxes < row.main_progress_reward.Count && _data.Symbols >= row.main_progress_reward[_data.TournamentBoxes].amount
            ? row.main_progress_reward[_data.TournamentBoxes++].ureward
            : null;

    /// <summary>
    /// The sort is stable and the player is appended last, so he ranks below bots with equal
    /// symbols: with bots at 90 and 70, his 70 makes him third.
    /// </summary>
    private List<(ulong Id, uint Symbols)> Places(int eventId, double passed) =>
        [.. Bots.Regular.Select(id => (id, Bots.Symbols(id, eventId, passed, _data.TournamentPace)))
            .Append((DbId, _data.Symbols))
            .OrderByDescending(entry => entry.Item2)];

    private int PlaceIn(List<(ulong Id, uint Symbols)> places) => places.FindIndex(entry => entry.Id == DbId) + 1;

    private void ShowTournament()
    {
        var id = _data.TournamentId;
        var entry = Settings.events.Find(row => row.id == id);
        // Share of the event that has elapsed: from 1000 to 2000, a time of 1250 gives 0.25. An
        // event no longer in the settings counts as over.
        var passed = entry is null ? 1 : Math.Clamp((Now - entry.start_time) / (double)(entry.end_time - entry.start_time), 0, 1);
        var places = Places(id, passed);
        Call(
            "onReqTournamentBoard",
            places.Take(BoardLength).Select(place => ToPlace(Look(place.Id)!, "symbols", place.Symbols)),
            PlaceIn(places));
    }

    /// <summary>The place is the one kept here; what the client sends is not read.</summary>
    private void ClaimTournament()
    {
        if (_data.TournamentId == 0 || _data.TournamentId == _data.CurrentTournamentId)
        {
            return;
        }

        if (RowOf(_data.TournamentType) is { } row)
        {
            var places = row.reward_id_by_place;
            // A place without its own entry gets the last one, so that list must not be empty.
            // CollectPrize still reads symbols and boxes, which is why they are reset only
            // afterwards.
            Draw(CollectPrize((places.Find(prize => prize.place == _data.TournamentPlace) ?? places[^1]).ureward, row));
        }

        _data.TournamentId = 0;
        _data.TournamentType = 0;
        _data.Symbols = 0;
        if (_data.CurrentTournamentId != 0)
        {
            // Enters the event he was held out of, starting from zero symbols.
            JoinTournament();
        }

        PushTournament();
    }

    /// <summary>Coins and spins fly from the popup, so they are one reward, and the capsule that opens after it is another.</summary>
    private List<Reward> CollectPrize(UReward prize, GameTournament row)
    {
        const SettingRewardType type = SettingRewardType.tournament_place;
        // The copy without the chest leaves the settings' own prize unchanged.
        List<Reward> rewards = [Collect(type, prize with { chest_amount = 0 })];

        // Boxes that the last strikes reached.
        while (TakeBox(row) is { } box)
        {
            foreach (var element in Collect(type, box).Elements)
            {
                rewards[0].Elements.Add(element);
            }
        }

        if (prize.chest_amount > 0)
        {
            rewards.Add(Collect(type, new UReward { chest_id = prize.chest_id, chest_amount = prize.chest_amount }));
        }

        // Pruned only now, because boxes may have filled a first reward that was empty by itself.
        rewards.RemoveAll(reward => reward.Elements.Count == 0);
        return rewards;
    }

    private void ShowLeaders(int type)
    {
        var isGlobal = type == 1;
        var ids = isGlobal
            ? Bots.Regular.Concat(_game.AllPlayers().Where(id => id != DbId).Take(BoardLength))
            : _data.Friends.Select(friend => friend.DbId);
        // Ids that Look cannot resolve drop out here, before places are counted.
        var places = ids.Append(DbId).Select(Look).OfType<Neighbour>().OrderByDescending(user => user.Stars).ToList();
        var board = places.Take(BoardLength).Select(user => ToPlace(user, "stars", user.Stars));
        if (isGlobal)
        {
            Call("onReqGlobalLiderBoard", board, places.FindIndex(user => user.DbId == DbId) + 1);
        }
        else
        {
            Call(type == 0 ? "onReqFriendsLiderBoard" : "onReqEventLiderBoard", board);
        }
    }

    private static Dictionary<string, object> ToPlace(Neighbour user, string score, uint amount) => new()
    {
        ["user_dbid"] = user.DbId,
        ["icon"] = user.Icon,
        ["name"] = user.Name,
        [score] = amount,
    };
}
