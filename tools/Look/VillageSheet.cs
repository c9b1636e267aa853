/*
 * Draws a grid of villages, one cell for each pair of location and stage, with the stages of a
 * location next to each other. The public Draw sizes the grid and clips each cell. The private one
 * renders the pictures a village needs and paints from back to front: backdrops, flyers, island,
 * then buildings and walkers, and last the two veils. Positions are in game units from the middle
 * of the cell, and Put turns them into pixels with the shared scale.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Pack;
using Velmora.Pack.Art;
using Velmora.Pack.Parts;
using Picture = Velmora.Pack.Art.Picture;

namespace Velmora.Look;

/// <summary>Villages in a window of any shape, as the game will show them: empty, half built, finished and struck.</summary>
internal sealed class VillageSheet(BuildCache cache, Vector2 window, float scale)
{
    /// <summary>The game shows so many units from top to bottom, whatever the window.</summary>
    private const float Height = 2048;

    /// <summary>What the counters above and the menu below hide.</summary>
    private const float TopBar = 130;
    private const float Menu = 184;

    /// <summary>
    /// The width in pixels that the columns of a sheet should fit into.
    /// </summary>
    private const float Columns = 1560;

    private static readonly SKColor Veil = new(0x66201040);

    /// <summary>
    /// One number for each building id from 0 to 4. Its absolute value goes into the picture's
    /// name, and a negative one adds "_crash": -5 for building 0 gives "building_0_5_crash".
    /// </summary>
    public static IReadOnlyDictionary<string, int[]> Stages { get; } = new OrderedDictionary<string, int[]>
    {
        ["empty"] = [0, 0, 0, 0, 0],
        ["half"] = [2, 0, 3, 1, 4],
        ["finished"] = [5, 5, 5, 5, 5],
        ["struck"] = [-5, 3, -2, -4, -3],
    };

    /// <summary>
    /// In pixels. A window of 1080 x 1920 at a scale of 0.25 gives 288 x 512.
    /// </summary>
    private SKSize Cell => new(Height * window.X / window.Y * scale, Height * scale);

    /// <param name="locations">One after the other, each at all the stages.</param>
    /// <param name="stages">Some of <see cref="Stages"/>.</param>
    public SKImage Draw(IReadOnlyList<Location> locations, IReadOnlyList<string> stages)
    {
        var count = locations.Count * stages.Count;
        // Rounds down to a multiple of the stages, so that a location is not split unevenly over
        // rows. Cells 288 wide fit 5 times into 1560, which with 4 stages becomes 4 columns. If
        // not even one set fits, the result is a single column. Both lists must have entries, or
        // the division or the clamp throws.
        var columns = Math.Clamp((int)(Columns / Cell.Width) / stages.Count * stages.Count, 1, count);
        using var surface = SKSurface.Create(new SKImageInfo((int)(columns * Cell.Width), (int)((count + columns - 1) / columns * Cell.Height)));
        for (var i = 0; i < count; i++)
        {
            surface.Canvas.Save();
            surface.Canvas.Translate(i % columns * Cell.Width, i / columns * Cell.Height);
            // The backdrops at the sides reach beyond the cell and would otherwise paint over its
            // neighbours.
            surface.Canvas.ClipRect(SKRect.Create(Cell));
            Draw(surface.Canvas, locations[i / stages.Count], Stages[stages[i % stages.Count]]);
            surface.Canvas.Restore();
        }

        return surface.Snapshot();
    }

    /// <param name="levels">Of the five buildings; negative when struck.</param>
    private void Draw(SKCanvas canvas, Location location, int[] levels)
    {
        string Look(int id) => $"{location.Name}/building_{id}_{Math.Abs(levels[id])}{(levels[id] < 0 ? "_crash" : "")}";
        var walkers = location.Walkers(cache);
        // Limits the costly drawing to what this village shows. Building pictures may be missing,
        // which Plot handles, but the backdrops, island, walkers and flyers are looked up directly
        // and must exist.
        HashSet<string> wanted = [$"{location.Name}/island", $"{location.Name}/backdrop", $"{location.Name}/backdrop_beside", .. Enumerable.Range(0, 5).Select(Look), .. walkers.Concat(location.Flyers).Select(w => w.Picture)];
        var pictures = location.Pictures(cache).Where(p => wanted.Contains(p.Name)).AsParallel()
            .Select(p => Picture.Draw(p.Compose(), p.Name, scale, cache)).ToDictionary(p => p.Name);

        canvas.Translate(Cell.Width / 2, Cell.Height / 2);
        // The middle comes last, on top of the sides. Each backdrop is 1640 units wide but only
        // 1638 from the next, so they overlap by 2 units and leave no gap. The sides are mirrored.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1, 0])
        {
            canvas.Save();
            canvas.Translate(side * 1638 * scale, 0);
            canvas.Scale(side == 0 ? 1 : -1, 1);
            Put(canvas, pictures[$"{location.Name}/backdrop{(side == 0 ? "" : "_beside")}"], new SKRect(-820, -1350, 820, 1350));
            canvas.Restore();
        }

        foreach (var (flyer, i) in location.Flyers.Select((f, i) => (f, i)))
        {
            Put(canvas, pictures[flyer.Picture], Wandering(new SKPoint(i % 2 == 0 ? 260 : -300, -flyer.From.Y)));
        }

        canvas.Save();
        // Shrinks the island and what stands on it when the window shows fewer than 1150 units
        // across, and never enlarges it. A window of 1080 x 2400 shows about 922, so the factor is
        // about 0.8.
        canvas.Scale(Math.Min(1, Cell.Width / scale / 1150));
        Put(canvas, pictures[$"{location.Name}/island"], new SKRect(-570, -620, 570, 620));
        // Places and walkers count from the island's top left corner. Subtracting 570 and 620,
        // half its size, moves them to the centred origin. Walkers stand halfway along their path.
        var things = location.Places.Select(place => (place.Y, Draw: (Action)(() => Plot(place))))
            .Concat(walkers.Select(w => (w.From.Y, Draw: (Action)(() => Put(canvas, pictures[w.Picture], Wandering(new SKPoint((w.From.X + w.To.X) / 2 - 570, (w.From.Y + w.To.Y) / 2 - 620)))))));
        // Things with a smaller Y are painted first, so those further down cover them. The sort is
        // stable: at equal Y a place comes before a walker.
        foreach (var (_, draw) in things.OrderBy(thing => thing.Y))
        {
            draw();
        }

        canvas.Restore();
        using var veil = new SKPaint { Color = Veil };
        canvas.DrawRect(SKRect.Create(-Cell.Width / 2, -Cell.Height / 2, Cell.Width, TopBar * scale), veil);
        canvas.DrawRect(SKRect.Create(-Cell.Width / 2, Cell.Height / 2 - Menu * scale, Cell.Width, Menu * scale), veil);

        void Plot(Place place)
        {
            // A level without a picture gets a plain oval of ground instead.
            if (pictures.TryGetValue(Look(place.Id), out var building))
            {
                var area = place.Area;
                area.Offset(-570, -620);
                Put(canvas, building, area);
                return;
            }

            var (x, y) = (place.X - 570, place.Y - 620);
            using var ground = new SKPaint { Color = new SKColor(0xFFD8A070), IsAntialias = true };
            canvas.DrawOval(SKRect.Create((x - 150 * place.Scale) * scale, (y - 66 * place.Scale) * scale, 300 * place.Scale * scale, 130 * place.Scale * scale), ground);
        }
    }

    private static SKRect Wandering(SKPoint foot) =>
        SKRect.Create(foot.X - Location.WandererWidth / 2, foot.Y - Location.WandererFoot, Location.WandererWidth, Location.WandererHeight);

    /// <summary>
    /// Only the width of the place sets the zoom, so the picture keeps its proportions. The pixels
    /// are trimmed, so their offset within the whole picture is zoomed and added: a picture 400
    /// units wide in a place of 200 has a zoom of 0.5, and pixels starting at 30 land 15 further
    /// right.
    /// </summary>
    private void Put(SKCanvas canvas, Picture picture, SKRect place)
    {
        var pixels = picture.Pixels;
        var zoom = place.Width * scale / (picture.Width * scale);
        using var image = SKImage.FromPixelCopy(Drawing.Format.WithSize(pixels.Width, pixels.Height), pixels.Read(), pixels.Width * 4);
        canvas.DrawImage(image, SKRect.Create(place.Left * scale + pixels.Area.Left * zoom, place.Top * scale + pixels.Area.Top * zoom, pixels.Width * zoom, pixels.Height * zoom), new SKSamplingOptions(SKFilterMode.Linear));
    }
}
