/*
 * Keeps what stands beside the slot machine in step with the account. Init stores the managers,
 * registers for the server's helper events and builds the first state. UpdateHelper then rebuilds
 * the helper through ChangeCurrentHelper and starts a countdown that sets its look by the charge
 * left. When no described helper with a slot template is current, the locked portrait and its text
 * take the place. A click opens the helpers window once the machine is at rest, and FlyingPotion
 * only adds potions that fly to the button.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>The current helper beside the slot machine; a tap leads to all helpers.</summary>
public sealed class HelperButton : Behaviour
{
    /// <summary>
    /// RemoveHelper spares the child with this name and destroys the others, so the template's
    /// object must keep it.
    /// </summary>
    private const string LockedName = "HelperLocked";
    /// <summary>
    /// Share of the way flown per second: at 1.2 a flight takes about 0.83 seconds, whatever the
    /// distance.
    /// </summary>
    private const float FlightSpeed = 1.2f;

    /// <summary>The potions' way to the button leans to the left, in the interface's units.</summary>
    private static readonly Vector2 FlightLean = new(-500, 0);

    private CanvasGroup? _group;
    [FromTemplate] private SceneObject _lockedHelper = null!;

    /// <summary>Who will stand here: a silhouette, or the helper that waits to be chosen.</summary>
    [FromTemplate] private Picture portrait = null!;
    private Animator? _animator;
    private Text? _lockedHelperDescription;
    private TutorialInteractingElement? _tutorialButtonFUE;
    private SceneObject? _currentHelperGO;
    private HelperAnimationController? _currentHelperAnimation;
    private GameManager? _gm;
    private WindowsManager? _wm;
    private Routine? _countdown;

    /// <summary>Tells what will stand here one day.</summary>
    public Tip? lockedTip { get; set; }

    /// <summary>The helper that the button was last built for.</summary>
    public int CurrentHelperId { get; private set; }

    public HelperAnimationController? CurrentHelper => _currentHelperAnimation;

    public void Init(GameManager gameManager, WindowsManager? windowsManager)
    {
        (_gm, _wm) = (gameManager, windowsManager);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_HELPERS_CURRENT, this, UpdateHelperEvent);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_HELPERS, this, TryUpdateLockedHelperText);
        UpdateHelper();
    }

    public void Show(bool isShown)
    {
        _group ??= Object.GetOrAdd<CanvasGroup>();
        _group.Show(isShown);
    }

    /// <summary>
    /// The argument is not used; the current helper is read from the account.
    /// </summary>
    public void UpdateHelperEvent(Account.THelper? helper) => UpdateHelper();

    public void UpdateHelper()
    {
        // The order matters: StartTimer counts only when _currentHelperGO is set, and the
        // rebuilding stops the old countdown.
        ChangeCurrentHelper();
        StartTimer();
    }

    public void ChangeCurrentHelper()
    {
        CurrentHelperId = GameManager.account!.currentHelperID;
        // Missing settings, an unknown id and a helper without a slot template all end in the
        // locked view.
        if (Core.Instance.resourceManager.HelpersSettings?.GetHelperByID(CurrentHelperId) is not { slotTemplate: { } template } element)
        {
            SetToStart();
            return;
        }

        RemoveHelper();
        _lockedHelper.SetActive(false);
        SetLockedAnimation(false);
        _currentHelperGO = template.Instantiate(Object);
        _currentHelperGO.LocalScale = new Vector2(element.HasAnimation ? 0.75f : 1);
        _currentHelperGO.LocalPosition = element.PositionInSlotMashineWindow;
        _currentHelperAnimation = _currentHelperGO.GetInChildren<HelperAnimationController>();
        _currentHelperAnimation?.Init();
        // The helper begins exhausted, with its cloud, as the cloud needs that look. If charge is
        // left, the countdown's first pass sets a livelier look, which hides the cloud again.
        _currentHelperAnimation?.SetExhaustionAnimation();
        _currentHelperAnimation?.TryShowPotionCloudAnimation();
    }

    public void SetToStart()
    {
        RemoveHelper();
        ShowLockedHelper();
    }

    public void ShowLockedHelper()
    {
        _lockedHelper.SetActive(true);
        SetLockedAnimation(true);
        StartRoutine(ShowTextWithMap());

        IEnumerator<Wait> ShowTextWithMap()
        {
            // Also waits while _gm is still null, as it is before Init.
            yield return Wait.Until(() => _gm?.mapWindow is not null);
            TryUpdateLockedHelperText();
        }
    }

    public void StartTimer()
    {
        StopTimer();
        // The locked portrait has no charge to count.
        if (_currentHelperGO is not null)
        {
            _countdown = StartRoutine(CountDown());
        }
    }

    public void StopTimer()
    {
        _countdown?.Stop();
        _countdown = null;
    }

    public void ClickOnHelperButton()
    {
        // Without an account, or without a helper of status 1, the tap ends with the tip and no
        // window opens.
        if (GameManager.account?.helpers.Exists(helper => helper.status == 1) != true)
        {
            lockedTip?.Tell();
            return;
        }

        // The window opens only while nothing spins, blocks or changes a value. Otherwise this
        // same method is handed to turns.Later, and all conditions are checked anew when it is
        // called.
        if (_gm is not { isAutoSpin: false, isBlockInteract: false }
            || _wm is not { isOnValueChange: false, slotsWindow: { } slots }
            || !slots.slotMachine.ReadyToSpin())
        {
            _gm?.turns.Later(ClickOnHelperButton);
            return;
        }

        _tutorialButtonFUE?.TapInTutorial();

        HideCurrentHelperPotionCloud();
        ShowHelpersWindow();
        ButtonClickAnalytics.Report("SlotsWindow_Helper_Button");
    }

    public void ShowHelpersWindow() => _wm?.OpenWindow<HelpersWindow>(autoOpen: false);

    public void HideCurrentHelperPotionCloud() => _currentHelperAnimation?.HidePotionCloudAnimation();

    public void TryShowCurrentHelperPotionCloud() => _currentHelperAnimation?.TryShowPotionCloudAnimation();

    /// <summary>Also after a change of language.</summary>
    public void TryUpdateLockedHelperText()
    {
        // The text matters only while the locked portrait is shown, and the unlock level comes
        // from the settings.
        if (!_lockedHelper.ActiveSelf || _lockedHelperDescription is null || GameManager.gameSettings is not { } settings)
        {
            return;
        }

        // 0 stands for no helper of status 1. The portrait is then QUORVIN's locked icon, and the
        // text gets the level before its unlock level: 4 for an unlock level of 5. Otherwise the
        // first such helper appears with its active icon and the invitation to choose.
        var won = GameManager.account?.helpers.Find(helper => helper.status == 1)?.id ?? 0;
        var look = Core.Instance.resourceManager.HelpersSettings?.GetHelperByID(won == 0 ? (int)HelperIDs.QUORVIN : won);
        portrait.Sprite = won == 0 ? look?.mapLockedIcon : look?.mapActiveIcon;
        _lockedHelperDescription.Value = won == 0
            ? Stage.Texts.Format("SlotMashineWindow.Helper.Description", "UI", settings.GetUnlockLevelHelperByID((int)HelperIDs.QUORVIN) - 1)
            : Stage.Texts.Get("SlotMashineWindow.Helper.Choose");
    }

    /// <summary>Potions won in a popup fly to the helper.</summary>
    public void FlyingPotion(Template? template, SceneObject spawn, int count)
    {
        if (template is not null)
        {
            StartRoutine(Make());
        }

        IEnumerator<Wait> Make()
        {
            // Each potion is made at the spawn, so the series ends when the popup that holds it is
            // gone.
            for (var i = 0; i < count && !spawn.IsDestroyed; i++)
            {
                var potion = template.Instantiate(spawn);
                // Moved over to the button with its place in the world kept: the flight starts at
                // the spawn but no longer depends on it.
                potion.SetParent(Object, keepWorldPose: true);
                potion.LocalRotation = 0;
                StartRoutine(Fly(potion));
                yield return Wait.Seconds(0.25);
            }
        }
    }

    private void RemoveHelper()
    {
        StopTimer();
        // Loops over a copy, because destroying children may change the list itself.
        foreach (var child in Object.Children.ToArray())
        {
            if (child.Name != LockedName)
            {
                child.Destroy();
            }
        }

        (_currentHelperGO, _currentHelperAnimation) = (null, null);
    }

    private void SetLockedAnimation(bool isOn) => _animator?.Enabled = isOn;

    private IEnumerator<Wait> CountDown()
    {
        var left = Left();
        // Each pass lowers left by at least 1, so the loop ends even if the server time stands
        // still. From 10, a reading of 10 gives 9 and a reading of 3 gives 3. A later end time is
        // not picked up here; it takes a new StartTimer.
        while (left > 0)
        {
            // More than a second has passed when the machine slept.
            left = Math.Clamp(Left(), 0, left - 1);
            _currentHelperAnimation?.CheckHelperPotionState((int)Math.Min(left, int.MaxValue), isFromSlot: true);
            yield return Wait.RealSeconds(1);
        }

        // A trick is seen to its end, and would bring the old look back.
        yield return Wait.Until(() => _currentHelperAnimation is not { IsActionPlaying: true });
        // With isFromSlot false, unlike the ticks above, so that the spent helper also asks for a
        // potion.
        _currentHelperAnimation?.CheckHelperPotionState(0, isFromSlot: false);

        // Both times become long before the subtraction, so an end that has passed gives a
        // negative number and the loop is skipped.
        static long Left() => GameManager.account is { } player ? (long)player.helpers_end_time - (long)player.getServerTime() : 0;
    }

    private IEnumerator<Wait> Fly(SceneObject potion)
    {
        var way = new Arc(potion.WorldPosition, Object.WorldPosition, FlightLean);
        // The potion is a child of the button, so RemoveHelper can destroy it in flight; the loop
        // then stops moving it.
        for (var t = 0f; t < 1 && !potion.IsDestroyed;)
        {
            yield return Wait.NextFrame;
            // Capped at 1, so the last step lands exactly at the end of the arc, whatever the
            // frame time.
            t = Math.Min(1, t + FlightSpeed * Clock.Delta);
            potion.WorldPosition = way.At(t);
        }

        yield return Wait.Seconds(1);
        potion.Destroy();
    }
}
