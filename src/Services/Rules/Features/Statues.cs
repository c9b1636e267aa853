/*
 * Keeps how many copies of each statue a player owns, and which packs are open or already paid
 * for. Statues come in two steps: Draw picks them by chance into a list without touching the
 * counts, then Add books the list, pays stars for first copies and sends the client its cards.
 * Gifts leave through Send, which checks everything before it changes anything. A pack's place in
 * Data.Packs is its pack_id and its row in Settings.collections, and a card's id is its place in
 * Counts, so MatchSettings has to run before the other methods index by settings.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The collections of statues, and statues given to friends.</summary>
internal sealed class Statues(Player player) : Feature<Statues.State>(player, data => data.Statues)
{
    /// <summary>
    /// One gift request brings several statues for one friend, the other a single statue for
    /// several friends. Both end in Send, so the same limits hold for them.
    /// </summary>
    public static AccountPart Part { get; } = new AccountPart<Statues>(player => player.Statues)
    {
        Properties =
        {
            ["last_time_available_statues_count"] = statues => statues.Data.ToSendTime,
            ["available_statues_count"] = statues => statues.Data.ToSend,
        },
        Requests =
        {
            { "reqCollectionComplete", (Statues statues, int pack) => statues.CompletePack(pack) },
            { "reqEmptyCollectionFromDBID", (Statues statues, ulong friend) => statues.ShowMissing(friend) },
            { "reqSendGiftStatues", (Statues statues, ulong friend, List<object> gifts) => statues.Send([friend], ToStatues(gifts)) },
            { "reqSendGiftStatueToUsers", (Statues statues, List<object> friends, Dictionary<string, object> gift) => statues.Send(Friends.ToIds(friends), ToStatues([gift])) },
            { "reqAddFUEStatue", statues => statues.GiveTutorialOne() },
        },
    };

    public List<Pack> Packs => Data.Packs;

    /// <summary>
    /// Appends a closed pack with zero counts for each collection that the state lacks; packs
    /// already there keep their place and counts. OpenPacks comes after, as it walks the settings
    /// and would index past the end of a shorter list.
    /// </summary>
    public override void MatchSettings()
    {
        for (var pack = Data.Packs.Count; pack < Settings.collections.Count; pack++)
        {
            Data.Packs.Add(new Pack { Counts = [.. Settings.collections[pack].cards.Select(_ => 0)] });
        }

        OpenPacks();
    }

    /// <summary>More stars may open another pack.</summary>
    public void ShowNewPacks()
    {
        if (OpenPacks())
        {
            PushLists();
        }
    }

    public void RenewAllowance()
    {
        Data.ToSend = StartValues.StatuesADay;
        Data.ToSendTime = Now;
        Push("available_statues_count");

        // With the time the friends' page draws the count.
        Push("last_time_available_statues_count");
    }

    /// <summary>
    /// Opens packs but closes none, and tells whether anything changed, so that ShowNewPacks sends
    /// the lists just when there is news.
    /// </summary>
    private bool OpenPacks()
    {
        var isNew = false;
        for (var pack = 0; pack < Settings.collections.Count; pack++)
        {
            if (!Data.Packs[pack].IsOpen && Player.Stars >= Settings.collections[pack].stars_to_unlock)
            {
                Data.Packs[pack].IsOpen = true;
                isNew = true;
            }
        }

        return isNew;
    }

    /// <summary>
    /// Sends the whole collection anew, between a call that clears it and one that ends the list.
    /// The pack's index goes out as its id, so the order of Data.Packs must not change.
    /// </summary>
    public override void PushLists()
    {
        Call("clearCollections");
        for (var pack = 0; pack < Data.Packs.Count; pack++)
        {
            Call("addColletionItem", new Dictionary<string, object>
            {
                ["id"] = pack,
                ["is_unlock"] = Data.Packs[pack].IsOpen,
                ["is_reward_for_collection"] = Data.Packs[pack].IsPaid,
                ["statues"] = Data.Packs[pack].Counts,
            });
        }

        Call("initializeColletion");
    }

    /// <summary>
    /// Appends to the caller's list, so several draws for one reward see each other's finds. Counts
    /// stay as they are until Add is called.
    /// </summary>
    public void Draw(List<(int Pack, int Id)> statues, int count, StatuesType from, StatuesType to)
    {
        for (var i = 0; i < count; i++)
        {
            // Commoner kinds come more often within the limits.
            var type = from;
            // Each step up has a 35 per cent chance, up to the limit. From type 0 to type 2 that
            // makes 65, 22.75 and 12.25 per cent. With equal limits the type is fixed and no roll
            // is used.
            while (type < to && Roll(100) < 35)
            {
                type++;
            }

            var fitting = Settings.collections
                .Where(row => Data.Packs[row.pack_id].IsOpen)
                .SelectMany(row => row.cards.Where(card => card.type == (int)type).Select(card => (row.pack_id, card.id)))
                .ToArray();

            // A great find is one the player still lacks, from his oldest pack: or hardly any pack would ever be full.
            var lacking = type < StatuesType.legendary ? -1
                : Array.FindIndex(fitting, statue => Data.Packs[statue.pack_id].Counts[statue.id] == 0 && !statues.Contains(statue));
            // When no open pack has a card of this type, nothing is added, so the list can end up
            // shorter than count.
            if (fitting.Length > 0)
            {
                statues.Add(fitting[lacking >= 0 ? lacking : Roll(fitting.Length)]);
            }
        }
    }

    public void Add(Reward reward, List<(int Pack, int Id)> statues)
    {
        if (statues.Count == 0)
        {
            return;
        }

        List<Dictionary<string, object>> firsts = [];
        foreach (var group in statues.GroupBy(statue => statue))
        {
            var (pack, id) = group.Key;
            var counts = Data.Packs[pack].Counts;
            // Must be read before the count is raised. Three copies of a statue not owned before
            // form one group and pay its stars once.
            var isFirst = counts[id] == 0;
            counts[id] = Math.Min(counts[id] + group.Count(), short.MaxValue);
            reward.Add(ERewardElementType.collections_card, group.Count(), pack, id);
            if (isFirst)
            {
                // A notice for each: every crown that lands takes one.
                Player.AddStars(Settings.collections[pack].cards[id].type + 1, EFrom.reward);
                firsts.Add(new Dictionary<string, object> { ["pack_id"] = pack, ["id"] = id });
            }
        }

        PushLists();

        // The cards read this list to know which of them are new.
        Call("setNewStatuesList", firsts);
        Player.Quests.Advance(QuestType.daily_quest_type_receive_statues, statues.Count);
    }

    private void CompletePack(int pack)
    {
        // The index comes with the request, so it is checked before use; one out of range gets no
        // answer.
        if (pack < 0 || pack >= Data.Packs.Count)
        {
            return;
        }

        var state = Data.Packs[pack];
        if (state.IsOpen && !state.IsPaid && state.Counts.TrueForAll(count => count > 0))
        {
            // Marked before the reward is given, so a repeated request falls to the other branch
            // and just gets the lists again.
            state.IsPaid = true;
            PushLists();
            Player.Rewards.Give(SettingRewardType.statues_pack_complete, Settings.collections[pack].ureward);
            Call("analyticsCollection", pack, Player.Village.World, Player.Stars);
            Player.Quests.Advance(QuestType.daily_quest_type_complete_any_collection_pack);
        }
        else
        {
            PushLists();
        }
    }

    private void GiveTutorialOne()
    {
        // Given at most once, and not to a player who already owns this card; the lists are sent
        // in either case.
        if (!Data.HasTutorialStatue && Data.Packs[0].Counts[0] == 0)
        {
            Data.HasTutorialStatue = true;
            Data.Packs[0].Counts[0] = 1;
            Player.AddStars(Settings.collections[0].cards[0].type + 1, EFrom.reward);
        }

        PushLists();
    }

    /// <summary>Statues that may be given away, from packs that the player has.</summary>
    public IEnumerable<(int Pack, int Id)> Giftable() => Settings.collections
        .Where(row => Data.Packs[row.pack_id].IsOpen)
        .SelectMany(row => row.cards.Where(card => card.giftable).Select(card => (row.pack_id, card.id)));

    /// <summary>What a friend lacks. Always answered, also with an empty list.</summary>
    private void ShowMissing(ulong friend)
    {
        // For another player the result is what this player may give from his own open packs,
        // narrowed to cards whose pack the friend has open and of which he has none.
        var missing = !Player.Friends.IsFriend(friend) ? []
            : Bots.IsBot(friend) ? Player.Companions.Wishes(friend)
            : Game.Find(friend)?.Statues.Data.Packs is { } packs ? Giftable().Where(statue => packs[statue.Pack].IsOpen && packs[statue.Pack].Counts[statue.Id] == 0)
            : [];
        Call("onReqEmptyCollectionFromDBID", friend, false, missing.Select(statue => new Dictionary<string, object> { ["pack_id"] = statue.Pack, ["id"] = statue.Id }));
    }

    /// <summary>
    /// Each record needs both keys with boxed ints, because the casts unbox and do not convert.
    /// </summary>
    private static List<(int Pack, int Id)> ToStatues(IEnumerable<object> records) =>
        [.. records.Cast<IReadOnlyDictionary<string, object>>().Select(record => ((int)record["pack_id"], (int)record["id"]))];

    /// <summary>Each friend gets each of the statues, or nobody gets any. The refused hear nothing.</summary>
    private void Send(List<ulong> dbids, List<(int Pack, int Id)> statues)
    {
        // Ids that are not found drop out here, which leaves fewer friends than ids and makes the
        // check below refuse the whole gift.
        var friends = dbids.Select(Player.Friends.Find).OfType<Friends.Friend>().ToArray();
        var count = friends.Length * statues.Count;
        // Two friends and three statues use six of the allowance. The same statue twice for three
        // friends needs six copies to spare, so at least seven owned.
        if (count == 0 || friends.Length < dbids.Count || count > Data.ToSend
            || Array.Exists(friends, friend => SentTo(friend) + statues.Count > Settings.fl_send_card_amount_per_time)
            || statues.CountBy(statue => statue).Any(group => !CanSpare(group.Key, group.Value * friends.Length)))
        {
            return;
        }

        Data.ToSend -= count;
        foreach (var friend in friends)
        {
            // Has to come before StatueSent is renewed: SentTo judges by that time, and would
            // otherwise count gifts from a period that is over.
            friend.StatuesSent = SentTo(friend) + statues.Count;
            friend.StatueSent = Now;
            foreach (var (pack, id) in statues)
            {
                Data.Packs[pack].Counts[id]--;
                Player.Friends.Send(EEventType.gift_statues, friend.DbId, Mark(pack, id));
            }

            Call("updateFriend", Friends.ToRecord(friend));
        }

        Push("available_statues_count");

        // Last: the friend picker closes on it.
        PushLists();
    }

    /// <summary>How many statues a friend has had in his time, which begins anew a while after the last one.</summary>
    private int SentTo(Friends.Friend friend) =>
        friend.StatueSent + Settings.fl_send_card_time_delay < Now + Friends.Tolerance ? 0 : friend.StatuesSent;

    /// <summary>One is for the shelf.</summary>
    private bool CanSpare((int Pack, int Id) statue, int count) =>
        statue.Pack >= 0 && statue.Pack < Data.Packs.Count && statue.Id >= 0 && statue.Id < Data.Packs[statue.Pack].Counts.Count
        && Data.Packs[statue.Pack].Counts[statue.Id] > count && Settings.collections[statue.Pack].cards[statue.Id].giftable;

    /// <summary>A statue as one number.</summary>
    public static int Mark(int pack, int id) => (pack * 100) + id;

    /// <summary>
    /// Undoes Mark as long as ids stay between 0 and 99: pack 3, id 5 becomes 305 and comes back as
    /// (3, 5).
    /// </summary>
    public static (int Pack, int Id) Unmark(int mark) => (mark / 100, mark % 100);

    public sealed class State
    {
        public List<Pack> Packs { get; set; } = [];
        /// <summary>
        /// Statues that may still be given away, shared by all friends; Send lowers it and
        /// RenewAllowance sets it anew.
        /// </summary>
        public int ToSend { get; set; }
        public long ToSendTime { get; set; }
        /// <summary>
        /// Stays false when the player already had the card as the tutorial asked for it.
        /// </summary>
        public bool HasTutorialStatue { get; set; }
    }

    public sealed class Pack
    {
        public bool IsOpen { get; set; }
        public bool IsPaid { get; set; }
        /// <summary>
        /// Copies owned, by card id. Add caps them at short.MaxValue, and gifts leave at least one.
        /// </summary>
        public List<int> Counts { get; set; } = [];
    }
}
