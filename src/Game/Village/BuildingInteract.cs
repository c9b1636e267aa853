namespace Velmora.Game;

/// <summary>Takes the taps on a building.</summary>
public sealed class BuildingInteract : Behaviour, IChoice
{
    /// <summary>The running step of the tutorial waits for this tap.</summary>
    public bool IsTutorial { get; private set; }

    /// <summary>A building that has a next step, or can be struck. The mark over it takes taps as well, but is no choice of its own.</summary>
    public bool IsOffered => Object.GetInParents<Building>() is { } place && place.touch == Object && (place.CanBeStruck || place.buildingBase is MyBuilding { Mark: not null });

    public SceneObject Area => Object;

    private Action? FUEAction { get; set; }

    public void EnableFUE(Action callback) => (IsTutorial, FUEAction) = (true, callback);

    public void OnPointerClick(PointerEvent pointer)
    {
        var place = Object.GetInParents<Building>();
        if (place?.buildingBase is AttackBuilding)
        {
            place.TryAttack();
            return;
        }

        if (place?.buildingBase is not { gameManager.windowsManager: { } windows } building)
        {
            return;
        }

        if (windows.isOnValueChange)
        {
            if (!IsTutorial)
            {
                return;
            }

            windows.isOnValueChange = false;
        }

        if (FUEManager.Instance.IsPlaying())
        {
            if (!IsTutorial)
            {
                return;
            }

            IsTutorial = false;
            var action = FUEAction;
            FUEAction = null;
            action?.Invoke();
        }

        building.gameManager.UpgradeBuilding(building);
    }
}
