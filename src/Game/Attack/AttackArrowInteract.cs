namespace Velmora.Game;

/// <summary>The crosshair over a building: a tap on it strikes.</summary>
public sealed class AttackArrowInteract : Behaviour, IPointerClick
{
    private Building _building = null!;

    [FromTemplate] public Animator motion { get; set; } = null!;

    public void Init(Building building)
    {
        _building = building;
        Object.LocalPosition = building.Object.ToLocal(building.EffectPos(building.buildingBase!.buildingLevel));
    }

    public void OnPointerClick(PointerEvent pointer) => _building.TryAttack();

    /// <summary>The chosen one closes in on its target, the others go.</summary>
    public void Leave(bool isChosen)
    {
        motion.SetTrigger(isChosen ? "lockTrigger" : "hide_trigger");
        After(isChosen ? 1.2 : 0.4, Object.Destroy);
    }
}
