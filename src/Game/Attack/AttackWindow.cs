/*
 * Lays the panels, buttons and short shows over the attacked village, and decides when a tap may
 * strike. OpenWindow reads the target, then CheckForAttack starts an announcement, which ends in
 * View.ExpectStrike; the view's TakeShot answers a tap by calling HideChangeButton or
 * ClearTheView. The flags remember which panel is out and whether the change button has gone, so
 * that hiding one of these again does nothing. Closing destroys the window.
 */
using System.Numerics;
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>What the player sees over the village that is attacked.</summary>
public sealed class AttackWindow : StrikeWindow
{
    private const float Away = 420;

    private bool _isTargetSettled;
    /// <summary>
    /// True from the start: hiding a panel that was never shown must not reach its Hide.
    /// </summary>
    private bool _descriprionIsHide = true;
    private bool _helperDescriprionIsHide = true;
    private Routine? _descAnimRoutine;
    private Routine? _helperDescAnimRoutine;

    /// <summary>Shown when there is nothing to strike.</summary>
    [FromTemplate] public List<SceneObject> cantAttackObjects { get; set; } = [];

    [FromTemplate] public AttackDescriptionPanel _descriptionPanel { get; set; } = null!;

    [FromTemplate] public AttackDescriptionPanel _helperDescriptionPanel { get; set; } = null!;

    [FromTemplate] public SceneObject _dravikRoot { get; set; } = null!;

    [FromTemplate] public Template _dravikAnimationPrefab { get; set; } = null!;

    [FromTemplate] public TutorialInteractingElement _tutorialButtonFUE { get; set; } = null!;

    [FromTemplate] public Template _shieldAnimationPrefab { get; set; } = null!;

    /// <summary>Whose village it is.</summary>
    [FromTemplate] public SceneObject header { get; set; } = null!;

    [FromTemplate] public SceneObject changeButton { get; set; } = null!;

    /// <summary>Lights up the whole screen.</summary>
    [FromTemplate] public CanvasGroup flash { get; set; } = null!;

    /// <summary>Taps on buildings do nothing meanwhile.</summary>
    public bool changeTargetPopupIsOpen => gameManager!.uiManager!.IsShown(GameUIEnum.ChangeTargetPopup);

    private AttackView View => gameManager!.windowsManager!.attakView!;

    public override void OpenWindow()
    {
        ShowTarget(GameManager.account!.lastSpinResult.enemy!.user_info);
        // Before CheckForAttack, which starts the announcement anew; after it, this would stop the
        // very routine that allows a strike.
        StopRoutines();
        CheckForAttack(View.IsSafe);
        if (!View.IsSafe && !FUEManager.Instance.CheckFUECompleteByType(FUETypes.Attack))
        {
            // One thing at a time: other targets are another lesson.
            _isTargetSettled = true;
            // With _isTargetSettled set, HideChangeButton leaves this inactive button alone.
            changeButton.SetActive(false);
        }

        base.OpenWindow();
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        // Nothing here moves the header and the button back or clears _isTargetSettled, so a
        // window serves one village only.
        gameManager!.windowsManager!.DestroyWindow<AttackWindow>();
    }

    public void StopRoutines()
    {
        _descAnimRoutine?.Stop();
        _helperDescAnimRoutine?.Stop();
    }

    /// <param name="isSafe">There is nothing to strike; another target can still be chosen.</param>
    public void CheckForAttack(bool isSafe)
    {
        cantAttackObjects.ForEach(shown => shown.SetActive(isSafe));
        if (isSafe)
        {
            // ExpectStrike is not called on this way, so taps on a finished or unbuilt village
            // find CanAttack false.
            HideDescriptionPanel();
        }
        else
        {
            ShowDescriptionPanel();
        }
    }

    /// <summary>Asks for a building, until one is struck.</summary>
    public void ShowDescriptionPanel()
    {
        // A second call starts the wait over instead of leaving two announcements to run.
        _descAnimRoutine?.Stop();
        _descAnimRoutine = StartRoutine(Announce());

        IEnumerator<Wait> Announce()
        {
            yield return Wait.Seconds(1);
            _descriprionIsHide = false;
            _descriptionPanel.Show();
            View.ExpectStrike();
        }
    }

    public void HideDescriptionPanel()
    {
        if (!_descriprionIsHide)
        {
            _descriprionIsHide = true;
            _descriptionPanel.Hide();
        }
    }

    /// <summary>Announces Belric's second strike, and allows it.</summary>
    public void ShowHelperDescriptionPanel(double delay)
    {
        _helperDescAnimRoutine?.Stop();
        _helperDescAnimRoutine = StartRoutine(Announce());

        IEnumerator<Wait> Announce()
        {
            yield return Wait.Seconds(delay);
            _helperDescriprionIsHide = false;
            _helperDescriptionPanel.Show();
            // Comes last, with the panel out; TakeShot cleared CanAttack at the first strike, and
            // taps are refused until this sets it again.
            View.ExpectStrike();
        }
    }

    public void HideHelperDescriptionPanel()
    {
        if (!_helperDescriprionIsHide)
        {
            _helperDescriprionIsHide = true;
            _helperDescriptionPanel.Hide();
        }
    }

    /// <summary>The change button. A target can be changed until the first strike.</summary>
    public void OnChangeButtonClick()
    {
        if (!TutorialInteractingElement.Lets(_tutorialButtonFUE))
        {
            return;
        }

        // A safe village can be left at any time. Otherwise a strike must be allowed and none
        // sent: unhelped with 1 left or helped with 2 passes, helped with 1 left does not, since
        // the first strike has fallen.
        if (View.IsSafe || View is { CanAttack: true, AttackCount: > 0 } and not { IsHelped: true, AttackCount: 1 })
        {
            gameManager!.windowsManager!.AttackTransition?.SendPetAway();
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.ChangeTargetPopup, false);
        }
    }

    /// <summary>The target's shield rings and breaks.</summary>
    public void ShowShieldAnimation(Action? onComplete)
    {
        var shield = _shieldAnimationPrefab.Instantiate(Object);
        // Called at once, not at the end: callers count their own delays from here, while the
        // shield goes on for 3 seconds.
        onComplete?.Invoke();
        ShowRewardTextBackground(true);
        shield.SetAsLastSibling();
        AudioController.Instance?.PlayOneShot("appearance_destruction_shield");
        StartRoutine(Break());

        IEnumerator<Wait> Break()
        {
            using var show = Haste.Watch(this);
            yield return Wait.Seconds(1.5);
            ShowRewardTextBackground(false);
            yield return Wait.Seconds(1.5);
            shield.Destroy();
        }
    }

    public void ShowDravikAnimation(Action onComplete) =>
        _dravikAnimationPrefab.Instantiate<DravikHelper>(_dravikRoot).ShowDravikAnimation(onComplete, gameManager!.windowsManager!);

    public void Flash()
    {
        // A fade still running from an earlier flash would pull the new one down.
        Tween.Kill(flash);
        flash.Alpha = 0.6f;
        Tween.Fade(flash, 0, 0.16f).Ease(Ease.OutQuad);
    }

    /// <summary>The last strike is on its way: nothing is left to choose, and nothing distracts.</summary>
    public void ClearTheView()
    {
        HideDescriptionPanel();
        HideHelperDescriptionPanel();
        // Counted from where the header is now, so each call moves it another 420; TakeShot comes
        // here only for the last strike.
        Tween.MoveAnchored(header, header.AnchoredPosition + new Vector2(0, Away), 0.35f).Ease(Ease.InBack);
        HideChangeButton();
    }

    /// <summary>A strike is on its way: this target it is.</summary>
    public void HideChangeButton()
    {
        // The second of two strikes comes here again through ClearTheView; without the flag the
        // button would move another 420.
        if (!_isTargetSettled)
        {
            _isTargetSettled = true;
            Tween.MoveAnchored(changeButton, changeButton.AnchoredPosition - new Vector2(0, Away), 0.35f).Ease(Ease.InBack);
        }
    }
}
