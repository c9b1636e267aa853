/*
 * Handles the popup's buttons by where the player ran short. Buy starts the purchase of the pack,
 * GoToStore opens the store or goes through the map's window, and CloseByButton may bring up
 * further popups. Origin turns the place into the trigger and source that the analytics calls of
 * Buy and GoToStore share.
 */
namespace Velmora.Game;

/// <summary>Ways out: buy the pack, look for another in the store, or go without.</summary>
public sealed partial class OutOfCoinsGoBackPopup
{
    private static string Location => $"location{GameManager.account?.currentLocationId}";

    /// <summary>
    /// With building 2 refused in location 4, Origin gives the trigger "building2" and the source
    /// "location4" for IslandUp.
    /// </summary>
    private string Building => $"building{gameManager?.windowsManager?.villageView?.locationController?.CantUpgradeBuildingID}";

    public void Buy()
    {
        // Does nothing unless the popup is seen and has a pack.
        if (!IsSeen || _productData is not { } pack)
        {
            return;
        }

        gameManager?.hudManager?.SetStoreLastBuyingClick(gameManager.GetRootForPopups());
        // A purchase from the map saves no trigger.
        if (from != FromWhwre.Map)
        {
            var (trigger, source) = Origin();
            Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, trigger, source);
        }

        Core.Instance.IAPController.Buy(pack.key);
        Close();
    }

    public void GoToStore()
    {
        var windows = gameManager?.windowsManager;
        // Read before Close, so the analytics describe the popup as it stood when the player
        // tapped.
        var (trigger, source) = Origin();
        Close();
        if (from == FromWhwre.Map)
        {
            // The map's window takes over from here; no tab is opened and no analytics are sent by
            // this method.
            gameManager?.mapWindow?.GoToStore();
            return;
        }

        windows?.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        // For IslandExtraUp no page is chosen, and the store stays on the one it opens with.
        if (from != FromWhwre.IslandExtraUp)
        {
            windows?.store?.ClickOnTabButton(_needsCoins ? StorePageTypes.COINS_PAGE : StorePageTypes.SPINS_PAGE);
        }

        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, trigger, source);
        // Expects the source before the trigger, the reverse of the call above.
        GameManager.account?.analyticsBankOpen(from != FromWhwre.IslandExtraUp, source, trigger);
    }

    public void CloseByButton()
    {
        Close();
        var popups = gameManager?.uiManager;
        // This check and the next are independent: a player on the island who lacks spins is put
        // forward for both popups.
        if (from is FromWhwre.IslandUp or FromWhwre.IslandExtraUp)
        {
            popups?.AskAtLeisure(GameUIEnum.FreeCoinsPopup, Core.Instance.ADSController.placementsManager.CheckOutOfCoinsADS);
        }

        // Whoever is out of spins may be asked to follow the game's pages.
        if (!_needsCoins)
        {
            popups?.AskAtLeisure(GameUIEnum.VisitUsPopup, () => Messages.SendImmidiatly(MsgName.TRY_SHOW_FOLLOW_POPUPS));
        }
    }

    /// <summary>What made the player look for a pack, and where.</summary>
    private (string Trigger, string Source) Origin() => from switch
    {
        FromWhwre.IslandUp => (Building, Location),
        FromWhwre.IslandExtraUp => ("location", "puzzle"),
        _ => ("spin", "mainscene"),
    };
}
