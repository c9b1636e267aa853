/*
 * Sets up the network app, feeds it on each frame and tears it down again. Init registers the
 * handlers before the app is created, and the change to inProgress starts TryLogin. From then on
 * OnFrame lets the app receive, runs the queued events, and checks the relogin timer and the login
 * time limit. The handlers report back through state and subState, which the frame loop reads.
 */
using Velmora.Game.Net;

namespace Velmora.Game;

/// <summary>
/// Login sets it by whether an old authorization was given, and OnLoginSuccessfully reads it to see
/// whether the new one must take over.
/// </summary>
public enum EAuthorizationMode
{
    login = 0,

    /// <summary>The login moves the player from one authorization to another.</summary>
    change = 1,
}

/// <summary>Owns the connection to the game server for the length of a session.</summary>
public sealed partial class LoginToGameServerTask : AppTaskBase
{
    /// <summary>
    /// A settings value with exactly this text is replaced by the device's data folder.
    /// </summary>
    private const string ApplicationFolder = "Application.persistentDataPath";

    /// <summary>Seconds for which a minimised program stays in touch; after that the player counts as gone.</summary>
    private const int LongestRest = 12 * 3600;

    /// <summary>
    /// Null before initEntityNet and after Close, hence the null-conditional calls.
    /// </summary>
    private EntityNetApp? gameapp;
    private EAuthorizationMode _authorizationMode;
    /// <summary>
    /// In a move this stays the old authorization until the server has accepted the new one.
    /// </summary>
    private ExternalAuthorization? currentExternalAuthorize;
    private ExternalAuthorization? newExternalAuthorize;

    public override void OnFrame()
    {
        // Comes first, so that the checks below see what this frame's events did to state and
        // subState.
        EntityNetUpdate();
        if (state == State.ended && subState == SubState.reconnectToBaseServer)
        {
            _reloginTimer += core.Clock.RealDelta;
            // The timer restarts after each try. With a timeout of 5 and no answer, tries come at
            // about 5, 10 and 15, and the session is given up at about 20.
            if (_reloginTimer >= core.gs.reconnectTimeout)
            {
                onReloginBaseappTimer();
            }
        }

        WatchLogin();
    }

    public void Disconnect(SubState reason)
    {
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        // The reason is stored before the state, so code that reacts to the failure can already
        // read it.
        subState = reason;
        state = State.fail;
    }

    public override void Close()
    {
        core.Stage.Resting -= Rest;
        _authorizationMode = EAuthorizationMode.login;
        currentExternalAuthorize = newExternalAuthorize = null;
        gameapp?.destroy();
        // Must be null for initEntityNet to build a new app, because it keeps an existing one.
        gameapp = null;
    }

    protected override void Init()
    {
        core.Stage.Resting += Rest;
        Event.registerOut(Events.ENTITYNET_onLoginSuccessfully, this, OnLoginSuccessfully);
        Event.registerOut(Events.ENTITYNET_onKicked, this, onKicked);
        Event.registerOut(Events.ENTITYNET_onDisconnected, this, onDisconnected);
        Event.registerOut(Events.ENTITYNET_onConnectionState, this, onConnectionState);
        Event.registerOut(Events.ENTITYNET_onLoginFailed, this, onLoginFailed);
        Event.registerOut(Events.ENTITYNET_onVersionNotMatch, this, onVersionNotMatch);
        Event.registerOut(Events.ENTITYNET_onScriptVersionNotMatch, this, onScriptVersionNotMatch);
        Event.registerOut(Events.ENTITYNET_onLoginBaseappFailed, this, onLoginBaseappFailed);
        Event.registerOut(Events.ENTITYNET_onReloginBaseappFailed, this, onReloginBaseappFailed);
        Event.registerOut(Events.ENTITYNET_onReloginBaseappSuccessfully, this, onReloginBaseappSuccessfully);
        Event.registerOut(Events.ENTITYNET_onLoginBaseapp, this, onLoginBaseapp);
        Event.registerOut(Events.ENTITYNET_Loginapp_importClientMessages, this, Loginapp_importClientMessages);
        Event.registerOut(Events.ENTITYNET_Baseapp_importClientMessages, this, Baseapp_importClientMessages);
        Event.registerOut(Events.ENTITYNET_Baseapp_importClientEntityDef, this, Baseapp_importClientEntityDef);
        Messages.Subscribe(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, this, OnTembricInOverlayClosed);
        Messages.Subscribe(MsgName.NEW_GAME_SETTINGS_AVALIABLE, this, NewGameSettingsAvaliable);
        Messages.Subscribe(MsgName.CHEAT_SUICIDE_END, this, SuicideEnd);
        Messages.Subscribe(MsgName.CHEAT_WORLD_COMPLETE_END, this, SuicideEnd);
        initEntityNet();
        // Only a first value; LoginWithExternalAuthorize and SwitchWithExternalAuthorizeType
        // replace it when they start.
        currentExternalAuthorize = newExternalAuthorization(core.localStorage!.lastAuthorizeType);
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            TryLogin();
        }
    }

    private static EntityNetArgs getEntityNetArg()
    {
        var (gs, environment) = (core.gs, core.environmentSettings);
        return new EntityNetArgs
        {
            ip = environment.loginHost,
            port = (int)environment.loginPort,
            clientType = (CLIENT_TYPE)gs.clientType,
            persistentDataPath = gs.persistentDataPath == ApplicationFolder ? core.Stage.Device.DataFolder : gs.persistentDataPath,
            syncPlayerMS = gs.syncPlayerMS,
            threadUpdateHZ = gs.threadUpdateHZ,
            serverHeartbeatTick = gs.serverHeartbeatTick,
            useAliasEntityID = gs.useAliasEntityID,
            isOnInitCallPropertysSetMethods = gs.isOnInitCallPropertysSetMethods,
            SEND_BUFFER_MAX = (uint)gs.SEND_BUFFER_MAX,
            RECV_BUFFER_MAX = (uint)gs.RECV_BUFFER_MAX,
            isMultiThreads = gs.isMultiThreads,
            isLoggedIn = core.IsLogedInToGameServer,
            loginIPToBaseIP = () => core.gs.CurrentEnvironment.LoginIPToBaseIP,
            connectionStatus = mmx.status,
            clock = DateTimeUtils.Source,
        };
    }

    private void initEntityNet()
    {
        Dbg.debugLevel = (DEBUGLEVEL)core.gs.debugLevel;
        var args = getEntityNetArg();
        gameapp ??= args.isMultiThreads ? new EntityNetAppThread(args) : new EntityNetApp(args);
    }

    private void EntityNetUpdate()
    {
        if (gameapp is not null)
        {
            // Receiving before the events are processed lets what has just arrived reach its
            // handlers in the same frame.
            Receive();
            Event.processOutEvents();
        }
    }

    /// <summary>A minimised program stays in touch, for the player wants to hear who visits him. The screens learn of all when he is back.</summary>
    private void Rest()
    {
        // The limit is 12 * 3600 = 43200 seconds, counted from the last OnPause call.
        if (state == State.ended && DateTimeUtils.GetCurrentTime() - _startPauseTime < LongestRest)
        {
            // Unlike EntityNetUpdate, this leaves the out events unprocessed.
            Receive();
            EntityMailbox.Deliver();
        }
    }

    private void Receive()
    {
        // With multithreading on, the app is not driven from here.
        if (!core.gs.isMultiThreads)
        {
            gameapp?.process((int)subState);
        }
    }
}
