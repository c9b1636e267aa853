using System.Diagnostics;
using System.Globalization;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Services;

namespace Velmora.Bench;

/// <summary>
/// Starts the game with its services, each time in a process of its own, and prints what a player waits until they are
/// logged in: first with an empty folder, then with what the run before has kept.
/// </summary>
internal static class Start
{
    private const string One = "one";

    /// <summary>The same in every run: what the game keeps belongs to an address.</summary>
    private const int FirstPort = 47810;

    public static void Run(string[] args)
    {
        if (args is [One, var data])
        {
            RunOne(data).GetAwaiter().GetResult();
            return;
        }

        var folder = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        try
        {
            foreach (var how in (string[])["cold", "warm", "warm"])
            {
                Console.Write($"start to logged in, {how}: ");
                using var game = Process.Start(Child.Info(nameof(Start).ToLowerInvariant(), One, folder))!;
                Console.WriteLine(game.StandardOutput.ReadToEnd().Trim());
                game.WaitForExit();
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static async Task RunOne(string folder)
    {
        Log.Enabled = false;
        await using var services = await ServiceHost.Start(new ServiceHostOptions
        {
            DataFolder = Path.Combine(folder, "services"),
            ContentFolder = PackedContent.Folder(),
            DebugMask = 0,
            PreLoginPort = FirstPort,
            WebPort = FirstPort + 1,
            LoginPort = FirstPort + 2,
            BasePort = FirstPort + 3,
        });
        using var stage = new Stage();
        stage.Device.DataFolder = Path.Combine(folder, "player");
        stage.Device.Preferences.Set(PrivacyPolicyTask.ShownKey, 1);
        stage.Assets.Add(PackedContent.OpenBuiltin());
        var core = GameProgram.Start(stage, new GameOptions { PreloginAddress = services.Addresses.PreLogin, WebAddress = services.Addresses.Web });

        var steps = 0;
        var busy = Stopwatch.StartNew();
        var watch = Stopwatch.StartNew();
        while (!core.IsLogedInToGameServer())
        {
            busy.Start();
            stage.Step();
            busy.Stop();
            steps++;

            // As fast as the window makes them, for much of the start is an animation.
            var early = TimeSpan.FromSeconds(steps * (double)Clock.Step) - watch.Elapsed;
            if (early > TimeSpan.Zero)
            {
                Thread.Sleep(early);
            }
        }

        var all = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{all:F2} s since the process began, {steps} steps that took {busy.Elapsed.TotalMilliseconds:F0} ms of work"));
        stage.Pause(true);
        stage.Quit();
    }
}
