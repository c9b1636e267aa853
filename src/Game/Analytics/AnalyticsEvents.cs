/*
 * Typed keys for the analytics bus: a sender passes one of them to AnalyticsMessages.Send and a
 * listener passes the same object to AnalyticsMessages.Subscribe. The type argument fixes the
 * payload, so the compiler rejects a report that does not fit the event. Keys without a type
 * argument carry nothing, and their handlers look up whatever else they need. Those go through the
 * Send overload that logs an error when nobody listens, while the typed overload stays silent.
 */
namespace Velmora.Game;

/// <summary>What analytics can be told. The back office knows the events by these names.</summary>
public static class AnalyticsEvents
{
    public static readonly AnalyticsEvent<EventsPurchaseParam> EventsPurchase = new();
    public static readonly AnalyticsEvent<BuyIAPParam> BuyIAP = new();
    public static readonly AnalyticsEvent<TutorialParam> Tutorial = new();
    /// <summary>
    /// BackOffice.ProductMovement sends an event under this same text straight to the library, past
    /// the bus.
    /// </summary>
    public static readonly AnalyticsEvent<EventsProductMovementParam> EventsProductMovement = new();
    public static readonly AnalyticsEvent<bool> Cheater = new();
    public static readonly AnalyticsEvent<bool> SoundOn = new();
    public static readonly AnalyticsEvent<bool> SFXOn = new();
    public static readonly AnalyticsEvent<ulong> CoinsBalance = new();
    public static readonly AnalyticsEvent<uint> SpinsBalance = new();
    /// <summary>
    /// A ushort ends at 65,535, and an unchecked cast of 65,536 would report 0, so the sender has
    /// to mind the range before it narrows a count.
    /// </summary>
    public static readonly AnalyticsEvent<ushort> LowPotionBalance = new();
    public static readonly AnalyticsEvent<ushort> MediumPotionBalance = new();
    public static readonly AnalyticsEvent<ushort> HighPotionBalance = new();
    public static readonly AnalyticsEvent<short> LevelUp = new();

    /// <summary>The world left.</summary>
    public static readonly AnalyticsEvent<int> CompleteWorld = new();

    /// <summary>
    /// Carries the trigger alone; the forwarder adds world, location and stars from the account
    /// when the event is delivered, not when it is sent.
    /// </summary>
    public static readonly AnalyticsEvent<Account.FBConnectTrigger> FBConnect = new();
    public static readonly AnalyticsEvent<FBInviteParam> FBInvite = new();
    public static readonly AnalyticsEvent<ClanCreateParam> ClanCreate = new();
    public static readonly AnalyticsEvent<JoinClanParam> JoinClan = new();
    public static readonly AnalyticsEvent<LeaveClanParam> LeaveClan = new();
    public static readonly AnalyticsEvent<ShareParam> Share = new();
    public static readonly AnalyticsEvent<FriendsParam> Friends = new();
    /// <summary>
    /// Shares its payload type with FBConnect, but the back office gets the trigger as "TriggerId"
    /// here and as "TriggerID" there.
    /// </summary>
    public static readonly AnalyticsEvent<Account.FBConnectTrigger> FacebookLoginStart = new();
    public static readonly AnalyticsEvent<FBLoginFailParam> FacebookLoginFail = new();
    public static readonly AnalyticsEvent FacebookLoginCompleted = new();
    public static readonly AnalyticsEvent FacebookAutoConnect = new();
    public static readonly AnalyticsEvent NotificationGet = new();
    public static readonly AnalyticsEvent NotificationOpen = new();
    public static readonly AnalyticsEvent<BankOpenParam> BankOpen = new();
    public static readonly AnalyticsEvent<BankPurchaseParam> BankPurchase = new();
    public static readonly AnalyticsEvent<OfferShowUpParam> OfferShowUp = new();
    public static readonly AnalyticsEvent<OfferPurchaseParam> OfferPurchase = new();
    public static readonly AnalyticsEvent FirstDeposit = new();
    public static readonly AnalyticsEvent SecondDeposit = new();
    public static readonly AnalyticsEvent ThreeDaysDepositor = new();
    public static readonly AnalyticsEvent<CollectionParam> Collection = new();
    public static readonly AnalyticsEvent<PuzzlesParam> Puzzles = new();
    public static readonly AnalyticsEvent<DailyBonusParam> DailyBonus = new();
    public static readonly AnalyticsEvent<ADParam> AD = new();
    public static readonly AnalyticsEvent<LocationParam> Location = new();
    public static readonly AnalyticsEvent<TournamentShowUpParam> TournamentShowUp = new();
    public static readonly AnalyticsEvent<TournamentEndParam> TournamentEnd = new();
    public static readonly AnalyticsEvent<TournamentProgressParam> TournamentProgress = new();
    public static readonly AnalyticsEvent<ButtonStatusParam> UIButtonStatus = new();
    public static readonly AnalyticsEvent<DailyTaskParam> DailyTask = new();
    public static readonly AnalyticsEvent<RewardCalendarParam> RewardCalendar = new();
    public static readonly AnalyticsEvent<StoreCouponPopupParam> StoreCouponPopup = new();
    public static readonly AnalyticsEvent<StoreCouponActivateParam> StoreCouponActivate = new();
    public static readonly AnalyticsEvent<FuelBarParam> FuelBar = new();
    public static readonly AnalyticsEvent<IslandBonusStatusParam> IslandBonusStatus = new();
    public static readonly AnalyticsEvent CompleteTutorial = new();
    /// <summary>
    /// Sent by AnalyticsController at launch counter 2, and only if less than a day has passed
    /// since the registration.
    /// </summary>
    public static readonly AnalyticsEvent ThirdSession = new();
    public static readonly AnalyticsEvent<GiftParam> Gifts = new();
    public static readonly AnalyticsEvent<HelpersParam> Helpers = new();
    public static readonly AnalyticsEvent<PlayersInteractParam> PlayersInteract = new();
    /// <summary>
    /// One text for the group; the numeric pair of BackOffice.SetAbInfo takes a separate way to the
    /// library.
    /// </summary>
    public static readonly AnalyticsEvent<SetABGroupParam> SetABGroup = new();

    /// <summary>Days since the player's registration, on the first start of a session.</summary>
    public static readonly AnalyticsEvent<int> Retention = new();

    /// <summary>
    /// Sent only while advanced analytics is switched on; level, world and location are 999 when
    /// there is no player yet.
    /// </summary>
    public static readonly AnalyticsEvent<ShowScreenParam> ShowScreen = new();
    /// <summary>
    /// Steps of the start can end before the login, and their reports then wait on the bus until
    /// it.
    /// </summary>
    public static readonly AnalyticsEvent<GameStartParam> GameStartLoc = new();
}
