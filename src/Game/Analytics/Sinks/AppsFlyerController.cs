/*
 * Turns the game's analytics messages into events of the native AppsFlyer class. Init fetches that
 * class, starts it and subscribes the handlers, so it has to run before anything here can send.
 * Milestones go through Reach, which looks up their bit in the account's
 * analytics_apps_flyer_events, sends the event and asks the account to record the bit. Repeatable
 * events, such as purchases and opened stores, go straight to Send.
 */
using System.Globalization;
using Velmora.Engine;

namespace Velmora.Game;

/// <summary>Tells the attribution service of a player's milestones, each once, and of a few things every time.</summary>
public sealed class AppsFlyerController : Behaviour
{
    /// <summary>Purchases by their price in dollars.</summary>
    private static readonly Gross[] grosses =
    [
        new(1, 4.99f, AppsFlyerEvents.ltv1_4),
        new(5, 9.99f, AppsFlyerEvents.ltv5_9),
        new(10, 14.99f, AppsFlyerEvents.ltv10_14),
        new(15, 19.99f, AppsFlyerEvents.ltv15_19),
        new(20, 24.99f, AppsFlyerEvents.ltv20_24),
        new(25, 29.99f, AppsFlyerEvents.ltv25_29),
        new(30, int.MaxValue, AppsFlyerEvents.ltv30_),
    ];

    private const string SendEvent = "sendEvent";

    /// <summary>
    /// Shared by the events without values, so nothing may be added to it.
    /// </summary>
    private static readonly Dictionary<string, string> Nothing = [];

    private NativeClass _service = null!;

    public void Init()
    {
        var core = Core.Instance;
        _service = Stage.Device.Native("AppsFlyer");
        Stage.Device.Keep("AppsFlyer", _service, SendEvent);
        _service.CallStatic("initSDK", core.gs.CurrentEnvironmentType.appsFlyerKey);
        // The player's number is set before startSDK, and again at APP_OPEN, when the account may
        // be another one.
        NamePlayer();
        _service.CallStatic("setIsDebug", !core.environmentSettings.isProd);
        _service.CallStatic("startSDK");
        Messages.Subscribe(MsgName.APP_OPEN, this, AppOpen);
        AnalyticsMessages.Subscribe(AnalyticsEvents.EventsPurchase, this, EventsPurchase);
        AnalyticsMessages.Subscribe(AnalyticsEvents.BankOpen, this, BankOpen);
        AnalyticsMessages.Subscribe(AnalyticsEvents.FirstDeposit, this, () => Reach(AppsFlyerEvents.deposit_1));
        AnalyticsMessages.Subscribe(AnalyticsEvents.SecondDeposit, this, () => Reach(AppsFlyerEvents.deposit_2));
        AnalyticsMessages.Subscribe(AnalyticsEvents.ThreeDaysDepositor, this, () => Reach(AppsFlyerEvents.dep_in_3_days));
        AnalyticsMessages.Subscribe(AnalyticsEvents.CompleteTutorial, this, () => Reach(AppsFlyerEvents.complete_tutorial));
        AnalyticsMessages.Subscribe(AnalyticsEvents.ThirdSession, this, () => Reach(AppsFlyerEvents.sessions_3));
        AnalyticsMessages.Subscribe(AnalyticsEvents.CompleteWorld, this, CompleteWorld);
        AnalyticsMessages.Subscribe(AnalyticsEvents.LevelUp, this, LevelUp);
        AnalyticsMessages.Subscribe(AnalyticsEvents.Retention, this, Retention);
    }

    /// <summary>The program is put aside: tells how long the player was here.</summary>
    public void EndSession()
    {
        if (GameManager.account is { } player)
        {
            // Cast before subtracting, so a start later than the server's time gives a negative
            // number.
            var seconds = (long)player.getServerTime() - (long)player.start_session_time;
            Send(
                nameof(AppsFlyerFrequentEvents.session_time),
                new() { [nameof(AppsFlyerFrequentEvents.session_time)] = seconds.ToString(CultureInfo.InvariantCulture) });
        }
    }

    private void AppOpen(string gameUserID, string prevToken, bool upgradeUser) => NamePlayer();

    /// <summary>
    /// Sends 0 as long as there is no current account.
    /// </summary>
    private void NamePlayer() =>
        _service.CallStatic("setCustomerUserId", (TembricId.CurrentAccount?.Id ?? 0).ToString(CultureInfo.InvariantCulture));

    private void EventsPurchase(EventsPurchaseParam purchase)
    {
        // The invariant culture keeps a point in the revenue whatever the device's language: 4.99
        // goes out as "4.99".
        Send("af_purchase", new()
        {
            ["af_content_id"] = purchase.ProductID,
            ["af_content_type"] = "0",
            ["af_revenue"] = purchase.Price.ToString("G7", CultureInfo.InvariantCulture),
            ["af_currency"] = purchase.Currency,
            ["af_order_id"] = purchase.TransactionID,
            ["af_quantity"] = "0",
        });
        // The bands are in dollars, so they need PriceUSD and not the price in the store's
        // currency.
        PayedLevelGross(purchase.PriceUSD);
    }

    private void BankOpen(BankOpenParam opening) => Send(nameof(AppsFlyerFrequentEvents.bank_press), Nothing);

    private void CompleteWorld(int worldID)
    {
        // Shifting by the world's number picks the bit: world 0 gives w1_complete, world 3 gives
        // w4_complete. A 4 would land on spins_stats, hence the limit.
        if (worldID is >= 0 and < 4)
        {
            Reach((AppsFlyerEvents)((uint)AppsFlyerEvents.w1_complete << worldID));
        }
    }

    private void LevelUp(short newLevel)
    {
        // Levels count from 0, and each fifth is a milestone.
        if (newLevel is >= 4 and < 50 && newLevel % 5 == 4)
        {
            // Level 4 gives 4 / 5 = 0 and so location_lvl_5; level 49 gives 9 and so
            // location_lvl_50. This needs the ten location bits to stay adjacent and in order.
            var milestone = (AppsFlyerEvents)((uint)AppsFlyerEvents.location_lvl_5 << (newLevel / 5));
            if (Reach(milestone))
            {
                Log.Error($"LocationComplete AppsFlyer Analitycs: {milestone}");
            }
        }

        Send(nameof(AppsFlyerFrequentEvents.level_pass), Nothing);
    }

    /// <summary>
    /// Other days become NAN, which Reach turns away.
    /// </summary>
    private void Retention(int day) => Reach(day switch
    {
        1 => AppsFlyerEvents.ret1,
        3 => AppsFlyerEvents.ret3,
        7 => AppsFlyerEvents.ret7,
        14 => AppsFlyerEvents.ret14,
        30 => AppsFlyerEvents.ret30,
        _ => AppsFlyerEvents.NAN,
    });

    /// <summary>The price's band is reached, and with it all below, of which the service hears nothing.</summary>
    private void PayedLevelGross(float price)
    {
        // Both ends of a band belong to it. A price below 1 finds none and gives -1.
        var band = Array.FindIndex(grosses, gross => gross.priceMin <= price && price <= gross.priceMax);
        if (band < 0 || !Reach(grosses[band].type))
        {
            return;
        }

        // A price of 12 sends ltv10_14 and merely records ltv1_4 and ltv5_9, so a later purchase
        // of 3 sends no band. Take(band) relies on grosses being sorted by rising price.
        foreach (var lower in grosses.Take(band).Where(lower => !IsReached(lower.type)))
        {
            GameManager.account!.reqAnalyticsAppsFlyerAddEvent((ulong)lower.type);
        }
    }

    /// <summary>
    /// Without an account a milestone counts as reached, so Reach stops before it would use the
    /// missing account.
    /// </summary>
    private static bool IsReached(AppsFlyerEvents milestone) =>
        GameManager.account is not { } player || (player.analytics_apps_flyer_events & (ulong)milestone) != 0;

    private bool Reach(AppsFlyerEvents milestone)
    {
        // NAN has no bit and would never look reached, so it needs its own test.
        if (milestone == AppsFlyerEvents.NAN || IsReached(milestone))
        {
            return false;
        }

        Send(milestone.ToString(), Nothing);
        GameManager.account!.reqAnalyticsAppsFlyerAddEvent((ulong)milestone);
        return true;
    }

    private void Send(string name, Dictionary<string, string> values) => _service.CallStatic(SendEvent, name, values);

    private sealed record Gross(float priceMin, float priceMax, AppsFlyerEvents type);
}
