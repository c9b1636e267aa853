namespace Velmora.Game;

/// <summary>Unix time, and a stopwatch for the loading steps.</summary>
public static class DateTimeUtils
{
    public const int SECONDS_IN_DAY = 86400;

    /// <summary>Where the time comes from; tests put their own clock here.</summary>
    public static TimeProvider Source { get; set; } = TimeProvider.System;

    private static long _mark = GetCurrentTimeInMs();

    public static long GetCurrentTime() => Source.GetUtcNow().ToUnixTimeSeconds();

    public static long GetCurrentTimeInMs() => Source.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>The clock reading is taken as it stands, whatever its zone.</summary>
    public static int DateTimeToUnixTime(DateTime dateTime) => (int)((dateTime.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond);

    public static DateTime UnixTimeToDateTime(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>Seconds to 23:59:59 of the same day.</summary>
    public static int GetSecondsToEndOfDay(ulong time) => SECONDS_IN_DAY - 1 - (int)(time % SECONDS_IN_DAY);

    public static void StartProfileDeltaTime() => _mark = GetCurrentTimeInMs();

    /// <summary>Milliseconds since the mark, which moves to now.</summary>
    public static long EndProfileDeltaTime()
    {
        var now = GetCurrentTimeInMs();
        var passed = now - _mark;
        _mark = now;
        return passed;
    }
}
