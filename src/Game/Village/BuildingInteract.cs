namespace Velmora.Game;

/// <summary>Takes the taps on a building.</summary>
public sealed class BuildingInteract : Behaviour, IPointerClick
{
    /// <summary>The running step of the tutorial waits for this tap.</summary>
    public bool IsTutorial { get; private set; }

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
