using Velmora.Game.Net;

namespace Velmora.Game;

public enum EAuthorizationMode
{
    login = 0,

    /// <summary>The login moves the player from one authorization to another.</summary>
    change = 1,
}

/// <summary>Owns the connection to the game server for the length of a session.</summary>
public sealed partial class LoginToGameServerTask : AppTaskBase
{
    private const string ApplicationFolder = "Application.persistentDataPath";

    private static readonly (string Event, string Handler)[] OutEvents =
    [
        ("onLoginSuccessfully", nameof(OnLoginSuccessfully)),
        ("onKicked", nameof(onKicked)),
        ("onDisconnected", nameof(onDisconnected)),
        ("onConnectionState", nameof(onConnectionState)),
        ("onLoginFailed", nameof(onLoginFailed)),
        ("onVersionNotMatch", nameof(onVersionNotMatch)),
        ("onScriptVersionNotMatch", nameof(onScriptVersionNotMatch)),
        ("onLoginBaseappFailed", nameof(onLoginBaseappFailed)),
        ("onReloginBaseappFailed", nameof(onReloginBaseappFailed)),
        ("onReloginBaseappSuccessfully", nameof(onReloginBaseappSuccessfully)),
        ("onLoginBaseapp", nameof(onLoginBaseapp)),
        ("Loginapp_importClientMessages", nameof(Loginapp_importClientMessages)),
        ("Baseapp_importClientMessages", nameof(Baseapp_importClientMessages)),
        ("Baseapp_importClientEntityDef", nameof(Baseapp_importClientEntityDef)),
    ];

    private static readonly (MsgName Message, string Handler)[] Notices =
    [
        (MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, nameof(OnTembricInOverlayClosed)),
        (MsgName.NEW_GAME_SETTINGS_AVALIABLE, nameof(NewGameSettingsAvaliable)),
        (MsgName.CHEAT_SUICIDE_END, nameof(SuicideEnd)),
        (MsgName.CHEAT_WORLD_COMPLETE_END, nameof(SuicideEnd)),
    ];

    private EntityNetApp? gameapp;
    private EAuthorizationMode _authorizationMode;
    private ExternalAuthorization? currentExternalAuthorize;
    private ExternalAuthorization? newExternalAuthorize;

    public override void OnFrame()
    {
        EntityNetUpdate();
        if (state == State.ended && subState == SubState.reconnectToBaseServer)
        {
            _reloginTimer += core.Clock.RealDelta;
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
        subState = reason;
        state = State.fail;
    }

    public override void Close()
    {
        _authorizationMode = EAuthorizationMode.login;
        currentExternalAuthorize = newExternalAuthorize = null;
        Event.deregisterOut(this);
        foreach (var (message, handler) in Notices)
        {
            Messages.Unsubscribe(message, this, handler);
        }

        gameapp?.destroy();
        gameapp = null;
    }

    protected override void Init()
    {
        foreach (var (name, handler) in OutEvents)
        {
            Event.registerOut(name, this, handler);
        }

        foreach (var (message, handler) in Notices)
        {
            Messages.Subscribe(message, this, handler);
        }

        initEntityNet();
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
            isLogedInToGameServer = core.IsLogedInToGameServer,
            loginIPToBaseIP = () => core.gs.CurrentEnvironment.LoginIPToBaseIP,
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
        if (gameapp is null)
        {
            return;
        }

        if (!core.gs.isMultiThreads)
        {
            gameapp.process((int)subState);
        }

        Event.processOutEvents();
    }
}
