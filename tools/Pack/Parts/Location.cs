using System.Globalization;
using System.Text;
using System.Xml.Linq;
using SkiaSharp;
using Velmora.Pack.Art;

namespace Velmora.Pack.Parts;

/// <summary>Where a building's foot stands on the island's picture.</summary>
public sealed record Place(int Id, float X, float Y, float Scale)
{
    /// <summary>What the building's picture covers of the island's.</summary>
    public SKRect Area
    {
        get
        {
            var size = Scale * Location.BuildingScale;
            return SKRect.Create(X - (Location.FootX * size), Y - (Location.FootY * size), Location.Width * size, Location.Height * size);
        }
    }
}

/// <summary>One location's description: all its pictures, and the template that puts them in their places.</summary>
public sealed partial class Location
{
    private const string FileName = "location.xml";
    public const int Levels = 5;

    // Of the island's picture.
    public const float IslandWidth = 1140;
    public const float IslandHeight = 1240;

    // Of a building's picture, and where its foot stands on it.
    public const float Width = 400;
    public const float Height = 460;
    public const float FootX = 200;
    public const float FootY = 432;

    /// <summary>Units of the island's picture for one of a building's.</summary>
    public const float BuildingScale = 1.15f;

    /// <summary>How much of a building's "first" is left at each level.</summary>
    private static readonly float[] Enlarged = [1, 0.64f, 0.32f, 0.1f, 0];

    /// <summary>Of a machine: the sign that floats in its portal.</summary>
    private const string Crest = "crest";

    private readonly string _file;
    private readonly XElement _root;
    private readonly PartBook _book;
    private readonly string _version;
    private readonly XElement[] _buildings;

    /// <param name="folder">Of the location, named after it: w0l3 is the fourth location of the first world.</param>
    /// <param name="worlds">What it is drawn with.</param>
    public Location(string folder, Worlds worlds)
    {
        Name = Path.GetFileName(folder);
        (World, Number) = NumbersOf(folder);
        _file = Path.Combine(folder, FileName);
        _root = SvgSource.Load(_file);
        _book = worlds.Book(World).With(_root, _file);
        _version = worlds.Version;
        _buildings = [.. _root.Elements("building")];
        if (_buildings.Length != 5)
        {
            throw new ContentException(_file, $"has {_buildings.Length} buildings, not five");
        }

        Places = [.. _buildings.Select(PlaceOf)];
    }

    public string Name { get; }

    /// <summary>Another one when any of its pictures may look different.</summary>
    public string Version => _version + _root;

    public int World { get; }

    public int Number { get; }

    /// <summary>The colour of the slot page's sides, if the location dresses the machine.</summary>
    public string? SkinSides => _root.Element("machine") is { } machine ? (string?)machine.Attribute("sides") ?? "#FFFFFF" : null;

    public static bool IsIn(string folder) => File.Exists(Path.Combine(folder, FileName));

    /// <summary>The folders of all locations among the bundles, as players travel.</summary>
    public static string[] FoldersIn(string bundles) =>
        Directory.Exists(bundles) ? [.. Directory.GetDirectories(bundles).Where(IsIn).OrderBy(NumbersOf)] : [];

    private int Hero => int.Parse((string?)_root.Attribute("icon") ?? "0", CultureInfo.InvariantCulture);

    /// <summary>Where the buildings stand on the island's picture.</summary>
    public IReadOnlyList<Place> Places { get; }

    /// <summary>All pictures by name; each is composed when it is asked for.</summary>
    public IEnumerable<(string Name, Func<SvgSource> Compose)> Pictures(BuildCache cache)
    {
        yield return ($"{Name}/island", () => Island(cache));
        yield return ($"{Name}/backdrop", () => Backdrop(isBeside: false));
        yield return ($"{Name}/backdrop_beside", () => Backdrop(isBeside: true));
        foreach (var (part, prefix) in new[] { ("attack", "Attack"), ("coins", "Coin_Package"), ("loot", "Loot") })
        {
            if (_root.Element(part) is { } reel)
            {
                yield return ($"SlotIconsAndBacks/W{World + 1}/{prefix}_W{World + 1}_L{Number + 1}", () => Compose(reel, 300, 300, 150, 150));
            }
        }

        if (_root.Element("machine") is { } machine)
        {
            yield return ($"{Name}/machine", () => Compose(Skin("frame", machine, machine.Elements().Where(e => e.Name.LocalName != Crest)), 1140, 1120));
            yield return ($"{Name}/machine_crest", () => Compose(machine.Element(Crest) ?? throw Composer.Fault(_file, machine, $"<machine> needs a <{Crest}>"), 240, 240, 120, 120));
            yield return ($"{Name}/machine_desk", () => Compose(Skin("desk", machine), 1140, 800));
            yield return ($"{Name}/machine_wing", () => Compose(Skin("wing", machine), 234, 157));
            yield return ($"{Name}/machine_gear", () => Compose(Skin("gear", machine), 132, 132, 66, 66));
        }
        foreach (var living in LifePictures(cache))
        {
            yield return living;
        }

        for (var id = 0; id < _buildings.Length; id++)
        {
            var finished = id;
            yield return ($"{Name}/building_{id}_extra", () => Changed(finished, Levels, "extra", cache));
            for (var level = 1; level <= Levels; level++)
            {
                var (building, at) = (id, level);
                yield return ($"{Name}/building_{building}_{at}", () => Intact(building, at));
                yield return ($"{Name}/building_{building}_{at}_crash", () => Changed(building, at, "crashed", cache));
            }
        }
    }

    /// <summary>The island with one of its buildings, for the map; locked as well.</summary>
    public IEnumerable<(string Name, Func<SvgSource> Compose)> Icons(BuildCache cache)
    {
        var hero = _buildings[Hero];
        var icon = new XElement("all",
            new XElement("g", new XAttribute("at", "20 66"), new XAttribute("scale", ".228"), Still("landscape")),
            new XElement("g", new XAttribute("at", "150 188"), new XAttribute("scale", ".44"), hero.Elements()));
        foreach (var (state, tint) in new[] { ("active", ""), ("blocked", "#6C6496 .72") })
        {
            yield return ($"W{World + 1}L{Number + 1}_icons_{state}", () =>
            {
                // The map shows all locations: a change to one must not compose them all again.
                var composed = cache.Get(BuildCache.KeyFor(typeof(Location), _version, _root.ToString(), state), () => Encoding.UTF8.GetBytes(new Composer(_book, Common(Levels))
                    .Compose(new XElement("all", new XElement("g", new XAttribute("tint", tint), icon.Elements())), _file, 300, 350)
                    .ToString(SaveOptions.DisableFormatting)));
                return new SvgSource(_file, XElement.Parse(Encoding.UTF8.GetString(composed)));
            }
            );
        }
    }

    /// <summary>The whole village, finished: what a world promises to whoever may go there next.</summary>
    public (string Name, Func<SvgSource> Compose) Vista()
    {
        var buildings = Places.OrderBy(place => place.Y).Select(place => new XElement("g",
            new XAttribute("at", $"{Text(place.X)} {Text(place.Y)}"), new XAttribute("scale", Text(place.Scale * BuildingScale)), new XElement("shadow", new XAttribute("at", "0 -2")), _buildings[place.Id].Elements()));
        var village = new XElement("g", new XAttribute("at", "0 176"), new XAttribute("scale", ".6"), Still("landscape"), buildings);
        return ($"World_{World + 1}_isle", () => new SvgSource(_file, new Composer(_book, Common(Levels)).Compose(new XElement("all", village), _file, 684, 930)));
    }

    /// <summary>The building that stands for the location, finished, and how far it reaches from its foot.</summary>
    public (SvgSource Picture, SKRect Edges) Sight(BuildCache cache) => (Intact(Hero, Levels), Edges(Hero, Levels, cache));

    /// <summary>The ground of the world's puzzle.</summary>
    public SvgSource Ground(float width, float height) => Compose(new XElement("all", new XElement("puzzle")), width, height);

    private static (int World, int Number) NumbersOf(string folder)
    {
        var parts = Path.GetFileName(folder).Split('w', 'l');
        return parts is ["", var world, var number]
            && int.TryParse(world, NumberStyles.None, CultureInfo.InvariantCulture, out var w) && int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var l)
            ? (w, l)
            : throw new ContentException(Path.Combine(folder, FileName), "lies in a folder that is not named as w0l3 is");
    }

    private Place PlaceOf(XElement building, int id)
    {
        try
        {
            var (x, y) = Curve.Points((string?)building.Attribute("at") + " 0 0")[0];
            return new Place(id, (float)x, (float)y, float.Parse((string?)building.Attribute("scale") ?? "1", CultureInfo.InvariantCulture));
        }
        catch (FormatException)
        {
            throw Composer.Fault(_file, building, "a building needs at=\"x y\", and its scale is a number");
        }
    }

    private XElement Part(string name) => _root.Element(name) ?? throw new ContentException(_file, $"has no <{name}>");

    private static XElement Skin(string part, XElement machine, params IEnumerable<XElement> ornaments)
    {
        var isCase = part is "frame" or "desk";
        var own = machine.Attributes().Where(a => a.Name.LocalName is "trim" || (isCase && a.Name.LocalName is "body" or "gem"))
            .Select(a => new XAttribute(isCase ? a.Name.LocalName : "paint", a.Value));
        return new XElement("all", new XElement($"machine-{part}", own), ornaments);
    }

    /// <summary>
    /// The sky in the middle, or the one that goes on to both sides of it in wide windows. That one is shown as a mirror image: of what there
    /// is only once, such as the sun, it has no more than what reaches beyond the edges of the middle.
    /// </summary>
    private SvgSource Backdrop(bool isBeside)
    {
        const float Width = 820;
        const float Height = 1350;
        var ground = new XElement("rect", new XAttribute("width", Width), new XAttribute("height", Height), new XAttribute("fill", "sky"));
        var things = Still("backdrop").ToLookup(thing => thing.Attribute("everywhere") is not null);
        return Compose(new XElement("all", ground, Once(new XElement("sun")), new XElement("sky"), things[true], Once(things[false])), Width, Height, isBeside: isBeside);

        IEnumerable<XElement> Once(params IEnumerable<XElement> things) => isBeside ? [Beyond(0, things), Beyond(Width * 2, things)] : things;

        static XElement Beyond(float edge, IEnumerable<XElement> things) => new("g", new XAttribute("at", $"{Text(edge)} 0"), new XAttribute("scale", "-1 1"), things);
    }

    private SvgSource Compose(XElement drawing, float width, float height, float x = 0, float y = 0, bool isBeside = false) =>
        new(_file, new Composer(_book, [.. Common(1), ("place", Text(Number)), ("beside", isBeside ? "1" : "0")]).Compose(drawing, _file, width, height, x, y));

    private SvgSource Intact(int id, int level) => Building([Grown(_buildings[id], level)], _book, Common(level));

    /// <summary>What a building is made of at a level. The first huts are drawn larger than their plans say: they must fill their plots too.</summary>
    private XElement Grown(XElement building, int level)
    {
        var first = Measure(building, "first", 1.22f);
        return new XElement("g", new XAttribute("scale", Text(1 + (first - 1) * Enlarged[level - 1])), building.Elements());
    }

    private SvgSource Building(IEnumerable<XElement> drawing, PartBook book, params IEnumerable<(string, string)> common)
    {
        var all = new XElement("all", new XElement("shadow", new XAttribute("at", "0 -2")), drawing);
        return new SvgSource(_file, new Composer(book, common).Compose(all, _file, Width, Height, FootX, FootY));
    }

    /// <summary>A building after one of the parts' rules: one that has been attacked, say.</summary>
    private SvgSource Changed(int id, int level, string rule, BuildCache cache)
    {
        var building = _buildings[id];
        var edges = Edges(id, level, cache);
        var hit = ((string?)building.Attribute("hit"))?.Split(' ');
        var height = -edges.Top;
        var hitY = hit is null ? -height * 0.6f : Math.Max(float.Parse(hit[1], CultureInfo.InvariantCulture), -height * 0.75f);
        var book = _book.With(new XElement("whole", new XElement("part", new XAttribute("name", "whole"), Grown(building, level))), _file);
        return Building([new XElement(rule)], book,
            [.. Common(level, isLit: rule != "crashed"), ("left", Text(edges.Left)), ("right", Text(edges.Right)), ("top", Text(edges.Top)), ("mid", Text(edges.MidX)),
            ("cut", Text(-Math.Clamp(height * 0.4f, 44, 110))), ("lean", (string?)building.Attribute("lean") ?? (id % 2 == 0 ? "8" : "-8")),
            ("hole", Text(Math.Clamp(Math.Min(height, edges.Width) * 0.24f, 22, 54))), ("hitx", hit?[0] ?? Text(edges.MidX)), ("hity", Text(hitY))]);
    }

    /// <summary>How far the solid part of a building's picture reaches, seen from its foot.</summary>
    public SKRect Edges(int id, int level, BuildCache cache)
    {
        const float Scale = 0.25f;
        var picture = Intact(id, level);
        var drawing = Drawing.Of(picture, picture.Root, Scale, trim: false, cache)!;
        var pixels = drawing.Read();
        var solid = new SKRect(drawing.Width, drawing.Height, 0, 0);
        for (var y = 0; y < drawing.Height; y++)
        {
            for (var x = 0; x < drawing.Width; x++)
            {
                if (pixels[(y * drawing.Width + x) * 4 + 3] > 200)
                {
                    solid.Union(new SKRect(x, y, x + 1, y + 1));
                }
            }
        }

        if (solid.Left == 0 || solid.Top == 0 || solid.Right == drawing.Width || solid.Bottom == drawing.Height)
        {
            throw Composer.Fault(_file, _buildings[id], $"at level {level} the building reaches beyond its picture, {Width} x {Height} with its foot at {FootX},{FootY}");
        }

        return new SKRect(solid.Left / Scale - FootX, solid.Top / Scale - FootY, solid.Right / Scale - FootX, solid.Bottom / Scale - FootY);
    }

    /// <summary>What every part may ask for. Lights go out in a building that has been attacked.</summary>
    private static (string, string)[] Common(int level, bool isLit = true) => [("level", Text(level)), ("lit", isLit ? "1" : "0")];

    private static string Text(float value) => Formula.Write(value);
}
