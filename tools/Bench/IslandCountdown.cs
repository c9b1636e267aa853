using Velmora.GameData;

namespace Velmora.Bench;

/// <summary>The island bonus as the game keeps it for its player: a countdown from one finished island to the next.</summary>
internal sealed class IslandCountdown
{
    private long _start;
    private GameIsland? _island;
    private bool _isWon;

    public void Complete(long now, SettingsDocument settings, ulong marks)
    {
        if (_island is null)
        {
            TryStart(now, settings, marks);
        }
        else if (now < _start + _island.timer)
        {
            _isWon = true;
        }
    }

    /// <summary>At the next island: what came of the countdown, if it is over.</summary>
    public (bool IsWon, int Id)? Settle(long now, SettingsDocument settings, ulong marks)
    {
        if (_island is { } island && (_isWon || now >= _start + island.timer))
        {
            var outcome = (_isWon, island.id);
            (_island, _isWon) = (null, false);
            return outcome;
        }

        if (_island is null)
        {
            TryStart(now, settings, marks);
        }

        return null;
    }

    private void TryStart(long now, SettingsDocument settings, ulong marks)
    {
        var running = settings.events.Find(entry => entry.type == GameEventType.Island && entry.start_time <= now && now < entry.end_time);
        _island = settings.islands.Find(row => row.event_key == running?.event_key && (marks & row.complete_mask) == 0 && now + row.timer < running.end_time);
        _start = now;
    }
}
