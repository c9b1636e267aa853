namespace Velmora.Game;

/// <summary>Seconds until the game reminds of itself.</summary>
public static class GameConstants
{
    public const int NOTIFICATION_MISS_2_DAYS = 172800;
    public const int NOTIFICATION_MISS_4_DAYS = 345600;

    /// <summary>A week, whatever its name says.</summary>
    public const int NOTIFICATION_MISS_6_DAYS = 604800;
}
