/*
 * Indexes drawings by name, so that a web recipe can ask for one without knowing where it comes
 * from. The constructor registers SVG files, then each location's pictures, icons and village,
 * then pictures of whole worlds; a later name replaces an equal earlier one. Find yields a
 * version, which serves as part of a cache key, and a Draw function that does the costly work when
 * called.
 */
using System.Xml.Linq;
using SkiaSharp;
using Velmora.Pack.Art;
using Velmora.Pack.Parts;

namespace Velmora.Pack.Web;

/// <summary>One of the game's drawings.</summary>
/// <param name="Version">Another one when it may look different; nothing need be drawn to know.</param>
/// <param name="Draw">As wide as asked for.</param>
internal sealed record WebDrawing(string Version, Func<float, SKBitmap> Draw);

/// <summary>All drawings of the game by their names, and whole villages: "w0l3/village".</summary>
internal sealed class WebDrawings
{
    /// <summary>Room above an island for what stands at its back.</summary>
    private const float Headroom = 260;

    /// <summary>
    /// Filled by the constructor alone; WebPictures then reads it from several threads, so nothing
    /// may be added later.
    /// </summary>
    private readonly Dictionary<string, Lazy<WebDrawing>> _all = [];
    private readonly BuildCache _cache;

    public WebDrawings(string contentFolder, Worlds worlds, BuildCache cache)
    {
        _cache = cache;
        var art = Path.Combine(contentFolder, "builtin", "art");
        foreach (var file in Directory.Exists(art) ? Directory.GetFiles(art, "*.svg", SearchOption.AllDirectories) : [])
        {
            // The name is the path below the art folder without its extension: icons\coin.svg
            // becomes "icons/coin".
            var name = Path.ChangeExtension(Path.GetRelativePath(art, file), null).Replace('\\', '/');
            // The file's text is its version, so an edit changes the keys built from it.
            _all[name] = new(() => new(File.ReadAllText(file), width => Draw(new SvgSource(file), width)));
        }

        Location[] locations = [.. Location.FoldersIn(Path.Combine(contentFolder, "bundles")).Select(folder => new Location(folder, worlds))];
        foreach (var location in locations)
        {
            Add(location.Version, [.. location.Pictures(cache), .. location.Icons(cache)]);
            _all[$"{location.Name}/village"] = new(() => new(location.Version, width => DrawVillage(location, width)));
        }

        if (locations.Length > 0)
        {
            // A world's picture shows several locations, so a change in one of them must change
            // its version; hence all are joined.
            Add(string.Concat(locations.Select(location => location.Version)), [.. WorldPicture.All(locations, cache), .. worlds.Pictures()]);
        }
    }

    public IEnumerable<string> Names => _all.Keys.Order(StringComparer.Ordinal);

    public WebDrawing Find(string file, string name) =>
        _all.TryGetValue(name, out var drawing) ? drawing.Value : throw new ContentException(file, $"there is no drawing \"{name}\"");

    /// <summary>
    /// The height follows from the one scale: a source 400 wide drawn at 100 gets scale 0.25.
    /// </summary>
    private static SKBitmap Draw(SvgSource source, float width) => source.Draw(source.Root.ToString(SaveOptions.DisableFormatting), width / source.Width);

    private void Add(string version, IEnumerable<(string Name, Func<SvgSource> Compose)> pictures)
    {
        foreach (var (name, compose) in pictures)
        {
            _all[name] = new(() => new(version, width => Draw(compose(), width)));
        }
    }

    /// <summary>The island with all that can be built there.</summary>
    private SKBitmap DrawVillage(Location location, float width)
    {
        // Composing waits until Put picks a name, so the lower levels of buildings are not
        // composed.
        var pictures = location.Pictures(_cache).ToDictionary(picture => picture.Name, picture => picture.Compose);
        var scale = width / Location.IslandWidth;
        var village = new SKBitmap((int)width, (int)((Location.IslandHeight + Headroom) * scale), Drawing.Format.ColorType, Drawing.Format.AlphaType);
        using var canvas = new SKCanvas(village);
        canvas.Clear(SKColors.Transparent);
        Put($"{location.Name}/island", SKRect.Create(Location.IslandWidth, Location.IslandHeight));
        // Places with a smaller Y are drawn first, so those further down cover what stands behind
        // them.
        foreach (var place in location.Places.OrderBy(place => place.Y))
        {
            Put($"{location.Name}/building_{place.Id}_{Location.Levels}", place.Area);
        }

        // The caller owns the bitmap and has to dispose it.
        return village;

        void Put(string name, SKRect area)
        {
            using var drawn = Draw(pictures[name](), area.Width * scale);
            // Areas count from the island's top, which lies Headroom below the bitmap's top.
            canvas.DrawBitmap(drawn, area.Left * scale, (area.Top + Headroom) * scale, new SKSamplingOptions(SKFilterMode.Linear));
        }
    }
}
