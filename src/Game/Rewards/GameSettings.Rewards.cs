namespace Velmora.Game;

/// <summary>Coins of rewards.</summary>
public sealed partial class GameSettings
{
    public float GetCoinsRewardMultipliyer(int index) => CoinRounding.GetCoinsRewardMultipliyer(levels, index);

    /// <summary>Raw coins as the player gets them at the present level.</summary>
    public ulong GetRoundedValue(ulong coins) =>
        CoinRounding.GetRoundedValue(coins, GetCoinsRewardMultipliyer(GameManager.account?.level ?? 0));
}
