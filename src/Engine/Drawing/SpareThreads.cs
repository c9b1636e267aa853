using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Velmora.Engine;

/// <summary>Threads for what can wait. A frame that is being painted gets their processors.</summary>
internal sealed partial class SpareThreads(string name, int count)
{
    /// <summary>A tenth of what others get on a processor that both want.</summary>
    private const int Niceness = 10;

    /// <summary>Longest wait for a frame; some machines need longer for each.</summary>
    private static readonly TimeSpan MostPause = TimeSpan.FromMilliseconds(30);

    private static readonly ManualResetEventSlim Free = new(true);

    [ThreadStatic]
    private static bool _isSpare;

    private readonly BlockingCollection<Action> _waiting = [];
    private int _hasBegun;

    /// <summary>A frame needs all processors until <see cref="LetGo"/>.</summary>
    public static void Hold() => Free.Reset();

    public static void LetGo() => Free.Set();

    /// <summary>The calling thread is about to wait for what a spare one makes.</summary>
    public static void Hurry()
    {
        if (!_isSpare)
        {
            LetGo();
        }
    }

    /// <summary>For long work, between its parts: lets a frame go first. Whoever does the same work on another thread is in a hurry.</summary>
    public static void Pause()
    {
        if (_isSpare)
        {
            Free.Wait(MostPause);
        }
    }

    /// <summary>Does some work, after what was given before.</summary>
    public void Run(Action work)
    {
        _waiting.Add(work);
        if (Interlocked.Exchange(ref _hasBegun, 1) == 0)
        {
            for (var i = 0; i < count; i++)
            {
                new Thread(Work) { IsBackground = true, Name = name, Priority = ThreadPriority.BelowNormal }.Start();
            }
        }
    }

    private void Work()
    {
        StandBack();
        _isSpare = true;
        foreach (var work in _waiting.GetConsumingEnumerable())
        {
            Pause();
            try
            {
                work();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{name}: something is not made ready");
            }
        }
    }

    /// <summary>Linux knows a thread's priority only by this name. Refused, it is a thread like others.</summary>
    private static void StandBack() => LinuxLibrary.Ask(static () => SetPriority(0, 0, Niceness));

    /// <summary>Of the calling thread, where <paramref name="which"/> and <paramref name="who"/> are 0.</summary>
    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int which, uint who, int niceness);
}
