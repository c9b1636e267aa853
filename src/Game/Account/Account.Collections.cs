/*
 * Holds the player's packs of statues and sends the requests about them. Packs arrive in steps:
 * clearCollections empties the receiving list, addColletionItem adds one pack at a time, and
 * initializeColletion puts them in place of the old ones and tells the listeners, so that nobody
 * sees a half-received set. The record brings only the copies owned; Describe adds each statue's
 * type and whether it may be given away from the game settings. Newly gained statues are kept in a
 * list of their own.
 */
namespace Velmora.Game;

/// <summary>Statue collections.</summary>
public sealed partial class Account
{
    /// <summary>Packs being received.</summary>
    private readonly List<TCollectionPack> collectionsTemp = [];

    /// <summary>
    /// Replaced as a whole by initializeColletion, so a reference kept from before goes on showing
    /// the old packs.
    /// </summary>
    public List<TCollectionPack> collections { get; private set; } = [];

    /// <summary>Statues the player got for the first time.</summary>
    public List<TNewCards> newCards { get; } = [];

    /// <summary>The pack completed last.</summary>
    public int completedCollectionId { get; set; }

    public ulong last_time_available_statues_count { get; private set; }

    /// <summary>Statues that may still be sent today.</summary>
    public short available_statues_count { get; private set; }

    public void set_last_time_available_statues_count(object? old)
    {
        last_time_available_statues_count = Property<ulong>("last_time_available_statues_count");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_AVAILABLESTATUESTIME, ulong.MaxValue);
    }

    public void set_available_statues_count(object? old)
    {
        available_statues_count = Property<short>("available_statues_count");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_AVAILABLESTATUSCOUNT);
    }

    public void reqCollectionComplete(int packID) => baseCall("reqCollectionComplete", packID);

    /// <summary>Asks which statues a friend lacks.</summary>
    public void reqEmptyCollectionFromDBID(ulong user_dbid) => baseCall("reqEmptyCollectionFromDBID", user_dbid);

    public void reqSendGiftStatues(ulong dbid, IEnumerable<TCardToSend> statues) =>
        baseCall("reqSendGiftStatues", dbid, statues.Select(ToRecord).ToList());

    public void reqSendGiftStatueToUsers(IReadOnlyList<ulong> dbids, TCardToSend statue) =>
        baseCall("reqSendGiftStatueToUsers", dbids, ToRecord(statue));

    public void reqAddFUEStatue() => baseCall("reqAddFUEStatue");

    /// <summary>
    /// Starts a new reception; the packs on show stay until initializeColletion.
    /// </summary>
    public void clearCollections() => collectionsTemp.Clear();

    public void addColletionItem(IDictionary<string, object?> record)
    {
        var pack = new TCollectionPack(record.Get<short>("id"), record.Get<bool>("is_unlock"), record.Get<bool>("is_reward_for_collection"), []);
        foreach (var amount in record.List("statues").Values<short>())
        {
            // A statue's id is the number of cards added before it, so the order of the amounts
            // matters. Amounts 2, -1, 0 give ids 0, 1, 2 with 2, 0 and 0 copies, as a negative
            // amount counts as none.
            pack.cards.Add(new TCollectionStatue { pack_id = pack.id, id = pack.cards.Count, amount = Math.Max((short)0, amount) });
        }

        pack.cards.ForEach(Describe);
        collectionsTemp.Add(pack);
    }

    public void initializeColletion()
    {
        // Copies the list, so that the next clearCollections does not empty the packs on show.
        collections = [.. collectionsTemp];
        Net.Event.fireOut(Events.SERVER_ACCOUNT_COLLECTIONSUPDATE);
    }

    /// <summary>Takes what the settings say of each statue anew.</summary>
    public void UpdateCollectionsData() => collections.ForEach(pack => pack.cards.ForEach(Describe));

    /// <summary>The player got this statue for the first time just now.</summary>
    public bool IsNewStatue(int pack, int id) => newCards.Exists(known => known.pack_id == pack && known.id == id);

    public void setNewStatuesList(IReadOnlyList<object?> list)
    {
        // The list is refilled in place, and listeners get this same list: who needs the statues
        // after the next call has to copy them.
        newCards.Clear();
        newCards.AddRange(list.Records().Select(record => new TNewCards(record.Get<byte>("pack_id"), record.Get<byte>("id"))));
        // With 0 or 1 star the event is left out, but the list is filled and IsNewStatue answers
        // from it.
        if (stars > 1)
        {
            Net.Event.fireOut(Events.SERVER_ACCOUNT_NEWCARDSLIST, newCards);
        }
    }

    /// <summary>
    /// The event belongs to the one friend asked about, so an answer reaches only those who listen
    /// for that id.
    /// </summary>
    public void onReqEmptyCollectionFromDBID(ulong user_dbid, bool invert, IReadOnlyList<object?> statues) => Net.Event.fireOut(
        Events.SERVER_ACCOUNT_ONREQEMPTYCOLLECTIONSTATUES(user_dbid),
        statues.Records().Select(record => new TCardToSend(record.Get<byte>("pack_id"), record.Get<byte>("id"))).ToList());

    /// <summary>
    /// Finds the pack by its id but the card by its place, so the settings have to list cards in
    /// the same order as the received amounts. A statue that is not found keeps the type and
    /// giftable it had, which for a new one are common and false.
    /// </summary>
    private static void Describe(TCollectionStatue statue)
    {
        var pack = GameManager.gameSettings?.collections.Find(collection => collection.pack_id == statue.pack_id);
        if (pack?.cards.ElementAtOrDefault(statue.id) is { } card)
        {
            statue.type = (ECollectionCard)card.type;
            statue.giftable = card.giftable;
        }
        else
        {
            Log.Warning($"The settings do not know statue {statue.id} of pack {statue.pack_id}; it stays common and cannot be sent.");
        }
    }

    private static Dictionary<string, object?> ToRecord(TCardToSend statue) => new()
    {
        ["pack_id"] = (int)statue.pack_id,
        ["id"] = (int)statue.id,
    };

    /// <summary>
    /// Describe casts the number from the settings straight to this type, so the values have to
    /// match those numbers.
    /// </summary>
    public enum ECollectionCard
    {
        common = 0,
        rare = 1,
        epic = 2,
        legendary = 3,
        mythic = 4,
    }

    public sealed record TCollectionPack(int id, bool is_unlock, bool isRewardForCollection, List<TCollectionStatue> cards)
    {
        /// <summary>
        /// Counts different statues, not copies: amounts 3, 0, 1 give 2 owned out of 3, and the
        /// pack is not complete.
        /// </summary>
        public int OwnedStatues => cards.Count(card => card.amount > 0);

        /// <summary>
        /// A pack without cards counts as complete, since 0 equals 0.
        /// </summary>
        public bool IsComplete => OwnedStatues == cards.Count;
    }

    public sealed class TCollectionStatue
    {
        public int pack_id { get; init; }

        /// <summary>Its place in the pack.</summary>
        public int id { get; init; }

        /// <summary>Copies owned.</summary>
        public long amount { get; init; }

        public ECollectionCard type { get; set; }

        public bool giftable { get; set; }

        public override string ToString() => $"pack_id: {pack_id}, id: {id}, amount: {amount}, type: {type}, giftable: {giftable}";
    }

    public readonly record struct TNewCards(byte pack_id, byte id);

    public readonly record struct TCardToSend(byte pack_id, byte id);
}
