namespace Velmora.Game;

/// <summary>Hints that appear during play.</summary>
public sealed class GameHintsManager
{
    /// <summary>0 when no hint shows.</summary>
    public int currentHint { get; private set; }

    /// <summary>A pointer over the village button says that everything there can be afforded.</summary>
    public bool canUpgradeAllBuildingsIsActive { get; private set; }

    public void Init(WindowsManager windowsManager, GameManager gameManager)
    {
    }

    public void CheckVillageHints()
    {
    }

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
