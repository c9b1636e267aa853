namespace Velmora.Game;

/// <summary>What has news for the player.</summary>
public enum NotificationType
{
    Slot = 0,
    Island = 1,
    Store = 2,
    DailyBonus = 3,
    Inbox = 4,
    Friends = 5,
    Collections = 6,
    Map = 7,
}
