namespace Velmora.Game;

/// <summary>A gift box to open. What is in it was granted already.</summary>
/// <param name="giftTypeIndex">Which box, from 0 to 3.</param>
/// <param name="onComplete">Runs when the popup closes.</param>
/// <param name="isTournament">The title is the running tournament's name.</param>
public sealed record GiftRewardData(TReward reward, int giftTypeIndex, Action? onComplete = null, bool isTournament = false) : IPopupData;
