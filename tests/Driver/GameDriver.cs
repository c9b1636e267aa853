using System.Net.Sockets;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Game.Net;

namespace Velmora.Tests;

/// <summary>
/// Plays the real game against the real services in this process, without a display:
/// <c>game.WaitFor("SpinButton").Tap("SpinButton").WaitUntil(() => ..., "the reels stop")</c>.
/// Time passes only by steps, for the game and the services alike. One game at a time: much of it is process-wide.
/// </summary>
public sealed partial class GameDriver : IDisposable
{
    private const int StepsPerSecond = 60;

    private readonly DriverOptions _options;
    private readonly string _folder = Directory.CreateTempSubdirectory("velmora-play-").FullName;
    private readonly List<string> _errors = [];
    private string _device = "player";
    private bool _isRunning;

    private GameDriver(DriverOptions options)
    {
        _options = options;
        Log.Written += Remember;
        DateTimeUtils.Source = Clock;
    }

    public Stage Stage { get; private set; } = null!;

    /// <summary>The time of day that game and services share.</summary>
    public ManualClock Clock { get; } = new();

    public Core Core => Core.Instance;

    /// <summary>Every error that was logged since the start; clear it before what must run without.</summary>
    public IReadOnlyList<string> Errors
    {
        get
        {
            lock (_errors)
            {
                return [.. _errors];
            }
        }
    }

    /// <summary>The player's private data.</summary>
    public string PlayerFolder => Path.Combine(_folder, _device);

    /// <summary>Starts services and game; the first step has not been made yet.</summary>
    public static GameDriver Start(DriverOptions? options = null)
    {
        var driver = new GameDriver(options ?? new DriverOptions());
        try
        {
            driver.ReservePorts();
            if (driver._options.WithServices)
            {
                driver.StartServices();
            }

            driver.StartGame();
            return driver;
        }
        catch
        {
            driver.Dispose();
            throw;
        }
    }

    /// <summary>Called after every step.</summary>
    public Action? Stepped { get; set; }

    /// <summary>Makes steps of a sixtieth of a second. The answers to what the game asks for are there before the next one.</summary>
    public GameDriver Step(int frames = 1)
    {
        Await();
        for (; frames > 0; frames--)
        {
            Clock.Advance(TimeSpan.FromTicks(TimeSpan.TicksPerSecond / StepsPerSecond));

            // The services may have something to say of their own accord.
            Await();
            KeepNewsBack();
            Stage.Step();
            Stepped?.Invoke();
            Await();
        }

        return this;
    }

    public GameDriver Seconds(double seconds) => Step((int)Math.Round(seconds * StepsPerSecond));

    /// <summary>Steps until something holds.</summary>
    /// <param name="what">For the message when it never does.</param>
    /// <param name="seconds">Game seconds to wait at most.</param>
    public GameDriver WaitUntil(Func<bool> holds, string what, double seconds = 60)
    {
        for (var left = (int)(seconds * StepsPerSecond); !holds(); left--)
        {
            if (left <= 0)
            {
                throw new TimeoutException($"After {seconds} s: not {what}. Phase {Core.CurrentPhase}; {Core.GetDebugStringFromTask()}\n{string.Join('\n', Errors.TakeLast(5))}");
            }

            Step();
        }

        return this;
    }

    /// <summary>Minimises the program (true) or brings it back.</summary>
    public GameDriver Pause(bool paused)
    {
        Stage.Pause(paused);
        return this;
    }

    /// <summary>Lets time pass for the services and the clock on the wall while the game stands still.</summary>
    public GameDriver Away(TimeSpan time)
    {
        Clock.Advance(time);
        if (_isRunning)
        {
            Await();
        }

        return this;
    }

    /// <summary>Does something beside the game, which goes on meanwhile.</summary>
    public T Meanwhile<T>(Func<Task<T>> work)
    {
        // Who plays elsewhere takes real time: about a millisecond for each step here.
        const int MostSeconds = 600;
        var task = Task.Run(work);
        WaitUntil(() => ((IAsyncResult)task).AsyncWaitHandle.WaitOne(1), "done beside the game", MostSeconds);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>Breaks the connection to the game server, as a lost signal does.</summary>
    public GameDriver CutConnection()
    {
        EntityNetApp.app?.networkInterface().sock()?.Shutdown(SocketShutdown.Both);
        return this;
    }

    public GameDriver WaitForLogin() => WaitUntil(
        () => Core.IsLogedInToGameServer() && !Core.IsReconnectToBaseServer() && Core.CharacterAnimationTask is null, "in the game");

    /// <summary>Closes the program as a player does, and starts it again with what it has kept.</summary>
    /// <param name="after">How long the player stays away.</param>
    public GameDriver RestartGame(TimeSpan after = default)
    {
        CloseGame();
        Away(after);
        StartGame();
        return this;
    }

    /// <summary>Closes the program and starts it on another device, which plays against the same services.</summary>
    /// <param name="name">A new one has never seen the game; "player" is the first.</param>
    public GameDriver GoToDevice(string name)
    {
        CloseGame();
        _device = name;
        StartGame();
        return this;
    }

    /// <summary>Ends the program as a lost battery does: nothing is told, nothing is saved.</summary>
    public GameDriver KillGame()
    {
        End();
        return this;
    }

    /// <summary>Starts the program after <see cref="KillGame"/>.</summary>
    public void StartGame()
    {
        Stage = new Stage { ScreenSize = _options.ScreenSize };
        _silent = 0;

        // Only the game may wait for its steps: what the test's runner awaits would never go on.
        using var main = Stage.MakeThisTheMainThread();
        Stage.Device.DataFolder = PlayerFolder;
        Stage.Device.Notifications.Time = Clock;
        Stage.Device.Facts.Language = _options.Language;
        if (_options.HasConsent)
        {
            Stage.Device.Preferences.Set(PrivacyPolicyTask.ShownKey, 1);
        }

        Stage.Assets.Add(PackedContent.OpenBuiltin());
        GameProgram.Start(Stage, new GameOptions { WithDebugPanel = _options.WithDebugPanel, PreloginAddress = _addresses.PreLogin, WebAddress = _addresses.Web });
        if (!_options.WithStartPopups)
        {
            Core.resourceManager.StartPopupsData!.popups.Clear();
        }

        _isRunning = true;
    }

    public void Dispose()
    {
        if (_isRunning)
        {
            CloseGame();
        }

        StopServices();
        _ports?.Dispose();
        Log.Written -= Remember;
        DateTimeUtils.Source = TimeProvider.System;
        DeleteFolder();
    }

    /// <summary>A download that ends just now may still write its bundle.</summary>
    private void DeleteFolder()
    {
        for (var left = 200; ; left--)
        {
            try
            {
                Directory.Delete(_folder, recursive: true);
                return;
            }
            catch (IOException) when (left > 0)
            {
                Thread.Sleep(5);
            }
        }
    }

    private void KeepNewsBack()
    {
        if (!_options.WithNews && !_options.WithStartPopups)
        {
            Core.Tasks.OfType<GameManager>().SingleOrDefault()?.uiManager?.LetPlay();
        }
    }

    private void CloseGame()
    {
        Stage.Pause(true);
        Stage.Quit();
        End();
    }

    private void Remember(LogType type, string message, string stackTrace)
    {
        if (type is LogType.Error or LogType.Exception)
        {
            lock (_errors)
            {
                _errors.Add(message);
            }
        }
    }
}
