using System.Numerics;

namespace Velmora.Game;

/// <summary>Another player's village, being robbed: brings it, lets bags fall and the player choose one.</summary>
public sealed partial class RaidView : Behaviour
{
    private GameManager gameManager = null!;
    private WindowsManager windowsManager = null!;
    private (int World, int Location)? _wanted;
    private Action? FUEAction;

    public LocationController? locationController { get; private set; }

    /// <summary>The transition has ended: the bags may fall.</summary>
    public bool isCanShowSpawnBags { get; set; }

    /// <summary>Who is robbed, or would be. After a raid the account soon knows only the next one.</summary>
    public Account.TEnemy enemy { get => field ?? GameManager.account!.timeLord!; private set; }

    public RaidWindow Window => windowsManager.GetWindow<RaidWindow>();

    public UICoinTexts? CoinTexts => windowsManager.uiCoinsTexts;

    public IReadOnlyList<RaidInteract> Bags => RI;

    private RaidLocation? Location => locationController?.GetCurrentLocationByType<RaidLocation>();

    private List<RaidInteract> RI => Location?.RI ?? [];

    /// <summary>What a tutorial does when the bags lie there.</summary>
    public void SetFUEAction(Action? action) => FUEAction = action;

    public void Init(GameManager gm, WindowsManager wm)
    {
        (gameManager, windowsManager) = (gm, wm);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_RAIDRESULT, this, OnRequestLootResult);
        Net.Event.registerOut(Events.SERVER_LOGIN_SUCCESS, this, LeaveAfterCut);
    }

    /// <summary>The transition covers the screen: the target's village is made behind it.</summary>
    public void ShowView()
    {
        gameManager.hudManager?.HideAll();
        enemy = GameManager.account!.timeLord!;
        _stage = Stages.Choosing;
        var isFirst = !GameManager.account.isFueCompleted(Account.GiftOutOfSpins);
        LoadLocation(isFirst ? 0 : enemy.currentWorldId, isFirst ? 0 : enemy.currentLocationId);
    }

    /// <summary>The player is back at the machine.</summary>
    public void HideView()
    {
        StopAllRoutines();
        _wanted = null;
        _stage = Stages.None;
        isCanShowSpawnBags = false;
        bagsAnimationController.Stop();
        RI.ForEach(bag => bag.HideTexts());
        windowsManager.CloseWindow<RaidWindow>();
        if (locationController is { } shown)
        {
            locationController = null;
            shown.Object.Destroy();
            Core.Instance.resourceManager.UnloadUnused();
        }
    }

    /// <summary>Something heavy has happened: the ground feels it.</summary>
    public void Shake(float units)
    {
        if (locationController?.Object is { } ground)
        {
            Tween.Complete(ground, nameof(Shake));
            Tween.PunchPosition(ground, new Vector2(0, -units), 0.3f, 12, 0.5f).Id(nameof(Shake));
        }
    }

    /// <summary>Where a point of the world lies in the raid's window, from its middle.</summary>
    public Vector2 ToWindow(Vector2 point) => gameManager.GetWorldCoordinates(point);

    private void LoadLocation(int world, int location)
    {
        _wanted = (world, location);
        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(world, location);
        if (resources.IsBundleCached(bundle))
        {
            Arrive(world, location);
        }
        else
        {
            resources.LoadBundleImidiatly(bundle, () =>
            {
                // The player may have left by now.
                if (_wanted == (world, location) && locationController is null)
                {
                    Arrive(world, location);
                }
            });
        }
    }

    private void Arrive(int world, int location)
    {
        locationController = Core.Instance.resourceManager.PrefabsData?.GetLocation(world, location, isMyLocation: false);
        if (locationController is null)
        {
            return;
        }

        locationController.Object.SetParent(Object, keepWorldPose: false);
        locationController.Init<RaidLocation>(gameManager, windowsManager);
        windowsManager.RaidTransition?.CheckIfBundleLoaded();
        windowsManager.OpenWindow<RaidWindow>(autoOpen: true);
        StartRoutine(SpawnBags());
    }
}
