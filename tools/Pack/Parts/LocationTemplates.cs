/*
 * Builds the XML templates and the JSON icon table that name a location's pictures; the names have
 * to match those that Location.Pictures yields. Templates gives the scene and, if the location has
 * a machine, its skin; Icons works apart from both. Scene turns picture coordinates, which start
 * at the top left with y downwards, into ones that start in the middle with y upwards, and puts
 * what lies further down the picture later, so that it covers the rest. Plot measures the
 * buildings' pictures, which is why the cache is handed down to it.
 */
using System.Text.Json.Nodes;
using System.Xml.Linq;
using SkiaSharp;

namespace Velmora.Pack.Parts;

/// <summary>What the game loads by name from a location's bundle, beside the pictures: the scene, the machine's skin, the list of icons.</summary>
public static class LocationTemplates
{
    // The ground under a building's feet starts a little above them.
    private const float Feet = 10;

    // Bags lie before the buildings.
    private const float BagsBelow = 62;

    /// <summary>
    /// Runs only as it is enumerated, so a building that reaches beyond its picture throws while
    /// the scene is being asked for, not at the call.
    /// </summary>
    public static IEnumerable<(string Name, XElement Template)> Templates(Location location, BuildCache cache)
    {
        // The folder counts worlds from zero, the skin's name below from one: w0l3 goes into
        // World0, and its skin is SlotSkin_W1L4.
        var folder = $"LocationAssets/LocationPrefabs/World{location.World}";
        yield return ($"{folder}/{location.Name}", Scene(location, cache));
        // SkinSides is null without a <machine>, and then Pictures yields no machine pictures
        // either, so a skin would name sprites that do not exist.
        if (location.SkinSides is { } skin)
        {
            yield return ($"{folder}/SlotSkins/SlotSkin_W{location.World + 1}L{location.Number + 1}", new XElement("object",
                new XAttribute("name", $"SlotSkin_W{location.World + 1}L{location.Number + 1}"), new XAttribute("anchor", "fill"),
                new XElement("use", new XAttribute("template", "slot/MachineSkin"), new XAttribute("color", skin), new XAttribute("sky", $"{location.Name}/backdrop"), new XAttribute("beside", "_beside"),
                    new XAttribute("frame", $"{location.Name}/machine"), new XAttribute("desk", $"{location.Name}/machine_desk"), new XAttribute("wing", $"{location.Name}/machine_wing"), new XAttribute("gear", $"{location.Name}/machine_gear"), new XAttribute("crest", $"{location.Name}/machine_crest"))));
        }
    }

    /// <summary>"VillageBuildingIcons": looks by level for the village's shop.</summary>
    public static (string Name, JsonObject Table) Icons(Location location)
    {
        var table = new JsonObject { ["LocatinName"] = $"W{location.World + 1}L{location.Number + 1}.Name" };
        // Ids become letters, 0 to A and 4 to E, as Location insists on five buildings. Levels
        // count from one, like the picture names.
        for (var id = 0; id < location.Places.Count; id++)
        {
            table[$"BuildingIcons_{(char)('A' + id)}"] = new JsonObject
            {
                ["BuildingIcons"] = new JsonArray([.. Enumerable.Range(1, Location.Levels).Select(level => (JsonNode)$"{location.Name}/building_{id}_{level}")]),
                ["ExtraBuilding"] = $"{location.Name}/building_{id}_extra",
            };
        }

        // The path keeps the numbers counted from zero, beside a name in the table that counts
        // from one: Village_3 holds W1L4.Name.
        return ($"Villages/Icons/IconsSO/World_{location.World}/Village_{location.Number}", table);
    }

    /// <summary>The nearest come last and hide those behind.</summary>
    private static XElement Scene(Location location, BuildCache cache) => new("object",
        new XAttribute("name", location.Name), new XAttribute("size", "1140 1240"),
        new XElement("LocationController",
            new XAttribute("worldID", location.World), new XAttribute("locID", location.Number), new XAttribute("island", "#Island"), new XAttribute("bagParent", "#Bags"),
            new XAttribute("BuildingsArray", string.Join(' ', location.Places.Select(p => $"#Building{p.Id}")))),
        new XElement("use", new XAttribute("template", "widgets/Backdrop"), new XAttribute("size", "1640 2700"), new XAttribute("sprite", $"{location.Name}/backdrop"), new XAttribute("beside", "_beside")),
        Wings(location, "village/Outskirts"),
        location.Flyers.Select(f => Wanderer(f, f.From, f.To)),
        new XElement("object", new XAttribute("name", "Island"), new XAttribute("anchor", "fill"), new XElement("use", new XAttribute("template", "village/Island"), new XAttribute("sprite", $"{location.Name}/island"),
            location.Places.Select(p => (p.Y, Thing: Plot(location, p, cache)))
                .Concat(location.Walkers(cache).Select(w => (Math.Max(w.From.Y, w.To.Y), Thing: Wanderer(w, OnIsland(w.From), OnIsland(w.To)))))
                .OrderBy(t => t.Item1).Select(t => t.Thing),
            new XElement("object", new XAttribute("name", "Bags"), location.Places.OrderBy(p => p.Y).Select(p => new XElement("object",
                new XAttribute("name", $"Bag{p.Id}"), new XAttribute("pos", $"{Formula.Write(p.X - 570)} {Formula.Write(620 - BagsBelow - p.Y)}")))))),
        Wings(location, "village/Foothills"));

    /// <summary>What wide windows show of the location's world.</summary>
    private static XElement Wings(Location location, string template) =>
        new("use", new XAttribute("template", template), new XAttribute("world", location.World + 1));

    /// <summary>
    /// Places one building and tells the template how high and wide it is at each level, in the
    /// order of the levels.
    /// </summary>
    private static XElement Plot(Location location, Place place, BuildCache cache)
    {
        // A finger needs some room beside the slimmest tower, and the plot is all that there is.
        const float Least = 230;
        const float Most = 350;
        // Kept as an array because Sizes goes through it twice, for heights and for widths; a lazy
        // query would measure all the pictures again.
        var edges = Enumerable.Range(1, Location.Levels).Select(level => location.Edges(place.Id, level, cache)).ToArray();
        // Feet raises the plot by 10: a foot at 570,900 on the picture gets the position 0,-270.
        // The place's own scale is handed over separately and is not part of the sizes.
        return new XElement(
            "use",
            new XAttribute("template", "village/Plot"),
            new XAttribute("name", $"Building{place.Id}"),
            new XAttribute("looks", $"{location.Name}/building_{place.Id}"),
            new XAttribute("pos", $"{Formula.Write(place.X - 570)} {Formula.Write(620 + Feet - place.Y)}"),
            new XAttribute("scale", Formula.Write(place.Scale)),
            new XAttribute("heights", Sizes(edge => -edge.Top)),
            new XAttribute("widths", Sizes(edge => Math.Clamp(2 * Math.Max(-edge.Left, edge.Right), Least / Location.BuildingScale, Most / Location.BuildingScale))));

        // Edges are in units of the building's picture and are seen from the foot, so Top and Left
        // are normally negative. The width is twice the longer side, which keeps it centred on the
        // foot: -70 and 90 give 180, the clamp lifts that to 200, and times 1.15 it is 230, just
        // Least. The limits are divided by BuildingScale beforehand because this multiplies by it.
        string Sizes(Func<SKRect, float> size) => string.Join(' ', edges.Select(edge => Formula.Write(size(edge) * Location.BuildingScale)));
    }

    /// <summary>
    /// The ends come apart from the wanderer because flyers already count from the middle of the
    /// window, while walkers must first go through OnIsland.
    /// </summary>
    private static XElement Wanderer(Wanderer wanderer, SKPoint from, SKPoint to) => new("use",
        new XAttribute("template", "village/Wanderer"), new XAttribute("name", "Wanderer"), new XAttribute("sprite", wanderer.Picture),
        new XAttribute("from", Point(from)), new XAttribute("to", Point(to)), new XAttribute("pace", Formula.Write(wanderer.Pace)));

    /// <summary>
    /// Half of the island's 1140 x 1240 is taken off and y is turned over: 100,900 becomes
    /// -470,-280.
    /// </summary>
    private static SKPoint OnIsland(SKPoint point) => new(point.X - 570, 620 - point.Y);

    private static string Point(SKPoint point) => $"{Formula.Write(point.X)} {Formula.Write(point.Y)}";
}
