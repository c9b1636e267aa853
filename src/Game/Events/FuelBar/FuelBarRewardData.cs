namespace Velmora.Game;

/// <summary>The capsule at the fuel bar's end.</summary>
public sealed record FuelBarRewardData(TReward reward, Action? onClose = null) : IPopupData;
