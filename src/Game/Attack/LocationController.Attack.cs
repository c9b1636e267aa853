using System.Numerics;

namespace Velmora.Game;

/// <summary>The location under attack.</summary>
public sealed partial class LocationController
{
    /// <summary>The building that was struck last.</summary>
    public int buildingToAttackID { get; private set; }

    public Building AttackedBuilding => BuildingsArray[buildingToAttackID];

    public void SetBuildingToAttack(int buildingID) => buildingToAttackID = buildingID;

    /// <summary>The last strike is on its way: nothing else can be chosen any more.</summary>
    public void DeactivateAllBI(int buildingID)
    {
        SetBuildingToAttack(buildingID);
        foreach (var building in BuildingsArray)
        {
            building.IsTarget = false;
            building.attackArrow?.Leave(isChosen: building == AttackedBuilding);
            building.attackArrow = null;
        }
    }

    public Vector2 GetPosOfAttackedBuilding() => AttackedBuilding.EffectPos(AttackedBuilding.buildingBase!.buildingLevel);

    /// <summary>The struck building breaks, or loses a level when it was broken already.</summary>
    public void DowngradeBuilding(Action onComplete) =>
        (AttackedBuilding.buildingBase as AttackBuilding)?.DoDowngradeEffect(onComplete);

    /// <summary>An explosion that shakes the whole island.</summary>
    public void DoBangeEffect()
    {
        Tween.Complete(Object, nameof(DoBangeEffect));
        Tween.PunchPosition(Object, new Vector2(0, 30), 0.6f, 20, 0.5f).Id(nameof(DoBangeEffect));
        AttackedBuilding.DoBangEffect();
    }
}
