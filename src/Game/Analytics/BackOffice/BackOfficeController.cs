/*
 * Passes the game's analytics on to BackOffice. Init binds each event once: sessions and purchases
 * have calls of their own there, while the rest go through Forward, which fills a fresh
 * CustomParams from the report and sends it under the topic's name. The fill functions take each
 * parameter's name from the argument expression, so renaming a report's property also renames what
 * is sent. AddLong, AddUInt32, AddDbl and AddStr also decide the type and, for AddUInt32, whether
 * the value is sent at all.
 */
namespace Velmora.Game;

/// <summary>
/// Tells the maker's back office of sessions, purchases and nearly everything that players do. Each event lists its parameters here,
/// in the order in which they are sent.
/// </summary>
public sealed partial class BackOfficeController : AnalyticBaseController
{
    public override void Init()
    {
        // The session start arrives as a message with three arguments, not as an analytics report,
        // so it is subscribed to here and not registered below.
        Messages.Subscribe(MsgName.APP_OPEN, this, AppOpen);
        // Registered directly because a purchase goes to BackOffice.Purchase and not to SendEvent.
        registerEvent(AnalyticsEvents.EventsPurchase, EventsPurchase);
        ForwardStore();
        ForwardPlay();
        ForwardLiveEvents();
        ForwardSocial();
        Forward(
            AnalyticsEvents.ShowScreen,
            static (to, e) => to.AddStr(e.ElementID).AddUInt32(e.ElementType).AddUInt32(e.Action).AddUInt32(e.AutoOpen)
                .AddUInt32(e.Level).AddUInt32(e.WorldID).AddUInt32(e.LocationID));
        Forward(
            AnalyticsEvents.GameStartLoc,
            static (to, e) => to.AddStr(e.TaskName).AddStr(e.AppPhase).AddUInt32(e.TaskStatus).AddLong(e.TaskActionTime).AddLong(e.GameUserIDLoc));
    }

    /// <summary>Opens a session. A player who has just registered is named by the old token too.</summary>
    public void AppOpen(string gameUserID, string prevToken, bool upgradeUser) =>
        BackOffice.AppOpen(Core.Instance.gs.CurrentEnvironmentType.backOfficeAppID, gameUserID, upgradeUser ? prevToken : null, upgradeUser);

    private static void EventsPurchase(EventsPurchaseParam e) =>
        BackOffice.Purchase(e.Price.ToDouble(), e.Currency, e.ProductID, e.TransactionID, null, null);

    private static void Send(Topic name, CustomParams parameters) => BackOffice.SendEvent(name.Name, parameters);

    /// <summary>
    /// Registers a handler that runs for each report. The parameters are created inside the
    /// handler, so a value that one report leaves out cannot linger from the report before. The
    /// fill functions are static lambdas: they capture nothing and work only from the two
    /// arguments.
    /// </summary>
    private void Forward<T>(AnalyticsEvent<T> name, Action<CustomParams, T> fill) => registerEvent(name, report =>
    {
        var parameters = new CustomParams();
        fill(parameters, report);
        Send(name, parameters);
    });

    private void ForwardStore()
    {
        Forward(
            AnalyticsEvents.BuyIAP,
            static (to, e) => to.AddDbl(e.Price).AddStr(e.ProductID).AddStr(e.TriggerID).AddStr(e.TriggerSourceID).AddStr(e.Result)
                .AddLong(e.WorldID).AddLong(e.LocationId).AddLong(e.Stars));
        // AddOffers returns the set it was given, so the chain goes on after the five offers.
        Forward(
            AnalyticsEvents.BankOpen,
            static (to, e) => AddOffers(to.AddLong(e.IsAuto).AddStr(e.TriggerSourceID).AddStr(e.TriggerID).AddLong(e.SpecialOffer), e.OfferNames, "")
                .AddLong(e.WorldID).AddLong(e.LocationId).AddLong(e.Stars).AddLong(e.IsDepositorClient));
        // The offers are numbers here, so a missing one becomes the text "-1". The keys are still
        // OfferName1 to OfferName5, and the values are strings, as in BankOpen.
        Forward(
            AnalyticsEvents.BankPurchase,
            static (to, e) => AddOffers(
                    to.AddStr(e.PurchaseName).AddLong(e.PriceInCoins).AddLong(e.IsAuto).AddStr(e.TriggerSourceID).AddStr(e.TriggerID).AddLong(e.SpecialOffer),
                    e.OfferIds,
                    -1)
                .AddLong(e.WorldID).AddLong(e.LocationId).AddLong(e.Stars).AddLong(e.IsDepositorClient));
        // The second and third offers are the fixed text "NULL". A literal has no property name to
        // take, so their keys are passed explicitly.
        Forward(
            AnalyticsEvents.OfferShowUp,
            static (to, e) => to.AddStr(e.offer_showed_1).AddStr("NULL", "offer_showed_2").AddStr("NULL", "offer_showed_3").AddLong(e.IsAuto)
                .AddLong(e.WorldID).AddLong(e.LocationId).AddLong(e.Stars).AddLong(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.OfferPurchase,
            static (to, e) => to.AddStr(e.PurchaseName).AddDbl(e.Price).AddLong(e.IsAuto).AddLong(e.TimeToEnd).AddStr(e.Result).AddLong(e.NewDepositor)
                .AddLong(e.WorldID).AddLong(e.LocationId).AddLong(e.Stars));
        Forward(
            AnalyticsEvents.StoreCouponPopup,
            static (to, e) => to.AddUInt32(e.CouponAction).AddUInt32(e.CouponID).AddUInt32(e.TimeToEnd)
                .AddUInt32(e.LocationID).AddUInt32(e.WorldID).AddUInt32(e.Level).AddUInt32(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.StoreCouponActivate,
            static (to, e) => to.AddUInt32(e.CouponActivation).AddUInt32(e.CouponID).AddUInt32(e.TimeToEnd)
                .AddUInt32(e.LocationID).AddUInt32(e.WorldID).AddUInt32(e.Level).AddUInt32(e.IsDepositorClient));
        // AddUInt32 leaves a parameter out when its value is below 0 or above 4294967295. The last
        // value uses AddLong, which would send a -1.
        Forward(
            AnalyticsEvents.AD,
            static (to, e) => to.AddUInt32(e.Source).AddUInt32(e.RewardType).AddUInt32(e.RewardAmount).AddUInt32(e.Complete)
                .AddUInt32(e.WorldId).AddUInt32(e.LocationId).AddUInt32(e.Stars).AddLong(e.IsDepositorClient));
    }

    /// <summary>The first five offers that run, with something in the place of each missing one.</summary>
    private static CustomParams AddOffers<T>(CustomParams to, IReadOnlyList<T> offers, T none)
        where T : notnull
    {
        // The count is fixed so that the event has the same five keys however many offers run.
        // With two offers, OfferName1 and OfferName2 are real and 3 to 5 hold the substitute; a
        // sixth offer is not sent.
        for (var i = 0; i < 5; i++)
        {
            to.AddStr(i < offers.Count ? offers[i] : none, $"OfferName{i + 1}");
        }

        return to;
    }
}
