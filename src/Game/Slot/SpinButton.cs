/*
 * Turns presses into spins and long holds into autospin. OnPointerDown first asks the tutorial and
 * the page, then either ends autospin or spins at once, or queues one spin in SpinWhenPaid if the
 * machine is busy; alongside, CheckHold times the hold. OnPointerUp stops that timing, so autospin
 * starts only if the button is still held when the time is up. The state lives in the game
 * manager's isAutoSpin, while SetAutospin changes only the look, so the two must be changed
 * together.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Spins as soon as it is pressed; held for a second, it makes the machine spin by itself.</summary>
public sealed partial class SpinButton : PressButton
{
    private const float _maxPressDuration = 1;
    private const float PressedDepth = -20;
    private const float PressSeconds = 0.1f;
    /// <summary>
    /// Ten steps of 0.1 take the light from 0 to 1 or back. A step is a frame, so the duration
    /// follows the frame rate.
    /// </summary>
    private const int GlowSteps = 10;
    private const float GlowStep = 0.1f;

    /// <summary>Seconds for which the machine may show a win before it spins again.</summary>
    private const double LongestShow = 1.6;

    /// <summary>Who presses so many seconds before the last reel stands means the next spin.</summary>
    private const double Early = 0.3;

    /// <summary>The label lies on a face seen from above.</summary>
    private static readonly Vector2 LabelScale = new(0.9f, 0.78f);

    private GameManager? _gm;
    private Routine? _holdCheck;
    private Routine? _glowEffect;
    private Routine? _nextSpin;
    /// <summary>
    /// Clock time of the press, from which CheckHold measures.
    /// </summary>
    private double _pressStartTime;
    /// <summary>
    /// On while a tutorial teaches the hold: presses then pass the tutorial's check, a tap does not
    /// spin, and letting go too early brings a reminder.
    /// </summary>
    private bool _canAutospinInFUE;

    /// <summary>The face, which gives way.</summary>
    [FromTemplate] public SceneObject imageTransform { get; set; } = null!;

    public Picture? _buttonSocketImage { get; set; }

    public Picture? _buttonFrontImage { get; set; }

    public Sprite? _buttonSpinSocketSprite { get; set; }

    public Sprite? _buttonStopSocketSprite { get; set; }

    public Sprite? _buttonSpinFrontSprite { get; set; }

    public Sprite? _buttonStopFrontSprite { get; set; }

    public SceneObject? _rootForRewardSpin { get; set; }

    public Text? _spinText { get; set; }

    public Text? _spinCountText { get; set; }

    public TutorialInteractingElement? _spinButtonTutorialElement { get; set; }

    public SceneObject? _pointer { get; set; }

    public SceneObject? _holdForAutoSpinText { get; set; }

    /// <summary>Says in the lesson that a tap is not enough.</summary>
    public Tip? _holdLongerTip { get; set; }

    public SpinButtonPressEffect? pressEffect { get; set; }

    [FromTemplate] public SpinButtonMaterial spinMat { get; set; } = null!;

    /// <summary>The tutorial took the last press, so its release counts too.</summary>
    public bool canPointerUP { get; set; }

    private bool IsOnSlotPage => _gm?.windowsManager?.currentState == WindowsManager.States.Slot;

    private SlotsWindow? Window => _gm?.windowsManager?.slotsWindow;

    private UISpinsController? Counter => Window?.uiSpinsController;

    public void SetManager(GameManager gm) => _gm = gm;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        // IsAllowedByTutorial has side effects: it uses up the tutorial's awaited click and sets
        // canPointerUP. Call it once for each press.
        if (_gm is not { } gm || !IsAllowedByTutorial() || !IsOnSlotPage)
        {
            return;
        }

        // A new press replaces the queued spin, so no more than one is ever waiting.
        _nextSpin?.Stop();
        // A press during autospin only ends it; it neither spins nor starts timing a hold.
        if (gm.isAutoSpin)
        {
            DisableAutospin();
            return;
        }

        var machine = Window!.slotMachine;
        _pressStartTime = Clock.Now;
        _holdCheck?.Stop();
        if (_canAutospinInFUE || (!FUEManager.Instance.IsPlaying() && FUEManager.Instance.FUESettings.MayAutospin()))
        {
            _holdCheck = StartRoutine(CheckHold());
        }

        AudioController.Instance?.PlayOneShot(machine.spinnersAreSpinning ? "block_spin_sfx" : "sfx_roulette_push");
        ShowGlow(isPressed: true);
        // While the hold is being taught, a tap must not spin, or the player would never need to
        // hold.
        if (!_canAutospinInFUE && machine.ReadyToSpin())
        {
            machine.Spin();
        }
        else if (!FUEManager.Instance.IsPlaying())
        {
            // With the reels turning, the queued spin lives 0.3 seconds: pressed 0.2 seconds
            // before the machine is ready it spins, pressed 0.5 seconds before it lapses. Once the
            // reels stand, the wait may last 1.6 seconds.
            _nextSpin = StartRoutine(SpinWhenPaid(machine, machine.spinnersAreSpinning ? Early : LongestShow));
        }
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        if (_gm is not { } gm)
        {
            return;
        }

        // In other tutorials a release counts only after a press the tutorial accepted, and
        // canPointerUP is used up by it.
        if (!_canAutospinInFUE && FUEManager.Instance.IsPlaying())
        {
            if (!canPointerUP)
            {
                return;
            }

            canPointerUP = false;
        }

        // The check has to be stopped here: with the start time at 0, one still running would take
        // the hold for long over and could switch autospin on.
        _holdCheck?.Stop();
        _pressStartTime = 0;
        if (IsOnSlotPage && !gm.isAutoSpin)
        {
            AudioController.Instance?.PlayOneShot("activation_spin_end_sfx");
        }

        // If the hold succeeded, autospin is on by now, and the face stays down with its light
        // until autospin ends.
        if (!gm.isAutoSpin)
        {
            ShowGlow(isPressed: false);
            if (_canAutospinInFUE)
            {
                AskToHoldLonger();
            }
        }
    }

    /// <summary>Takes the look of the spin button (false) or of the stop button (true).</summary>
    public void SetAutospin(bool val)
    {
        _spinText?.Value = Stage.Texts.Get(val ? "SlotMashineWindow.SpinButton.Stop" : "SlotMashineWindow.SpinButton.Spin");
        _spinText?.Style = val ? "stop" : "spin";
        SetSprite(_buttonSocketImage, val ? _buttonStopSocketSprite : _buttonSpinSocketSprite);
        var face = val ? _buttonStopFrontSprite : _buttonSpinFrontSprite;
        SetSprite(_buttonFrontImage, face);
        // The light uses the same sprite as the face, so that its outline matches.
        SetSprite(spinMat.glow, face);
        if (val)
        {
            AudioController.Instance?.PlayOneShot("auto_spin1_sfx");
            ShowHoldForAutoSpinText(state: false, showForced: false);
        }
        else
        {
            ShowGlow(isPressed: false);
            ShowHoldForAutoSpinText(state: true, showForced: false);
        }

        spinMat._Autospin = val ? 1 : 0;
    }

    /// <summary>Does nothing when the machine does not spin by itself.</summary>
    public void DisableAutospin()
    {
        if (_gm is { isAutoSpin: true } gm)
        {
            // Cleared before SetAutospin, whose hint to hold the button is not shown while the
            // flag is still set.
            gm.isAutoSpin = false;
            SetAutospin(false);
        }
    }

    /// <param name="showForced">Even before the player has learned to hold the button.</param>
    public void ShowHoldForAutoSpinText(bool state, bool showForced)
    {
        // Hiding is always allowed. Showing needs autospin to be off, and either force or a player
        // who may already use autospin.
        if (!state || (_gm?.isAutoSpin != true && (showForced || FUEManager.Instance.FUESettings.MayAutospin())))
        {
            _holdForAutoSpinText?.SetActive(state);
        }
    }

    /// <summary>Points a new player at the button.</summary>
    public void TryShowPointer()
    {
        // Without an account the comparison is null == false, which is false, so no pointer
        // appears.
        if (GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == false
            && _gm is { isAutoSpin: false } gm
            && gm.turns.May(Act.Hint))
        {
            _pointer?.SetActive(true);
        }
    }

    public void HidePointer() => _pointer?.SetActive(false);

    public void SetEnergyValue(float val) => spinMat._Energy = val;

    public float GetEnergyValue() => spinMat._Energy;

    public void DoGlowEffect(float val) => spinMat._AddFXAmount = val;

    public void ShowSpinClickEffect() => pressEffect?.PlayEffect();

    public void UpdateSpinClickEffect() => pressEffect?.SetEffect();

    public void SetCanAutospinInFUE(bool state) => _canAutospinInFUE = state;

    protected override void OnCreated() => spinMat._Autospin = 0;

    protected override void OnEnabled()
    {
        // Disabled in the middle of a press, the button could otherwise come back sunken or lit.
        MoveFace(0);
        DoGlowEffect(0);
    }

    private static void SetSprite(Picture? picture, Sprite? sprite)
    {
        if (picture is not null && sprite is not null)
        {
            picture.Sprite = sprite;
        }
    }

    /// <summary>While a tutorial plays, only the press it waits for counts.</summary>
    private bool IsAllowedByTutorial()
    {
        if (!FUEManager.Instance.IsPlaying() || _canAutospinInFUE)
        {
            return true;
        }

        if (_spinButtonTutorialElement is not { } element)
        {
            return false;
        }

        // WasClicked is read right after this call to learn whether the tutorial took the press,
        // then cleared so that the next press must be accepted anew.
        element.ClickOnButton();
        if (!element.WasClicked)
        {
            return false;
        }

        element.WasClicked = false;
        // A click without action satisfies the tutorial but returns false, so nothing spins and
        // the release is ignored as well.
        canPointerUP = !element.ClickWithoutAction;
        return canPointerUP;
    }

    private IEnumerator<Wait> CheckHold()
    {
        while (Clock.Now < _pressStartTime + _maxPressDuration)
        {
            yield return Wait.NextFrame;
        }

        // A tutorial may have begun during the hold; autospin must not start under it.
        if (!_canAutospinInFUE && FUEManager.Instance.IsPlaying())
        {
            _pressStartTime = 0;
            ShowGlow(isPressed: false);
            yield break;
        }

        if (_gm is not { } gm || GameManager.account is not { } account)
        {
            yield break;
        }

        Counter?.OnSpinsUpdate(0, account.spins);
        // The spins must cover the combo button's value: with 5 there, 3 spins are refused and 5
        // are enough. Zero spins are refused even when that value is 0.
        if (account.spins != 0 && account.spins >= account.comboButton)
        {
            gm.isAutoSpin = true;
            SetAutospin(true);
        }
    }

    private void AskToHoldLonger()
    {
        // Told only while the tip is not already showing.
        if (_holdLongerTip is { Object.ActiveSelf: false } tip)
        {
            tip.Tell();
        }

        if (_holdForAutoSpinText is { } hint)
        {
            // Finishes a running punch first, so that the new one starts from the resting scale.
            Tween.Complete(hint);
            Tween.PunchScale(hint, new Vector2(0.25f), 0.5f, 2);
        }
    }

    /// <summary>
    /// A press while the last win is still shown lets that give way, and spins as soon as the machine is free: unless something else has
    /// come between them by then.
    /// </summary>
    private IEnumerator<Wait> SpinWhenPaid(SlotMachine machine, double longest)
    {
        var until = Clock.Now + longest;
        Window!.rewardsController?.MakeWay();
        // Checked again each frame: leaving the page, a covering window, a tutorial or autospin
        // drops the queued spin. A hold that turns autospin on after one second thus ends this
        // wait too.
        while (Clock.Now < until && IsOnSlotPage && _gm is { isAutoSpin: false, turns.IsUncovered: true } && !FUEManager.Instance.IsPlaying())
        {
            if (machine.ReadyToSpin())
            {
                machine.Spin();
                yield break;
            }

            yield return Wait.NextFrame;
        }
    }

    private void ShowGlow(bool isPressed)
    {
        if (_glowEffect is { IsRunning: true })
        {
            // A quick tap may have raised the light only to 0.3. Setting it to 1 first lets the
            // release fade through all ten steps, and stopping the old routine keeps the two from
            // pulling against each other.
            DoGlowEffect(1);
            _glowEffect.Stop();
        }

        _glowEffect = StartRoutine(Glow(isPressed));
    }

    private IEnumerator<Wait> Glow(bool isPressed)
    {
        MoveFace(isPressed ? PressedDepth : 0);
        for (var i = 0; i < GlowSteps; i++)
        {
            yield return Wait.EndOfFrame;
            // The clamp holds the light at its end when it is already there, as when a release
            // follows no press.
            DoGlowEffect(Math.Clamp(spinMat._AddFXAmount + (isPressed ? GlowStep : -GlowStep), 0, 1));
        }
    }

    private void MoveFace(float height)
    {
        // Only one press movement may run at a time. The height is absolute, 0 or -20, so repeated
        // presses do not push the face further down.
        Tween.Kill(imageTransform, "press");
        Tween.MoveLocal(imageTransform, new Vector2(imageTransform.LocalPosition.X, height), PressSeconds).Id("press");
    }
}
