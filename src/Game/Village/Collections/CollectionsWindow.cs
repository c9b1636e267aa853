namespace Velmora.Game;

/// <summary>The statues and puzzles that the player collects.</summary>
public sealed class CollectionsWindow : Window, ILocalize
{
    private readonly Dictionary<int, int> packCardsAmount = [];

    [FromTemplate] private PuzzlesAndStatuePacksView puzzlesAndCollections = null!;
    [FromTemplate] private Button _statuesButton = null!;
    [FromTemplate] private Button _puzzlesButton = null!;
    [FromTemplate] private SceneObject _statuesSelectedButton = null!;
    [FromTemplate] private SceneObject _puzzlesSelectedButton = null!;

    /// <summary>Ends the showing of a new piece.</summary>
    [FromTemplate] private SceneObject _nextButton = null!;
    private CollectionPanels _currentCollectionPanel;

    public enum CollectionPanels
    {
        Puzzles = 0,
        Statues = 1,
    }

    /// <summary>The list of puzzles; it stays still while a new piece is shown.</summary>
    public ScrollView? scrollRect1 { get; set; }

    /// <summary>A new piece of a puzzle waits to be shown.</summary>
    public bool isNeedAnim
    {
        get => puzzlesAndCollections.isNeedAnim;
        set => puzzlesAndCollections.isNeedAnim = value;
    }

    /// <summary>Statues that still carry the label "new".</summary>
    public List<Account.TNewCards> newCards { get; } = [];

    protected override bool IsReported => false;

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_NEWCARDSLIST, this, SetNewCardsList);
        base.Init();
        _nextButton.SetActive(false);
        puzzlesAndCollections.Init(this);
        SetPackCardsAmount(-1);
    }

    public override void OpenWindow()
    {
        base.OpenWindow();
        gameManager?.hudManager?.notificationController?.RemoveAllNotificationByType(NotificationType.Collections);
        ClickOnStatuesButton();
        if (isNeedAnim)
        {
            gameManager?.hudManager?.HideTravelButton();
        }
    }

    public void ClickOnStatuesButton() => ShowPanel(CollectionPanels.Statues);

    public void ClickOnPuzzlesButton() => ShowPanel(CollectionPanels.Puzzles);

    public void ClickOnInfoButton()
    {
        if (!puzzlesAndCollections.IsAnimating)
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.CollectionsInfoPopup, new CollectionsInfoPanelType(_currentCollectionPanel), false);
        }
    }

    /// <summary>After a new piece: on to its celebration.</summary>
    public void ClickOnNextButton()
    {
        if ((puzzlesAndCollections.IsAnimating || !isNeedAnim) && !FUEManager.Instance.IsPlaying())
        {
            return;
        }

        LeavePiece();
        CloseWindow();
        puzzlesAndCollections.OpenCompletePopup();
    }

    /// <summary>A new piece has been seen, or the player has travelled on without a look at it.</summary>
    public void LeavePiece()
    {
        DeactivateButtons(true);
        isNeedAnim = false;
        _nextButton.SetActive(false);
    }

    public void ShowNextButton(bool isShown)
    {
        _nextButton.SetActive(isShown);
        if (isShown)
        {
            Tween.Scale(_nextButton, 1, 0.25f).From(0).Ease(Ease.OutBack);
        }
    }

    /// <param name="state">True lets the player change the tab again, whatever the name says.</param>
    public void DeactivateButtons(bool state) => _statuesButton.Interactable = _puzzlesButton.Interactable = state;

    /// <summary>A copy of a statue has left the shelf: it is drawn anew, and the card that offered to send it closes.</summary>
    public void ShowGivenAway(int packID, int id)
    {
        puzzlesAndCollections.Refresh(packID, id);
        puzzlesAndCollections.HideCardInfoWithAnim();
    }

    public void CheckCollectionsFUE()
    {
        if (!FUEManager.Instance.IsPlaying() && !isNeedAnim)
        {
            FUEManager.Instance.FUESettings.CheckCollectionsTutorialByCards(fromCollectionsWindow: true, needWait: true);
        }
    }

    /// <summary>How many statues of a pack the player was last shown.</summary>
    public int? ShownAmount(int packID) => packCardsAmount.TryGetValue(packID, out var amount) ? amount : null;

    /// <param name="packID">The pack whose statues the player has now seen; -1 for all that are not counted yet.</param>
    public void SetPackCardsAmount(int packID)
    {
        foreach (var pack in GameManager.account?.collections ?? [])
        {
            if (pack.id == packID)
            {
                packCardsAmount[pack.id] = pack.OwnedStatues;
            }
            else if (packID == -1)
            {
                packCardsAmount.TryAdd(pack.id, pack.OwnedStatues);
            }
        }
    }

    public void ScrollToTop() => puzzlesAndCollections.ScrollToTop();

    public void OnLanguageSwitch()
    {
        if (IsOpen)
        {
            ClickOnStatuesButton();
        }
    }

    private void SetNewCardsList(List<Account.TNewCards> list) => newCards.AddRange(list.Except(newCards).ToList());

    private void ShowPanel(CollectionPanels panel)
    {
        _currentCollectionPanel = panel;
        var isStatues = panel == CollectionPanels.Statues;
        _statuesSelectedButton.SetActive(isStatues);
        _puzzlesSelectedButton.SetActive(!isStatues);
        puzzlesAndCollections.ShowCollections(isStatues);
    }
}
