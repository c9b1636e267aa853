/*
 * Shrinks a button while it is pressed, springs it back on a click, plays the click sound and
 * reports the click. OnCreated hooks the last three to the button's click, while the pointer
 * events start the shrink or call it off. The flags tell these paths which movement is under way,
 * so that a click can wait for the shrink and a new press leaves a running release alone. Scale
 * makes each movement and keeps the resting size in _rest until the object is back at it.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Lets a button give way and spring back, with its sound and its line in the analytics. The ready-made buttons carry one.</summary>
public sealed class ButtonClickEffect : Behaviour, IPointerDown, IPointerExit
{
    private const string DefaultSound = "activation_buttons_sfx";

    private string _specialClickSound = "";
    private bool _needPlayClickAnimation = true;
    private ButtonClickAnimationTypes _clickAnimationType = ButtonClickAnimationTypes.PUNCH_BUTTON;
    private Button? _button;
    /// <summary>
    /// Size before the first movement; null while the object is at rest, so OnDisabled knows
    /// whether there is anything to undo.
    /// </summary>
    private Vector2? _rest;
    private Tween _tween;
    private bool _clickAnimationIsPlayingNow;
    private bool _isClickDown;
    private bool _isDownAnimationIsPlaying;
    /// <summary>
    /// A release that a click has put off; the end of the shrink calls it.
    /// </summary>
    private Action? _clickAction;

    /// <summary>How analytics names the button; found from the screen's and the object's names unless set.</summary>
    public string analyticsButtonPath { get; set; } = "";

    public bool dontSendAnalytics { get; set; }

    private bool IsPunched => _needPlayClickAnimation && _clickAnimationType != ButtonClickAnimationTypes.NONE;

    /// <summary>
    /// Without a parent, PUNCH_PARENT falls back to the button's own object.
    /// </summary>
    private SceneObject Scaled =>
        _clickAnimationType == ButtonClickAnimationTypes.PUNCH_PARENT && Object.Parent is { } parent ? parent : Object;

    /// <summary>
    /// A resting size of 1.2 shrinks to 1.2 × 0.93 = 1.116 in 0.125 seconds; the way back takes the
    /// same time.
    /// </summary>
    private (float Scale, float Seconds) Press =>
        _clickAnimationType == ButtonClickAnimationTypes.PUNCH_CARD ? (0.95f, 0.1f) : (0.93f, 0.125f);

    public void SetNeedPlayClickAnimation(bool need) => _needPlayClickAnimation = need;

    public bool CheckButtonIsClicked() => _isClickDown;

    public void SetAnalyticsButtonPath(string rootParentName) => analyticsButtonPath = ButtonClickAnalytics.PathOf(rootParentName, Object);

    public void PlayClickSound()
    {
        if (_button!.Interactable)
        {
            AudioController.Instance?.PlayOneShot(_specialClickSound.Length > 0 ? _specialClickSound : DefaultSound);
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!IsPunched || _button is not { CanAnswer: true })
        {
            return;
        }

        _isClickDown = true;
        if (!_clickAnimationIsPlayingNow)
        {
            _isDownAnimationIsPlaying = true;
            Scale(Press.Scale, Ease.OutQuad, () =>
            {
                _isDownAnimationIsPlaying = false;
                _clickAction?.Invoke();
            });
        }
    }

    public void OnPointerExit(PointerEvent pointer)
    {
        if (!_isClickDown)
        {
            return;
        }

        // The release of the last click is under way already, and must come to its end.
        _isClickDown = false;
        if (!_clickAnimationIsPlayingNow)
        {
            // Growing back replaces the shrink. Left set, this flag would make a later click put
            // its release behind a shrink that no longer runs.
            _isDownAnimationIsPlaying = false;
            Scale(1, Ease.OutQuad, null);
        }
    }

    /// <summary>A quick tap shows the whole press before the release.</summary>
    public void PlayClickAnimation()
    {
        if (IsPunched && _button!.Interactable && !_clickAnimationIsPlayingNow)
        {
            _clickAnimationIsPlayingNow = true;
            if (_isDownAnimationIsPlaying)
            {
                _clickAction = Release;
            }
            else
            {
                Release();
            }
        }

        // Cleared even when nothing moves, so the pointer leaving after a click is not taken for
        // an abandoned press.
        _isClickDown = false;
    }

    public void SendClickAnalytics()
    {
        if (dontSendAnalytics)
        {
            return;
        }

        // Worked out at the first click and kept for the later ones.
        if (analyticsButtonPath.Length == 0)
        {
            SetAnalyticsButtonPath(ScreenName());
        }

        ButtonClickAnalytics.Report(analyticsButtonPath);
    }

    protected override void OnCreated()
    {
        _button = Object.Get<Button>();
        if (_button is null)
        {
            return;
        }

        _button.AddListener(PlayClickSound);
        if (_needPlayClickAnimation)
        {
            _button.AddListener(PlayClickAnimation);
        }

        _button.AddListener(SendClickAnalytics);
    }

    protected override void OnDisabled()
    {
        if (_rest is not null)
        {
            ResetClick();
        }
    }

    private void Release()
    {
        // Cleared first, or the end of a later shrink would release the button without a click.
        _clickAction = null;
        Scale(1, Ease.OutBack, () => _clickAnimationIsPlayingNow = false);
    }

    private void ResetClick()
    {
        _isClickDown = _isDownAnimationIsPlaying = _clickAnimationIsPlayingNow = false;
        _clickAction = null;
        _tween.Kill();
        Scaled.LocalScale = _rest!.Value;
        _rest = null;
    }

    /// <summary>To a part of the size that the template gives.</summary>
    private void Scale(float part, Ease ease, Action? ended)
    {
        var scaled = Scaled;
        // Read only when starting from rest: if a shrink from 1 is cut short at 0.96, the way back
        // still aims at 1.
        _rest ??= scaled.LocalScale;
        _tween.Kill();
        _tween = Tween.Scale(scaled, _rest.Value * part, Press.Seconds).Ease(ease).RealTime().OnComplete(() =>
        {
            if (part == 1)
            {
                // The next press reads the size afresh, so a size set in between is respected.
                _rest = null;
            }

            ended?.Invoke();
        });
    }

    private string ScreenName()
    {
        // The nearest screen wins, starting with the button's own object.
        for (var at = Object; at is not null; at = at.Parent)
        {
            if (at.Behaviours.Any(b => b is Popup or Window or HUDManager))
            {
                return at.Name;
            }
        }

        return "Screen";
    }
}
