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
    private const int Cell = 220;

    private readonly Worlds _worlds = new(Path.Combine(content, "art"));

    /// <param name="name">Of the location, "puzzles" for the worlds' puzzles, or nothing for all locations.</param>
    /// <param name="file">Where the picture goes.</param>
    /// <returns>The program's exit code.</returns>
    public static int Save(string name, string file)
    {
        var packed = PackedContent.Folder();
        var sheet = new LocationSheet(Path.GetFullPath(Path.Combine(packed, "..", "..", "content")), new BuildCache(BuildCache.SharedFolder));
        try
        {
            using var picture = name switch { "" => sheet.All(), "puzzles" => sheet.Puzzles(), _ => sheet.One(name) };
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
        var pictures = WorldPicture.All(Names().Select(Open), cache).Select(p => Picture.Draw(p.Compose(), p.Name, 1, cache)).ToArray();
        using var surface = SKSurface.Create(new SKImageInfo((int)pictures[0].Width * 2, (int)pictures[0].Height * ((pictures.Length + 1) / 2)));
        for (var i = 0; i < pictures.Length; i++)
            Draw(surface.Canvas, pictures[i], i % 2 * pictures[i].Width, i / 2 * pictures[i].Height, 1);
        return surface.Snapshot();
    }

    /// <summary>The landscape with all buildings finished, and each building at all levels, intact and crashed.</summary>
    private SKImage One(string name)
    {
        var location = Open(name);
        var pictures = Draw(location, 0.5f, _ => true);
        using var surface = SKSurface.Create(new SKImageInfo(Cell * 14, Cell * 7 + Cell / 10));
        surface.Canvas.Clear(SKColor.Parse("#9CC8E8"));
        Village(surface.Canvas, location, pictures, 0.5f, new SKRect(0, 0, Cell * 4, Cell * 6));
        for (var id = 0; id < 5; id++)
            for (var level = 1; level <= 5; level++)
                for (var crashed = 0; crashed < 2; crashed++)
                    Draw(surface.Canvas, pictures[$"{name}/building_{id}_{level}{(crashed > 0 ? "_crash" : "")}"], Cell * (4 + level - 1 + crashed * 5), Cell * (id * 1.2f - 0.02f), 1.1f);

        var rest = pictures.Keys.Where(n => !n.Contains("building", StringComparison.Ordinal) || n.EndsWith("extra", StringComparison.Ordinal))
            .Except([$"{name}/island", $"{name}/backdrop"]).Order(StringComparer.Ordinal).Select(n => pictures[n])
            .Concat(location.Icons(cache).Select(i => Picture.Draw(i.Compose(), i.Name, 0.5f, cache))).ToList();
        for (var i = 0; i < rest.Count; i++)
            Draw(surface.Canvas, rest[i], Cell * i, Cell * 6.1f, 0.95f * Cell / (Math.Max(rest[i].Width, rest[i].Height) * 0.5f));
        return surface.Snapshot();
    }

    /// <summary>Every location as it looks when it is finished.</summary>
    private SKImage All()
    {
        const int Columns = 8;
        var names = Names();
        using var surface = SKSurface.Create(new SKImageInfo(Cell * 2 * Math.Min(Columns, names.Length), Cell * 3 * ((names.Length + Columns - 1) / Columns)));
        for (var i = 0; i < names.Length; i++)
        {
            var location = Open(names[i]);
            var place = SKRect.Create(i % Columns * Cell * 2, i / Columns * Cell * 3, Cell * 2, Cell * 3);
            Village(surface.Canvas, location, Draw(location, 0.25f, n => !n.Contains("building", StringComparison.Ordinal) || n.EndsWith("_5", StringComparison.Ordinal)), 0.25f, place);
        }
        return surface.Snapshot();
    }

    private string[] Names() => [.. Directory.GetDirectories(Path.Combine(content, "bundles")).Where(Location.IsIn)
        .Select(Path.GetFileName).OfType<string>().OrderBy(n => n[..2], StringComparer.Ordinal).ThenBy(n => n.Length).ThenBy(n => n, StringComparer.Ordinal)];

    private Location Open(string name) => new(Path.Combine(content, "bundles", name), _worlds);

    private Dictionary<string, Picture> Draw(Location location, float scale, Func<string, bool> wanted) =>
        location.Pictures(cache).Where(p => wanted(p.Name)).AsParallel().Select(p => Picture.Draw(p.Compose(), p.Name, scale, cache)).ToDictionary(p => p.Name);

    private static void Village(SKCanvas canvas, Location location, Dictionary<string, Picture> pictures, float scale, SKRect place)
    {
        canvas.Save();
        canvas.ClipRect(place);
        canvas.Translate(place.Left, place.Top);
        var sky = pictures[$"{location.Name}/backdrop"];
        Draw(canvas, sky, 0, 0, Math.Max(place.Height / sky.Height, place.Width / sky.Width) / scale);
        var zoom = place.Width / (1140 * scale);
        canvas.Scale(zoom);
        canvas.Translate(0, (place.Height / zoom - 1240 * scale) / 2);
        Draw(canvas, pictures[$"{location.Name}/island"], 0, 0, 1);
        foreach (var building in location.Places.OrderBy(b => b.Y))
        {
            var size = Location.BuildingScale * building.Scale;
            Draw(canvas, pictures[$"{location.Name}/building_{building.Id}_5"], (building.X - Location.FootX * size) * scale, (building.Y - Location.FootY * size) * scale, size);
        }
        canvas.Restore();
    }

    private static void Draw(SKCanvas canvas, Picture picture, float x, float y, float zoom)
    {
        var pixels = picture.Pixels;
        using var image = SKImage.FromPixelCopy(Drawing.Format.WithSize(pixels.Width, pixels.Height), pixels.Read(), pixels.Width * 4);
        canvas.DrawImage(image, SKRect.Create(x + pixels.Area.Left * zoom, y + pixels.Area.Top * zoom, pixels.Width * zoom, pixels.Height * zoom), new SKSamplingOptions(SKFilterMode.Linear));
    }
}
