/*
 * Turns events from the network, the message bus and the pause handling into the task's state and
 * subState. Failures set State.fail with a subState as the reason, mostly through Disconnect. A
 * line that breaks after login is treated more gently: onDisconnected marks the session for
 * reconnection, OnFrame measures the waiting time, and onReloginBaseappTimer makes the tries until
 * one succeeds or they run out.
 */
using System.Text;
using Velmora.Game.Net;

namespace Velmora.Game;

/// <summary>What the game server and the device do to the session. The public names are those of the events.</summary>
public sealed partial class LoginToGameServerTask
{
    private const ushort LoggedInElsewhere = 9;
    private const ushort CodeWithText = 20;
    private const int MostRelogins = 3;

    private int _reloginCount;
    private float _reloginTimer;
    private long _startPauseTime;

    public void OnLoginSuccessfully(ulong uuid, int entityId, Account account, bool isTembricIDUpgrade)
    {
        if (state == State.fail)
        {
            // The line broke a moment before, and the login is made anew.
            return;
        }

        var storage = core.localStorage!;
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        GameManager.account = account;
        account.start_session_time = account.getServerTime();
        // The counter is read before its increment is requested, so zero marks a first launch,
        // when the server is also sent the language and the notification setting.
        if (core.startFlag)
        {
            if (account.launch_counter == 0)
            {
                account.sendLanguage(core.Stage.Texts.Language);
                account.sendOfflineNotificationStatus(storage.isAttakNotificationOn);
            }

            Event.fireOut(Events.NEED_TO_SHOW_OFFER);
            account.reqIncrementLaunchCounter();
        }

        Event.fireOut(Events.SERVER_LOGIN_SUCCESS);
        if (TembricId.CurrentAccount?.IsAnyFacebookLinked() == true)
        {
            AnalyticsMessages.Send(AnalyticsEvents.FacebookAutoConnect);
        }

        // During a move the current authorization is still the old one. It must be replaced before
        // SwitchAutorizedType below, which would otherwise be given the old kind.
        if (_authorizationMode == EAuthorizationMode.change)
        {
            currentExternalAuthorize = newExternalAuthorize;
            newExternalAuthorize = null;
        }

        storage.SwitchAutorizedType(currentExternalAuthorize!.GetAuthorizeType());
        account.sendFireBaseToken(core.PushNotificationTask.FCMUserToken);
        account.UpdateBuildingPrices();
        account.UpdateCollectionsData();
        // Set last, so that whoever reacts to the end of the task finds the account and the stored
        // kind in place.
        state = State.ended;
    }

    public void onKicked(ushort code)
    {
        error = $"onKicked! failCode: {code}";
        Log.Error(error);
        // Once the state is fail, a following onDisconnected leaves subState alone, so the reason
        // for the kick survives.
        subState = code == LoggedInElsewhere ? SubState.otherClient : SubState.disconnect;
        state = State.fail;
    }

    public void onDisconnected()
    {
        Log.Info($"onDisconnected: {state}");
        _reloginCount = 0;
        _reloginTimer = 0;
        // An ended task means that the player was already in the game, so reconnection is tried; a
        // login still under way fails instead, and an earlier failure keeps its reason.
        if (state == State.ended)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectPopup);
            subState = SubState.reconnectToBaseServer;
        }
        else if (state != State.fail)
        {
            Disconnect(SubState.disconnect);
        }
    }

    public void onConnectionState(bool success)
    {
        if (!success)
        {
            Disconnect(SubState.disconnect);
        }
    }

    public void onLoginFailed(ushort code, byte[] data)
    {
        error = $"login is failed, err= {gameapp?.serverErr(code)}";
        if (code == CodeWithText)
        {
            error += $" || {Encoding.ASCII.GetString(data)}";
        }

        Log.Error(error);
        Disconnect(SubState.disconnect);
    }

    public void onVersionNotMatch(string client, string server) => RefuseVersion($"Server Version not match: {client}||{server}");

    public void onScriptVersionNotMatch(string client, string server) =>
        RefuseVersion($"Server Scripts Version not match: {client}||{server}");

    public void onLoginBaseappFailed(ushort code)
    {
        error = $"onLoginBaseappFailed with failCode: {code}";
        Log.Error(error);
        Disconnect(SubState.disconnect);
    }

    public void onReloginBaseappFailed(ushort code)
    {
        error = $"onReloginBaseappFailed! failCode: {code}";
        Log.Error(error);
        // This is 3 + 2 = 5, above the limit, so a further timer call would disconnect and not try
        // again.
        _reloginCount = MostRelogins + 2;
        Disconnect(SubState.disconnect);
    }

    public void onReloginBaseappSuccessfully()
    {
        // The comparison with true also covers a null gameapp, as Close leaves it.
        if (gameapp?.networkInterface().valid() != true)
        {
            // The line has broken again meanwhile, and is still to be looked for.
            return;
        }

        // Clearing subState stops the relogin timer in OnFrame.
        subState = SubState.NAN;
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
    }

    public void onLoginBaseapp() => subState = SubState.NAN;

    public void Loginapp_importClientMessages() => Log.Info("Loginapp_importClientMessages ...");

    public void Baseapp_importClientMessages() => Log.Info("Baseapp_importClientMessages ...");

    public void Baseapp_importClientEntityDef() => Log.Info("importClientEntityDef ...");

    /// <summary>The player may have come back from the account overlay as somebody else.</summary>
    public void OnTembricInOverlayClosed()
    {
        // Either difference is enough: a guest who registers and keeps the same id still needs a
        // new login.
        if (TembricId.CurrentAccount is { } account
            && (core.localStorage!.lastQXReg != account.IsRegistered || core.localStorage.lastQXID != account.Id))
        {
            Disconnect(SubState.changeTembricId);
        }
    }

    public void NewGameSettingsAvaliable(bool isReloadNeeded)
    {
        if (isReloadNeeded)
        {
            Disconnect(SubState.updateGameSettings);
        }
        else
        {
            Messages.Send(MsgName.LIGHT_UPDATE_GAME_GETTINGS_JSON);
        }
    }

    /// <summary>The debug panel has changed the player on the server: only a new session shows it.</summary>
    public void SuicideEnd()
    {
        core.startFlag = true;
        LeaveServer(SubState.newSession);
    }

    public override void OnPause(bool paused)
    {
        var now = DateTimeUtils.GetCurrentTime();
        if (!paused && state == State.ended && GameManager.gameSettings is { } settings)
        {
            // The limit for a new session is tested first. If it were 600 and destroy_timer_value
            // 60, an absence of 700 would start a new session, 100 would cause a relogin, and 30
            // would only ask for the server time.
            var away = now - _startPauseTime;
            if (away >= settings.client_pause_min_time)
            {
                core.startFlag = true;
                LeaveServer(SubState.newSession);
            }
            else if (away >= settings.destroy_timer_value)
            {
                LeaveServer(SubState.relogin);
            }
            else
            {
                GameManager.account?.reqServerTime();
            }
        }

        // Written on pause and on return alike, and only after the absence has been measured from
        // the old value.
        _startPauseTime = now;
    }

    private void onReloginBaseappTimer()
    {
        _reloginCount++;
        // Calls one to three send a relogin; the fourth raises the count to 4 and gives up.
        if (_reloginCount > MostRelogins)
        {
            Disconnect(SubState.disconnect);
            return;
        }

        gameapp?.reloginBaseapp();
        _reloginTimer = 0;
    }

    private void LeaveServer(SubState reason)
    {
        gameapp?.networkInterface().close(false);
        Disconnect(reason);
    }

    private void RefuseVersion(string text)
    {
        error = text;
        Log.Error(text);
        Disconnect(SubState.hardUpdate);
    }
}
