using System.Numerics;

namespace Velmora.Game;

/// <summary>The village on the screen: the location being built, or an earlier one that the player visits.</summary>
public sealed partial class VillageView : Behaviour
{
    /// <summary>The game's own start comes before the player's next journey.</summary>
    private const double SecondsToNext = 5;

    private GameManager _gameManager = null!;
    private WindowsManager _windowsManager = null!;
    private bool isInited;

    /// <summary>The place that is shown or on its way.</summary>
    private (int World, int Location) _wanted = (-1, -1);

    /// <summary>Where the player was last, in this session.</summary>
    private (int World, int Location)? _lastStay;

    /// <summary>None until the first location's bundle is there.</summary>
    public LocationController? locationController { get; private set; }

    /// <summary>The village's own state of the location.</summary>
    public MyLocation? Location => locationController?.GetCurrentLocationByType<MyLocation>();

    /// <summary>The village refuses taps for now.</summary>
    public bool NeedBlockInput => !_gameManager.turns.May(Act.Build);

    /// <summary>Where the extra upgrade was made; the puzzle's piece rises there.</summary>
    public Vector2 LastExtraBuildingPosition { get; set; }

    public void Init(GameManager gm, WindowsManager wm)
    {
        (_gameManager, _windowsManager) = (gm, wm);
        if (!isInited)
        {
            isInited = true;
            Register();
            Rehearse();
        }

        ShowView();
    }

    /// <summary>Shows the location that the player visits, or else the one being built.</summary>
    public void ShowView()
    {
        if (GameManager.account is { } account)
        {
            var (world, location) = account.ShownLocation;
            LoadLocation(world, location);
        }
    }

    /// <summary>Puts a location in the place of the one shown, as soon as its bundle is there.</summary>
    public void LoadLocation(int worldIndex, int locationIndex)
    {
        _wanted = (worldIndex, locationIndex);
        if (locationController is { } shown && (shown.worldID, shown.locID) == _wanted)
        {
            shown.Init<MyLocation>(_gameManager, _windowsManager);
            _windowsManager.transitionAnimation?.CheckIfBundleLoaded();
            return;
        }

        var isReplaced = Leave();
        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(worldIndex, locationIndex);
        if (resources.IsBundleCached(bundle))
        {
            Arrive(isReplaced);
        }
        else
        {
            resources.LoadBundleImidiatly(bundle, () =>
            {
                // The player may want to be elsewhere by now, and a second request may have brought it already.
                if (_wanted == (worldIndex, locationIndex) && locationController is null)
                {
                    Arrive(isReplaced);
                }
            });
        }
    }

    /// <summary>The player stands in the village. Who comes back to a finished place is told of the wonder that is left to build there.</summary>
    public void Welcome()
    {
        var place = GameManager.account!.ShownLocation;
        var isReturn = place != (_lastStay ?? (GameManager.account.currentWorldId, GameManager.account.currentLocationId));
        _lastStay = place;
        if (isReturn && _gameManager.uiManager is { } popups)
        {
            popups.StartRoutine(popups.WaitForPopupCanShow(isSlot: false, () =>
            {
                if (_windowsManager.currentState == WindowsManager.States.Village && _lastStay == place && HasWonderLeft(place))
                {
                    popups.OpenPopup(GameUIEnum.LocationReturnReminderPopup, autoOpen: true);
                }
            }));
        }
    }

    /// <summary>Every building may be upgraded again, and none holds the pages.</summary>
    public void EndUpgrades() => Location?.myBuildings.ForEach(static building => building.AllowUpgrade());

    /// <summary>The first upgrade runs as smoothly as all later ones.</summary>
    private void Rehearse()
    {
        foreach (var effect in new[] { "village/Unveil", "village/CoinIn", "hud/CoinsPaid" })
        {
            Stage.System<Effects>().Prepare(effect, Stage);
        }

        Stage.Assets.Template("village/Works")?.Rehearse(Stage);
        Stage.Assets.Template("village/Price")?.Rehearse(Stage);
    }

    private bool HasWonderLeft((int World, int Location) place) =>
        Location?.IsAllBuildingsComplete() == true && GameManager.account?.IsPuzzleComplete(place.World, place.Location) == false;

    private bool Leave()
    {
        if (locationController is not { } shown)
        {
            return false;
        }

        // Upgrades that were still being shown end with it, before the frame does.
        EndUpgrades();
        locationController = null;
        shown.Object.Destroy();
        Core.Instance.resourceManager.UnloadUnused();
        return true;
    }

    /// <summary>The next location is there before the player is.</summary>
    private static void FetchNext()
    {
        if (GameManager.account is { IsLastLocation: false } account)
        {
            var core = Core.Instance;
            core.DownloadRuntimeBundlesTask.FetchAhead(core.resourceManager.GetLocationBundleName(account.currentWorldId, account.currentLocationId + 1));
        }
    }

    private void Arrive(bool isReplaced)
    {
        var (world, location) = _wanted;
        locationController = Core.Instance.resourceManager.PrefabsData?.GetLocation(world, location, isMyLocation: true);
        if (locationController is null)
        {
            return;
        }

        locationController.Object.SetParent(Object, keepWorldPose: false);
        locationController.Object.SetAsFirstSibling();
        locationController.Init<MyLocation>(_gameManager, _windowsManager);
        _windowsManager.transitionAnimation?.CheckIfBundleLoaded();
        if (GameManager.account is { } account && account.currentWorldId == world && account.currentLocationId == location)
        {
            After(SecondsToNext, FetchNext);
        }

        if (isReplaced)
        {
            AudioController.Instance?.CheckLocationSoundtrack(world, location);
        }
    }
}
