using Velmora.Engine;

namespace Velmora.Game;

/// <summary>Brings those who pass analytics on, and reports sessions, screens and the steps of the start itself.</summary>
public sealed class AnalyticsController : AppTaskBase
{
    /// <summary>Level and place of a player who is not there yet.</summary>
    private const int Nowhere = 999;

    /// <summary>The count at which the third session is reported, whatever its name says: a player's first launch is 1 by then.</summary>
    private const int ReportedLaunch = 2;

    public BackOfficeController? BackOffice { get; private set; }

    public AppsFlyerController? AppsFlyer { get; private set; }

    private FacebookAnalyticsController? FacebookAnalytics { get; set; }

    private GuruTraffController GuruTraff { get; } = new();

    /// <summary>Reports how long a step of the start took.</summary>
    public void AnalyticsGameStart(string taskName, string phaseName, State status, long actionTimeMs, long dbid) =>
        AnalyticsMessages.Send(AnalyticsEvents.GameStartLoc, new GameStartParam(taskName, phaseName, status, actionTimeMs, dbid));

    public override void OnPause(bool paused)
    {
        if (paused)
        {
            AppsFlyer?.EndSession();
        }
    }

    public override void Close()
    {
        BackOffice?.Close();
        AppsFlyer?.Object.Destroy();
        FacebookAnalytics?.Close();
        (BackOffice, AppsFlyer, FacebookAnalytics) = (null, null, null);
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.APP_OPEN, this, APPOpen);
        Messages.Subscribe(MsgName.ANALYTICS_SHOW_SCREEN, this, AnalyticsShowScreen);
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            InitAnalytics();
        }
    }

    /// <summary>Who comes first here hears first.</summary>
    private void InitAnalytics()
    {
        BackOffice = new();
        BackOffice.Init();
        AppsFlyer = new SceneObject(core.Stage, $"[{nameof(AppsFlyerController)}]").Add<AppsFlyerController>();
        AppsFlyer.Init();
        FacebookAnalytics = new();
        FacebookAnalytics.Init();
        GuruTraff.Init();
        state = State.ended;
    }

    /// <summary>A session has opened: what belongs to a first start is done.</summary>
    private void APPOpen(string gameUserId, string prevToken, bool isUpgrade)
    {
        GuruTraff.AppOpen(gameUserId, prevToken, isUpgrade);
        if (!core.startFlag || GameManager.account is not { } player)
        {
            return;
        }

        var (now, registration) = ((long)player.getServerTime(), (long)player.time_of_registration);
        AnalyticsMessages.Send(AnalyticsEvents.Retention, (int)((now / DateTimeUtils.SECONDS_IN_DAY) - (registration / DateTimeUtils.SECONDS_IN_DAY)));
        if (player.launch_counter == ReportedLaunch && now - registration is >= 0 and < DateTimeUtils.SECONDS_IN_DAY)
        {
            AnalyticsMessages.Send(AnalyticsEvents.ThirdSession);
        }

        core.startFlag = false;
    }

    private void AnalyticsShowScreen(string elementID, ScreenElement element, ScreenAction action, OpenedBy openedBy)
    {
        if (core.environmentSettings.IsAdvancedAnalytics)
        {
            var player = GameManager.account;
            AnalyticsMessages.Send(AnalyticsEvents.ShowScreen, new ShowScreenParam(
                elementID, element, action, openedBy, player?.level ?? Nowhere, player?.currentWorldId ?? Nowhere, player?.currentLocationId ?? Nowhere));
        }
    }
}
