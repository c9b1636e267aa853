/*
 * Renders art and whole villages onto single sheets and writes each as a PNG. The two public entry
 * points pass a drawing function to the private Save, which builds a sheet over the content
 * folder, runs the function, encodes the image it returns and turns a content fault into exit code
 * 1. Most sheets open locations by folder name, let Picture.Draw turn the composed pictures into
 * pixels, and place those on a grid with the canvas overload of Draw. One Worlds and one build
 * cache serve the whole sheet.
 */
using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Pack;
using Velmora.Pack.Art;
using Velmora.Pack.Parts;
using Picture = Velmora.Pack.Art.Picture;

namespace Velmora.Look;

/// <summary>Locations as their descriptions stand now, packed or not, on one sheet.</summary>
internal sealed class LocationSheet(string content, BuildCache cache)
{
    /// <summary>
    /// Side of a grid square in pixels. One also places things at fractions of it, so changing it
    /// scales the grid but not the village drawn there at a fixed 0.38.
    /// </summary>
    private const int Cell = 220;

    /// <summary>
    /// Shared by the locations that Open makes, and the source of scenes, of books of parts and of
    /// the worlds' own pictures.
    /// </summary>
    private readonly Worlds _worlds = new(Path.Combine(content, "art"));

    /// <param name="name">Of the location, "puzzles" for the worlds' puzzles, "machines" for the heads of all slot machines, "worlds" for each world from afar,
    /// "parts/NAME" for a file of parts, or the file of a single picture.</param>
    /// <param name="file">Where the picture goes.</param>
    /// <returns>The program's exit code.</returns>
    public static int Save(string name, string file) => Save(file, sheet => name switch { "puzzles" => sheet.Puzzles(), "machines" => sheet.Machines(), "worlds" => sheet.WorldViews(), _ when Path.GetExtension(name).Length > 0 => sheet.Single(name), _ when name.StartsWith("parts/", StringComparison.Ordinal) => sheet.Parts(name[6..], 0), _ => sheet.One(name) });

    /// <param name="file">Where the picture goes.</param>
    /// <param name="only">Locations or worlds, such as "w0l3,w2"; all when empty.</param>
    /// <param name="stages">Some of <see cref="VillageSheet.Stages"/>, or "all".</param>
    /// <param name="window">Its shape.</param>
    /// <param name="scale">Pixels for a unit.</param>
    public static int SaveVillages(string file, string only, string stages, Vector2 window, float scale) =>
        Save(file, sheet => sheet.Villages(only, stages, window, scale));

    /// <summary>
    /// The drawing runs inside the try, so faults in opening, composing or painting end as a
    /// message and code 1. The filter looks at the base exception because the parallel query in
    /// Draw wraps what its workers throw in an AggregateException.
    /// </summary>
    private static int Save(string file, Func<LocationSheet, SKImage> draw)
    {
        // The descriptions lie two folders above the packed ones: packed content in /r/x/y means
        // /r/content here.
        var packed = PackedContent.Folder();
        var sheet = new LocationSheet(Path.GetFullPath(Path.Combine(packed, "..", "..", "content")), new BuildCache(BuildCache.SharedFolder));
        try
        {
            using var picture = draw(sheet);
            using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, png.ToArray());
            return 0;
        }
        catch (Exception e) when (e.GetBaseException() is ContentException fault)
        {
            Console.Error.WriteLine($"{fault.File}: {fault.Message}");
            return 1;
        }
    }

    /// <summary>The pictures of the worlds' puzzles.</summary>
    private SKImage Puzzles()
    {
        // Two columns, with the sheet measured by the first picture, so the pictures must share
        // its size and there must be at least one. Rows round up: five pictures give (5 + 1) / 2 =
        // 3.
        var pictures = WorldPicture.All(Names().Select(Open), cache).Select(p => Picture.Draw(p.Compose(), p.Name, 1, cache)).ToArray();
        using var surface = SKSurface.Create(new SKImageInfo((int)pictures[0].Width * 2, (int)pictures[0].Height * ((pictures.Length + 1) / 2)));
        for (var i = 0; i < pictures.Length; i++)
        {
            Draw(surface.Canvas, pictures[i], i % 2 * pictures[i].Width, i / 2 * pictures[i].Height, 1);
        }

        return surface.Snapshot();
    }

    /// <summary>A picture with a file of its own, made of parts or plain SVG.</summary>
    private SKImage Single(string file)
    {
        // An .xml file is a scene made of parts and gives one picture; other files may give
        // several, which stand side by side.
        Picture[] pictures = Path.GetExtension(file) == ".xml" ? [Picture.Draw(_worlds.Scene(Path.GetFullPath(file)), "picture", 0.5f, cache)]
            : Picture.DrawAll(Path.GetFullPath(file), "picture", 0.5f, cache);
        // Width and Height stay in the picture's own units whatever the drawing scale, so halving
        // them matches the 0.5 above. Each picture gets the first one's room.
        var (width, height) = (pictures[0].Width / 2, pictures[0].Height / 2);
        using var surface = SKSurface.Create(new SKImageInfo((int)width * pictures.Length, (int)height));
        for (var i = 0; i < pictures.Length; i++)
        {
            Draw(surface.Canvas, pictures[i], i * width, 0, 1);
        }

        return surface.Snapshot();
    }

    /// <summary>Of each world what it promises, and what shows of it from afar.</summary>
    private SKImage WorldViews()
    {
        // Only the location numbered 0 in each world gives a vista.
        var vistas = Names().Select(Open).Where(l => l.Number == 0).Select(l => l.Vista());
        var pictures = vistas.Concat(_worlds.Pictures()).Select(p => Picture.Draw(p.Compose(), p.Name, 0.6f, cache)).OrderBy(p => p.Name, StringComparer.Ordinal).ToArray();
        using var surface = SKSurface.Create(new SKImageInfo(4 * 420, pictures.Length / 4 * 510));
        surface.Canvas.Clear(SKColor.Parse("#9CC8E8"));
        for (var i = 0; i < pictures.Length; i++)
        {
            // Four columns of 420 by 510 pixels: picture 5 goes to column 1, row 1, at (420, 510).
            Draw(surface.Canvas, pictures[i], i % 4 * 420, i / 4 * 510, 1);
        }

        return surface.Snapshot();
    }

    /// <summary>Each part of a file, as it is when nothing else is asked for.</summary>
    private SKImage Parts(string file, int world)
    {
        const int Columns = 8;
        var path = Path.Combine(content, "art", "parts", file + ".xml");
        // Each part becomes a small document that merely calls it by name, without attributes, so
        // the composer falls back on the part's own defaults.
        var parts = SvgSource.Load(path).Elements().Select(part => new XElement("all", new XElement(part.Attribute("name")!.Value))).ToArray();
        // Adding Columns - 1 rounds the rows up: 9 parts give (9 + 7) / 8 = 2.
        using var surface = SKSurface.Create(new SKImageInfo(Cell * Columns, Cell * ((parts.Length + Columns - 1) / Columns)));
        surface.Canvas.Clear(SKColor.Parse("#8CC870"));
        for (var i = 0; i < parts.Length; i++)
        {
            // Level and lit are the only values set from outside. At the scale of 1.8 below, 120
            // units become 216 pixels, just inside a cell of 220.
            var composed = new Composer(_worlds.Book(world), [("level", "5"), ("lit", "1")]).Compose(parts[i], path, 120, 120, 60, 100);
            Draw(surface.Canvas, Picture.Draw(new SvgSource(path, composed), "part", 1.8f, cache), i % Columns * Cell, i / Columns * Cell, 1);
        }
        return surface.Snapshot();
    }

    /// <summary>The heads of all slot machines, with what the game puts on them.</summary>
    private SKImage Machines()
    {
        const int Columns = 6;
        const float Zoom = 0.22f;
        var names = Names();
        // Each head has a field of 1180 by 640 units, which Zoom brings to about 260 by 141
        // pixels.
        using var surface = SKSurface.Create(new SKImageInfo((int)(Columns * 1180 * Zoom), (int)((names.Length + Columns - 1) / Columns * 640 * Zoom)));
        surface.Canvas.Clear(SKColor.Parse("#9CC8E8"));
        var orb = Picture.Draw(Path.Combine(content, "builtin", "art", "slot", "orb.svg"), "orb", Zoom, cache);
        var plate = Picture.Draw(Path.Combine(content, "builtin", "art", "ui", "counter_plate.svg"), "plate", Zoom, cache);
        for (var i = 0; i < names.Length; i++)
        {
            // The filter leaves the rest of the location undrawn; wing, body and crest are then
            // looked up by full name, and a missing one throws.
            var pictures = Draw(Open(names[i]), Zoom, n => n.Contains("/machine", StringComparison.Ordinal));
            surface.Canvas.Save();
            // Moves the origin to the middle of the field, 170 units below its top, so that what
            // follows can be placed symmetrically around x = 0.
            surface.Canvas.Translate((i % Columns * 1180 + 590) * Zoom, (i / Columns * 640 + 170) * Zoom);
            // Keeps wide wings out of the neighbouring fields; 630 of 640 units leaves a narrow
            // gap below.
            surface.Canvas.ClipRect(SKRect.Create(-590 * Zoom, -170 * Zoom, 1180 * Zoom, 630 * Zoom));
            var wing = pictures[$"{names[i]}/machine_wing"];
            Draw(surface.Canvas, wing, 94 * Zoom, -97 * Zoom, 1);
            // Mirrors the canvas about x = 0 to get the left wing from the same picture. The
            // second flip undoes this before the body covers the wings' inner ends.
            surface.Canvas.Scale(-1, 1);
            Draw(surface.Canvas, wing, 94 * Zoom, -97 * Zoom, 1);
            surface.Canvas.Scale(-1, 1);
            Draw(surface.Canvas, pictures[$"{names[i]}/machine"], -570 * Zoom, 0, 1);
            // The pixels are already at Zoom, so this factor only fits the orb to 252 units;
            // starting at -126, half of that, centres it. The plate follows the same rule with 516
            // and -258.
            Draw(surface.Canvas, orb, -126 * Zoom, -165 * Zoom, 252 / orb.Width);
            Draw(surface.Canvas, pictures[$"{names[i]}/machine_crest"], -95 * Zoom, -133 * Zoom, 190 / 240f);
            Draw(surface.Canvas, plate, -258 * Zoom, 70 * Zoom, 516 / plate.Width);
            surface.Canvas.Restore();
        }
        return surface.Snapshot();
    }

    /// <summary>The village at all stages, each building at all levels, intact and crashed, and the rest.</summary>
    private SKImage One(string name)
    {
        var location = Open(name);
        var pictures = Draw(location, 0.5f, _ => true);
        using var surface = SKSurface.Create(new SKImageInfo(Cell * 14, Cell * 7 + Cell / 10));
        surface.Canvas.Clear(SKColor.Parse("#9CC8E8"));
        // The village takes the four columns on the left, so the buildings start at column 4.
        using (var village = new VillageSheet(cache, new Vector2(1080, 1920), 0.38f).Draw([location], ["half", "finished"]))
        {
            surface.Canvas.DrawImage(village, 0, 0, SKSamplingOptions.Default);
        }

        for (var id = 0; id < 5; id++)
        {
            for (var level = 1; level <= 5; level++)
            {
                for (var crashed = 0; crashed < 2; crashed++)
                {
                    // Columns 4 to 8 hold the intact levels and 9 to 13 the crashed ones: level 3
                    // crashed goes to 4 + 2 + 5 = 11. Rows stand 1.2 cells apart.
                    Draw(surface.Canvas, pictures[$"{name}/building_{id}_{level}{(crashed > 0 ? "_crash" : "")}"], Cell * (4 + level - 1 + crashed * 5), Cell * (id * 1.2f - 0.02f), 1.1f);
                }
            }
        }

        // Buildings are already on the sheet, except their extras; island and backdrop are left
        // out. The sorting keeps the row in the same order from run to run, with the icons last.
        var rest = pictures.Keys.Where(n => !n.Contains("building", StringComparison.Ordinal) || n.EndsWith("extra", StringComparison.Ordinal))
            .Except([$"{name}/island", $"{name}/backdrop"]).Order(StringComparer.Ordinal).Select(n => pictures[n])
            .Concat(location.Icons(cache).Select(i => Picture.Draw(i.Compose(), i.Name, 0.5f, cache))).ToList();
        for (var i = 0; i < rest.Count; i++)
        {
            // Fits the longer side to 0.95 of a cell. The pixels are at half scale, hence the 0.5:
            // a side of 400 units has 200 pixels and is enlarged by 1.045 to 209.
            Draw(surface.Canvas, rest[i], Cell * i, Cell * 6.1f, 0.95f * Cell / (Math.Max(rest[i].Width, rest[i].Height) * 0.5f));
        }

        return surface.Snapshot();
    }

    /// <summary>Locations as the game shows them.</summary>
    private SKImage Villages(string only, string stages, Vector2 window, float scale) => new VillageSheet(cache, window, scale).Draw(
        [.. Names().Where(name => only.Length == 0 || only.Split(',').Any(part => name == part || (part.Length == 2 && name.StartsWith(part, StringComparison.Ordinal)))).Select(Open)],
        stages == "all" ? [.. VillageSheet.Stages.Keys] : stages.Split(','));

    /// <summary>
    /// These folder names are also the prefix of the picture names, as in "NAME/island".
    /// </summary>
    private string[] Names() => [.. Location.FoldersIn(Path.Combine(content, "bundles")).Select(folder => Path.GetFileName(folder))];

    private Location Open(string name) => new(Path.Combine(content, "bundles", name), _worlds);

    /// <summary>
    /// Pictures are filtered before they are composed, so unwanted ones cost nothing. Workers
    /// finish in any order, which is why callers look pictures up by name; names must be unique or
    /// ToDictionary throws.
    /// </summary>
    private Dictionary<string, Picture> Draw(Location location, float scale, Func<string, bool> wanted) =>
        location.Pictures(cache).Where(p => wanted(p.Name)).AsParallel().Select(p => Picture.Draw(p.Compose(), p.Name, scale, cache)).ToDictionary(p => p.Name);

    /// <summary>
    /// The position is that of the picture's origin, not of its first pixel: with x = 100, zoom 0.5
    /// and an area that starts at 10, the pixels begin at 105.
    /// </summary>
    private static void Draw(SKCanvas canvas, Picture picture, float x, float y, float zoom)
    {
        var pixels = picture.Pixels;
        using var image = SKImage.FromPixelCopy(Drawing.Format.WithSize(pixels.Width, pixels.Height), pixels.Read(), pixels.Width * 4);
        canvas.DrawImage(image, SKRect.Create(x + pixels.Area.Left * zoom, y + pixels.Area.Top * zoom, pixels.Width * zoom, pixels.Height * zoom), new SKSamplingOptions(SKFilterMode.Linear));
    }
}
