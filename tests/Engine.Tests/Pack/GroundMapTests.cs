/*
 * Tests a GroundMap built from a small drawn landscape, which is composed from two paints and then
 * handed over with one plot and a cache folder. Take places one thing at a time and adds its spot
 * to the caller's list, until it returns null for want of room. FindStrolls gives level walks that
 * later calls of Take on the same map must leave in view, so it has to be called first.
 */
using System.Xml.Linq;
using SkiaSharp;
using Velmora.Pack;
using Velmora.Pack.Art;
using Velmora.Pack.Parts;

namespace Velmora.Engine.Tests.Pack;

/// <summary>Where small things may stand on an island, and folk may walk.</summary>
public sealed class GroundMapTests : IDisposable
{
    // A meadow from 100 to 900 with a pond in it, a road below, and a plot.
    private const string Landscape = """
        <all>
          <path d="M100 100 H900 V700 H100Z" fill="stone" open="ground"/><path d="M100 100 H900 V300 H100Z" fill="ink" opacity=".5" open="over"/>
          <path d="M600 400 H800 V600 H600Z" fill="ink"/><path d="M100 740 H900" stroke="stone" ink="60" open="way"/>
        </all>
        """;

    private static readonly Place Plot = new(0, 320, 400, 1);

    /// <summary>
    /// Holds the build cache for all maps of one test; each test has its own folder, deleted in
    /// Dispose.
    /// </summary>
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("ground");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void Things_stand_apart_on_bare_ground_and_never_before_a_plot()
    {
        var map = Map();
        var kin = new List<SKPoint>();
        // The list grows with every spot found, so each round has a new seed and sees all earlier
        // spots; null ends the loop.
        while (map.Take(room: 30, tall: 80, atRim: false, kin, seed: kin.Count) is not null)
        {
        }

        Assert.InRange(kin.Count, 8, 400);
        Assert.All(kin, spot =>
        {
            Assert.InRange(spot.X, 100, 900);
            Assert.InRange(spot.Y, 100, 700);
            Assert.False(spot is { X: > 600 and < 800, Y: > 400 and < 600 }, $"{spot} is in the pond");
            // Y grows downwards and a thing stands on its spot, so it covers from spot.Y - 80 to
            // spot.Y. It hides the plot if that span crosses the plot's Y less than 150 to the
            // side.
            Assert.False(Math.Abs(spot.X - Plot.X) < 150 && spot.Y > Plot.Y && spot.Y - 80 < Plot.Y, $"{spot} rises before the plot");
            // Two spots may share a column or a row but not both: they need more than 30 between
            // them across or more than 15 in depth.
            Assert.All(kin, other => Assert.True(other == spot || Math.Abs(other.X - spot.X) > 30 || Math.Abs(other.Y - spot.Y) > 15, $"{spot} and {other} stand in each other"));
        });
        // A new map with the same seed must give the same first spot, or islands would differ from
        // one build to the next.
        var again = new List<SKPoint>();
        Map().Take(30, 80, atRim: false, again, seed: 0);
        Assert.Equal(kin[0], again[0]);
    }

    [Fact]
    public void Folk_stroll_over_ground_and_roads_and_nothing_tall_hides_them()
    {
        var map = Map();
        var strolls = map.FindStrolls(3);
        Assert.Equal(3, strolls.Count);
        Assert.All(strolls, s => Assert.True(s.Right - s.Left >= 120 && s is { Left: > 100, Right: < 900 }, $"{s} is too short or leaves the island"));
        // A walk crosses the pond when its Y lies within it and its span overlaps 600 to 800, even
        // if both ends are on dry ground.
        Assert.DoesNotContain(strolls, s => s is { Y: > 400 and < 600, Left: < 800, Right: > 600 });
        var kin = new List<SKPoint>();
        while (map.Take(20, 60, atRim: false, kin, seed: kin.Count) is not null)
        {
        }

        Assert.DoesNotContain(kin, spot => strolls.Any(s => spot.X > s.Left && spot.X < s.Right && spot.Y > s.Y && spot.Y - 60 < s.Y));
    }

    private GroundMap Map()
    {
        var book = new PartBook().With(XElement.Parse("""<parts><paint name="ink" is="#3B1B52"/><paint name="stone" is="#80C060"/></parts>"""), "parts.xml");
        var plan = new Composer(book, ("level", "1")) { ShowsOpenGround = true }.Compose(XElement.Parse(Landscape), "landscape.xml", 1000, 800);
        return new GroundMap(new SvgSource("landscape.xml", plan), [Plot], new BuildCache(_folder.FullName));
    }
}
