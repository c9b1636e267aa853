namespace Velmora.Game;

/// <summary>
/// The application: owns the current phase and the ordered list of tasks, passes the program's life on to them,
/// and decides which phase follows.
/// </summary>
public sealed partial class Core : Behaviour
{
    private static Core? _instance;

    private EEnvironment _storageEnvironment;

    /// <summary>The one instance; set up on first use.</summary>
    public static Core Instance => _instance ?? throw new InvalidOperationException("The application has not been created.");

    public static bool HasInstance => _instance is not null;

    public EnvironmentSettings environmentSettings { get; } = new();

    public GeneralSettings gs { get; private set; } = new();

    /// <summary>Null until the pre-login has named the environment.</summary>
    public LocalStorage? localStorage { get; private set; }

    public ResourceManager resourceManager { get; private set; } = null!;

    /// <summary>The list of bundles in use.</summary>
    public BundlesSettings? BundlesSettings { get; set; }

    public AppPhaseBase? CurrentPhase { get; private set; }

    /// <summary>Run-long tasks first, then those of the current phase.</summary>
    public List<AppTaskBase> Tasks { get; } = [];

    public AnalyticsController AnalyticsController { get; private set; } = null!;

    public ADSController ADSController { get; private set; } = null!;

    public BackOfficeTembricIDTask BackOfficeTembricIDTask { get; private set; } = null!;

    public DownloadRuntimeBundlesTask DownloadRuntimeBundlesTask { get; private set; } = null!;

    public PushNotificationTask PushNotificationTask { get; private set; } = null!;

    public SharingManager SharingManager { get; private set; } = null!;

    public IAPController IAPController { get; private set; } = null!;

    /// <summary>The intro of the current start-up; stays until the game opens.</summary>
    public CharacterAnimationTask? CharacterAnimationTask { get; set; }

    public SceneObject? mainScreenObject { get; set; }

    /// <summary>Made once a pre-login reply allows it.</summary>
    public DebugPanel? debugPanel { get; set; }

    /// <summary>A fresh start or a new session, as against a relogin.</summary>
    public bool startFlag { get; set; } = true;

    /// <summary>Identity token from before the current login.</summary>
    public string prevToken { get; set; } = "";

    public SubState lastGamePhaseSubState { get; set; }

    /// <summary>The player has signed in to an account since his last login: the next one takes his game along to it.</summary>
    public bool isSwichAuthorizeType =>
        TembricId.CurrentAccount is { IsRegistered: true } account
        && localStorage is { } storage
        && storage.lastAuthorizeType != cheatAuthorizeType
        && storage.IsSwitchTo(account);

    /// <summary>Way to sign in that was forced by the debug panel.</summary>
    public AuthorizeType cheatAuthorizeType { get; set; } = AuthorizeType.NAN;

    /// <summary>For debugging: log in as the player of this id; 0 for nobody.</summary>
    public long dbidToConnect { get; set; }

    public bool isAttackToDBID { get; set; }

    public long attackToDBID { get; set; }

    /// <summary>Who has brought the player into the game, until he has read it: kept on the device, for he may leave before.</summary>
    public string referrerId
    {
        get => localStorage?.user?.referrerId ?? "";
        set
        {
            if (localStorage?.user is { } user && user.referrerId != value)
            {
                user.referrerId = value;
                user.SaveAll();
            }
        }
    }

    public bool offerAutoOpen { get; set; }

    public T AddTask<T>(T task)
        where T : AppTaskBase
    {
        Tasks.Add(task);
        return task;
    }

    /// <summary>Removes a task and closes it; one that is not in the list is left alone.</summary>
    public void DelTask(AppTaskBase? task)
    {
        if (task is not null && Tasks.Remove(task))
        {
            task.Retire();
        }
    }

    public void DelCharacterAnimationTask()
    {
        DelTask(CharacterAnimationTask);
        CharacterAnimationTask = null;
    }

    public void CreateLocalStorage()
    {
        localStorage = new LocalStorage();
        _storageEnvironment = environmentSettings.environment;
        if (TembricId.CurrentAccount is { } account)
        {
            localStorage.SetUser(account.Id);
        }
    }

    /// <summary>Makes the local storage when there is none, or when a later pre-login has named another environment.</summary>
    public void KeepLocalStorage()
    {
        if (localStorage is null || _storageEnvironment != environmentSettings.environment)
        {
            CreateLocalStorage();
        }
    }

    public string GetDebugStringFromTask() => string.Concat(Tasks.Select(t => $"{t.GetType().Name}: {t.state}, "));

    /// <summary>Ends once the servers' addresses are known, or with false when there will be no servers.</summary>
    internal async Task<bool> FindServers()
    {
        if (!GameProgram.HasServersToCome)
        {
            return true;
        }

        var areThere = await GameProgram.WaitForServers();
        if (areThere)
        {
            LoadGeneralSettings();
        }

        return areThere;
    }

    public bool IsLogedInToGameServer() => CurrentPhase is GamePhase game && game.IsLogedInToGameServer();

    public bool IsReconnectToBaseServer() => CurrentPhase is GamePhase game && game.IsReconnectToBaseServer();

    public void DestroyMainScreen()
    {
        mainScreenObject?.Destroy();
        mainScreenObject = null;
    }

    protected override void OnCreated()
    {
        _instance = this;
        Log.Written += LogCallback;
        Init();
    }

    protected override void OnEnabled() => Forward(h => h.OnEnable());

    protected override void OnStart()
    {
        CurrentPhase = new OpenAppPhase();
        CurrentPhase.OnStart();
        ForwardToTasks(t => t.OnStart());
    }

    protected override void OnUpdate()
    {
        CurrentPhase?.OnFrame();

        // Tasks come and go while the list is walked: what is added now still runs in this frame.
        for (var i = 0; i < Tasks.Count; i++)
        {
            Tasks[i].OnFrame();
        }
    }

    protected override void OnPause(bool paused)
    {
        Forward(h => h.OnPause(paused));
        if (paused)
        {
            localStorage?.SaveAll();
        }
    }

    protected override void OnFocus(bool focused) => Forward(h => h.OnFocus(focused));

    protected override void OnQuit() => Forward(h => h.OnQuit());

    protected override void OnLowMemory()
    {
        resourceManager.UnloadUnused();
        CurrentPhase?.OnLowMemory();
    }

    protected override void OnDestroyed()
    {
        Forward(h => h.OnDestroy());
        StopLanguage();
        Log.Written -= LogCallback;
        Messages.clear();
        AnalyticsMessages.clear();
        Net.Event.clear();
        TembricId.Forget();
        GameManager.account = null;
        GameManager.gameSettings?.Deregister();
        GameManager.gameSettings = null;
        if (_instance == this)
        {
            _instance = null;
        }
    }

    private void Init()
    {
        LoadGeneralSettings();
        resourceManager = new ResourceManager();
        StartLanguage();
        AddTask(new Messages());
        AddTask(new AnalyticsMessages());
        Messages.Subscribe(MsgName.CHANGE_PHASE_STATUS, this, Process);
        AnalyticsController = AddTask(new AnalyticsController());
        ADSController = AddTask(new ADSController());
        BackOfficeTembricIDTask = AddTask(new BackOfficeTembricIDTask());
        DownloadRuntimeBundlesTask = AddTask(new DownloadRuntimeBundlesTask());
        PushNotificationTask = AddTask(new PushNotificationTask());
        SharingManager = AddTask(new SharingManager());
        IAPController = AddTask(new IAPController());
    }

    private void LoadGeneralSettings()
    {
        if (Stage.Assets.Table(nameof(GeneralSettings)) is { } settings)
        {
            gs = GeneralSettings.Parse(GameProgram.FillAddresses(settings));
        }
        else
        {
            Log.Error("The built-in settings are missing; the defaults name no server.");
        }
    }

    private void Forward(Action<IAppHooks> hook)
    {
        if (CurrentPhase is { } phase)
        {
            hook(phase);
        }

        ForwardToTasks(hook);
    }

    private void ForwardToTasks(Action<IAppHooks> hook)
    {
        for (var i = 0; i < Tasks.Count; i++)
        {
            hook(Tasks[i]);
        }
    }
}
