/*
 * Drives an iterator from one yielded wait to the next. Advance runs it to its next yield and
 * notes the frame and, for timed waits, the moment it is due; IsDue then tells the scheduler
 * whether to call Advance again. The iterator's end, an exception in it or in a condition, and
 * Stop all clear IsRunning.
 */
namespace Velmora.Engine;

/// <summary>A running timed routine: an iterator that yields what it waits for. It ends with its owner.</summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> _steps;
    private Wait _wait;
    private double _due;
    /// <summary>
    /// Frame in which the current wait began; timed and next-frame waits need a later one, so even
    /// Seconds(0) does not go on in the same frame.
    /// </summary>
    private long _startedAt;

    internal Routine(Behaviour owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        _steps = steps;
    }

    internal Behaviour Owner { get; }

    public bool IsRunning { get; private set; } = true;

    public void Stop()
    {
        if (IsRunning)
        {
            // Cleared before Dispose, because the iterator's finally blocks run there and may call
            // Stop again.
            IsRunning = false;
            _steps.Dispose();
        }
    }

    /// <summary>Runs on to the next wait.</summary>
    internal void Advance(Clock clock)
    {
        try
        {
            if (!_steps.MoveNext())
            {
                Stop();
                return;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, $"Routine of {Owner} ended");
            Stop();
            return;
        }

        _wait = _steps.Current;
        _startedAt = clock.Frame;
        // Counted from the yield: Seconds(2) at game time 10 is due at 12. Other kinds ignore the
        // value.
        _due = _wait.What switch
        {
            Wait.Kind.Seconds => clock.Now + _wait.Amount,
            Wait.Kind.RealSeconds => clock.RealNow + _wait.Amount,
            _ => 0,
        };
    }

    internal bool IsDue(Clock clock, bool endOfFrame)
    {
        // Steps are summed as fractions: half a millisecond of slack keeps "one second" at sixty frames.
        const double Slack = 0.0005;
        // Each wait is answered in one of the two passes only: EndOfFrame in the last, the others
        // in the earlier one.
        if (endOfFrame != (_wait.What == Wait.Kind.EndOfFrame))
        {
            return false;
        }

        return _wait.What switch
        {
            Wait.Kind.EndOfFrame => true,
            Wait.Kind.Seconds => clock.Frame > _startedAt && clock.Now + Slack >= _due,
            Wait.Kind.RealSeconds => clock.Frame > _startedAt && clock.RealNow + Slack >= _due,
            Wait.Kind.Until => Holds(),
            Wait.Kind.Routine => !_wait.Inner!.IsRunning,
            _ => clock.Frame > _startedAt,
        };
    }

    private bool Holds()
    {
        try
        {
            return _wait.Condition!();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"Condition of a routine of {Owner} failed, the routine ended");
            Stop();
            return false;
        }
    }
}
