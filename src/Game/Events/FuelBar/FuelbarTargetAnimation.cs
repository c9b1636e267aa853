/*
 * Gives one icon its picture and flies it to a given object through the HUD's shared flying
 * animation. Init must run before FlyToFuelbar, which uses the stored HUD without a null check.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>One small symbol on its way into the fuel bar.</summary>
public sealed class FuelbarTargetAnimation : Behaviour
{
    private HUDManager _hud = null!;

    [FromTemplate] private Picture _iconImage = null!;

    public void Init(HUDManager hud) => _hud = hud;

    public void SetIcon(ESlot rewardType) => TargetIcons.Show(rewardType, _iconImage);

    public void FlyToFuelbar(SceneObject finishTR, Action onComplete) =>
        _hud.hudAnimations!.ShowBaseFlyingAnimation(Object, Object, finishTR, 1, new Vector2(-1, 0), FuelbarTargetEffect.Lean, 0, onComplete, Ease.InQuad);
}
