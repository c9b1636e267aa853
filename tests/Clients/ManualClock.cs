/*
 * Gives tests a TimeProvider whose time changes only through Advance and Jump. Advance goes from
 * one due timer to the next, sets the clock to each due time and runs its callback on the calling
 * thread. Jump moves the wall clock and the due times together, so the wait that is left stays the
 * same. The lock guards the time and the timers, but callbacks run outside it.
 */
namespace Velmora.Tests;

/// <summary>Time that moves only when told to; timers due on the way fire in order.</summary>
public sealed class ManualClock : TimeProvider
{
    private readonly Lock _lock = new();
    private readonly List<Timer> _timers = [];
    private DateTimeOffset _now = new(2030, 5, 1, 23, 30, 0, TimeSpan.Zero);

    /// <summary>What of the time was set, and did not pass.</summary>
    private TimeSpan _jumped;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow()
    {
        lock (_lock)
        {
            return _now;
        }
    }

    public override long GetTimestamp()
    {
        lock (_lock)
        {
            // After Advance by 5 seconds and Jump by an hour, the wall clock is 1:00:05 further,
            // this only 5 seconds.
            return (_now - _jumped).Ticks;
        }
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        lock (_lock)
        {
            _timers.Add(timer);
        }

        return timer;
    }

    public void SetBack(TimeSpan time) => Jump(-time);

    /// <summary>As when somebody corrects the machine's clock, or it slept: timers run on as before.</summary>
    public void Jump(TimeSpan time)
    {
        lock (_lock)
        {
            _now += time;
            _jumped += time;
            _timers.ForEach(timer => timer.Shift(time));
        }
    }

    public void Advance(TimeSpan time)
    {
        var end = GetUtcNow() + time;
        while (true)
        {
            Timer? next;
            lock (_lock)
            {
                // The list is searched anew on each pass, so timers that a callback adds or
                // changes count too. A disarmed timer has no Due and fails the comparison.
                next = _timers.Where(timer => timer.Due <= end).MinBy(timer => timer.Due);
                // An overdue timer fires at the present time; the clock is not turned back to its
                // Due.
                _now = next is null ? end : next.Due!.Value > _now ? next.Due.Value : _now;
                // Rearmed before it fires, so a Change made by the callback stands. With a period
                // of 2 seconds, Advance by 5 fires at 2 and 4 and leaves Due at 6.
                next?.Rearm();
            }

            if (next is null)
            {
                return;
            }

            next.Fire();
        }
    }

    private sealed class Timer(ManualClock clock, TimerCallback callback, object? state) : ITimer
    {
        private TimeSpan _period;

        public DateTimeOffset? Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._lock)
            {
                _period = period;
                Due = dueTime == Timeout.InfiniteTimeSpan ? null : clock._now + dueTime;
            }

            return true;
        }

        public void Shift(TimeSpan time) => Due += time;

        public void Rearm() => Due = _period > TimeSpan.Zero ? Due + _period : null;

        public void Fire() => callback(state);

        public void Dispose()
        {
            lock (clock._lock)
            {
                clock._timers.Remove(this);
            }
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
