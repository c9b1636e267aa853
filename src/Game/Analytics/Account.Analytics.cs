/*
 * Keeps the account's analytics counters and builds reports on coupons, adverts, locations,
 * friends, gifts, helpers, fights and buttons. The set_ methods refresh the counters from
 * Property, and the reqAnalytics methods pass an event on through baseCall. The analytics methods
 * pack their arguments into a typed report and hand it to Report, which lets it note the account's
 * state before AnalyticsMessages sends it. The methods that report on the store, events and the
 * server's requests share that same exit.
 */
namespace Velmora.Game;

/// <summary>
/// What the player's doings tell analytics: each report carries where the player stood.
/// </summary>
public sealed partial class Account
{
    /// <summary>Up to this number players are the game's own.</summary>
    private const ulong LastOwnPlayer = 360;

    /// <summary>Purchases with money.</summary>
    public uint analytics_deposit_counter { get; private set; }

    public ulong analytics_spin_counter { get; private set; }

    public ulong analytics_apps_flyer_events { get; private set; }

    public ulong analytics_dev2dev { get; private set; }

    public ulong analytics_fb_events { get; private set; }

    /// <summary>
    /// Folds the deposit count into a flag: 0 stays 0, while 1 or 7 gives 1.
    /// </summary>
    public uint isDepositorClient() => analytics_deposit_counter != 0 ? 1u : 0;

    /// <summary>
    /// The old value is not used; the new one is read from Property under a literal name. That name
    /// and the type argument must stay in step with the stored property, as in the setters below.
    /// </summary>
    public void set_analytics_deposit_counter(object? old) => analytics_deposit_counter = Property<uint>("analytics_deposit_counter");

    public void set_analytics_spin_counter(object? old) => analytics_spin_counter = Property<ulong>("analytics_spin_counter");

    public void set_analytics_apps_flyer_events(object? old) => analytics_apps_flyer_events = Property<ulong>("analytics_apps_flyer_events");

    public void set_analytics_dev2dev(object? old) => analytics_dev2dev = Property<ulong>("analytics_dev2dev");

    public void set_analytics_fb_events(object? old) => analytics_fb_events = Property<ulong>("analytics_fb_events");

    /// <summary>
    /// The literal names the call for baseCall and does not follow a rename of this method, so the
    /// two must be changed with care.
    /// </summary>
    public void reqAnalyticsAppsFlyerAddEvent(ulong aevent) => baseCall("reqAnalyticsAppsFlyerAddEvent", aevent);

    public void reqAnalyticsFbAddEvent(ulong aevent) => baseCall("reqAnalyticsFbAddEvent", aevent);

    public void reqAnalyticsDev2DevAddEvent(ulong aevent) => baseCall("reqAnalyticsDev2DevAddEvent", aevent);

    /// <param name="timeToEnd">Seconds.</param>
    public void analyticsStoreCouponPopup(CouponAction action, int couponID, int timeToEnd) =>
        Report(AnalyticsEvents.StoreCouponPopup, new(action, couponID, timeToEnd));

    public void analyticsStoreCouponActivate(CouponActivation activation, int couponID, int timeToEnd) =>
        Report(AnalyticsEvents.StoreCouponActivate, new(activation, couponID, timeToEnd));

    public void analyticsAD(PlacementType source, AdvertReward rewardType, int rewardAmount, AdvertStep complete) =>
        Report(AnalyticsEvents.AD, new(source, rewardType, rewardAmount, complete));

    /// <summary>
    /// The report takes isRepair third, before the building, unlike this parameter list. Arguments
    /// go by position, and swapping two flags would still compile.
    /// </summary>
    public void analyticsLocation(int world, int location, int building, int level, bool isComplete, bool isPuzzleComplete, bool isRepair) =>
        Report(AnalyticsEvents.Location, new(world, location, isRepair, building, level, isComplete, isPuzzleComplete));

    public void analyticsShare(ShareTrigger trigger) => Report(AnalyticsEvents.Share, new(trigger));

    /// <summary>
    /// The number of friends is the size of inGameFriends at the moment of the report, not a figure
    /// from the caller.
    /// </summary>
    public void analyticsFriends(FriendsActionIDParam action) => Report(AnalyticsEvents.Friends, new(action, inGameFriends.Count));

    public void analyticsFBInvite(uint friends, int inviteSent) => Report(AnalyticsEvents.FBInvite, new(friends, inviteSent));

    /// <summary>
    /// Callers pass only the id that fits the gift; the other one stays 0.
    /// </summary>
    public void analyticsGifts(GiftType type, int packID = 0, int statueID = 0, bool sendBack = false, bool request = false) =>
        Report(AnalyticsEvents.Gifts, new(type, packID, statueID, sendBack, request));

    /// <param name="charge">Seconds for which the helper stays awake.</param>
    public void analyticsHelpers(int helperID, HelperAction action, int charge, int potionID = 0) =>
        Report(AnalyticsEvents.Helpers, new(helperID, helpers.Count(helper => helper.status == 1), action, charge > 0, charge, potionID));

    public void analyticsPlayersInteract(bool isRaid, long coins, StrikeOutcome result)
    {
        // A raid is told against timeLord and an attack against the enemy of the last spin.
        // Without an opponent nothing is sent.
        if ((isRaid ? timeLord : lastSpinResult.enemy) is { } opponent)
        {
            var id = opponent.user_info.dbid;
            // An id up to LastOwnPlayer is sent as 0, so 360 becomes 0 and 361 stays, but the
            // friend check still uses the real id. Coins are capped before the cast: 3,000,000,000
            // is sent as 2,147,483,647 instead of wrapping to a negative number.
            Report(AnalyticsEvents.PlayersInteract, new(
                isRaid ? "raid" : "attack",
                id > LastOwnPlayer ? id : 0,
                (int)Math.Min(coins, int.MaxValue),
                inGameFriends.Exists(friend => friend.user_dbID == id),
                result,
                opponent.currentLocationId,
                opponent.currentWorldId));
        }
    }

    /// <summary>Buttons are counted in a player's first places only.</summary>
    public void analyticsUIButtonStatus(ButtonPressedType button, string status, ButtonPressedGroup group = ButtonPressedGroup.Main)
    {
        if (IsEarly)
        {
            Report(AnalyticsEvents.UIButtonStatus, new(button, status, group));
        }
    }

    /// <summary>
    /// The compiler infers T from the event, which is why callers can write a bare new(...) and
    /// still get the report type that belongs to that event.
    /// </summary>
    private void Report<T>(AnalyticsEvent<T> name, T report)
        where T : PlayerReport
    {
        // The state is noted before sending, so the message already holds it when it leaves.
        report.Note(this);
        AnalyticsMessages.Send(name, report);
    }

    /// <summary>
    /// OK is the zero value, so an unset result reads as success; callers must set a failure
    /// explicitly.
    /// </summary>
    public enum PurchaseResult
    {
        OK = 0,
        Error = 1,
        Refused = 2,
    }

    /// <summary>
    /// Starts at 1, so a default value matches none of the actions.
    /// </summary>
    public enum HelperAction
    {
        Open = 1,
        Choose = 2,
        Feed = 3,
        Action = 4,
    }

    /// <summary>
    /// Starts at 1 as well, which keeps an unset trigger apart from the named ones.
    /// </summary>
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

    /// <summary>
    /// analyticsUIButtonStatus takes its status as a string, so the compiler does not hold callers
    /// to these names.
    /// </summary>
    public enum ButtonPressedStatus
    {
        Lobby = 0,
        Menu = 1,
        SlotWindow = 2,
        On = 3,
        Off = 4,
    }

    /// <summary>
    /// Main is what analyticsUIButtonStatus uses when the caller names no group.
    /// </summary>
    public enum ButtonPressedGroup
    {
        Main = 0,
        Settings = 1,
        Community = 2,
        MoreGames = 3,
    }
}
