/*
 * Draws one pack as either locked, with its price in stars, or unlocked, with its progress. Init
 * sets both groups on each call, so the same card can be filled again after the pack changes. A
 * tap hands packID to the enclosing PuzzlesAndStatuePacksView, which opens the pack.
 */
namespace Velmora.Game;

/// <summary>One pack on the shelf: how full it is, or what opens it.</summary>
public sealed class CollectionPackCard : Behaviour, ICollectionItem<Account.TCollectionPack>
{
    [FromTemplate] private Text packName = null!;
    [FromTemplate] private Text amountText = null!;
    [FromTemplate] private Picture _amountBar = null!;
    [FromTemplate] private Text unlockText = null!;
    [FromTemplate] private SceneObject unlockTextGroup = null!;
    [FromTemplate] private SceneObject _amountGroup = null!;
    [FromTemplate] private SceneObject lockIcon = null!;
    [FromTemplate] private Picture icon = null!;
    [FromTemplate] private SceneObject checkMark = null!;
    [FromTemplate] private SceneObject _goldPlate = null!;
    [FromTemplate] private SceneObject _newMark = null!;
    [FromTemplate] private TutorialInteractingElement _tutorialElement = null!;

    public int packID { get; private set; }

    public void Init(Account.TCollectionPack pack, CollectionsWindow window)
    {
        packID = pack.id;
        packName.Value = CollectionsData.NameOfPack(packID);
        // The id is a position in the look data, so the order there has to follow the pack ids; an
        // id beyond the list gives no sprite.
        icon.Sprite = Core.Instance.resourceManager.GraphicData?.CollectionsData?.packs.ElementAtOrDefault(packID)?.packUnlockedImage;
        icon.Silhouette = !pack.is_unlock;
        icon.Color = pack.is_unlock ? SkiaSharp.SKColors.White : CollectionCard.Missing;
        lockIcon.SetActive(!pack.is_unlock);
        unlockTextGroup.SetActive(!pack.is_unlock);
        // The price is found by pack_id, not by position, and a missing row gives an empty text.
        unlockText.Value = $"{GameManager.gameSettings?.collections.Find(row => row.pack_id == packID)?.stars_to_unlock}";
        _amountGroup.SetActive(pack.is_unlock);
        amountText.Value = $"{pack.OwnedStatues}/{pack.cards.Count}";
        // The cast keeps the fraction: 3 of 12 gives 0.25, where whole-number division would give
        // 0.
        _amountBar.FillAmount = (float)pack.OwnedStatues / pack.cards.Count;
        // Completeness counts only once the pack is unlocked, so a locked pack gets neither check
        // mark nor gold plate.
        var isComplete = pack is { is_unlock: true, IsComplete: true };
        checkMark.SetActive(isComplete);
        _goldPlate.SetActive(isComplete);
        _newMark.SetActive(pack.is_unlock && window.newCards.Exists(card => card.pack_id == packID));
    }

    public void OnClick()
    {
        if (TutorialInteractingElement.Lets(_tutorialElement))
        {
            Object.GetInParents<PuzzlesAndStatuePacksView>()!.OpenPack(packID);
        }
    }
}
