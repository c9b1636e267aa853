namespace Velmora.Game;

/// <summary>The mark of the puzzle piece over a village's extra building: a tap opens the shop at that building.</summary>
public sealed class LocationPuzzleInteract : Behaviour, IPointerClick, IBotPlayed
{
    private Action? FUEAction;

    /// <summary>The running step of the tutorial waits for a tap here.</summary>
    public bool IsTutorial { get; private set; }

    public void EnableFUE(Action onComplete) => (IsTutorial, FUEAction) = (true, onComplete);

    public void OnPointerClick(PointerEvent pointer) => Tap();

    public void BotAction() => Tap();

    private void Tap()
    {
        if (IsTutorial && FUEManager.Instance.IsPlaying())
        {
            var action = FUEAction;
            (IsTutorial, FUEAction) = (false, null);
            action?.Invoke();
            return;
        }

        if (Object.GetInParents<Building>()?.buildingBase is MyBuilding building && !FUEManager.Instance.IsPlaying())
        {
            building.gameManager.OpenShopAt(building);
        }
    }
}
