namespace Velmora.Engine;

/// <summary>
/// Collects what steps leave behind, a little at a time, while nothing else is due. Left to itself the collector waits until it
/// takes longer than a frame, and comes in the middle of one.
/// </summary>
public static class Leftovers
{
    private const long Enough = 3 << 20;

    /// <summary>What has outlived one collection is looked through less often.</summary>
    private const int Rounds = 4;

    private const double Short = 0.005;
    private const double Long = 0.012;

    private static long _collected;
    private static int _round;
    private static bool _wantsAll;

    /// <summary>Much has become needless, and is to be looked for at the next rest.</summary>
    public static void CollectAll() => Volatile.Write(ref _wantsAll, true);

    /// <summary>For between two frames.</summary>
    /// <param name="seconds">Until the next step is due.</param>
    /// <returns>True when it took some of them.</returns>
    public static bool Collect(double seconds)
    {
        var all = GC.GetTotalAllocatedBytes();
        if (seconds >= Long && Interlocked.Exchange(ref _wantsAll, false))
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        }
        else if (seconds >= Short && all - _collected >= Enough)
        {
            _round = seconds >= Long ? _round + 1 : 0;
            GC.Collect(_round % Rounds == Rounds - 1 ? 1 : 0, GCCollectionMode.Forced, blocking: true);
        }
        else
        {
            return false;
        }

        _collected = all;
        return true;
    }
}
