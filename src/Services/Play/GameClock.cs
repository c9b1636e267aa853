namespace Velmora.Services;

/// <summary>
/// The time in which players live. It is the machine's, and counts once: when somebody sets the machine's clock back, this one
/// goes on from where it was while the game runs, stands still while it doesn't, and joins the machine's again when that has caught
/// up. A clock that was wrong by more than a day is forgiven after a day, of which the machine must really have run for some hours:
/// clocks are easily set.
/// </summary>
public sealed class GameClock : TimeProvider
{
    private static readonly TimeSpan Patience = TimeSpan.FromDays(1);
    private static readonly TimeSpan Proof = TimeSpan.FromHours(3);

    private readonly Lock _lock = new();
    private readonly TimeProvider _machine;
    private DateTimeOffset _now;
    private DateTimeOffset? _behindSince;
    private TimeSpan _ranBehind;
    private long _stamp;

    public GameClock(TimeProvider machine, Marks marks = default)
    {
        _machine = machine;
        _now = DateTimeOffset.FromUnixTimeSeconds(marks.Latest);
        _behindSince = marks.BehindSince == 0 ? null : DateTimeOffset.FromUnixTimeSeconds(marks.BehindSince);
        RightSince = marks.RightSince;
        _stamp = machine.GetTimestamp();

        // The machine has run on since, or it has begun anew: no less time has passed.
        var missed = marks.Uptime == 0 ? 0 : Uptime >= marks.Uptime ? Uptime - marks.Uptime : Uptime;
        _ranBehind = TimeSpan.FromSeconds(marks.RanBehind + missed);
    }

    /// <summary>When the machine's clock was set right, the last time that it was forgiven; 0 when it never was.</summary>
    public long RightSince { get; private set; }

    /// <summary>What of it outlives the program.</summary>
    public Marks Kept
    {
        get
        {
            lock (_lock)
            {
                return new(_now.ToUnixTimeSeconds(), _behindSince?.ToUnixTimeSeconds() ?? 0, RightSince, (long)_ranBehind.TotalSeconds, Uptime);
            }
        }
    }

    /// <summary>How many seconds the machine's clock is behind.</summary>
    public long Ahead => (long)(GetUtcNow() - _machine.GetUtcNow()).TotalSeconds;

    /// <summary>Seconds for which the machine had run when the time was read last. Nobody can set that.</summary>
    private long Uptime => _stamp / _machine.TimestampFrequency;

    public override TimeZoneInfo LocalTimeZone => _machine.LocalTimeZone;

    public override long TimestampFrequency => _machine.TimestampFrequency;

    public override DateTimeOffset GetUtcNow()
    {
        lock (_lock)
        {
            var (machine, stamp) = (_machine.GetUtcNow(), _machine.GetTimestamp());
            var passed = _machine.GetElapsedTime(_stamp, stamp);
            var lived = _now + passed;
            _stamp = stamp;
            if (machine >= _now)
            {
                _behindSince = null;
                return _now = machine;
            }

            _ranBehind = _behindSince is null ? TimeSpan.Zero : _ranBehind + passed;
            _behindSince = machine < _behindSince ? machine : _behindSince ?? machine;
            if (machine - _behindSince >= Patience && _ranBehind >= Proof && lived - machine > Patience)
            {
                RightSince = _behindSince.Value.ToUnixTimeSeconds();
                _behindSince = null;
                return _now = machine;
            }

            return _now = lived;
        }
    }

    public override long GetTimestamp() => _machine.GetTimestamp();

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        _machine.CreateTimer(callback, state, dueTime, period);

    /// <summary>Unix seconds; 0 stands for never.</summary>
    /// <param name="Latest">The latest time that players have lived.</param>
    /// <param name="BehindSince">When the machine's clock was first seen behind it.</param>
    /// <param name="RightSince">See <see cref="GameClock.RightSince"/>.</param>
    /// <param name="RanBehind">Seconds that have really passed since it was behind.</param>
    /// <param name="Uptime">Seconds for which the machine had run at <paramref name="Latest"/>.</param>
    public readonly record struct Marks(long Latest, long BehindSince, long RightSince, long RanBehind = 0, long Uptime = 0);
}
