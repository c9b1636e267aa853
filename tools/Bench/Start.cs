using System.Diagnostics;

namespace Velmora.Bench;

/// <summary>
/// Starts the program itself and prints what a player waits until SPIN can be pressed: first with an empty folder, then with
/// what the run before has kept. Without a display it draws all the same, and nobody sees it.
/// </summary>
internal static class Start
{
    private const string Told = "The game is open ";

    public static void Run(string[] args)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        try
        {
            // The consent is given: a player's time to read is not the program's.
            File.WriteAllText(Path.Combine(folder, "preferences.json"), """{"IsPrivacyPolicyPopupShowed":"1"}""");
            foreach (var how in (string[])["new player", "known player", "known player", "known player"])
            {
                Console.WriteLine($"{how}: {StartOnce(folder)}");
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static string StartOnce(string folder)
    {
        var program = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Velmora.dll"), "--data", folder, "--drawing", "processor", "--verbose"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        if (Environment.GetEnvironmentVariable("DISPLAY") is null && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null)
        {
            program.Environment["SDL_VIDEO_DRIVER"] = "dummy";
        }

        using var game = Process.Start(program)!;
        game.ErrorDataReceived += static (_, _) => { };
        game.BeginErrorReadLine();
        var told = "it ended before";
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line.IndexOf(Told, StringComparison.Ordinal) is >= 0 and var at)
            {
                told = line[(at + Told.Length)..];
                break;
            }
        }

        game.Kill();
        game.WaitForExit();
        return told;
    }
}
