namespace Velmora.Game;

/// <summary>
/// What the player's doings tell analytics. The counters are kept; the reports are composed once there is a sink for them.
/// </summary>
public sealed partial class Account
{
    /// <summary>Purchases with money.</summary>
    public uint analytics_deposit_counter { get; private set; }

    public ulong analytics_spin_counter { get; private set; }

    public ulong analytics_apps_flyer_events { get; private set; }

    public ulong analytics_dev2dev { get; private set; }

    public ulong analytics_fb_events { get; private set; }

    public uint isDepositorClient() => analytics_deposit_counter != 0 ? 1u : 0;

    public void set_analytics_deposit_counter(object? old) => analytics_deposit_counter = Property<uint>("analytics_deposit_counter");

    public void set_analytics_spin_counter(object? old) => analytics_spin_counter = Property<ulong>("analytics_spin_counter");

    public void set_analytics_apps_flyer_events(object? old) => analytics_apps_flyer_events = Property<ulong>("analytics_apps_flyer_events");

    public void set_analytics_dev2dev(object? old) => analytics_dev2dev = Property<ulong>("analytics_dev2dev");

    public void set_analytics_fb_events(object? old) => analytics_fb_events = Property<ulong>("analytics_fb_events");

    public void reqAnalyticsAppsFlyerAddEvent(ulong aevent) => baseCall("reqAnalyticsAppsFlyerAddEvent", aevent);

    public void reqAnalyticsFbAddEvent(ulong aevent) => baseCall("reqAnalyticsFbAddEvent", aevent);

    public void reqAnalyticsDev2DevAddEvent(ulong aevent) => baseCall("reqAnalyticsDev2DevAddEvent", aevent);

    public void SendAnalytics(IncomingValues change, EFromSubtype subtype1, uint subtype2)
    {
    }

    public void SendRewardAnalytics(TReward reward, long multiplier)
    {
    }

    public void SendPuzzleAnalytics()
    {
    }

    public void analyticsStartSpinsTimer(long spins)
    {
    }

    public void analyticsDailyTask(Quest quest, DQAction action)
    {
    }

    public void analyticsReawrdCalendar(List<TReward> rewards)
    {
    }

    public void analyticsLocation(int WorldID, int LocationID, int BuildingID, int BuildingLevel, int Complete, int PuzzleComplete, int Repair)
    {
    }

    public void analyticsTournamentProgress(string source, long amount)
    {
    }

    public void analyticsTournamentEnd()
    {
    }

    public void analyticsTournamentShowUp(int IsAuto, string popupID, int type)
    {
    }

    /// <summary>Takes the purchase from the list of those begun at an offer's screen.</summary>
    public void analyticsOfferPurchase(IAPProduct product, PurchaseResult result) =>
        Core.Instance.IAPController.purchases.RemoveAll(purchase => purchase.productKey == product.store_key);

    public void analyticsBankPurchase(string packId, int price)
    {
    }

    public void analyticsBuyIAP(IAPProduct product, PurchaseResult result)
    {
    }

    public void analyticsOfferShowUp(SpecialOffer offer, bool autoOpen)
    {
    }

    /// <param name="actionID">1 claimed, 2 closed.</param>
    public void analyticsStoreCouponPopup(int actionID, int couponID, int secondsLeft)
    {
    }

    /// <param name="actionID">1 activated, 2 ended.</param>
    public void analyticsStoreCouponActivate(int actionID, int couponID, int secondsLeft)
    {
    }

    public void analyticsHelpers(int helperID, HelperAction action, int isActive, int charge, int potionID)
    {
    }

    /// <param name="kind">0 an attack, 1 a raid.</param>
    public void analyticsPlayersInteract(int kind, long coins, byte result)
    {
    }

    public void analyticsShare(ShareTrigger trigger)
    {
    }

    public void analyticsFriends(int ActionID)
    {
    }

    public void analyticsGifts(GiftType type, int packID, int statueID, bool sendBack, bool request)
    {
    }

    /// <param name="islandBonusStatus">1 started, 2 time is up, 3 reward received.</param>
    public void analyticsIslandBonusStatus(int islandBonusStatus, int timeToEnd)
    {
    }

    /// <param name="complete">1 watched, 2 started.</param>
    public void analyticsAD(int source, int rewardType, int rewardAmount, int complete)
    {
    }

    /// <param name="fuelBarType">1 the regular bar, 2 an event's.</param>
    /// <param name="checkpointID">0 a section has begun, 1 it is full.</param>
    public void analyticsFuelBar(int fuelBarType, int checkpointID, string symbolCollectType, int symbolAmount)
    {
    }

    public void analyticsBankOpen(int isAuto, string source, string trigger)
    {
    }

    public void analyticsUIButtonStatus(ButtonPressedType pressedButton, string buttonStatus, ButtonPressedGroup buttonGroup)
    {
    }

    public enum PurchaseResult
    {
        OK = 0,
        Error = 1,
        Refused = 2,
    }

    public enum HelperAction
    {
        Open = 1,
        Choose = 2,
        Feed = 3,
        Action = 4,
    }

    public enum ShareTrigger
    {
        UpgradeLocation = 1,
        WorldComplete = 2,
        UpgradeExtra = 3,
        Attack = 4,
        AttackWithSheet = 5,
        Raid = 6,
        BigDaily = 7,
        Helper = 8,
        PuzzleComplete = 9,
        LeaderBoard = 10,
        StatueCollection = 11,
    }

    public enum GiftType
    {
        Capsule_Send = 0,
        Statue_Send = 1,
        Capsule_Received = 2,
        Statue_Received = 3,
        Statue_Request = 4,
    }

    public enum DQAction
    {
        Get = 0,
        Complete = 1,
        Refresh = 2,
        Claim = 3,
    }

    public enum ButtonPressedType
    {
        PlayBtn = 0,
        IslandBtn = 1,
        StoreBtn = 2,
        DailyBonusBtn = 3,
        InboxBtn = 4,
        FriendsBtn = 5,
        CollectionsBtn = 6,
        MapBtn = 7,
        LeaderboardBtn = 8,
        SettingsBtn = 9,
        SoundBtn = 10,
        MusicBtn = 11,
        GeneralNotifBtn = 12,
        RaidNotifBtn = 13,
        LanguageBtn = 14,
        RateBtn = 15,
        TutorialBtn = 16,
        CopyIdBtn = 17,
        PrivacyBtn = 18,
        SuppotBtn = 19,
        JoinFbBtn = 20,
        VisitBtn = 21,
        FollowInstBtn = 22,
        FollowTwitterBtn = 23,
        GameBtn = 24,
    }

    public enum ButtonPressedStatus
    {
        Lobby = 0,
        Menu = 1,
        SlotWindow = 2,
        On = 3,
        Off = 4,
    }

    public enum ButtonPressedGroup
    {
        Main = 0,
        Settings = 1,
        Community = 2,
        MoreGames = 3,
    }
}
