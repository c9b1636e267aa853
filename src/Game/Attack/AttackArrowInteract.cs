using System.Numerics;

namespace Velmora.Game;

/// <summary>The crosshair above a building's roof, which stays in view: a tap on it strikes.</summary>
public sealed class AttackArrowInteract : Behaviour, IPointerClick
{
    private const float AboveRoof = 20;

    /// <summary>In the world: what is written above must not hide it.</summary>
    private const float Highest = 6.8f;

    private Building _building = null!;

    [FromTemplate] public Animator motion { get; set; } = null!;

    public void Init(Building building)
    {
        _building = building;
        Object.LocalPosition = building.MarkPos(building.buildingBase!.buildingLevel) + new Vector2(0, AboveRoof);
        Object.WorldPosition = Object.WorldPosition with { Y = Math.Min(Object.WorldPosition.Y, Highest) };
    }

    public void OnPointerClick(PointerEvent pointer) => _building.TryAttack();

    /// <summary>The chosen one falls on its target and closes in on it, the others go.</summary>
    public void Leave(bool isChosen)
    {
        if (isChosen)
        {
            Tween.MoveLocal(Object, _building.Object.ToLocal(_building.EffectPos(_building.buildingBase!.buildingLevel)), 0.24f).Ease(Ease.InCubic);
        }

        motion.SetTrigger(isChosen ? "lockTrigger" : "hide_trigger");
        After(isChosen ? 1.2 : 0.4, Object.Destroy);
    }
}
