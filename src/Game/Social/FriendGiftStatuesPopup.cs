/*
 * Picks the statue cards out of a reward and shows them singly. SetData fills the list and has to
 * run before Open, which shows the first card or closes at once when there is none. A click
 * shrinks the card away, and only then does ShowNext or Close follow. The index already points
 * past the card on show, and _canClick bars clicks between two cards.
 */
namespace Velmora.Game;

/// <summary>Statues that friends have sent, one card after another.</summary>
public sealed class FriendGiftStatuesPopup : Popup
{
    private const float TurnSeconds = 0.14f;

    private List<TRewardElement> _rewardsList = [];
    private int _currentRewardIndex;
    private bool _canClick;
    private CollectionsRewardCard? _shown;

    [FromTemplate] private SceneObject _statuesRoot = null!;
    [FromTemplate] private Template _statueCard = null!;
    [FromTemplate] private SceneObject _counterPanel = null!;
    [FromTemplate] private Text _counterText = null!;
    [FromTemplate] private ProfessorAnimationsController _professorAnimationsController = null!;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Other data leaves the list as it is; if it is still empty, Open closes the popup.
        if (data is not RewardData given)
        {
            return;
        }

        _rewardsList = given.reward.elements.FindAll(element => element.type == ERewardElementType.collections_card);
        foreach (var statue in _rewardsList)
        {
            GameManager.account?.analyticsGifts(Account.GiftType.Statue_Received, statue.id1, statue.id2);
        }
    }

    public override void Open()
    {
        base.Open();
        if (_rewardsList.Count == 0)
        {
            Close();
            return;
        }

        _professorAnimationsController.PlayRewardAppearanceAnimation();
        ShowNext();
    }

    /// <summary>Anywhere on the popup.</summary>
    public void OnClick()
    {
        if (!_canClick)
        {
            return;
        }

        // A second click during the shrinking would run the completion twice and skip a card.
        _canClick = false;
        var old = _shown!.Object;
        Tween.Scale(old, 0, TurnSeconds).Ease(Ease.InBack).OnComplete(() =>
        {
            old.Destroy();
            if (_currentRewardIndex < _rewardsList.Count)
            {
                ShowNext();
            }
            else
            {
                Close();
            }
        });
    }

    private void ShowNext()
    {
        var statue = _rewardsList[_currentRewardIndex++];
        var isNew = GameManager.account?.IsNewStatue(statue.id1, statue.id2) == true;
        _shown = _statueCard.Instantiate<CollectionsRewardCard>(_statuesRoot);
        _shown.Init(gameManager!, statue.id1, statue.id2, isNew);
        AudioController.Instance?.PlayOneShot("capsule_card_up_sfx");
        // Counted after the index has moved on: of three cards, the first announces 2 more, and
        // the last gives 0, which hides the panel.
        var left = _rewardsList.Count - _currentRewardIndex;
        _counterPanel.SetActive(left > 0);
        _counterText.SetKey("UI/FriendGiftStatues.More", left);
        _canClick = true;
    }
}
