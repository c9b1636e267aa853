/*
 * Keeps the statue collections: which packs are open, how many of each statue the player owns, and
 * what he gives to friends. DrawStatues only picks statues into a list; AddStatues later books
 * that list, awards stars for first finds and sends the collections again. OpenPacks, CompletePack
 * and SendStatues change the same _data.Packs. A pack's id is used as its index both in the
 * settings and in Packs, and a card's id as its index in cards and Counts, so those orders must
 * agree.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>
    /// Packs are only ever opened here, never closed, so falling stars would not lock one again.
    /// The result tells the caller whether anything new opened.
    /// </summary>
    private bool OpenPacks()
    {
        var isNew = false;
        for (var pack = 0; pack < Settings.collections.Count; pack++)
        {
            if (!_data.Packs[pack].IsOpen && _data.Stars >= Settings.collections[pack].stars_to_unlock)
            {
                _data.Packs[pack].IsOpen = true;
                isNew = true;
            }
        }

        return isNew;
    }

    /// <summary>
    /// The client's copy is cleared, filled pack by pack and then initialized, so the three kinds
    /// of call must keep this order.
    /// </summary>
    private void PushCollections()
    {
        Call("clearCollections");
        for (var pack = 0; pack < _data.Packs.Count; pack++)
        {
            Call("addColletionItem", new Dictionary<string, object>
            {
                ["id"] = pack,
                ["is_unlock"] = _data.Packs[pack].IsOpen,
                ["is_reward_for_collection"] = _data.Packs[pack].IsPaid,
                ["statues"] = _data.Packs[pack].Counts,
            });
        }

        Call("initializeColletion");
    }

    private void DrawStatues(List<(int Pack, int Id)> statues, int count, StatuesType from, StatuesType to)
    {
        for (var i = 0; i < count; i++)
        {
            // Commoner kinds come more often within the limits.
            var type = from;
            // Each step up has a chance of 35 in 100. Across three kinds that gives 65, 22.75 and
            // 12.25 per cent, the last keeping all that would have climbed further.
            while (type < to && Roll(100) < 35)
            {
                type++;
            }

            // Only packs already open can give a statue, and the order of the settings is kept,
            // which the search for a lacking one relies on.
            var fitting = Settings.collections
                .Where(row => _data.Packs[row.pack_id].IsOpen)
                .SelectMany(row => row.cards.Where(card => card.type == (int)type).Select(card => (row.pack_id, card.id)))
                .ToArray();

            // A great find is one the player still lacks, from his oldest pack: or hardly any pack would ever be full.
            var lacking = type < StatuesType.legendary ? -1
                : Array.FindIndex(fitting, statue => _data.Packs[statue.pack_id].Counts[statue.id] == 0 && !statues.Contains(statue));
            // If no open pack has a card of this type, the draw yields nothing and is not
            // repeated, so fewer than count statues may come out. When nothing is lacking, any
            // fitting one is rolled.
            if (fitting.Length > 0)
            {
                statues.Add(fitting[lacking >= 0 ? lacking : Roll(fitting.Length)]);
            }
        }
    }

    private void AddStatues(Reward reward, List<(int Pack, int Id)> statues)
    {
        if (statues.Count == 0)
        {
            return;
        }

        List<Dictionary<string, object>> firsts = [];
        // Equal statues are booked together: the same one drawn twice is one entry with an amount
        // of 2, and its stars are given once.
        foreach (var group in statues.GroupBy(statue => statue))
        {
            var (pack, id) = group.Key;
            var counts = _data.Packs[pack].Counts;
            // Must be read before the count is raised, or no statue would ever be a first.
            var isFirst = counts[id] == 0;
            counts[id] = Math.Min(counts[id] + group.Count(), short.MaxValue);
            reward.Add(ERewardElementType.collections_card, group.Count(), pack, id);
            if (isFirst)
            {
                // A notice for each: every crown that lands takes one.
                AddStars(Settings.collections[pack].cards[id].type + 1, EFrom.reward);
                firsts.Add(new Dictionary<string, object> { ["pack_id"] = pack, ["id"] = id });
            }
        }

        PushCollections();

        // The cards read this list to know which of them are new.
        Call("setNewStatuesList", firsts);
        // Counts every statue received, doubles included.
        Advance(QuestType.daily_quest_type_receive_statues, statues.Count);
    }

    private void CompletePack(int pack)
    {
        if (pack < 0 || pack >= _data.Packs.Count)
        {
            return;
        }

        var state = _data.Packs[pack];
        // The pack must be open, not yet paid, and hold at least one of each statue.
        if (state.IsOpen && !state.IsPaid && state.Counts.TrueForAll(count => count > 0))
        {
            // Marked before Give, whose reward may hold statues and send the collections again;
            // they then already show the pack as paid.
            state.IsPaid = true;
            PushCollections();
            Give(SettingRewardType.statues_pack_complete, Settings.collections[pack].ureward);
            Advance(QuestType.daily_quest_type_complete_any_collection_pack);
        }
    }

    private void GiveTutorialStatue()
    {
        // Booked directly, without AddStatues, so no reward is drawn and no quest moves. A player
        // who already owns this statue gets no second one, but the collections are sent in either
        // case.
        if (!_data.HasTutorialStatue && _data.Packs[0].Counts[0] == 0)
        {
            _data.HasTutorialStatue = true;
            _data.Packs[0].Counts[0] = 1;
            AddStars(Settings.collections[0].cards[0].type + 1, EFrom.reward);
        }

        PushCollections();
    }

    /// <summary>Always answered, also with an empty list.</summary>
    private void ShowMissingStatues(ulong friend)
    {
        // Without stored packs for this id, the choice below depends on the friend's id and the
        // card alone, not on a Roll.
        var owned = _game.Find(friend)?._data.Packs;
        var missing = Settings.collections
            .Where(row => _data.Packs[row.pack_id].IsOpen)
            .SelectMany(row => row.cards
                .Where(card => card.giftable && (owned is null
                    ? Services.Chance.Of(3, friend, (ulong)row.pack_id, (ulong)card.id) == 0
                    : owned[row.pack_id].Counts[card.id] == 0))
                .Select(card => new Dictionary<string, object> { ["pack_id"] = row.pack_id, ["id"] = card.id }))
            .ToArray();
        Call("onReqEmptyCollectionFromDBID", friend, false, missing);
    }

    /// <summary>
    /// Each record must be a dictionary with both keys; any other shape throws before a statue is
    /// moved.
    /// </summary>
    private static List<(int Pack, int Id)> ToStatues(IEnumerable<object> records) =>
        [.. records.Cast<IReadOnlyDictionary<string, object>>().Select(record => (Int(record["pack_id"]), Int(record["id"])))];

    private void SendStatues(List<ulong> friends, List<(int Pack, int Id)> statues)
    {
        var sent = false;
        foreach (var dbid in friends)
        {
            // An id that is not in the friend list is passed over without an answer.
            if (_data.Friends.Find(entry => entry.DbId == dbid) is not { } friend)
            {
                continue;
            }

            // The wait runs from the last statue sent, not from the first, so each further gift
            // pushes back the moment when the count returns to 0.
            if (Now - friend.StatueSent >= Settings.fl_send_card_time_delay)
            {
                friend.StatuesSent = 0;
            }

            foreach (var (pack, id) in statues)
            {
                // Asked again for each statue, because every gift lowers what is left to send and
                // to spare. A list that exceeds the limit is therefore sent in part.
                if (!CanSend(friend, pack, id))
                {
                    continue;
                }

                _data.Packs[pack].Counts[id]--;
                _data.StatuesToSend--;
                friend.StatuesSent++;
                friend.StatueSent = Now;
                sent = true;
                if (!Bots.IsBot(dbid))
                {
                    // Pack and statue travel as one number: pack 3 with statue 7 becomes 307.
                    // Statue ids must stay below 100 to keep this unambiguous.
                    _game.Find(dbid)?.AddInbox(EEventType.gift_statues, DbId, (pack * 100) + id);
                }
            }

            // Sent for each friend found, also when none of the statues could go to him.
            Call("updateFriend", ToRecord(friend));
        }

        if (sent)
        {
            Push("available_statues_count");

            // Last: the friend picker closes on it.
            PushCollections();
        }
    }

    /// <summary>
    /// The ranges are tested before the indexes are used, so that order must stay. A count above 1
    /// means the player always keeps his last copy.
    /// </summary>
    private bool CanSend(PlayerData.FriendData friend, int pack, int id) =>
        _data.StatuesToSend > 0 && friend.StatuesSent < Settings.fl_send_card_amount_per_time
        && pack >= 0 && pack < _data.Packs.Count && id >= 0 && id < _data.Packs[pack].Counts.Count
        && _data.Packs[pack].Counts[id] > 1 && Settings.collections[pack].cards[id].giftable;
}
