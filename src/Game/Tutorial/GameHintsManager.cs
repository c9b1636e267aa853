namespace Velmora.Game;

/// <summary>Hints that appear during play.</summary>
public sealed class GameHintsManager
{
    private const int LowOnSpins = 3;

    private WindowsManager? _windowsManager;
    private GameManager? _gameManager;
    private bool isSpecialOfferShowed;

    /// <summary>0 when no hint shows.</summary>
    public int currentHint { get; private set; }

    /// <summary>A pointer over the village button says that everything there can be afforded.</summary>
    public bool canUpgradeAllBuildingsIsActive { get; private set; }

    public void Init(WindowsManager windowsManager, GameManager gameManager) =>
        (_windowsManager, _gameManager) = (windowsManager, gameManager);

    /// <summary>The marks over the village's buildings tell anew what the player can pay.</summary>
    public void UpdateBuildingsUpgradeButtons() => _windowsManager?.villageView?.Location?.myBuildings.ForEach(building => building.CheckCanUpgrade());

    /// <summary>Whether the player's coins cover a building's next step.</summary>
    public bool CheckEnoghCoinsForBuilding(int buildingID) =>
        GameManager.account is { } account
        && _windowsManager?.villageView?.Location?.NextPrice(buildingID) is { } price
        && account.coins >= (ulong)price;

    /// <summary>The player's coins cover no building's next step.</summary>
    public bool CheckOutOnCoins() =>
        GameManager.account is not { } account || account.buildings.TrueForAll(building => building.NextPrice is not { } price || account.coins < (ulong)price);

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

    /// <summary>The spins do not cover the bet: a pack of them is offered, unless a popup has already answered.</summary>
    public void TryShowLowOnSpins()
    {
        if (GameManager.account is { } account
            && GameManager.gameSettings?.GetSpinsOffer()?.param1 >= account.level + 1
            && _windowsManager?.currentState == WindowsManager.States.Slot
            && account.spins < account.comboButton
            && _gameManager?.uiManager?.IsPopupOpened() != true)
        {
            currentHint = LowOnSpins;
            OpenSpecialOffer();
        }
    }

    /// <summary>Once in a session.</summary>
    public void OpenSpecialOffer()
    {
        if (isSpecialOfferShowed)
        {
            return;
        }

        if (GameManager.gameSettings?.GetCurrentSegmentOffers().Find(offer => offer.so_type == SpecialOfferType.Spins) is { } offer)
        {
            isSpecialOfferShowed = true;
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.SpecialOfferSpinsPopup, new SpinsPopupData(offer), true);
        }
        else
        {
            SetCurrentHintToNone();
        }
    }

    public void SetCurrentHintToNone() => currentHint = 0;

    /// <summary>The player does not want to buy spins. Nothing points at the video that brings some yet, so the hint ends.</summary>
    public void TryShowExtraSpinPointer() => SetCurrentHintToNone();
}
