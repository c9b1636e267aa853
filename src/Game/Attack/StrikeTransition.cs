using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// The way from the reels to another player's village: the three winning symbols leap out of the machine, a cover falls, and the
/// middle one stays before it while the scenery changes.
/// </summary>
public abstract class StrikeTransition : Behaviour
{
    /// <summary>Seconds that the target's village may take to arrive.</summary>
    private const double LongestWait = 20;
    private const int CopyOrder = 10;

    private readonly List<SceneObject> _cells = [];
    private readonly List<SceneObject> _copies = [];
    private readonly List<float> _sizes = [];
    private Routine? _play;
    private bool _isBundleLoaded;
    private Action? FUEAction;

    /// <summary>Catches every touch while the transition plays.</summary>
    [FromTemplate] public SceneObject cover { get; set; } = null!;

    /// <summary>What hides the screen.</summary>
    [FromTemplate] public CanvasGroup veil { get; set; } = null!;

    /// <summary>Before the veil; the middle symbol stays here.</summary>
    [FromTemplate] public SceneObject root { get; set; } = null!;

    /// <summary>Bursts where a symbol leaves its reel.</summary>
    [FromTemplate] public Template symbolEffect { get; set; } = null!;

    protected WindowsManager windowsManager { get; private set; } = null!;

    protected abstract SoundtrackType Soundtrack { get; }

    protected abstract string SymbolSound { get; }

    public void Init(WindowsManager manager) => windowsManager ??= manager;

    public void StartTransitionAnimation(Action callback, bool isBundleLoaded)
    {
        DestroyElements();
        _isBundleLoaded = isBundleLoaded;
        cover.SetActive(true);
        veil.Alpha = 0;
        _play = StartRoutine(Play(callback));
    }

    /// <summary>What a tutorial does at the next moment of the way that has time for it.</summary>
    public void SetFUEAction(Action? action) => FUEAction = action;

    /// <summary>The target's village stands behind the veil.</summary>
    public void CheckIfBundleLoaded() => _isBundleLoaded = true;

    public bool IsCanFinish() => _isBundleLoaded;

    /// <summary>Another target is to come: the cover stays until its village is there.</summary>
    protected void WaitForTarget() => _isBundleLoaded = false;

    /// <summary>Breaks the transition off; the reels have their symbols back.</summary>
    public void DestroyElements()
    {
        _play?.Stop();
        _play = null;
        PutSymbolsBack();
        Tween.Kill(veil);
        veil.Alpha = 0;
        cover.SetActive(false);
    }

    protected void RunFUEAction()
    {
        var action = FUEAction;
        FUEAction = null;
        action?.Invoke();
    }

    protected abstract SceneObject? Symbol(SpinerSlotsController reel);

    /// <summary>The symbols are about to leave the reels.</summary>
    protected virtual void Begin()
    {
    }

    /// <summary>The veil hides everything: the target's village may be made.</summary>
    protected abstract void ShowTarget(Picture? kept);

    /// <summary>Lets the player see the target's village.</summary>
    protected abstract IEnumerator<Wait> Uncover(SceneObject kept);

    protected abstract void Complete();

    protected void PutSymbolsBack()
    {
        _cells.ForEach(cell => cell.SetActive(true));
        _copies.ForEach(copy => copy.Destroy());
        _cells.Clear();
        _copies.Clear();
        _sizes.Clear();
    }

    protected override void OnCreated() => cover.SetActive(false);

    private IEnumerator<Wait> Play(Action callback)
    {
        using var show = Haste.Watch(this);
        yield return Wait.Seconds(0.15);
        if (FUEAction is not null)
        {
            RunFUEAction();
            yield return Wait.Until(() => !FUEManager.Instance.FUESettings.needToPauseTransitionAnimation);
        }

        Begin();
        TakeSymbols();
        yield return Wait.Seconds(0.75);
        AudioController.Instance?.PlayOneShot(SymbolSound);
        Pulse(1.5f, 0.3f, Ease.OutBack);
        yield return Wait.Seconds(0.3);
        Pulse(1.25f, 0.3f, Ease.InBack);
        yield return Wait.Seconds(0.3);
        Pulse(1.5f, 0.25f, Ease.OutBack);
        yield return Wait.Seconds(0.25);
        var kept = Keep();
        AudioController.Instance?.PlaySoundtrackWithVolumeDecrease(Soundtrack);
        AudioController.Instance?.PlayOneShot("transition_start_sfx");
        Tween.Fade(veil, 1, 1);
        Tween.MoveLocal(kept, Vector2.Zero, 0.9f).Ease(Ease.InOutBack);
        Tween.Scale(kept, kept.LocalScale * 1.6f, 0.9f).Ease(Ease.InOutBack);
        foreach (var copy in _copies.Skip(1))
        {
            Tween.Fade(copy, 0, 0.5f);
        }

        yield return Wait.Seconds(1);
        callback();
        ShowTarget(kept.Get<Picture>());
        if (_isBundleLoaded)
        {
            yield return Wait.Seconds(0.5);
        }
        else
        {
            // A hurried player's time runs faster than the download.
            var until = Clock.RealNow + LongestWait;
            yield return Wait.Until(() => _isBundleLoaded || Clock.RealNow >= until);
        }

        if (_isBundleLoaded)
        {
            yield return Wait.For(StartRoutine(Uncover(kept)));
            DestroyElements();
            Complete();
        }
        else
        {
            Log.Warning($"The target's village did not arrive within {LongestWait} s; the player goes back.");
            DestroyElements();
            windowsManager.ReturnFromStrike();
        }
    }

    /// <summary>Copies stand in for the cells, which stay in their reels unseen.</summary>
    private void TakeSymbols()
    {
        var panel = windowsManager.slotsWindow!.SlotPanelRoot!;
        foreach (var reel in windowsManager.slotsWindow.slotMachine.Reels)
        {
            if (Symbol(reel) is not { } cell || cell.GetInChildren<Picture>() is not { } look)
            {
                continue;
            }

            var effect = symbolEffect.Instantiate(panel);
            effect.WorldPosition = cell.WorldPosition;
            After(2.5, effect.Destroy);
            var copy = new SceneObject(Stage, cell.Name, panel) { Size = cell.Size, WorldPose = cell.WorldPose };
            copy.Add<Picture>().Sprite = look.Sprite;
            copy.Add<SortingOrder>().Order = CopyOrder;
            cell.SetActive(false);
            _cells.Add(cell);
            _copies.Add(copy);
            _sizes.Add(copy.LocalScale.X);
        }
    }

    /// <param name="scale">Of the size that the symbols have on their reels.</param>
    private void Pulse(float scale, float seconds, Ease ease)
    {
        for (var i = 0; i < _copies.Count; i++)
        {
            Tween.Scale(_copies[i], scale * _sizes[i], seconds).Ease(ease);
        }
    }

    /// <summary>Both canvases have the screen's middle as their origin, but not always the same unit.</summary>
    private SceneObject Keep()
    {
        var kept = _copies[0];
        Tween.Complete(kept);
        var unit = kept.GetInParents<Canvas>()!.PixelsPerUnit / root.GetInParents<Canvas>()!.PixelsPerUnit;
        var pose = kept.WorldPose;
        kept.Get<SortingOrder>()?.Destroy();
        kept.SetParent(root);
        kept.WorldPose = pose with { Position = pose.Position * unit, Scale = pose.Scale * unit };
        return kept;
    }
}
