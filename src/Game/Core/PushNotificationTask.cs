/*
 * Stands between the game and the device's notification service. Messages schedule and cancel the
 * game's own reminders, while events of the service bring the token, the registration, clicks and
 * arrivals. Once the service has registered the device, the task passes the registration on to the
 * push server, if one is set. Failures on that way are at most logged and do not stop the task.
 */
namespace Velmora.Game;

/// <summary>Reminders of the game's own and messages from the push server. Started once, it works for the whole run.</summary>
public sealed class PushNotificationTask : AppTaskBase
{
    private static Notifications Service => core.Stage.Device.Notifications;

    /// <summary>By this the push service knows the device; empty until it has told.</summary>
    public string FCMUserToken { get; private set; } = "";

    /// <summary>
    /// Becomes true when the service reports that it is ready, not when Initialize returns.
    /// </summary>
    public bool isInited { get; private set; }

    public void OnNotificationsEnabledToggleValueChanged(bool on)
    {
        // Writes only a real change, so that the service is not told the value it already has.
        if (Service.Enabled != on)
        {
            Service.Enabled = on;
        }
    }

    public void OnReciveToken(string token) => FCMUserToken = token;

    /// <summary>
    /// The message puts the delay first, the service the type. Both are int here, so the compiler
    /// would not notice a swap.
    /// </summary>
    public void ScheduleNotification(int delay, string title, string text, int type) => Service.Schedule(type, delay, title, text);

    public void CancelAll() => Service.CancelAll();

    /// <summary>
    /// Mirrors the event handlers of Init. One added there has to come off here too, or the service
    /// would go on calling a closed task.
    /// </summary>
    public override void Close()
    {
        Service.TokenReceived -= OnReciveToken;
        Service.Initialized -= OnInitialized;
        Service.Registered -= SendRegistrationId;
        Service.RegistrationFailed -= OnPushRegistrationFailed;
        Service.Clicked -= OnNotificationClicked;
        Service.Received -= OnNotificationsReceived;
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.NOTIFICATION_SCHEDULE_MASSEGE, this, ScheduleNotification);
        Messages.Subscribe(MsgName.NOTIFICATION_SCHEDULE_CANCEL_ALL, this, CancelAll);
        Service.TokenReceived += OnReciveToken;
        Service.Initialized += OnInitialized;
        Service.Registered += SendRegistrationId;
        Service.RegistrationFailed += OnPushRegistrationFailed;
        Service.Clicked += OnNotificationClicked;
        Service.Received += OnNotificationsReceived;
        // The handlers are on before this call, so that an event raised during it is not missed.
        if (!Service.Initialize())
        {
            Log.Error("Initialization Error! Please check the logs.");
        }
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        // Applies only a saved "off". With the setting on, or with no local storage yet, the
        // service stays as it is.
        if (value == State.inProgress && core.localStorage is { isGeneralNotificationOn: false })
        {
            OnNotificationsEnabledToggleValueChanged(false);
        }
    }

    private void OnInitialized()
    {
        isInited = true;
        Service.Badge = 0;
    }

    private void SendRegistrationId(string provider, string registrationId)
    {
        Service.Subscribe("all");
        Register(provider, registrationId);
    }

    /// <summary>
    /// Runs on after the event handler has returned. No caller learns how it ended, so a refused
    /// request shows only in the log.
    /// </summary>
    private async void Register(string provider, string registrationId)
    {
        // This comes first because the server's address is read only after the servers have been
        // found. If they are not, the device is not registered.
        if (!await core.FindServers())
        {
            return;
        }

        if (CoreConstants.FCMServerURL.Length == 0)
        {
            Log.Warning("No push server is set; only the game's own reminders arrive.");
            return;
        }

        var request = await core.Stage.Web.PostForm(
            CoreConstants.FCMServerURL + "/register",
            [new("uid", core.Stage.Device.Facts.Id), new("provider", provider), new("id", registrationId)]).Completion;
        if (!request.Succeeded)
        {
            Log.Warning($"The push server did not register this device ({request.Error}); only the game's own reminders arrive.");
        }
    }

    private void OnPushRegistrationFailed(string failure) => Log.Error("OnPushRegistrationFailed!!!!!: " + failure);

    /// <summary>
    /// A click is logged and counted in the analytics; it opens nothing in the game.
    /// </summary>
    private void OnNotificationClicked(LocalNotification notification)
    {
        Log.Error($"Notification {notification.Id}: {notification.Title}");
        Log.Info("OnNotificationClicked Use it if neede!!!");
        AnalyticsMessages.Send(AnalyticsEvents.NotificationOpen);
    }

    /// <summary>
    /// One analytics event goes out for each call, however many notifications the list holds.
    /// </summary>
    private void OnNotificationsReceived(IReadOnlyList<LocalNotification> notifications)
    {
        Log.Info("OnNotificationsReceived Use it if neede!!!");
        AnalyticsMessages.Send(AnalyticsEvents.NotificationGet);
    }
}
