/*
 * Shows a lifeless copy of a pack's item in a panel and sells that pack for money. Show builds the
 * copy from the pack's own template and keeps the offer for Buy; Hide drops the offer, while the
 * base panel destroys the copy.
 */
namespace Velmora.Game;

/// <summary>Shows a player whose coins fall short the pack that makes up for it.</summary>
public sealed class OutOfCoinsStore : StorePanel
{
    [FromTemplate] private SceneObject root = null!;

    private StoreOffer? _productData;

    public void Show(StorePopup store, StoreOffer offer, StorePack pack)
    {
        _productData = offer;
        var copy = pack.packItemPrefab.Instantiate<StorePackItem>(root);
        // Makes the copy's ClickOnItem do nothing, and the loop below turns off its buttons as
        // well.
        copy.isPreview = true;
        foreach (var button in copy.Object.GetAllInChildren<Button>())
        {
            button.Interactable = false;
        }

        copy.Init(store, offer, pack.ID);
        // From here the panel owns the copy and destroys it on closing or when another replaces
        // it.
        SetItem(copy.Object);
        Open();
    }

    public void Buy()
    {
        if (_productData is { } offer)
        {
            Core.Instance.IAPController.Buy(offer.key);
        }

        Hide();
    }

    public override void Hide()
    {
        base.Hide();
        _productData = null;
    }
}
