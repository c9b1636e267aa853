namespace Velmora.Game;

/// <summary>Packs of coins and spins, and what was bought, if anything was.</summary>
public sealed record RewardBaseElementsData(List<TReward> rewards, IAPProductBase? productBase) : IPopupData;
