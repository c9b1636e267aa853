using static Velmora.GameData.WireType;

namespace Velmora.GameData;

public static partial class AccountInterface
{
    /// <summary>What the client asks of the services.</summary>
    public static IReadOnlyList<WireMethod> BaseMethods { get; } =
    [
        // Session, clock and settings
        new("reqOnClientEnabled"),
        new("ping"),
        new("reqServerTime"),
        new("reqSetServerDifTime", ("dif", I64)),
        new("reqGoodBye"),
        new("reqIncrementLaunchCounter"),
        new("sendFireBaseToken", ("token", Text)),
        new("sendLanguage", ("language", Text)),
        new("sendOfflineNotificationStatus", ("isOn", Bool)),
        new("reqSettings"),
        new("reqClusterInfo"),

        // Profile and other players
        new("reqChangeName", ("newName", Text)),
        new("reqChangeIcon", ("newIcon", Text)),
        new("reqUsersInfo", ("dbID", Types.UInt64List)),

        // Slot machine, fuel bar and adverts
        new("reqSpinButton", ("xBetMultiplayer", I32), ("attack_dbid", U64), ("next_time_lodr_dbid", U64), ("currentTLDBID", U64), ("event_id", I32), ("main_fuel_bar_id", I32)),
        new("reqSpinButtonFUE", ("fueID", U8), ("arg1", U64), ("xBetMultiplayer", I32)),
        new("reqMFBCheck", ("curEventId", I32)),
        new("reqEndOfSpinsReward"),
        new("reqSpinsVideoViewCompleted", ("source", U8), ("status", U8)),
        new("reqVideoViewCompleted", ("ad_placement_id", U8), ("status", U8)),
        new("reqUpgradeBundlesReward"),
        new("reqMissingResourcesReward", ("coinsAmount", U32)),

        // Attack and raid
        new("reqChangeAttackEnemyFromDBID", ("dbid", U64)),
        new("reqAttackEnemyFromDBID", ("dbid", U64), ("bld_id", I32), ("trigger", U8)),
        new("reqRaidTimeLordFromDBID", ("dbid", U64), ("index", U8), ("coins", U64)),
        new("reqRaidTimeLordFromDBIDFUE", ("dbid", U64), ("index", U8), ("coins", U64)),
        new("reqAddToBattlesQueue"),
        new("reqDeleteFromBattlesQueue"),
        new("getTimeLordFromDBID", ("count", U64)),

        // Village, worlds and puzzles
        new("reqBuildingUp", ("id", I32), ("buildings", U32)),
        new("reqExtraBuildingUp"),
        new("reqLevelUp"),
        new("reqWorldComplete"),
        new("reqChangeWorld", ("id", I32)),
        new("reqChangeViewWorld", ("worldID", I32), ("locID", I32), ("cost", U64)),
        new("reqIslandEventComplete", ("success", Bool), ("island_id", I32)),
        new("reqPuzzleComplete", ("worldID", I32)),
        new("reqSetBitStorage", ("slot", I32), ("mask", U64)),

        // Statue collections
        new("reqCollectionComplete", ("packID", I32)),
        new("reqEmptyCollectionFromDBID", ("user_dbid", U64)),
        new("reqSendGiftStatues", ("dbid", U64), ("statues", Types.StatueToSendList)),
        new("reqSendGiftStatueToUsers", ("dbids", Types.UInt64List), ("statues", Types.StatueToSend)),
        new("reqAddFUEStatue"),

        // Daily bonus, calendar and daily quests
        new("reqUseDailyBonus", ("type", I32)),
        new("reqIncRewardsCalendarProgress"),
        new("reqUseDailyQuest", ("id", U8), ("status", U8)),
        new("reqUseDailyQuestMainProgress"),

        // Friends, gifts, inbox and links
        new("friendInviteAccept", ("dbid", U64)),
        new("reqSendInviteCode"),
        new("reqRemoveFriend", ("dbid", U64)),
        new("reqSendGift", ("dbid", U64)),
        new("reqSendGifts", ("dbids", Types.UInt64List)),
        new("reqSendInviteDBID", ("dbIDs", Types.UInt64List)),
        new("reqGetMyFacebookFriendsList", ("userId", Text), ("token", Text)),
        new("reqRefferalOwnerRegistration", ("dbid", U64)),
        new("reqUseEvent", ("event_id", U64), ("confirm", Bool)),
        new("useSupportGifts"),
        new("usePushGifts"),
        new("reqEventRewardLink", ("eventID", I32)),
        new("reqEventInstaLastTime", ("time", U64)),
        new("reqEventFBLastTime", ("time", U64)),
        new("reqQxConnect"),

        // Helpers, store and offers
        new("setHelper", ("helper_id", I32)),
        new("reqEatFood", ("food", I32)),
        new("buyStoreOffer", ("id", I32), ("paymentID", Text), ("amount", I32), ("couponID", I32), ("rate", F32)),
        new("buySpecialOffer", ("id", I32), ("paymentID", Text), ("amount", I32)),
        new("reqSOFirstTime"),

        // Tournaments and leaderboards
        new("reqLiderBoard", ("type", I32)),
        new("reqTournamentBoard"),
        new("reqOldTournamentPlaceByID"),
        new("reqUseTournamentReward", ("oldPlace", U64), ("tournament_type", I32)),

        // Tutorial
        new("fueSetStages", ("id", U8), ("lastStage", U8), ("checkpointStage", U8)),
        new("fueComplete", ("maskComplete", I32)),
        new("fueUncomplete", ("maskComplete", I32)),
        new("reqAddFUESpin", ("count", I32)),
        new("updateFUE"),

        // Clans
        new("reqClanCreate"),
        new("reqAddToClan", ("id", U64)),
        new("reqClanChangeName", ("name", Text)),

        // Marks of analytics events already reported
        new("reqAnalyticsAppsFlyerAddEvent", ("aevent", U64)),
        new("reqAnalyticsFbAddEvent", ("aevent", U64)),
        new("reqAnalyticsDev2DevAddEvent", ("aevent", U64)),

        // Debug panel
        new("cheatsResetProgress"),
        new("cheatsResetFuelBar"),
        new("cheatsSetSpins", ("count", I32)),
        new("cheatsSetCoins", ("count", U64)),
        new("cheatsAllDQComplete"),
        new("cheatsLevelUp"),
        new("cheatsSetBalance", ("balance", I32)),
        new("cheatAddShield"),
        new("cheatResetDailyBonus"),
        new("cheatBoomBuilding", ("bld", I32)),
        new("cheatSuicide"),
        new("cheatAddSupportGift"),
        new("cheatNewDailyQuests"),
        new("cheatsRewardCalendarNewDay"),
        new("cheatsRewardCalendarOldDay"),
        new("cheatsWorldComlete"),
        new("cheatTravel", ("world", I32), ("location", I32)),
        new("cheatStartEvent", ("event_key", Text)),
    ];
}
