namespace Velmora.Game;

/// <summary>The mark of the puzzle piece over a village's extra building: a tap opens the shop at that building.</summary>
public sealed class LocationPuzzleInteract : Behaviour, IPointerClick
{
    public void OnPointerClick(PointerEvent pointer)
    {
        if (Object.GetInParents<Building>()?.buildingBase is MyBuilding building
            && building.gameManager is { windowsManager.villageView.NeedBlockInput: false, hudManager.villageShop: { } shop } gameManager
            && !FUEManager.Instance.IsPlaying())
        {
            gameManager.CurrentSelectedBuildingID = building.BuildingID;
            shop.OpenVillageShopPopup();
        }
    }
}
