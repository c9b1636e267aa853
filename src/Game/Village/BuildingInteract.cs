namespace Velmora.Game;

/// <summary>Takes the taps on a building.</summary>
public sealed class BuildingInteract : Behaviour, IChoice, IBotPlayed
{
    /// <summary>The running step of the tutorial waits for this tap.</summary>
    public bool IsTutorial { get; private set; }

    /// <summary>A building that has a next step, or can be struck. The mark over it takes taps as well, but is no choice of its own.</summary>
    public bool IsOffered => Place is { } place && place.touch == Object && (place.CanBeStruck || place.buildingBase is MyBuilding { Mark: not null });

    public SceneObject Area => Object;

    private Action? FUEAction { get; set; }

    private Building? Place => Object.GetInParents<Building>();

    public void EnableFUE(Action callback) => (IsTutorial, FUEAction) = (true, callback);

    public void OnPointerClick(PointerEvent pointer)
    {
        // A mark and its price take taps for the building, also in a lesson that waits for one.
        if (Place?.touch is { } whole && whole != Object)
        {
            whole.Get<BuildingInteract>()?.OnPointerClick(pointer);
            return;
        }

        if (Place is { buildingBase: AttackBuilding } target)
        {
            target.TryAttack();
            return;
        }

        if (Place?.buildingBase is not { gameManager.windowsManager: { } windows } building)
        {
            return;
        }

        if (windows.isOnValueChange)
        {
            if (!IsTutorial)
            {
                return;
            }

            windows.EndDrag();
        }

        if (TellTutorial())
        {
            building.gameManager.UpgradeBuilding(building);
        }
    }

    /// <summary>Strikes a target; of the player's own building it opens the card in the shop.</summary>
    public void BotAction()
    {
        if (Place?.buildingBase is MyBuilding building)
        {
            if (TellTutorial())
            {
                building.gameManager.OpenShopAt(building);
            }
        }
        else
        {
            AttackFromBot();
        }
    }

    public void AttackFromBot() => Place?.TryAttack();

    /// <returns>Whether the tap does its work: while a tutorial plays, only the one that its step waits for.</returns>
    private bool TellTutorial()
    {
        if (!FUEManager.Instance.IsPlaying())
        {
            return true;
        }

        if (!IsTutorial)
        {
            return false;
        }

        var action = FUEAction;
        (IsTutorial, FUEAction) = (false, null);
        action?.Invoke();
        return true;
    }
}
