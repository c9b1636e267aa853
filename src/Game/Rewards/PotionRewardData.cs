namespace Velmora.Game;

/// <summary>Potions, each a reward of its own.</summary>
public sealed record PotionRewardData(List<TReward> rewards) : IPopupData;
