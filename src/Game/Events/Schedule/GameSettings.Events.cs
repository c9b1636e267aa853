namespace Velmora.Game;

/// <summary>The schedule of live events.</summary>
public sealed partial class GameSettings
{
    /// <summary>The events of a kind that run now, by their end; null when none does or nobody is logged in.</summary>
    public List<GameEvent>? GetActiveEventsByType(GameEventType type)
    {
        if (GameManager.account is not { } account)
        {
            return null;
        }

        var now = (long)account.getServerTime();
        var running = events.FindAll(e => e.type == type && e.start_time <= now && now < e.end_time);
        return running.Count > 0 ? running : null;
    }
}
