/*
 * Describes the composite values that the method tables pass as arguments, building each from
 * scalar wire types or from composites declared above it. Static initializers run in textual
 * order, so a record or list must stand below its parts; moved above them, it would be built from
 * a field that is not yet set. All comes last for the same reason and repeats the declaration
 * order. A new type therefore needs both a field after its parts and an entry at the matching
 * place in All.
 */
using static Velmora.GameData.WireType;

namespace Velmora.GameData;

public static partial class AccountInterface
{
    /// <summary>Records and lists, in the order in which the definition publishes them: parts before wholes.</summary>
    public static class Types
    {
        public static readonly WireType UInt16List = ListOf("UINT16_LIST", U16);
        public static readonly WireType Int16List = ListOf("INT16_LIST", I16);
        public static readonly WireType UInt64List = ListOf("UINT64_LIST", U64);

        public static readonly WireType UserInfo = Record(
            "USER_INFO",
            ("dbid", U64),
            ("name", Text),
            ("icon", Text),
            ("level", U32),
            ("coins", U64));

        public static readonly WireType UserInfoList = ListOf("USER_INFO_LIST", UserInfo);

        public static readonly WireType Enemy = Record(
            "ENEMY",
            ("user_info", UserInfo),
            ("current_buildings", U32),
            ("current_location_id", U16),
            ("current_world_id", U16));

        /// <summary>
        /// Repeats the four fields of Enemy in the same order and adds reward_type. The two records
        /// are built separately, so a field added to Enemy does not appear here.
        /// </summary>
        public static readonly WireType AttackEnemy = Record(
            "ATTACK_ENEMY",
            ("user_info", UserInfo),
            ("current_buildings", U32),
            ("current_location_id", U16),
            ("current_world_id", U16),
            ("reward_type", I8));

        /// <summary>
        /// Holds only numbers: an element of kind reward has no field for a nested Reward and must
        /// make do with the ids and the amount.
        /// </summary>
        public static readonly WireType RewardElement = Record(
            "REWARD_ELEMENT",
            ("type", I8),
            ("id1", I16),
            ("id2", I16),
            ("amount", I64));

        public static readonly WireType RewardElementList = ListOf("REWARD_ELEMENT_LIST", RewardElement);

        /// <summary>
        /// The I8 sub_type reaches 127, which leaves room for ERewardSubType.None at 100.
        /// </summary>
        public static readonly WireType Reward = Record(
            "REWARD",
            ("type", I16),
            ("sub_type", I8),
            ("elements", RewardElementList));

        public static readonly WireType RewardList = ListOf("REWARD_LIST", Reward);

        /// <summary>
        /// The amount is signed, unlike the ids and the time; event_type is one byte, so kinds must
        /// stay within 0 to 255.
        /// </summary>
        public static readonly WireType InboxEvent = Record(
            "INBOX_EVENT",
            ("event_id", U64),
            ("event_type", U8),
            ("user_dbid", U64),
            ("server_time", U64),
            ("amount", I64),
            ("status", Bool));

        public static readonly WireType InboxEventList = ListOf("INBOX_EVENT_LIST", InboxEvent);

        public static readonly WireType Friend = Record(
            "FRIEND",
            ("user_dbid", U64),
            ("last_send_gift_time", U64),
            ("last_send_card_time", U64),
            ("last_open_gift_time", U64),
            ("last_open_card_time", U64),
            ("send_card_amount_per_time", U16));

        public static readonly WireType FriendList = ListOf("FRIEND_LIST", Friend);

        /// <summary>
        /// The status byte has room for the StatusMask bits: Claimed with Completed is 2 + 4 = 6,
        /// and all five flags together make 31.
        /// </summary>
        public static readonly WireType DailyQuest = Record(
            "DAILY_QUEST",
            ("quest_id", U8),
            ("amount", I64),
            ("status", U8));

        /// <summary>
        /// Statues are bare I16 numbers here, not Statue records, since the pack's own id is given
        /// once beside them.
        /// </summary>
        public static readonly WireType StatuePack = Record(
            "STATUE_PACK",
            ("id", I16),
            ("is_unlock", Bool),
            ("is_reward_for_collection", Bool),
            ("statues", Int16List));

        /// <summary>A statue as the services name it; what the client sends is <see cref="StatueToSend"/>.</summary>
        public static readonly WireType Statue = Record("STATUE", ("pack_id", U8), ("id", U8));

        public static readonly WireType StatueList = ListOf("STATUE_LIST", Statue);

        /// <summary>
        /// Both ids are I32 where Statue has U8, so the two records differ on the wire despite
        /// equal field names and cannot stand in for each other.
        /// </summary>
        public static readonly WireType StatueToSend = Record("STATUE_TO_SEND", ("pack_id", I32), ("id", I32));

        public static readonly WireType StatueToSendList = ListOf("STATUE_TO_SEND_LIST", StatueToSend);

        /// <summary>
        /// Travels singly, as the argument of addSupportGiftsItem, and so has no list type beside
        /// it.
        /// </summary>
        public static readonly WireType SupportGift = Record("SUPPORT_GIFT", ("key", U64), ("reward", Reward));

        public static readonly WireType StarsPlace = Record(
            "STARS_PLACE",
            ("user_dbid", U64),
            ("icon", Text),
            ("stars", U32),
            ("name", Text));

        public static readonly WireType StarsPlaceList = ListOf("STARS_PLACE_LIST", StarsPlace);

        /// <summary>
        /// Differs from StarsPlace only in its third field, symbols in place of stars; a field
        /// added to one must be added to the other separately.
        /// </summary>
        public static readonly WireType SymbolsPlace = Record(
            "SYMBOLS_PLACE",
            ("user_dbid", U64),
            ("icon", Text),
            ("symbols", U32),
            ("name", Text));

        public static readonly WireType SymbolsPlaceList = ListOf("SYMBOLS_PLACE_LIST", SymbolsPlace);

        public static readonly WireType SpinResult = Record(
            "SPIN_RESULT",
            ("slot1", I8),
            ("slot2", I8),
            ("slot3", I8),
            ("reward_type", I8),
            ("reward_count", I32),
            ("success", Bool));

        /// <summary>
        /// Here success is a U8, while SpinResult declares its own as Bool.
        /// </summary>
        public static readonly WireType AttackResult = Record("ATTACK_RESULT", ("success", U8), ("coins", U64));

        /// <summary>
        /// Wraps a single list; the coins of a raid come as a separate argument of
        /// onReqRaidTimeLordFromDBID, whereas AttackResult carries them inside.
        /// </summary>
        public static readonly WireType RaidResult = Record("RAID_RESULT", ("tryes", UInt64List));

        public static readonly WireType ClusterInfo = Record(
            "CLUSTER_INFO",
            ("entitys", U64),
            ("clients", U64),
            ("time", U64));

        public static readonly WireType ClusterInfoList = ListOf("CLUSTER_INFO_LIST", ClusterInfo);

        public static readonly WireType Helper = Record("HELPER", ("id", I8), ("status", I8));

        public static readonly WireType HelperList = ListOf("HELPER_LIST", Helper);

        /// <summary>
        /// The flags byte has room for the WorldsFlags bits, whose sum is 1 + 2 + 4 = 7.
        /// </summary>
        public static readonly WireType World = Record(
            "WORLD",
            ("index_number", I8),
            ("flags", U8),
            ("puzzles", I16));

        public static readonly WireType WorldList = ListOf("WORLD_LIST", World);

        /// <summary>
        /// Filled once, from the fields above. A type left out still works as a field or argument
        /// type but is missing for whoever walks this list.
        /// </summary>
        public static IReadOnlyList<WireType> All { get; } =
        [
            UInt16List, Int16List, UInt64List, UserInfo, UserInfoList, Enemy, AttackEnemy,
            RewardElement, RewardElementList, Reward, RewardList, InboxEvent, InboxEventList,
            Friend, FriendList, DailyQuest, StatuePack, Statue, StatueList, StatueToSend, StatueToSendList,
            SupportGift, StarsPlace, StarsPlaceList, SymbolsPlace, SymbolsPlaceList,
            SpinResult, AttackResult, RaidResult, ClusterInfo, ClusterInfoList, Helper, HelperList, World, WorldList,
        ];
    }
}
