/*
 * Lays out packs on one set of shelves and the open pack's statues on another, and shows one of
 * the two lists at a time. OpenPack sets viewPackID and then fills statues, progress, buttons and
 * reward; ClosePack refills the packs and sets it back to -1. Both sets go through Fill, which
 * reuses shelves. What counts as new or already seen lives in the CollectionsWindow, which the
 * cards read while they are drawn and this code updates afterwards.
 */
namespace Velmora.Game;

/// <summary>The shelves of packs, and the open pack's statues.</summary>
public sealed partial class PuzzlesAndStatuePacksView
{
    private readonly List<CollectionShelf> shelfsList = [];
    private readonly List<CollectionShelf> shelfCollectionsList = [];

    [FromTemplate] private Template collectionPackElementTemplate = null!;
    [FromTemplate] private Template cardShelfTemplate = null!;
    [FromTemplate] private SceneObject collectionsRoot = null!;
    [FromTemplate] private SceneObject cardsRoot = null!;
    [FromTemplate] private ScrollView _collectionScrollRect = null!;
    [FromTemplate] private ScrollView openedPackScrollRect = null!;
    [FromTemplate] private Text SetTitle = null!;
    [FromTemplate] private Picture progress = null!;
    [FromTemplate] private Text progressText = null!;
    [FromTemplate] private SceneObject _rewardPanel = null!;
    [FromTemplate] private SceneObject rewardTextGroup = null!;
    [FromTemplate] private Picture _rewardCapsuleImage = null!;
    [FromTemplate] private Text _rewardChestTypeText = null!;
    [FromTemplate] private SceneObject claimButton = null!;
    [FromTemplate] private SceneObject shareButton = null!;
    [FromTemplate] private StatueInfoPanel infoAskCard = null!;
    [FromTemplate] private StatueInfoPanel infoSendCard = null!;

    /// <summary>-1 while no pack is open.</summary>
    public int viewPackID { get; private set; } = -1;

    private static List<Account.TCollectionPack> Packs => GameManager.account?.collections ?? [];

    /// <summary>
    /// Starts over with fresh shelves for the packs; the statue shelves stay empty until OpenPack
    /// fills them.
    /// </summary>
    public void SetPackTemplates()
    {
        Clear(shelfsList);
        Clear(shelfCollectionsList);
        Fill(shelfsList, Packs, collectionPackElementTemplate, collectionsRoot);
        ScrollTo(_collectionScrollRect, 1);
    }

    /// <summary>A locked pack can be looked at too.</summary>
    public void OpenPack(int packId)
    {
        viewPackID = packId;
        // Closes a panel that may still show a statue of the pack viewed before.
        HideCardInfo();
        ShowOpenedPack(true);
        SetTitle.Value = CollectionsData.NameOfPack(packId);
        SetCardTemplates(packId);
        SetPackButtons(packId);
        UpdateRewardPanel(packId);
        ScrollTo(openedPackScrollRect, 1);
    }

    public void ClosePack()
    {
        // With no pack open there is nothing to refill, and the call merely restores the list of
        // packs. The refill also updates the new marks, since opening the pack removed its entries
        // from newCards.
        if (viewPackID >= 0)
        {
            // Statues may have come and gone while the pack was open.
            Fill(shelfsList, Packs, collectionPackElementTemplate, collectionsRoot);
        }

        viewPackID = -1;
        ShowOpenedPack(false);
        HideCardInfo();
    }

    /// <summary>Only claims: the reward comes by itself, and the pack's flag with the next news of the collections.</summary>
    public void Claim()
    {
        // Without this check -1 could be sent as a pack id.
        if (viewPackID >= 0)
        {
            GameManager.account!.reqCollectionComplete(viewPackID);
            GameManager.account.completedCollectionId = viewPackID;
            // Leaving out canClaim hides the claim button at once, before the pack's own flag has
            // changed.
            ShowRewardPanel(isShown: false, canShare: true);
        }
    }

    public void Share() => SharingManager.Tell(
        Account.ShareTrigger.StatueCollection,
        "Share.CompletingStatueSetsFB",
        CollectionsData.NameOfPack(viewPackID),
        $"fullcollectionset/icons_share_set_{viewPackID + 1}");

    /// <summary>Draws a statue anew after one was given away.</summary>
    public void Refresh(int packID, int id)
    {
        // Both ids are used as positions here, and an unknown one makes the call do nothing.
        if (Packs.ElementAtOrDefault(packID)?.cards.ElementAtOrDefault(id) is { } statue)
        {
            // Searches the cards on the shelves, so a statue whose pack has not been drawn is
            // passed over.
            shelfCollectionsList.SelectMany(shelf => shelf.Cards<CollectionCard>())
                .FirstOrDefault(card => card.packId == packID && card.id == id)?.Init(statue, _collectionsWindow);
        }
    }

    public void OpenCardInfo(CollectionCard card)
    {
        // An owned statue opens the sending panel, a missing one the asking panel.
        var panel = card.cardsAmount > 0 ? infoSendCard : infoAskCard;
        panel.SetData(card);
    }

    public void HideCardInfoWithAnim() => infoSendCard.HideWithAnim();

    /// <summary>Three on each shelf; a last, empty one leaves room below.</summary>
    private void Fill<T>(List<CollectionShelf> shelves, IReadOnlyList<T> items, Template template, SceneObject root)
    {
        // Rounds up and adds the empty shelf: 7 items need (7 + 2) / 3 + 1 = 4 shelves, and 0
        // items still need 1.
        var needed = (items.Count + CollectionShelf.Places - 1) / CollectionShelf.Places + 1;
        while (shelves.Count < needed)
        {
            shelves.Add(template.Instantiate<CollectionShelf>(root));
        }

        // Runs over the existing shelves, not just the needed ones, so surplus shelves from a
        // larger pack receive an empty list and hide their boards.
        for (var i = 0; i < shelves.Count; i++)
        {
            shelves[i].SetCards([.. items.Skip(i * CollectionShelf.Places).Take(CollectionShelf.Places)], _collectionsWindow);
        }
    }

    private void SetCardTemplates(int packId)
    {
        // The id is taken as the position in the list, so the account's packs must stand in id
        // order; an id outside it throws.
        var pack = Packs[packId];
        ShowProgress(pack);
        Fill(shelfCollectionsList, pack.cards, cardShelfTemplate, cardsRoot);

        // The cards have shown what is new; next time it no longer is.
        _collectionsWindow.newCards.RemoveAll(card => card.pack_id == packId);
    }

    /// <summary>From the number that the player saw last.</summary>
    private void ShowProgress(Account.TCollectionPack pack)
    {
        var (owned, all) = (pack.OwnedStatues, pack.cards.Count);
        // A pack not counted yet starts at the present number. If 5 were seen and 3 remain, the
        // minimum gives 3, so the bar never runs backwards.
        var before = Math.Min(_collectionsWindow.ShownAmount(pack.id) ?? owned, owned);
        // The bar is shared by the packs, so a fill still running from the last one would go on
        // moving it.
        Tween.Kill(progress);
        Show(before);
        if (before < owned)
        {
            // From 2 to 3 of 12 the bar grows from about 0.17 to 0.25 within a second, while the
            // text stays at 2/12 until the end.
            Tween.Fill(progress, (float)owned / all, 1).OnComplete(() =>
            {
                Show(owned);
                Tween.PunchScale(progressText.Object, 0.25f, 0.35f, 5);
            });
        }

        // Must follow the reading of ShownAmount; stored earlier, the old number would be lost and
        // nothing would animate.
        _collectionsWindow.SetPackCardsAmount(pack.id);

        void Show(int count)
        {
            progress.FillAmount = (float)count / all;
            progressText.Value = $"{count}/{all}";
        }
    }

    private void SetPackButtons(int packId)
    {
        var pack = Packs[packId];
        var isPaid = pack is { IsComplete: true, isRewardForCollection: true };
        // A paid pack offers sharing instead of the reward. An unpaid one shows the reward, and
        // the claim button too if it is complete and unlocked.
        ShowRewardPanel(isShown: !isPaid, canShare: isPaid, canClaim: pack is { IsComplete: true, isRewardForCollection: false, is_unlock: true });
        rewardTextGroup.SetActive(!pack.IsComplete);
    }

    private void ShowRewardPanel(bool isShown, bool canShare, bool canClaim = false)
    {
        _rewardPanel.SetActive(isShown);
        shareButton.SetActive(canShare);
        claimButton.SetActive(canClaim);
    }

    private void UpdateRewardPanel(int packId)
    {
        // Without a settings row the capsule keeps the picture and name it had.
        if (GameManager.gameSettings!.collections.Find(row => row.pack_id == packId) is { } row)
        {
            CapsuleLook.Show(row.ureward.chestType, _rewardCapsuleImage, _rewardChestTypeText);
        }
    }

    private void ShowOpenedPack(bool isOpened)
    {
        // The list and its top board switch together, so exactly one pair is active.
        openedPackScrollRect.Object.SetActive(isOpened);
        _collectionScrollRect.Object.SetActive(!isOpened);
        topBoardCollection.SetActive(isOpened);
        topBoard.SetActive(!isOpened);
    }

    private void HideCardInfo()
    {
        infoAskCard.Hide();
        infoSendCard.Hide();
    }
}
