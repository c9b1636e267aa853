/*
 * Forwards analytics messages to the native Facebook class once Init has started it and registered
 * the handlers. Deposits and purchases are logged whenever their message comes, while the tutorial
 * and the third session pass through Reach, which consults the bits kept in the account.
 */
using System.Globalization;
using Velmora.Engine;

namespace Velmora.Game;

/// <summary>Tells Facebook of a few milestones and of purchases.</summary>
public sealed class FacebookAnalyticsController : AnalyticBaseController
{
    /// <summary>
    /// Fetched during construction, so Stage.Current must exist by then.
    /// </summary>
    private readonly NativeClass _service = Stage.Current.Device.Native("Facebook");

    public override void Init()
    {
        Stage.Current.Device.Keep("Facebook", _service, "logAppEvent", "logPurchase");
        _service.CallStatic("init");
        registerEvent(AnalyticsEvents.FirstDeposit, () => LogAppEvent("fb_mobile_initiated_checkout"));
        registerEvent(AnalyticsEvents.SecondDeposit, () => LogAppEvent("fb_mobile_achievement_unlocked"));
        registerEvent(AnalyticsEvents.CompleteTutorial, () => Reach(FBEvents.complete_tutorial, "fb_mobile_tutorial_completion"));
        registerEvent(AnalyticsEvents.ThirdSession, () => Reach(FBEvents.sessions_3, "fb_mobile_level_achieved"));
        registerEvent(AnalyticsEvents.EventsPurchase, purchase =>
            _service.CallStatic("logPurchase", purchase.Price.ToString("G7", CultureInfo.InvariantCulture), purchase.Currency));
    }

    private void LogAppEvent(string name) => _service.CallStatic("logAppEvent", name);

    /// <summary>Once in a player's life.</summary>
    private void Reach(FBEvents milestone, string name)
    {
        // Without an account nothing is logged or recorded, so the milestone stays open for a
        // later message.
        if (GameManager.account is { } player && (player.analytics_fb_events & (ulong)milestone) == 0)
        {
            LogAppEvent(name);
            player.reqAnalyticsFbAddEvent((ulong)milestone);
        }
    }
}
