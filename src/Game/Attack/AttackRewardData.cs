namespace Velmora.Game;

/// <summary>What an attack or a raid has brought in all.</summary>
public sealed record AttackRewardData(long coins) : IPopupData;
