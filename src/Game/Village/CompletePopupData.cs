namespace Velmora.Game;

/// <summary>What has been completed, and for a location its reward.</summary>
public sealed record CompletePopupData(CompleteState currentState, TReward? reward) : IPopupData;
