using System.Numerics;

namespace Velmora.Game;

/// <summary>The symbol that a spin has landed: shows itself over the reels and flies into the fuel bar, two small ones ahead of it.</summary>
public sealed class FuelbarTargetEffect : Behaviour
{
    /// <summary>The way leans to the left by so many world units.</summary>
    public const int Lean = 6;

    private const float Pause = 0.15f;

    private ESlot _rewardType;
    private WindowsManager _wm = null!;
    private HUDManager _hud = null!;

    [FromTemplate] private Picture _iconImage = null!;

    /// <summary>The light around the symbol takes its shape.</summary>
    [FromTemplate] private Picture _glow = null!;

    [FromTemplate] private Template _smallTargetAnimationPrefab = null!;

    public void Init(WindowsManager wm, HUDManager hud) => (_wm, _hud) = (wm, hud);

    public void SetIcon(ESlot rewardType)
    {
        _rewardType = rewardType;
        TargetIcons.Show(rewardType, _iconImage, _glow);
    }

    public void ShowAnimation(SceneObject finishTR, int iconsCount, Action onComplete) =>
        StartRoutine(AnimationRoutine(onComplete, finishTR, iconsCount));

    public void FlySmallIconToFuelbar(SceneObject finishTR)
    {
        var small = _smallTargetAnimationPrefab.Instantiate<FuelbarTargetAnimation>(Object);
        small.Init(_hud);
        small.SetIcon(_rewardType);
        small.FlyToFuelbar(finishTR, () => _wm.slotsWindow?.fuelBar?.ShowTargetPunchAnimation());
    }

    private IEnumerator<Wait> AnimationRoutine(Action onComplete, SceneObject finishTR, int iconsCount)
    {
        var win = _wm.slotsWindow!.rewardsController!;
        yield return Wait.Until(() => !win.IsCountingBigWin);
        win.MakeWay();
        yield return Wait.Seconds(Pause);
        Tween.Scale(Object, 1, Pause).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.5);
        for (var i = 1; i < iconsCount; i++)
        {
            FlySmallIconToFuelbar(finishTR);
            yield return Wait.Seconds(Pause);
        }

        _hud.hudAnimations!.ShowBaseFlyingAnimation(Object, Object, finishTR, 1, new Vector2(-1, 0), Lean, 0, onComplete, Ease.InQuad);
    }
}
