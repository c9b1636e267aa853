using System.Globalization;
using System.Numerics;
using Velmora.Game;
using Velmora.Tests;

namespace Velmora.Look;

/// <summary>Follows the tutorials from the first start on, and pictures all that they show.</summary>
internal static class Newcomer
{
    public static int Play(string folder, Vector2 size, string language)
    {
        Directory.CreateDirectory(folder);
        using var game = GameDriver.Start(new DriverOptions { ScreenSize = size, Language = language, WithTutorials = true });
        var start = game.Clock.GetUtcNow();
        game.WaitForLogin().WaitUntil(FUEManager.Instance.IsPlaying, "the first tutorial");
        var last = "";
        try
        {
            game.FollowTutorial(look: () =>
            {
                var now = FUEManager.Instance.Describe();
                if (now != last)
                {
                    last = now;
                    var seconds = (game.Clock.GetUtcNow() - start).TotalSeconds;
                    var name = string.Create(CultureInfo.InvariantCulture, $"{seconds:000} {now}");
                    Console.WriteLine(name);
                    game.SavePicture(Path.Combine(folder, name + ".png"));
                }
            });
        }
        catch (TimeoutException error)
        {
            Console.Error.WriteLine(error.Message);
            game.SavePicture(Path.Combine(folder, "stuck.png"));
            return 1;
        }

        game.Seconds(2).SavePicture(Path.Combine(folder, "end.png"));
        foreach (var error in game.Errors)
        {
            Console.Error.WriteLine(error);
        }

        return game.Errors.Count;
    }
}
