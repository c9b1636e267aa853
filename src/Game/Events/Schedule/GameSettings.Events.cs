namespace Velmora.Game;

/// <summary>The schedule of live events.</summary>
public sealed partial class GameSettings
{
    /// <summary>Seconds by which the server's news put the time right.</summary>
    private const int LongestJitter = 60;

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

    /// <summary>Tells whoever shows live events when one begins or ends: screens stay open for days.</summary>
    public static IEnumerator<Wait> WatchEvents()
    {
        while (true)
        {
            var now = (long)GameManager.account!.getServerTime();
            var next = GameManager.gameSettings!.events
                .SelectMany(entry => new[] { entry.start_time, entry.end_time }).Where(time => time > now).DefaultIfEmpty(long.MaxValue).Min();

            // The clock may be set back, too.
            yield return Wait.Until(() => GameManager.account?.getServerTime() is { } time && ((long)time >= next || (long)time < now - LongestJitter));
            Messages.Send(MsgName.LIVE_EVENTS_CHANGED);
        }
    }
}
