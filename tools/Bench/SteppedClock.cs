/*
 * A TimeProvider whose time stands still until Pass moves it, so that days can be played through
 * without waiting. CreateTimer registers timers that hold their own due time; Pass advances Now
 * first, then picks those that are due and fires them on the caller's thread. The lock guards the
 * list of timers, not the time itself.
 */
namespace Velmora.Bench;

/// <summary>Time that passes only when told. A timer that was due on the way fires once, at the end of the step.</summary>
internal sealed class SteppedClock : TimeProvider
{
    public static readonly DateTimeOffset Start = new(2026, 1, 5, 12, 0, 0, TimeSpan.Zero);

    private readonly Lock _lock = new();
    private readonly List<Timer> _timers = [];

    public DateTimeOffset Now { get; private set; } = Start;

    public override DateTimeOffset GetUtcNow() => Now;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, () => callback(state));
        timer.Change(dueTime, period);
        lock (_lock)
        {
            _timers.Add(timer);
        }

        return timer;
    }

    public void Pass(TimeSpan time)
    {
        Now += time;
        Timer[] due;
        lock (_lock)
        {
            // The due timers are copied under the lock and fired outside it, so a callback may
            // create or dispose timers without disturbing this enumeration. A timer without a due
            // time compares as false and is passed over.
            due = [.. _timers.Where(timer => timer.Due <= Now)];
        }

        Array.ForEach(due, timer => timer.Fire());
    }

    private sealed class Timer(SteppedClock clock, Action fire) : ITimer
    {
        private TimeSpan _period;

        public DateTimeOffset? Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _period = period;
            // A due time of zero does not fire at once but at the next Pass.
            Due = dueTime == Timeout.InfiniteTimeSpan ? null : clock.Now + dueTime;
            return true;
        }

        public void Fire()
        {
            // Set before the callback, so a Change made inside it holds. With a period of 10
            // minutes, a step of an hour fires once and the next is due 10 minutes after the new
            // Now.
            Due = _period > TimeSpan.Zero ? clock.Now + _period : null;
            fire();
        }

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
