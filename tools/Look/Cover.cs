/*
 * Plays one game through three scenes and joins their pictures into a single WebP image. Save
 * collects the pictures inside the callback of Player.Play and composes them after the game is
 * over. The scenes depend on their order: Build must come before the village is shown, and the map
 * comes last because it moves the account to another world. WithJackpots fixes what the machine
 * deals, so the second picture shows a win.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Game;
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Look;

/// <summary>The game at a glance: a village, a win on the machine and the map, side by side.</summary>
internal static class Cover
{
    private const float Gap = 24;
    private const float Round = 28;

    /// <summary>Pixels of each screen in the picture.</summary>
    private static readonly Vector2 Cell = new(396, 704);

    public static int Save(string file, string language)
    {
        List<SKImage> screens = [];
        Player.Play(new Vector2(1080, 1920), language, WithJackpots, player =>
        {
            Build(player);
            player.Open(WindowsManager.States.Village);
            screens.Add(player.Game.Seconds(2).Picture());
            player.Open(WindowsManager.States.Slot);
            screens.Add(player.Game.Tap("SpinButton").WaitUntil(() => player.Windows.slotsWindow!.slotMachine.ReadyToSpin(), "the coins").Seconds(3).Picture());
            screens.Add(ShowMap(player).Picture());
        });
        // Three cells and four gaps make 3 * 396 + 4 * 24 = 1284 wide, one cell and two gaps 704 +
        // 48 = 752 high.
        using var surface = SKSurface.Create(new SKImageInfo((int)((3 * Cell.X) + (4 * Gap)), (int)(Cell.Y + (2 * Gap))));
        for (var i = 0; i < screens.Count; i++)
        {
            // The left edges fall at 24, 444 and 864; the last cell ends at 1260, which leaves one
            // gap at the right.
            Draw(surface.Canvas, screens[i], SKRect.Create(Gap + (i * (Cell.X + Gap)), Gap, Cell.X, Cell.Y));
            screens[i].Dispose();
        }

        using var picture = surface.Snapshot();
        using var data = picture.Encode(SKEncodedImageFormat.Webp, 84);
        using var stream = File.Create(file);
        data.SaveTo(stream);
        return 0;
    }

    /// <summary>Three bags of coins at every spin.</summary>
    private static string WithJackpots(DateTimeOffset day)
    {
        var settings = GameDesign.Create(day);
        settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.coin_pack);
        // Keeps only the last entry of each outcome. The filter above has already read the first,
        // so none may be empty.
        settings.slots_balances_array.ForEach(outcome => outcome.testData.RemoveRange(0, outcome.testData.Count - 1));
        return settings.ToJson();
    }

    /// <summary>All of the first island but its last step.</summary>
    private static void Build(Player player)
    {
        var (game, account) = (player.Game, GameManager.account!);
        // Five rounds over the buildings, less one step: with 5 buildings, 24 steps, and the last
        // building stays a level behind. Going round raises them evenly.
        for (var step = 0; step < (BuildingsWord.Count * 5) - 1; step++)
        {
            var id = step % BuildingsWord.Count;
            // Read before the request, as the wait below recognises the finished step by the level
            // rising above it.
            var level = account.buildings[id].level;
            account.reqBuildingUp(id);
            game.WaitUntil(() => account.buildings[id].level > level, "built").Seconds(4);
        }
    }

    /// <summary>The second world, when all but its last island is built.</summary>
    private static GameDriver ShowMap(Player player)
    {
        const int World = 1;
        // Locations count from 0, so the last is one less than their number.
        var last = GameManager.gameSettings!.worlds[World].location.Count - 1;
        GameManager.account!.cheatTravel(World, last);
        // The travel is done only when the account itself shows the new location; opening the map
        // earlier could show the old one.
        player.Game.WaitUntil(() => GameManager.account.currentLocationId == last, "there").Seconds(1);
        Screens.MapOf(player, World, last / 2);
        return player.Game;
    }

    private static void Draw(SKCanvas canvas, SKImage screen, SKRect place)
    {
        using var shade = new SKPaint { IsAntialias = true, Color = new SKColor(0x90281040), ImageFilter = SKImageFilter.CreateDropShadow(0, 6, 8, 8, new SKColor(0x80281040)) };
        using var shape = new SKRoundRect(place, Round);
        // Drawn before the clip is set, because the shadow reaches beyond the cell and would be
        // cut off.
        canvas.DrawRoundRect(shape, shade);
        // Save and Restore confine the rounded clip to this screen; otherwise it would still apply
        // to the next and hide it.
        canvas.Save();
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.DrawImage(screen, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        canvas.Restore();
    }
}
