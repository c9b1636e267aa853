namespace Velmora.Game;

/// <summary>What is reported about the player's way through the game.</summary>
public enum AnalyticsEvents
{
    EMPTY = 0,
    NotificationGet = 26,
    NotificationOpen = 27,
}
