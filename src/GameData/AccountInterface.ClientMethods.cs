using static Velmora.GameData.WireType;

namespace Velmora.GameData;

public static partial class AccountInterface
{
    /// <summary>What the services call on the client.</summary>
    public static IReadOnlyList<WireMethod> ClientMethods { get; } =
    [
        // Session, settings and content
        new("onReqOnClientEnabled", ("isTembricIDUpgrade", Bool)),
        new("onPing"),
        new("setGeneralSettingsIndex", ("index", U16), ("isNeedReload", Bool)),
        new("setClientBundleVersion", ("version", U32)),
        new("onReqSettings", ("settings", Text)),
        new("onReqClusterInfo", ("info", Types.ClusterInfoList)),

        // Balances: each tells a change and its cause, the balance itself is a property
        new("setCoins", ("oldCoins", U64), ("amount", I64), ("from", U8), ("from_type1", U32), ("from_type2", U32)),
        new("setSpins", ("oldSpins", U32), ("amount", I64), ("from", U8)),
        new("setStars", ("oldStars", I32), ("amount", I32), ("from", U8)),
        new("setTournamentSymbols", ("oldSumbols", U64), ("amount", I64), ("from", U8)),

        // Slot machine and fuel bar
        new("onReqSpinButton", ("result", Types.SpinResult)),
        new("setAttackEnemy", ("enemy", Types.AttackEnemy)),
        new("onReqSpinsVideoViewCompleted"),
        new("setMFB", ("cur", I16), ("section", U16), ("progress", U16), ("trigger", I32)),
        new("setMFBpart", ("amount", I16)),

        // Attack and raid
        new("setTimeLord", ("enemy", Types.Enemy)),
        new("updateTimeZorquil", ("coins", U64)),
        new("onReqAttackEnemyFromDBID", ("result", Types.AttackResult)),
        new("onReqRaidTimeLordFromDBID", ("result", Types.RaidResult), ("coins", U64)),
        new("isMeAchtung", ("eventType", U8), ("user", Types.UserInfo), ("coins", U64)),

        // Village and worlds
        new("onReqLevelUp", ("success", Bool), ("newLevel", I16), ("currentWorldID", I32), ("currentLocationID", I32), ("viewWorldID", I32), ("viewLocationID", I32)),
        new("onReqBuildingUp", ("success", Bool), ("id", I32), ("stars", I32)),
        new("onReqExtraBuildingUp", ("success", Bool), ("stars", I32)),
        new("onReqChangeWorld", ("currentWorldID", I32), ("currentLocationID", I32), ("viewWorldID", I32), ("viewLocationID", I32)),
        new("onReqChangeViewWorld", ("currentWorldID", I32), ("currentLocationID", I32), ("viewWorldID", I32), ("viewLocationID", I32)),
        new("setWordlsData", ("currentWorldID", I32), ("currentLocationID", I32), ("viewWorldID", I32), ("viewLocationID", I32)),

        // Daily bonus, leaderboards, tournaments
        new("onPayedDailyBonus"),
        new("onReqUseDailyBonus", ("index", U8)),
        new("onReqFriendsLiderBoard", ("places", Types.StarsPlaceList)),
        new("onReqGlobalLiderBoard", ("places", Types.StarsPlaceList), ("myPlace", U64)),
        new("onReqEventLiderBoard", ("places", Types.StarsPlaceList)),
        new("onReqTournamentBoard", ("places", Types.SymbolsPlaceList), ("TPlace", U64)),
        new("onReqOldTournamentPlaceByID", ("oldPlace", U64)),
        new("setTournamentResult", ("place", U64)),
        new("setTournamentStarted"),
        new("setTournamentFinished"),

        // Helpers
        new("onTomvaleAction", ("spins", U32)),
        new("onDravikAction"),
        new("changeHelperStatus", ("helperID", U8)),

        // Friends, inbox and other players
        new("onReqFriendInviteAccept", ("status", U8), ("lastDeleteTime", U64), ("dbid", U64)),
        new("onReqGetMyFacebookFriendsList", ("dbids", Types.UInt64List)),
        new("updateUsersInfo", ("users", Types.UserInfoList)),
        new("addFriend", ("friend", Types.Friend)),
        new("updateFriend", ("friend", Types.Friend)),
        new("removeFriend", ("dbid", U64)),
        new("addEvent", ("event", Types.InboxEvent)),
        new("updateEvent", ("event", Types.InboxEvent)),
        new("delEvent", ("event_id", U64)),

        // Rewards and gifts
        new("drawReward", ("reward", Types.Reward), ("multiplier", I64)),
        new("drawRewardList", ("rewards", Types.RewardList), ("multiplier", F64)),
        new("clearSupportGifts"),
        new("addSupportGiftsItem", ("gift", Types.SupportGift)),
        new("initializeSupportGifts"),
        new("clearPushGifts"),
        new("addPushGiftsItem", ("id", U16)),
        new("initializePushGifts"),

        // Collections
        new("clearCollections"),
        new("addColletionItem", ("pack", Types.StatuePack)),
        new("initializeColletion"),
        new("setNewStatuesList", ("statues", Types.StatueList)),
        new("onReqEmptyCollectionFromDBID", ("user_dbid", U64), ("invert", Bool), ("statues", Types.StatueList)),

        // Daily quests
        new("clearDailyQuest"),
        new("addDailyQuest", ("quest", Types.DailyQuest)),
        new("initializeDailyQuest"),
        new("updateDailyQuest", ("index", U8), ("quest", Types.DailyQuest)),

        // Game events; the end is a length counted from the start
        new("clearGameEvents"),
        new("addGameEventsItem", ("event_id", U32), ("param", I16), ("start_time", U64), ("stage_time", U64), ("end_time", U64)),
        new("initializeGameEvents"),

        // Reports to analytics whose moment only the server knows
        new("analiticsFirstDepositor"),
        new("analiticsSeconDepositor"),
        new("analiticsThreeDaysDepositor"),
        new("analyticsCollection", ("CollectionID", I32), ("WorldID", I32), ("Stars", U32)),
        new("analyticsPuzzles", ("WorldID", I32), ("Progress", I32)),
        new("analyticsDailyBonus", ("CardID", I32), ("DailyBonusType", I32), ("WorldID", I32), ("NewDepositor", I32),
            ("FreeAttempts", I32), ("PaidAttempts", I32), ("FreeAttemptsAll", I32), ("PaidAttemptsAll", I32)),
        new("analyticsABGroup", ("group", U8)),
        new("analyticsBuildingUpgrade", ("upIndex", U16)),
        new("analyticsReward", ("reward", Types.Reward)),
        new("analyticsEventsProductMovement", ("movement", Types.UInt64List)),
    ];
}
