/*
 * Celebrates a finished location and offers two ways on: UpgradeExtra closes the popup and then
 * opens the shop, NextLocation closes it and travels. The two share one flag, so the first
 * accepted tap decides. OnCloseButton takes neither way and brings back the HUD that Open has
 * hidden.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>All five buildings stand: one of them can be made extraordinary for a piece of the world's puzzle, or the journey goes on.</summary>
public sealed class CompleteLocationPopup : Popup, IBotPlayed
{
    [FromTemplate] private Picture _locationImage = null!;
    [FromTemplate] private Text _locationNameText = null!;
    [FromTemplate] private TutorialInteractingElement _tutorialButtonFUE = null!;
    [FromTemplate] private SceneObject _confettiGO = null!;
    [FromTemplate] private PriceTag _price = null!;
    /// <summary>
    /// Not reset here, so a second tap cannot open the shop and travel as well.
    /// </summary>
    private bool wasClickOnButton;

    public override void Open()
    {
        base.Open();
        gameManager!.hudManager!.HideAll();
        gameManager.hudManager.ActivateInputBlocker(false);
        gameManager.windowsManager!.bottomMenu?.ShowBottomMenu(true);
        var (world, location) = GameManager.account!.ShownLocation;
        _locationNameText.Value = MapPictures.IslandName(world, location).ToUpper(CultureInfo.CurrentCulture);
        _price.Show(MyLocation.ExtraPrice);
        _locationImage.Sprite = MapPictures.Island(world, location);
        if (GameManager.account is { currentWorldId: 0, currentLocationId: 0 })
        {
            FUEManager.Instance.StartFUE(FUETypes.CompleteLocation);
        }
    }

    /// <summary>To the shop, where the extra upgrade lies ready.</summary>
    public void UpgradeExtra()
    {
        // The tutorial may refuse the tap; the flag is then still unset, and a later tap can
        // succeed.
        if (wasClickOnButton || !TutorialInteractingElement.Lets(_tutorialButtonFUE))
        {
            return;
        }

        wasClickOnButton = true;
        Close(() => gameManager!.OpenShopForExtra());
    }

    public void NextLocation()
    {
        if (wasClickOnButton)
        {
            return;
        }

        wasClickOnButton = true;
        Close();
        gameManager!.hudManager?.HideTravelButton();
        // After the world's last location this opens the map for a new world instead of asking for
        // the next place.
        gameManager.TravelOn();
    }

    public void OnCloseButton()
    {
        Close();
        gameManager!.windowsManager!.ShowHud();
    }

    public void BotAction() => UpgradeExtra();

    public override void Close()
    {
        _confettiGO.SetActive(false);
        base.Close();
    }

    public override void Close(Action? onComplete)
    {
        _confettiGO.SetActive(false);
        base.Close(() =>
        {
            // What follows runs before the popup is destroyed, and only once closing is complete.
            onComplete?.Invoke();
            DestroyPopup();
        });
    }
}
