using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Velmora.Pack.Art;

namespace Velmora.Pack.Parts;

/// <summary>Somebody who goes to and fro between two points: on the island's picture, or in the sky from the middle of the window.</summary>
/// <param name="Pace">Units a second.</param>
public sealed record Wanderer(string Picture, SKPoint From, SKPoint To, float Pace);

/// <summary>What lives and grows in a location: its own things first, then those of its world.</summary>
public sealed partial class Location
{
    /// <summary>Of a wanderer's picture; it stands in the middle, a little above the lower edge.</summary>
    public const float WandererWidth = 260;
    public const float WandererHeight = 220;
    public const float WandererFoot = 180;

    /// <summary>What flies hangs as far below as above.</summary>
    private const float FlyerMiddle = 130;

    private const int Strollers = 3;
    private const float StrollPace = 20;
    private const float FlightPace = 24;

    /// <summary>Where flyers turn round, on both sides.</summary>
    private const float FlightEnd = 760;

    private static readonly string[] Living = ["thing", "walker", "flyer"];

    private readonly Lock _groundLock = new();
    private (GroundMap Map, IReadOnlyList<Stroll> Strolls)? _ground;

    /// <summary>They stand among the buildings.</summary>
    public IReadOnlyList<Wanderer> Walkers(BuildCache cache)
    {
        var strolls = Ground(cache).Strolls;
        var free = 0;
        var walkers = new List<Wanderer>();
        foreach (var (walker, i) in Lives("landscape", "walker").Select((w, i) => (w, i)))
        {
            var pace = Measure(walker, "pace", StrollPace);
            if ((string?)walker.Attribute("way") is { } way)
            {
                var ends = Curve.Points(way).Select(p => new SKPoint((float)p.X, (float)p.Y)).ToArray();
                walkers.Add(new Wanderer($"{Name}/walker_{i}", ends[0], ends[1], pace));
            }
            else if (free < strolls.Count)
            {
                var stroll = strolls[free++];
                walkers.Add(new Wanderer($"{Name}/walker_{i}", new SKPoint(stroll.Left, stroll.Y), new SKPoint(stroll.Right, stroll.Y), pace));
            }
        }
        return walkers;
    }

    /// <summary>They cross the sky behind the island.</summary>
    public IReadOnlyList<Wanderer> Flyers => [.. Lives("backdrop", "flyer").Select((flyer, i) =>
        new Wanderer($"{Name}/flyer_{i}", new SKPoint(-FlightEnd, Measure(flyer, "from", 0)), new SKPoint(FlightEnd, Measure(flyer, "to", Measure(flyer, "from", 0))), Measure(flyer, "pace", FlightPace)))];

    private IEnumerable<(string Name, Func<SvgSource> Compose)> LifePictures(BuildCache cache)
    {
        var walkers = Lives("landscape", "walker").ToArray();
        foreach (var shown in Walkers(cache))
        {
            yield return (shown.Picture, () => Wandering(walkers[int.Parse(shown.Picture[(shown.Picture.LastIndexOf('_') + 1)..], CultureInfo.InvariantCulture)]));
        }

        foreach (var (flyer, i) in Lives("backdrop", "flyer").Select((f, i) => (f, i)))
        {
            yield return ($"{Name}/flyer_{i}", () => Wandering(flyer, FlyerMiddle));
        }
    }

    private SvgSource Wandering(XElement drawing, float foot = WandererFoot) => Compose(drawing, WandererWidth, WandererHeight, WandererWidth / 2, foot);

    /// <summary>The island with all that grows where its ground is bare.</summary>
    private SvgSource Island(BuildCache cache) => Compose(new XElement("all", Still("landscape"), Growth(cache)), IslandWidth, IslandHeight);

    /// <summary>A part of the description without what lives in it.</summary>
    private IEnumerable<XElement> Still(string part) => Part(part).Elements().Where(e => !Living.Contains(e.Name.LocalName));

    /// <summary>The location's own, then its world's, unless the location wants none of them.</summary>
    private IEnumerable<XElement> Lives(string part, string kind)
    {
        var own = Part(part);
        var world = (string?)own.Attribute("alone") == "1" ? null : _book.Find(kind + "s")?.Part;
        return [.. own.Elements(kind), .. world?.Elements(kind) ?? []];
    }

    private (GroundMap Map, IReadOnlyList<Stroll> Strolls) Ground(BuildCache cache)
    {
        lock (_groundLock)
        {
            if (_ground is { } known)
            {
                return known;
            }

            var plan = new Composer(_book, Common(1)) { ShowsOpenGround = true }.Compose(new XElement("all", Still("landscape")), _file, IslandWidth, IslandHeight);
            var map = new GroundMap(new SvgSource(_file, plan), Places, cache);
            _ground = (map, map.FindStrolls(Strollers));
            return _ground.Value;
        }
    }

    /// <summary>The nearest last.</summary>
    private IEnumerable<XElement> Growth(BuildCache cache)
    {
        var map = Ground(cache).Map;
        var grown = new List<(float Y, XElement Thing)>();
        var seed = Number * 13 + World * 131;
        foreach (var thing in Lives("landscape", "thing"))
        {
            var looks = thing.Elements().ToArray();
            var kin = new List<SKPoint>();
            for (var i = 0; i < Measure(thing, "most", 1); i++)
            {
                seed++;
                if (map.Take(Measure(thing, "room", 20), Measure(thing, "tall", 20), (string?)thing.Attribute("rim") == "1", kin, seed) is not { } spot)
                {
                    break;
                }

                var size = Measure(thing, "scale", 1) * (0.92f + 0.16f * (float)Formula.Any(seed));
                grown.Add((spot.Y, new XElement("g", new XAttribute("at", $"{Text(spot.X)} {Text(spot.Y)}"),
                    new XAttribute("scale", $"{Text(Formula.Any(seed + 0.3) < 0.5 ? -size : size)} {Text(size)}"), looks[i % looks.Length])));
            }
        }
        return grown.OrderBy(g => g.Y).Select(g => g.Thing);
    }

    private float Measure(XElement element, string name, float otherwise)
    {
        if ((string?)element.Attribute(name) is not { } text)
        {
            return otherwise;
        }

        return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw Composer.Fault(_file, element, $"{name}=\"{text}\" is not a number");
    }
}
