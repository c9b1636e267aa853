/*
 * Plays a new game through its tutorials and saves a picture whenever the description of the
 * current step changes. The callback given to FollowTutorial does the comparing, printing and
 * saving; a last picture follows at the end. A timeout saves the stuck screen and returns 1,
 * otherwise the result is 0.
 */
using System.Globalization;
using System.Numerics;
using Velmora.Game;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Look;

/// <summary>Follows the tutorials from the first start on, and pictures all that they show.</summary>
internal static class Newcomer
{
    /// <param name="only">A tutorial that comes later; empty for those that everybody begins with.</param>
    public static int Play(string folder, string only, Vector2 size, string language)
    {
        Directory.CreateDirectory(folder);
        var type = only.Length > 0 ? Enum.Parse<FUETypes>(only, ignoreCase: true) : FUETypes.Base;
        // With all bits set every tutorial is still to come; otherwise only the chosen one is.
        var toCome = type == FUETypes.Base ? uint.MaxValue : (uint)type.Mask();
        using var game = GameDriver.Start(new DriverOptions
        {
            ScreenSize = size,
            Language = language,
            TutorialsToCome = toCome,
            Services = options => options with { DebugMask = 0x2403 },
        });
        var start = game.Clock.GetUtcNow();
        var last = "";
        try
        {
            if (type == FUETypes.Base)
            {
                game.WaitForLogin().WaitUntil(() => FUEManager.Instance.IsPlaying(), "the first tutorial");
            }
            else
            {
                game.Meet(type);
            }

            game.FollowTutorial(look: () =>
            {
                var now = FUEManager.Instance.Describe();
                // The callback may see the same step many times; only a change is pictured.
                if (now != last)
                {
                    last = now;
                    var seconds = (game.Clock.GetUtcNow() - start).TotalSeconds;
                    // Three digits make the files sort by game time: 7 seconds give "007".
                    var name = string.Create(CultureInfo.InvariantCulture, $"{seconds:000} {now}");
                    Console.WriteLine(name);

                    // What has just come is still unfolding.
                    game.Seconds(0.6);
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
        // Errors logged on the way are printed but leave the exit code at 0.
        foreach (var error in game.Errors)
        {
            Console.Error.WriteLine(error);
        }

        return 0;
    }
}
