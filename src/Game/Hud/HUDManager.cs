/*
 * Holds the counters and buttons that other code reaches through it, keeps the input block and the
 * travel button's state as flags, and owns the notification controller from Init until it is
 * destroyed.
 */
namespace Velmora.Game;

/// <summary>Counters and buttons over the game's screens.</summary>
public sealed class HUDManager : Behaviour
{
    public CoinsHUD? coins { get; set; }

    public StarsHUD? stars { get; set; }

    public ShieldsHUD? shields { get; set; }

    public VillageShopHUD? villageShop { get; set; }

    public MenuHUD? menu { get; set; }

    public TravelButtonHUD? travelHud { get; set; }

    public HUDIndicators? indicators { get; set; }

    /// <summary>Catches every touch while it is shown.</summary>
    public SceneObject? inputBlocker { get; set; }

    public bool isTrevelButtonActive { get; private set; }

    public bool isBlockInput { get; private set; }

    public NotificationController? notificationController { get; private set; }

    public void Init(Camera? camera, GameManager gm, WindowsManager? wm)
    {
        notificationController = new NotificationController();
        // Input starts out blocked, and nothing in this class lifts that: a caller must pass false
        // to ActivateInputBlocker.
        ActivateInputBlocker(true);
        notificationController.Init(gm, this, wm);
    }

    public void ActivateInputBlocker(bool state)
    {
        // The flag is set even when there is no blocker object to show.
        isBlockInput = state;
        inputBlocker?.SetActive(state);
    }

    public void ShowTop(bool show)
    {
    }

    public void ShowBottom(bool show)
    {
    }

    public void ShowAll()
    {
    }

    public void HideAll()
    {
    }

    public void ShowTravelButton() => isTrevelButtonActive = true;

    public void HideTravelButton() => isTrevelButtonActive = false;

    /// <summary>
    /// The controller is still null if Init never ran.
    /// </summary>
    protected override void OnDestroyed() => notificationController?.Deregister();
}
