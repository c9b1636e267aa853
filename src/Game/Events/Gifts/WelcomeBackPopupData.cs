namespace Velmora.Game;

/// <summary>A gift for coming back, or of a reward link; the event id of the first is -1.</summary>
public sealed record WelcomeBackPopupData(int eventID, UReward reward, bool isPushGift) : IPopupData;
