namespace Velmora.Game;

/// <summary>Hints that appear during play.</summary>
public sealed class GameHintsManager
{
    private WindowsManager? _windowsManager;

    /// <summary>0 when no hint shows.</summary>
    public int currentHint { get; private set; }

    /// <summary>A pointer over the village button says that everything there can be afforded.</summary>
    public bool canUpgradeAllBuildingsIsActive { get; private set; }

    public void Init(WindowsManager windowsManager, GameManager gameManager) => _windowsManager = windowsManager;

    /// <summary>The marks over the village's buildings tell anew what the player can pay.</summary>
    public void UpdateBuildingsUpgradeButtons() => _windowsManager?.villageView?.Location?.myBuildings.ForEach(building => building.CheckCanUpgrade());

    /// <summary>Whether the player's coins cover a building's next step.</summary>
    public bool CheckEnoghCoinsForBuilding(int buildingID) =>
        GameManager.account is { } account
        && _windowsManager?.villageView?.Location?.NextPrice(buildingID) is { } price
        && account.coins >= (ulong)price;

    public void TryShowHintsAfterUpgradeBuilding()
    {
    }

    /// <summary>The player comes to the village, perhaps with new coins.</summary>
    public void CheckVillageHints() => UpdateBuildingsUpgradeButtons();

    public void ResetSpinsCountForSlot()
    {
    }

    public void HideCanUpgradeAllBuildingsHint() => canUpgradeAllBuildingsIsActive = false;

    public void CheckOpenWindows()
    {
    }

    public void CheckSlotHints()
    {
    }

    public void IncreaseSlotSpinsCount()
    {
    }

    public void CheckCloseSlots()
    {
    }

    public void CheckCanUpgradeAllBuildingsHint()
    {
    }

    public void TryShowLowOnSpins()
    {
    }
}
