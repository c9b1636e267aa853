/*
 * Runs the opening of a capsule from its arrival to the button that leads on. SetData stores the
 * reward, and Open writes the reason and starts BringCapsule, which creates the capsule and allows
 * the tap. ClickOnChest then calls ShowReward, which opens the capsule and hands the reward to the
 * panel, and the panel calls ShowCompleteButton when its cards are out. ResetToDefValues takes
 * this back so that the same popup can open another capsule.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// A capsule to open: the professor brings it, the player taps it, its contents fly out as cards, and a button leads on.
/// </summary>
public sealed partial class RewardPopup : Popup
{
    /// <summary>
    /// Delay before the card panel grows into sight, counted from the tap.
    /// </summary>
    private const double OpeningSeconds = 2.5;

    private List<TReward> _rewards = [];
    private TReward? _reward;
    private bool _isSpecialOffer;
    private bool isClicked;
    /// <summary>
    /// Stays false until BringCapsule has created the capsule, because ShowReward needs its
    /// animator.
    /// </summary>
    private bool canClickOnChest;
    private Animator? _currentCapsuleAnimator;

    [FromTemplate] private SceneObject _tapOnChestTextGO = null!;
    [FromTemplate] private SceneObject _textPanel = null!;
    [FromTemplate] private Text _locationNameText = null!;
    [FromTemplate] private SceneObject _capsuleRewardPanel = null!;
    [FromTemplate] private Text _rewardTypeText = null!;
    [FromTemplate] private Text _capsuleNameText = null!;
    [FromTemplate] private RewardPopupPanel _rewardPanel = null!;
    [FromTemplate] private SceneObject _completeButton = null!;

    /// <summary>By the capsule's kind.</summary>
    private List<Template> _chestsList = [];

    /// <summary>For small capsules, and for big ones.</summary>
    private SceneObject[] _chestSpawnPoints = [];

    [FromTemplate] private ProfessorAnimationsController _professorAnimationsController = null!;

    public Action? CloseAction { get; private set; }

    /// <summary>Moves what surrounds the capsule.</summary>
    public Animator? scenery { get; set; }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is RewardData given)
        {
            (_reward, _isSpecialOffer, CloseAction) = (given.reward, given.isSpecialOffer, given.closeAction);
        }
    }

    public void SetCloseAction(Action? action) => CloseAction = action;

    public void SetRewards(List<TReward> rewards) => _rewards = rewards;

    public override void Open()
    {
        // Without a reward the popup is destroyed before the base class opens it, so no routine
        // starts.
        if (_reward is not { } reward)
        {
            DestroyPopup();
            return;
        }

        base.Open();
        ShowReason(reward);
        StartRoutine(BringCapsule(reward));
    }

    /// <summary>Only once, and only when the capsule has landed.</summary>
    public void ClickOnChest()
    {
        if (canClickOnChest && !isClicked)
        {
            isClicked = true;
            ShowReward(_reward!);
        }
    }

    public void CloseMapWindow()
    {
        gameManager?.mapWindow?.CloseBtn();
        Close();
    }

    private IEnumerator<Wait> BringCapsule(TReward reward)
    {
        AudioController.Instance?.PlayOneShot("popup_rewards_sfx");
        _professorAnimationsController.PlayRewardAppearanceAnimation();
        yield return Wait.Seconds(0.5);
        // A kind outside the known range is shown as the first template. The number is an index
        // into _chestsList, so the list must keep the order of the enum.
        var kind = reward.subType is >= ERewardSubType.Common and <= ERewardSubType.Tembric ? (int)reward.subType : 0;
        // Kinds below Legendary stand at the first point; Legendary and those above it take the
        // second.
        var place = _chestSpawnPoints[kind < (int)ERewardSubType.Legendary ? 0 : 1];
        _professorAnimationsController.PlayRewardIdleAnimation();
        _currentCapsuleAnimator = _chestsList[kind].Instantiate<Animator>(place);
        canClickOnChest = true;
    }

    private void ShowReward(TReward reward)
    {
        After(1.5, _professorAnimationsController.PlayRewardGettingAnimation);
        _currentCapsuleAnimator!.SetFlag("OpenAnim", true);
        _currentCapsuleAnimator.SetTrigger("State");
        scenery?.SetTrigger("reward_trigger");
        _tapOnChestTextGO.SetActive(false);
        _textPanel.SetActive(false);
        _capsuleNameText.Object.SetActive(false);
        _capsuleRewardPanel.SetActive(false);
        var panel = _rewardPanel.Object;
        panel.SetActive(true);
        // The panel is active at once but has no size until the delay is over: it starts to grow
        // 2.5 seconds after the tap and is full after 2.9.
        panel.LocalScale = Vector2.Zero;
        Tween.Scale(panel, 1, 0.4f).Ease(Ease.OutBack).Delay((float)OpeningSeconds);
        // The button is passed as the completion action, so the player cannot leave through it
        // before the cards have come out.
        _rewardPanel.Init(reward, gameManager!, _currentCapsuleAnimator, ShowCompleteButton);
    }

    private void ShowCompleteButton()
    {
        _completeButton.SetActive(true);
        // An earlier capsule may have left the button at full size, so it starts from zero each
        // time.
        _completeButton.LocalScale = Vector2.Zero;
        Tween.Scale(_completeButton, 1, 0.25f).Ease(Ease.OutBack);
    }

    /// <summary>
    /// Undoes what ShowReward and ShowCompleteButton did. Both tap flags are cleared so that the
    /// next capsule again has to land before it can be opened, and the panel stops its routines and
    /// drops the old cards.
    /// </summary>
    private void ResetToDefValues()
    {
        _tapOnChestTextGO.SetActive(true);
        _rewardPanel.ResetToDefValues();
        _rewardPanel.Object.SetActive(false);
        _completeButton.SetActive(false);
        (isClicked, canClickOnChest) = (false, false);
        scenery?.SetTrigger("back_trigger");
        _currentCapsuleAnimator?.SetFlag("OpenAnim", false);
        _currentCapsuleAnimator?.Object.Destroy();
        // BringCapsule sets the animator anew. Until then null keeps a second reset from touching
        // the destroyed capsule.
        _currentCapsuleAnimator = null;
    }
}
