using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>
/// The engineers' panel over the game, where the services allow it: how fast the game runs, what the account holds, and cheats,
/// which the services carry out.
/// </summary>
public sealed partial class DebugPanel : Behaviour
{
    private const int ConsoleLines = 24;
    private const int LineLength = 78;
    private const double _updateInterval = 0.5;

    private static readonly SKColor Good = new(0, 255, 0, 150);
    private static readonly SKColor Bad = new(255, 0, 0, 150);

    [FromTemplate] private List<Tab> tabs = [];
    [FromTemplate] private Box im_status = null!;
    [FromTemplate] private Text tx_status = null!;
    [FromTemplate] private SceneObject cheatPanelGO = null!;
    [FromTemplate] private SceneObject infoPanelGO = null!;
    [FromTemplate] private CheetPanel _quick = null!;
    [FromTemplate] private Text consolText = null!;
    [FromTemplate] private Choice dd_environment = null!;

    private DConsole _log = null!;
    private int debug_state;
    private int _frames;
    private long _countedSince = Stopwatch.GetTimestamp();

    /// <summary>The latest word of the connection's own thread.</summary>
    private volatile bool _isConnected;

    private static bool IsAllowed => Core.Instance.environmentSettings.IsDebugPanelActive;

    /// <summary>Shows the panel where the services allow it, and takes it away where not. It is made when it is first needed.</summary>
    public static void Match(Core core)
    {
        if (core.environmentSettings.IsDebugPanelActive && core.debugPanel is null && GameProgram.MayShowDebugPanel)
        {
            Create(core);
        }

        core.debugPanel?.Object.SetActive(core.environmentSettings.IsDebugPanelActive);
    }

    public static void Create(Core core)
    {
        core.debugPanel = core.Stage.Assets.Template("debug/DebugPanel")?.Instantiate<DebugPanel>(core.Stage.Root);
        core.debugPanel?.init();
    }

    public void init()
    {
        st_host.Value = Core.Instance.environmentSettings.loginHost;
        st_port.Value = "443";
        tg_attack_dbid.SetWithoutNotice(Core.Instance.isAttackToDBID);
        tabs.ForEach(tab => tab.HideTab());
        console = new DConsole(st_console, SocketConsoleLines, LineLength);
    }

    /// <summary>From the information alone to the cheats, to nothing, and round again.</summary>
    public void onButtonClick()
    {
        if (IsAllowed)
        {
            Show((debug_state + 1) % 3);
        }
    }

    public void SwichTab(int index)
    {
        tabs.ForEach(tab => tab.HideTab());
        tabs[index].OpenTab();
    }

    /// <summary>Until its key is pressed, or the next pre-login.</summary>
    public void OnButtonClose()
    {
        Show(0);
        Object.SetActive(false);
    }

    public void OpenQuick() => _quick.Open();

    /// <summary>Back to the game.</summary>
    public void HideCheats() => Show(0);

    public void addString(string text) => Stage.Post(() => _log.addString(text));

    public void ClearConsole() => _log.clear();

    public void status(bool flag) => _isConnected = flag;

    protected override void OnCreated()
    {
        _log = new DConsole(consolText, ConsoleLines, LineLength);
        dd_environment.Fill(["default", .. Core.Instance.gs.Environments.Select(environment => environment.serverName)]);
        ListenToCheats();
        tx_status.Value = Core.Instance.environmentSettings.GetBuildDebugStatus();
        Stage.ScreenChanged += Fit;
        Stage.DebugPressed += ComeBack;
        Fit();
        Show(1);
    }

    protected override void OnEnabled() => mmx.DBG = this;

    protected override void OnDisabled()
    {
        if (mmx.DBG == this)
        {
            mmx.DBG = null;
        }
    }

    protected override void OnDestroyed()
    {
        Stage.ScreenChanged -= Fit;
        Stage.DebugPressed -= ComeBack;
        bt_close();
    }

    protected override void OnUpdate()
    {
        if (!IsAllowed)
        {
            return;
        }

        im_status.Color = _isConnected ? Good : Bad;
        ShowSocket();
        if (cheatPanelGO.ActiveSelf && _listed != Listable)
        {
            FillLists();
        }

        // The game's own clock counts sixty steps a second however slow the machine is.
        _frames++;
        var seconds = Stopwatch.GetElapsedTime(_countedSince).TotalSeconds;
        if (seconds >= _updateInterval)
        {
            tx_status.Value = string.Create(
                CultureInfo.InvariantCulture, $"{Core.Instance.environmentSettings.GetBuildDebugStatus()} FPS: {_frames / seconds:F2}");
            (_frames, _countedSince) = (0, Stopwatch.GetTimestamp());
        }
    }

    private void ComeBack()
    {
        if (IsAllowed && !Object.IsActive)
        {
            Object.SetActive(true);
            Show(1);
        }
    }

    private void Show(int state)
    {
        debug_state = state;
        infoPanelGO.SetActive(state > 0);
        cheatPanelGO.SetActive(state == 2);
        if (state == 2)
        {
            FillLists();
            SwichTab(0);
            Stage.Input.Choose(tabs[0].Object);
        }
    }

    /// <summary>In a wide window the panels stand beside the game, else below each other over it.</summary>
    private void Fit()
    {
        CanvasAdaptation.Adapt(Object.Get<Canvas>()!);
        var isWide = WideScenery.IsWide(Stage);
        Place(infoPanelGO, isWide ? new(0, 1) : new(0.5f, 1), new(isWide ? 16 : 0, isWide ? -56 : -170));
        Place(cheatPanelGO, isWide ? new(1, 1) : new(0.5f, 0), new(isWide ? -16 : 0, isWide ? -56 : 16));

        static void Place(SceneObject panel, System.Numerics.Vector2 corner, System.Numerics.Vector2 from)
        {
            panel.AnchorMin = panel.AnchorMax = panel.Pivot = corner;
            panel.AnchoredPosition = from;
        }
    }
}
