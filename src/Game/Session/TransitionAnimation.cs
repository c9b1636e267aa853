using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// The portal that covers the change between slot machine and village: under its cover the scenery is exchanged, as soon as
/// the destination's bundle is there.
/// </summary>
public sealed class TransitionAnimation : Behaviour
{
    private const float BandEnd = 3904;
    private const float ParticlesAbove = 2624;
    private const float ParticlesBelow = -5564;

    /// <summary>Seconds that the destination may take to arrive.</summary>
    private const double LongestWait = 20;

    private readonly List<Tween> _tweeners = [];
    private WindowsManager? _windowsManager;
    private bool _isBundleLoaded;
    private Routine? _playing;

    [FromTemplate] public CanvasGroup _canvasGroup { get; set; } = null!;

    /// <summary>Everything that is drawn; off while no portal plays.</summary>
    [FromTemplate] public SceneObject cover { get; set; } = null!;

    /// <summary>A band of light and clouds that sweeps over the screen.</summary>
    [FromTemplate] public SceneObject _gradient { get; set; } = null!;

    /// <summary>Sparks that fly the other way.</summary>
    [FromTemplate] public SceneObject _particleEffect { get; set; } = null!;

    [FromTemplate] public CanvasGroup _clockCanvasGroup { get; set; } = null!;

    [FromTemplate] public SceneObject _portalFront { get; set; } = null!;

    [FromTemplate] public SceneObject _portalBack { get; set; } = null!;

    /// <summary>The rings with what they hold; they rush towards the player.</summary>
    [FromTemplate] public SceneObject portal { get; set; } = null!;

    /// <summary>Stands under the portal while that hides everything: what lies behind is made ready, but not drawn.</summary>
    [FromTemplate] public SceneObject wall { get; set; } = null!;

    public bool IsPlaying => cover.ActiveSelf;

    public void Init(WindowsManager? windowsManager) => _windowsManager = windowsManager;

    public void Show(bool needShow)
    {
        _canvasGroup.Show(needShow);
        cover.SetActive(needShow);
        _particleEffect.SetActive(needShow);
    }

    /// <summary>Down to the slot machine.</summary>
    public void PlayMoveDownAnimation(Action? callback, bool isBundleLoaded)
    {
        Begin(isBundleLoaded);
        _playing = StartRoutine(MoveDown(callback));
    }

    /// <summary>Up to the village or the map.</summary>
    /// <param name="startCallback">Runs as soon as the screen is covered.</param>
    public void PlayMoveUpAnimation(Action? startCallback, Action? completeCallback, bool isBundleLoaded)
    {
        Begin(isBundleLoaded);
        _playing = StartRoutine(MoveUp(startCallback, completeCallback));
    }

    /// <summary>The destination's bundle has arrived; the portal may be waiting for it.</summary>
    public void CheckIfBundleLoaded() => _isBundleLoaded = true;

    public bool IsCanFinish() => _isBundleLoaded;

    protected override void OnCreated() => Show(false);

    private void Begin(bool isBundleLoaded)
    {
        // The player is going somewhere else by now; the end of the first journey would uncover the second.
        _playing?.Stop();
        Show(true);
        _isBundleLoaded = isBundleLoaded;
        _windowsManager?.turns.Set(Act.Leave | Act.Swipe, isHeld: true, this);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
    }

    private IEnumerator<Wait> MoveDown(Action? callback)
    {
        Prepare(BandEnd, ParticlesBelow);
        _tweeners.Add(Tween.Fade(_clockCanvasGroup, 1, 0.35f).OnComplete(() => wall.SetActive(true)));
        Sweep(_gradient, -BandEnd, 1);
        Sweep(_particleEffect, ParticlesAbove, 1);
        Spin(turn: 360);
        yield return Wait.Seconds(0.5);

        // The slot machine is part of the program: a bundle that never comes keeps nobody from it.
        var until = Clock.Now + LongestWait;
        yield return Wait.Until(() => _isBundleLoaded || Clock.Now >= until);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        Run(callback);
        yield return Wait.Seconds(0.25);
        Uncover();
        yield return Wait.Seconds(0.25);
        End();
    }

    private IEnumerator<Wait> MoveUp(Action? startCallback, Action? completeCallback)
    {
        Prepare(-BandEnd, ParticlesAbove);
        _tweeners.Add(Tween.Fade(_clockCanvasGroup, 1, 0.35f).OnComplete(() =>
        {
            wall.SetActive(true);
            Run(startCallback);
        }));
        Sweep(_gradient, 0, 0.5f);
        Sweep(_particleEffect, 0, 0.5f);
        Spin(turn: -360);
        yield return Wait.Seconds(0.5);

        var until = Clock.Now + LongestWait;
        yield return Wait.Until(() => _isBundleLoaded || Clock.Now >= until);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        if (_isBundleLoaded)
        {
            Run(completeCallback);
        }
        else
        {
            Log.Warning($"The place behind the portal did not arrive within {LongestWait} s; the player goes back.");
            _windowsManager?.ReturnFromPortal();
            Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = new BundlesLoadFailState() });
        }

        Sweep(_gradient, BandEnd, 0.5f);
        Sweep(_particleEffect, ParticlesBelow, 0.5f);
        yield return Wait.Seconds(0.25);
        Uncover();
        yield return Wait.Seconds(0.25);
        End();
    }

    private void Prepare(float band, float particles)
    {
        StopTweens();
        wall.SetActive(false);
        _gradient.LocalPosition = new Vector2(0, band);
        _particleEffect.LocalPosition = new Vector2(0, particles);
        _portalFront.LocalRotation = _portalBack.LocalRotation = 0;
        _clockCanvasGroup.Alpha = 0;
        AudioController.Instance?.PlayOneShot("transition_sfx");
        portal.LocalScale = new Vector2(0.25f);
        _tweeners.Add(Tween.Scale(portal, 1, 0.5f).Ease(Ease.OutBack));
    }

    private void Sweep(SceneObject band, float y, float seconds) =>
        _tweeners.Add(Tween.MoveLocal(band, new Vector2(0, y), seconds).Ease(Ease.Linear));

    private void Spin(float turn)
    {
        _tweeners.Add(Tween.Rotate(_portalFront, turn, 0.5f).Ease(Ease.Linear).Loops(-1, Loop.Incremental));
        _tweeners.Add(Tween.Rotate(_portalBack, -turn, 0.75f).Ease(Ease.Linear).Loops(-1, Loop.Incremental));
    }

    /// <summary>The player flies through the rings while they fade.</summary>
    private void Uncover()
    {
        wall.SetActive(false);
        _tweeners.Add(Tween.Fade(_clockCanvasGroup, 0, 0.25f).Ease(Ease.InCubic));
        _tweeners.Add(Tween.Scale(portal, 3, 0.25f).Ease(Ease.InQuad));
    }

    private void End()
    {
        StopTweens();
        _windowsManager?.turns.Set(Act.Leave | Act.Swipe, isHeld: false, this);
        Show(false);
    }

    private void StopTweens()
    {
        _tweeners.ForEach(tween => tween.Kill());
        _tweeners.Clear();
    }

    /// <summary>Whatever goes wrong behind the cover, it lifts.</summary>
    private static void Run(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception error)
        {
            Log.Exception(error, "The change of scenery behind the portal failed; the portal opens all the same");
        }
    }
}
