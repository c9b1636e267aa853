/*
 * Chooses and plays a helper's puppet animations. SetLook keeps the lasting look in
 * currentAnimationState and loops its animation, while PlayOnce plays a short scene and then
 * returns to that look. SetActionAnimation stands apart: _IsActionPlaying holds back charge checks
 * and short scenes until the trick is over and the former look returns. The potion cloud belongs
 * to the EXHAUSTION look, and a change to another look through SetLook hides it. After Init the
 * server's event can start the trick through PlayTomvaleAction.
 */
namespace Velmora.Game;

/// <summary>A helper's looks: lively, tired or worn out by its charge, and the trick it does for the player.</summary>
public sealed class HelperAnimationController : Behaviour
{
    private const float BiteSeconds = 1.5f;

    private static readonly SkiaSharp.SKColor Shadow = new(30, 14, 60);

    private Puppet? _helperAnimation;

    /// <summary>Asks for a potion.</summary>
    private SceneObject? _cloudPotion;

    private HelperEffect? _effect;
    private bool _IsActionPlaying;
    /// <summary>
    /// Mirrors whether the cloud is switched on, so showing or hiding it twice does nothing.
    /// </summary>
    private bool _cloudPotionIsActive;
    /// <summary>
    /// Set by Init. It prevents a second registration, and it limits the effect and sound of the
    /// magic event to a helper that listens.
    /// </summary>
    private bool _isListening;

    public enum HelperAnimationStates
    {
        NONE = 0,
        IDLE = 1,
        MIDDLE = 2,
        FULL = 3,
        EXHAUSTION = 4,
        ACTION = 5,
    }

    public HelperAnimationStates currentAnimationState { get; private set; }

    public bool IsActionPlaying => _IsActionPlaying;

    public bool IsPotionCloudShown => _cloudPotionIsActive;

    /// <summary>Where a potion is drunk, in the world.</summary>
    public System.Numerics.Vector2 Mouth => _helperAnimation?.PointOf("mouth") ?? Object.WorldPosition;

    /// <summary>Only the helper beside the slot machine answers the server's news.</summary>
    public void Init()
    {
        if (!_isListening)
        {
            _isListening = true;
            Net.Event.registerOut(Events.SERVER_ACCOUNT_HELPERS_ON_TOMVALE_ACTION, this, PlayTomvaleAction);
        }
    }

    /// <param name="value">Seconds of charge.</param>
    public void CheckHelperPotionState(int value, bool isFromSlot)
    {
        // The trick keeps its animation; the charge is looked at again with the next call after
        // it.
        if (_IsActionPlaying)
        {
            return;
        }

        // With a helper_time of 3600, a charge of 1801 or more looks full, 1 to 1800 middle, and 0
        // or less exhausted. Without settings the limit is 0, so a charge above 0 looks full.
        if (value > (GameManager.gameSettings?.helper_time ?? 0) / 2)
        {
            SetFullAnimation();
        }
        else if (value > 0)
        {
            SetMiddleAnimation();
        }
        else
        {
            SetExhaustionAnimation();
            // With isFromSlot true the look changes without raising the cloud.
            if (!isFromSlot)
            {
                TryShowPotionCloudAnimation();
            }
        }
    }

    public void SetIdleAnimation() => SetLook(HelperAnimationStates.IDLE);

    public void SetMiddleAnimation() => SetLook(HelperAnimationStates.MIDDLE);

    public void SetFullAnimation() => SetLook(HelperAnimationStates.FULL);

    /// <summary>Leaves the potion cloud as it is.</summary>
    public void SetExhaustionAnimation() => SetLook(HelperAnimationStates.EXHAUSTION);

    public void SetActionAnimation(Action? onComplete)
    {
        if (currentAnimationState == HelperAnimationStates.ACTION)
        {
            return;
        }

        // Kept for the way back. By then the state is ACTION, so SetLook sees a change and starts
        // the old loop anew.
        var look = currentAnimationState;
        _IsActionPlaying = true;
        currentAnimationState = HelperAnimationStates.ACTION;
        _helperAnimation?.Play("action", loop: false);
        // The trick's end goes by the animation's length, or a delay of 0 without a puppet. The
        // flag falls before onComplete runs, and the former look is set after it, so a look chosen
        // in the callback is replaced again.
        After(_helperAnimation?.Duration("action") ?? 0, () =>
        {
            _IsActionPlaying = false;
            onComplete?.Invoke();
            if (look is not HelperAnimationStates.NONE)
            {
                SetLook(look);
            }
        });
    }

    public void TryShowPotionCloudAnimation()
    {
        // The cloud needs the EXHAUSTION look, so callers set that look first.
        if (currentAnimationState == HelperAnimationStates.EXHAUSTION && !_cloudPotionIsActive)
        {
            _cloudPotionIsActive = true;
            _cloudPotion?.SetActive(true);
        }
    }

    public void HidePotionCloudAnimation()
    {
        if (_cloudPotionIsActive)
        {
            _cloudPotionIsActive = false;
            // Reset before it is switched off, so that the next showing starts from the animator's
            // defaults.
            _cloudPotion?.Get<Animator>()?.ResetToDefaults();
            _cloudPotion?.SetActive(false);
        }
    }

    /// <summary>Finds extra spins: the counter shows them when the trick is done.</summary>
    public void PlayTomvaleAction(uint spinsAmount)
    {
        var slots = Stage.Root.GetInChildren<SlotsWindow>();
        // The counter is lowered before the trick and raised in its callback. Without a
        // SlotsWindow under the root only the trick is played.
        slots?.uiSpinsController.DecreaseSpinsCount((int)spinsAmount);
        SetActionAnimation(() =>
        {
            slots?.uiSpinsController.IncreaseSpinsCount();
            slots?.slotWindowIndicators?.ShowSpinButtonIndicator((int)spinsAmount, slots, 0, null);
        });
    }

    /// <summary>The player has touched the helper: it is glad, and goes on as before.</summary>
    public void Greet() => PlayOnce("tickle", "sfx_pet_rejoices");

    /// <summary>Drinks a potion. The look for the new charge follows.</summary>
    public void Drink()
    {
        HidePotionCloudAnimation();
        PlayOnce("drink", sound: null);
        // The joy goes by the clock, 1.5 seconds after the drink began, and is left out if a trick
        // has started meanwhile.
        After(BiteSeconds, () =>
        {
            if (!_IsActionPlaying)
            {
                PlayOnce("happy", "sfx_pet_rejoices");
            }
        });
    }

    /// <summary>Follows something tempting with eyes and mouth; null lets it go.</summary>
    public void Watch(SceneObject? thing)
    {
        if (_helperAnimation is not { } puppet)
        {
            return;
        }

        if (thing is null)
        {
            puppet.LookAhead();
        }
        else
        {
            puppet.LookAt(thing.WorldPosition);
        }
    }

    /// <summary>A dark shape until the helper is unlocked.</summary>
    public void SetKnown(bool isKnown)
    {
        if (_helperAnimation is { } puppet)
        {
            puppet.Color = isKnown ? SkiaSharp.SKColors.White : Shadow;
        }
    }

    protected override void OnCreated()
    {
        if (_helperAnimation is { } puppet)
        {
            // The puppet reports named moments of its animations; OnEvent waits for the one called
            // magic, so the effect keeps time with the movement.
            puppet.Happened += OnEvent;
        }
    }

    /// <summary>
    /// The names must match the puppet's animations, capitals included. IDLE, NONE and ACTION share
    /// the name Idle.
    /// </summary>
    private static string NameOf(HelperAnimationStates look) => look switch
    {
        HelperAnimationStates.MIDDLE => "Middle",
        HelperAnimationStates.FULL => "Full",
        HelperAnimationStates.EXHAUSTION => "exhaustion",
        _ => "Idle",
    };

    private void OnEvent(string name)
    {
        if (name == "magic" && _isListening)
        {
            _effect?.ShowEffect();
            AudioController.Instance?.PlayOneShot("tomvale_sfx");
        }
    }

    private void SetLook(HelperAnimationStates look)
    {
        // The countdown asks for a look every second; without this return each call would start
        // the loop over.
        if (currentAnimationState == look)
        {
            return;
        }

        // The state changes at once, even when the animation below has to wait for a short scene
        // to end.
        currentAnimationState = look;
        if (_helperAnimation is { } puppet)
        {
            // What the helper does just now is seen to its end.
            if (puppet is { IsPlaying: true, Animation: "drink" or "happy" or "tickle" })
            {
                puppet.Then(NameOf(look), loop: true);
            }
            else
            {
                puppet.Play(NameOf(look), loop: true, blend: 0.3f);
            }
        }

        if (look != HelperAnimationStates.EXHAUSTION)
        {
            HidePotionCloudAnimation();
        }
    }

    private void PlayOnce(string animation, string? sound)
    {
        // A scene that cannot be played drops its sound as well.
        if (_IsActionPlaying || _helperAnimation is not { } puppet)
        {
            return;
        }

        puppet.Play(animation, loop: false);
        // Takes the look that holds now. If it changes during the scene, SetLook names the new
        // follower.
        puppet.Then(NameOf(currentAnimationState), loop: true);
        if (sound is not null)
        {
            AudioController.Instance?.PlayOneShot(sound);
        }
    }
}
