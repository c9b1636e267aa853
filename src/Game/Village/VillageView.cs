using System.Numerics;

namespace Velmora.Game;

/// <summary>The village that the player builds or visits.</summary>
public sealed class VillageView : Behaviour
{
    private GameManager? _gameManager;
    private WindowsManager? _windowsManager;

    public LocationController? locationController { get; set; }

    /// <summary>The village refuses taps for now.</summary>
    public bool NeedBlockInput { get; set; }

    public void Init(GameManager gm, WindowsManager wm)
    {
        (_gameManager, _windowsManager) = (gm, wm);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_BUILDINGS, this, BuildingsChanged);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQLEVELUP, this, OnRequestSuccess);
        ShowView();
    }

    public void BuildingsChanged() => ShowView();

    /// <summary>The player has travelled on: the map shows where to.</summary>
    public void OnRequestSuccess(bool success)
    {
        if (!success)
        {
            Log.Error("The server did not let the player travel on; the village stays.");
            _gameManager!.isMapWilBeOpen = false;
            _gameManager.isNeedToShowPopupsChain = true;
            return;
        }

        _gameManager!.isReqSended = false;
        if (_windowsManager!.GetWindow<MapWindow>() is { IsOpen: false } map)
        {
            map.IsOpeningNewElement = true;
            map._IsNewWorldOpen = false;
            map.wasOpenedAutomatically = true;
            _windowsManager.OpenWindow<MapWindow>(autoOpen: true);
        }
    }

    /// <summary>Shows the player's location as soon as its bundle is there.</summary>
    public void ShowView()
    {
        if (GameManager.account is not { } account)
        {
            return;
        }

        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(account.currentWorldId, account.currentLocationId);
        if (!resources.IsBundleCached(bundle))
        {
            resources.LoadBundleImidiatly(bundle, ShowView);
            return;
        }

        locationController?.Show(account);
        _windowsManager?.transitionAnimation?.CheckIfBundleLoaded();
    }

    public bool IsAllBuildingsComplete() =>
        GameManager.account is { buildings.Count: > 0 } account
        && account.buildings.TrueForAll(b => !b.broken_flag && b.level >= account.GetCurrentBuildingsLevelCount());

    /// <summary>Every building may be upgraded again.</summary>
    public void AllowUpgrades() => locationController?.buildings.ForEach(building => building.isCanUpgrade = true);

    protected override void OnCreated()
    {
        Stage.ScreenChanged += Fit;
        Fit();
    }

    protected override void OnDestroyed() => Stage.ScreenChanged -= Fit;

    /// <summary>On the tallest screens the island shrinks a little rather than lose its shores.</summary>
    private void Fit()
    {
        const float IslandWidth = 11.5f;
        if (locationController is { } island && Stage.MainCamera is { } camera)
        {
            var seen = 2 * camera.OrthographicSize * Stage.Aspect;
            island.Object.LocalScale = new Vector2(Math.Min(1, seen / IslandWidth));
        }
    }
}
