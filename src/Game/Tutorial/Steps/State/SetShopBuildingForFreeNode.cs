namespace Velmora.Game;

/// <summary>Opens the village shop, where a building's next step is shown as a present.</summary>
public sealed class SetShopBuildingForFreeNode : ActionNode
{
    public int ShopItemID { get; set; }

    protected override void Start() => GetPopup(PopupTypes.VillageShopPopup, popup =>
    {
        popup.Open();
        ((VillageShopPopup)popup).ShowAsPresent(ShopItemID);
        Finish();
    });
}
