using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Services;

namespace Velmora.Bench;

/// <summary>
/// Starts the game with its services, each time in a process of its own, and prints what a player waits until SPIN can be
/// pressed: first with an empty folder, then with what the run before has kept.
/// </summary>
internal static class Start
{
    private const string One = "one";
    private const int MostAtOnce = 4;

    public static void Run(string[] args)
    {
        if (args is [One, var data, var first])
        {
            RunOne(data, int.Parse(first, CultureInfo.InvariantCulture)).GetAwaiter().GetResult();
            return;
        }

        var folder = Directory.CreateTempSubdirectory("velmora-bench-").FullName;

        // One for all runs: a part of what the game keeps belongs to an address. Below those that systems give out themselves.
        var port = Random.Shared.Next(20000, 32000).ToString(CultureInfo.InvariantCulture);
        try
        {
            foreach (var how in (string[])["cold", "warm", "warm"])
            {
                Console.Write($"start to SPIN, {how}: ");
                using var game = Process.Start(Child.Info(nameof(Start).ToLowerInvariant(), One, folder, port))!;
                Console.WriteLine(game.StandardOutput.ReadToEnd().Trim());
                game.WaitForExit();
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static async Task RunOne(string folder, int port)
    {
        Log.Enabled = false;
        await using var services = await ServiceHost.Start(new ServiceHostOptions
        {
            DataFolder = Path.Combine(folder, "services"),
            ContentFolder = PackedContent.Folder(),
            DebugMask = 0,
            PreLoginPort = port,
            WebPort = port + 1,
            LoginPort = port + 2,
            BasePort = port + 3,
        });
        using var stage = new Stage();
        stage.Device.DataFolder = Path.Combine(folder, "player");
        stage.Device.Preferences.Set(PrivacyPolicyTask.ShownKey, 1);
        stage.Assets.Add(PackedContent.OpenBuiltin());
        var core = GameProgram.Start(stage, new GameOptions { PreloginAddress = services.Addresses.PreLogin, WebAddress = services.Addresses.Web });

        // Drawn as a window without a graphics card draws.
        var size = new SKSizeI(788, 1400);
        stage.ScreenSize = new Vector2(size.Width, size.Height);
        using var shown = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var steps = 0;
        var loggedIn = 0.0;
        var busy = new Stopwatch();
        var watch = Stopwatch.StartNew();
        while (!IsFreeToSpin(stage))
        {
            // As the window does: as many steps as are due, then one picture of them.
            busy.Start();
            for (var due = Math.Clamp((int)(watch.Elapsed.TotalSeconds / Clock.Step) - steps, 1, MostAtOnce); due > 0; due--)
            {
                stage.Step();
                steps++;
            }

            stage.Renderer.DrawChanges(shown, SKRectI.Create(size), SKColors.Black);
            busy.Stop();
            if (loggedIn == 0 && core.IsLogedInToGameServer())
            {
                loggedIn = Age();
            }

            var early = TimeSpan.FromSeconds(steps * (double)Clock.Step) - watch.Elapsed;
            if (early > TimeSpan.Zero)
            {
                Thread.Sleep(early);
            }
        }

        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{Age():F2} s since the process began, logged in after {loggedIn:F2} s; {steps} steps that took {busy.Elapsed.TotalMilliseconds:F0} ms of work"));
        stage.Pause(true);
        stage.Quit();
    }

    private static double Age() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    /// <summary>A finger on the button would meet it, and nothing that lies over it.</summary>
    private static bool IsFreeToSpin(Stage stage) =>
        stage.Root.GetInChildren<SpinButton>(includeInactive: false) is { } button
        && stage.Renderer.HitTest(stage.Renderer.ToPixel(button.Object.ToWorld(button.Object.RectMin + (button.Object.Size / 2)), button.Object)) is { } hit
        && hit.Object.GetInParents<SpinButton>() == button;
}
