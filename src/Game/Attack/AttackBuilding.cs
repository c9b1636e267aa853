using System.Numerics;

namespace Velmora.Game;

/// <summary>A building of the village under attack.</summary>
public sealed class AttackBuilding : BuildingBase
{
    public override void Init(Building place, GameManager gm, WindowsManager wm)
    {
        base.Init(place, gm, wm);
        building.Show(buildingLevel, isBroken);
    }

    public void DoDowngradeEffect(Action onComplete) => building.StartRoutine(Downgrade(onComplete));

    private IEnumerator<Wait> Downgrade(Action onComplete)
    {
        using var show = Haste.Watch(building);

        // For a few frames nothing moves: that is what makes the blow heavy.
        building.ShowBlow(true);
        yield return Wait.Seconds(0.08);
        building.ShowBlow(false);
        windowsManager.attakView!.locationController!.DoBangeEffect();
        yield return Wait.Seconds(0.1);

        // The number of the level stays: only the look tells the loss.
        building.Show(isBroken && buildingLevel > 1 ? buildingLevel - 1 : buildingLevel, isBroken: true);
        Take(new Account.TBuilding { id = (sbyte)BuildingID, level = (uint)buildingLevel, broken_flag = true });
        AddSmokeToBuilding();
        building.Burn();
        building.holder.LocalScale = new Vector2(0.9f, 1.35f);
        Tween.Scale(building.holder, 1, 0.45f).Ease(Ease.OutBounce);
        yield return Wait.Seconds(0.5);
        PoolManager.Instance.Activate(EffectsEnum.VFX_Coins_Attak, building.EffectPos(buildingLevel), -90);
        AudioController.Instance?.PlayOneShot("coins_attack_sfx");

        // Coins and texts in one frame would take longer than it lasts.
        yield return Wait.NextFrame;
        building.SetRewardTextRoutine(onComplete);
    }
}
