using System.Xml.Linq;
using SkiaSharp;
using Velmora.Pack.Art;

namespace Velmora.Pack.Parts;

/// <summary>The picture of a world's puzzle: its own part "puzzle" is the ground, and on each piece stands the sight of that location.</summary>
public static class WorldPicture
{
    private const float Width = 920;
    private const float Height = 690;

    /// <summary>The game cuts the picture into the same rows.</summary>
    private static readonly Dictionary<int, int[]> Rows = new() { [10] = [3, 4, 3], [13] = [4, 5, 4] };

    /// <param name="locations">Of all worlds.</param>
    public static IEnumerable<(string Name, Func<SvgSource> Compose)> All(IEnumerable<Location> locations, BuildCache cache) => locations.GroupBy(l => l.World)
        .Where(world => Rows.ContainsKey(world.Count()))
        .Select(world => ($"puzzles/w{world.Key}", (Func<SvgSource>)(() => Compose([.. world.OrderBy(l => l.Number)], cache))));

    private static SvgSource Compose(Location[] locations, BuildCache cache)
    {
        var picture = locations[0].Ground(Width, Height);
        var rows = Rows[locations.Length];
        var sights = new XElement(Composer.Svg + "g");
        var next = 0;
        for (var row = 0; row < rows.Length; row++)
        {
            for (var i = 0; i < rows[row]; i++)
            {
                var (width, foot) = (Width / rows[row], Height * (row + 1) / rows.Length - 22 - i % 2 * 14);
                sights.Add(Sight(locations[next++].Sight(cache), locations[next - 1].Name + '-', width * (i + 0.5f), foot, new SKSize(width * 0.92f, Height / rows.Length * 0.84f)));
            }
        }
        picture.Root.Add(sights);
        return new SvgSource(picture.File, picture.Root);
    }

    /// <summary>A location's finest building, as large as its piece allows.</summary>
    private static XElement Sight((SvgSource Picture, SKRect Edges) sight, string name, float x, float foot, SKSize room)
    {
        var (building, edges) = sight;
        var scale = Math.Min(room.Width / edges.Width, room.Height / -edges.Top);
        foreach (var attribute in building.Root.Descendants().Attributes())
        {
            // Each building names its paints in the same way.
            if (attribute.Name.LocalName == "id")
            {
                attribute.Value = name + attribute.Value;
            }
            else if (attribute.Name.LocalName == "href" || attribute.Value.StartsWith("url(#", StringComparison.Ordinal))
            {
                attribute.Value = attribute.Value.Replace("#", "#" + name, StringComparison.Ordinal);
            }
        }
        return new XElement(Composer.Svg + "g",
            new XAttribute("transform", $"translate({Formula.Write(x - edges.MidX * scale)} {Formula.Write(foot)}) scale({Formula.Write(scale)}) translate({-Location.FootX} {-Location.FootY})"),
            building.Root.Elements());
    }
}
