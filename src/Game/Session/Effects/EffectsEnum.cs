namespace Velmora.Game;

/// <summary>Effects of the <see cref="PoolManager"/>; their templates carry these very names.</summary>
public enum EffectsEnum
{
    UpgradeEffect = 0,
    Attack = 1,
    VFX_Coins_Attak = 2,
    Fly_Crown_Reward = 3,
    FuleBar_LampFX = 4,
}
