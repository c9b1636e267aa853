/*
 * Offers two ways on and lets one tap through: OnUpgradeNow closes the popup and opens the shop,
 * while OnTravelOn opens the map or asks for the journey. After TravelOn has accepted, the popup
 * stays up until OnRequestSuccess hears the answer.
 */
namespace Velmora.Game;

/// <summary>Asks a player who has come back to a finished location: make its extra upgrade now, or travel on?</summary>
public sealed class ReminderPopup : Popup, IBotPlayed
{
    [FromTemplate] private PriceTag _price = null!;
    private bool wasClickOnButton;

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQLEVELUP, this, OnRequestSuccess);
        base.Init();
        _price.Show(MyLocation.ExtraPrice);
    }

    public void OnUpgradeNow()
    {
        if (!Click())
        {
            return;
        }

        Close();
        gameManager!.OpenShopForExtra();
    }

    public void OnTravelOn()
    {
        if (!Click())
        {
            return;
        }

        var windows = gameManager!.windowsManager!;
        // While an earlier location is being visited, the map is opened directly, without
        // TravelOn.
        if (GameManager.account is { viewWorldId: >= 0 })
        {
            Close();
            windows.DoOpenWithAnim(isDown: false, isNeedAnim: true, null, () => windows.OpenWindow<MapWindow>(autoOpen: false));
            return;
        }

        gameManager.hudManager?.HideTravelButton();
        // On false the popup closes at once; on true it waits for the answer, deaf to further taps
        // on either choice.
        if (!gameManager.TravelOn())
        {
            Close();
        }
    }

    public void OnCloseButton()
    {
        gameManager?.hudManager?.ShowTravelButton();
        Close();
    }

    public void BotAction()
    {
        // Next gives 0 to 99, so 71 to 99 choose the upgrade: 29 times in 100.
        if (Random.Shared.Next(100) > 70)
        {
            OnUpgradeNow();
        }
        else
        {
            OnTravelOn();
        }
    }

    /// <summary>The village opens the map; refused, the player may choose again.</summary>
    private void OnRequestSuccess(bool success)
    {
        if (success)
        {
            gameManager?.hudManager?.HideTravelButton();
            Close();
        }
        else
        {
            wasClickOnButton = false;
        }
    }

    /// <summary>
    /// True for the first tap only, counted over both choices; a refused journey arms it again.
    /// </summary>
    private bool Click()
    {
        var isFirst = !wasClickOnButton;
        wasClickOnButton = true;
        return isFirst;
    }
}
