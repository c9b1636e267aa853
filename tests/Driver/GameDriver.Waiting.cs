using System.Diagnostics;
using System.Net;
using Velmora.Game.Net;
using Velmora.Services;

namespace Velmora.Tests;

/// <summary>
/// Steps take no real time, but answers, downloads and files do. So the game's clock stands still until all that is under way has
/// arrived, and tests run alike on fast and slow machines.
/// </summary>
public sealed partial class GameDriver
{
    /// <summary>After this time an answer is given up, such as that of a host which a test keeps silent.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    /// <summary>The same while answers are held, for some requests beside them have to wait, too.</summary>
    private static readonly TimeSpan ShortPatience = TimeSpan.FromSeconds(0.2);

    /// <summary>How many pieces of background work were given up.</summary>
    private int _silent;

    private Line? _silentLine;

    /// <summary>The game's own end of its connection to the game server.</summary>
    private static int? Port => EntityNetApp.app?.networkInterface().sock() is { Connected: true, LocalEndPoint: IPEndPoint { Port: var port } } ? port : null;

    /// <summary>Waits until services and disk have done what was asked of them, and the game can take it with its next step.</summary>
    private void Await()
    {
        if (EntityNetApp.app is EntityNetAppThread)
        {
            // It works on a thread of its own, not in the steps.
            Thread.Sleep(1);
        }

        var (underway, line) = (0, default(Line?));
        if (!Wait(() =>
        {
            (underway, line) = (Stage.Background.Underway, FindLine());
            _silent = Math.Min(_silent, underway);
            return underway == _silent && (line is null || line == _silentLine);
        }))
        {
            (_silent, _silentLine) = (underway, line);
        }
    }

    /// <summary>Ends the program. The services have heard its last words, and know that it is gone.</summary>
    private void End()
    {
        var port = Port;
        _isRunning = false;
        Stage.Dispose();
        Wait(() => port is null || _answers.IsHeld || Services is not { } services || (services.TrafficWith(port.Value) is null && !services.IsBusy));
    }

    private bool Wait(Func<bool> isDone)
    {
        var since = 0L;
        for (var pause = default(SpinWait); !isDone(); pause.SpinOnce())
        {
            since = since == 0 ? Stopwatch.GetTimestamp() : since;
            if (Stopwatch.GetElapsedTime(since) > (_answers.IsHeld ? ShortPatience : Patience))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>The connection to the game server while something passes over it; null when all is quiet.</summary>
    private Line? FindLine()
    {
        if (EntityNetApp.app?.networkInterface() is { connecting: true })
        {
            // Once the attempt has ended, the game's next step takes what came of it.
            return Event.hasInEvents ? null : new(0, default, default);
        }

        if (_answers.IsHeld || Port is not { } port)
        {
            return null;
        }

        var isBusy = Services?.IsBusy == true;
        var here = EntityNetApp.app!.networkInterface().traffic;
        return Services?.TrafficWith(port) is { } there
            ? isBusy || there != new Traffic(here.sent, here.received) ? new(port, here, there) : null
            : Event.hasInEvents ? null : new(port, here, default);
    }

    private readonly record struct Line(int Port, (long Sent, long Received) Here, Traffic There);
}
