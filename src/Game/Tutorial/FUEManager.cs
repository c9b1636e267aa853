namespace Velmora.Game;

/// <summary>
/// Plays the tutorials, one at a time: keeps the player's progress with the server, resumes at the last checkpoint, and hands over
/// to the next one in the chain.
/// </summary>
public sealed partial class FUEManager : Behaviour
{
    /// <summary>Answers while there is no main screen: nothing plays.</summary>
    private static readonly FUEManager Nobody = new();
    private static FUEManager? _instance;

    private readonly Dictionary<FUETypes, FUEObject?> _assets = [];
    private GameManager? _gm;
    private ActionStage? _actionStage;

    /// <summary>Tutorials done in this session: the server may not have said so yet.</summary>
    private fue_complete_masks _ended;

    /// <summary>What the server was told last.</summary>
    private (int Stage, int Checkpoint) _saved;

    public FUEManager() => FUESettings = new FUESettings(this);

    public static FUEManager Instance => _instance ?? Nobody;

    public FUESettings FUESettings { get; }

    [FromTemplate] public ElementsFUEManager ElementsManager { get; set; } = null!;

    public GameManager gm => _gm!;

    public WindowsManager wm => gm.windowsManager!;

    public HUDManager hudManager => gm.hudManager!;

    private static Account Account => GameManager.account!;

    /// <summary>A session opens: what the player has left unfinished is taken up again.</summary>
    public void Init(GameManager gameManager)
    {
        Leave();
        _gm = gameManager;
        CheckUnfinishedFUE();
    }

    /// <summary>The session closes. What runs is about to lose its screens: it is left where it stands.</summary>
    public void Leave()
    {
        if (_actionStage is { } stage)
        {
            _actionStage = null;
            stage.Disarm();
            PutAway();
            FUESettings.raidFUECoinsValue = 0;
        }

        _gm = null;
    }

    public bool IsPlaying() => _actionStage is not null;

    /// <summary>For logs: where it stands.</summary>
    public string Describe() => _actionStage?.ToString() ?? "no tutorial";

    /// <summary>Plays a tutorial that the player has not seen yet: now, or after the one that is playing.</summary>
    public void StartFUE(FUETypes type)
    {
        if (_actionStage is { } playing)
        {
            if (playing.ID != type && !_tutorialsQueue.Contains(type))
            {
                _tutorialsQueue.Enqueue(type);
            }
        }
        else if (Load(type) is { } asset)
        {
            PlayFUE(asset);
        }
    }

    /// <summary>Plays these steps, unless the player has been through that tutorial.</summary>
    public void PlayFUE(FUEObject asset)
    {
        if (_gm is null || CheckFUEComplete(asset))
        {
            return;
        }

        var isKnown = Account.fue_current_id == (byte)asset.ID && asset.ID != FUETypes.ChangeTarget;
        _saved = isKnown ? (Account.fue_last_stage, Account.fue_last_check_point_stage) : default;
        if (!isKnown)
        {
            Account.fueSetStages((byte)asset.ID, 0, 0);
        }

        _actionStage = new ActionStage(asset, this);
        gm.turns.Set(Act.Tutorial | Act.Press, true, this);
        _actionStage.Start(_saved.Stage, _saved.Checkpoint, FUESettings.CheckTutorialNotTriggeretStart(asset.ID) ? asset.NotTriggeredStartStageNumber : 0);
    }

    /// <summary>The player has learned it, or there is nothing to teach: a broken file keeps nobody from anything.</summary>
    public bool CheckFUECompleteByType(FUETypes type) => Load(type) is not { } asset || CheckFUEComplete(asset);

    /// <summary>Counts a tutorial as played.</summary>
    public void SetFUEToComplete(FUETypes type)
    {
        if (Load(type) is { } asset && !CheckFUEComplete(asset))
        {
            TellEnded(asset.MaskComplete);
        }
    }

    /// <summary>The player needs no lesson about spinning automatically: he may do so from now on.</summary>
    public void SkipAutospin()
    {
        _actionStage?.Disarm();
        SetFUEToComplete(FUETypes.Autospin);
        FUESettings.SendFUEAnalytics(3600, "autospin_FUE_finish");
        DoFinish(FUETypes.Autospin);
    }

    /// <summary>Tells the server how far the player has got. Nothing is ever taken back.</summary>
    public void SetFUEStageSave(ActionStage stage)
    {
        var reached = (Math.Max(_saved.Stage, stage.ActionIndex), Math.Max(_saved.Checkpoint, stage.CheckPointIndex));
        if (reached != _saved)
        {
            _saved = reached;
            Account.fueSetStages((byte)stage.ID, (byte)_saved.Stage, (byte)_saved.Checkpoint);
        }
    }

    /// <summary>All steps are done.</summary>
    public void Complete(FUEObject asset)
    {
        TellEnded(asset.MaskComplete);
        Account.fueSetStages((byte)asset.ID, 0, 0);
        DoFinish(asset.ID);
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnDestroyed()
    {
        if (_instance == this)
        {
            _instance = null;
        }
    }

    /// <summary>The tutorial's own data, or null when it cannot be used.</summary>
    private FUEObject? Load(FUETypes type)
    {
        if (!_assets.TryGetValue(type, out var asset))
        {
            asset = Core.Instance.resourceManager.GetResource<FUEObject>($"FUE/{type}");
            asset?.ID = type;
            _assets[type] = asset;
            if (asset is null)
            {
                Log.Error($"Asset not found FUE/{type}");
            }
        }

        return asset;
    }

    private bool CheckFUEComplete(FUEObject asset) => (_ended & asset.MaskComplete) != 0 || Account.isFueCompleted((int)asset.MaskComplete);

    private void DoFinish(FUETypes ended)
    {
        _actionStage = null;
        PutAway();
        FUESettings.CheckActionAfterCompleteFUE(ended);
        CheckTutorialsQueue();
    }

    /// <summary>The game is the player's again.</summary>
    private void PutAway()
    {
        FUESettings.Reset();
        wm.slotsWindow?.slotMachine.SetSpinInFUE(false);
        wm.slotsWindow?.spinButton?.SetCanAutospinInFUE(false);
        wm.slotsWindow?.comboBtn?.SetCanClickInFUE(false);
        ElementsManager.DisableAllElements();
        gm.turns.Set(Act.Tutorial | Act.Press, false, this);
    }

    /// <summary>Tells the server until it has understood: a line that breaks swallows what is said.</summary>
    private void TellEnded(fue_complete_masks ended)
    {
        const double Patience = 5;
        _ended |= ended;
        StartRoutine(Tell());

        IEnumerator<Wait> Tell()
        {
            while (GameManager.account?.isFueCompleted((int)ended) == false)
            {
                Account.fueComplete((int)ended);
                yield return Wait.Seconds(Patience);
            }
        }
    }
}
