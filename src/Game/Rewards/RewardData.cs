namespace Velmora.Game;

/// <summary>A capsule to open.</summary>
/// <param name="isSpecialOffer">More goods of the same purchase follow.</param>
/// <param name="closeAction">What comes after it.</param>
public sealed record RewardData(TReward reward, bool isSpecialOffer = false, Action? closeAction = null) : IPopupData;
