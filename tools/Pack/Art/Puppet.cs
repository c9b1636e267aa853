using System.Text.Json;
using System.Text.Json.Nodes;
using System.Xml.Linq;
using SkiaSharp;

namespace Velmora.Pack.Art;

/// <summary>
/// A jointed character: each top-level group with an id becomes a picture of its own, and the description
/// gains, for every part, its place and size in the whole drawing.
/// </summary>
public sealed record Puppet(string Name, IReadOnlyList<Picture> Parts, JsonObject Description)
{
    public static Puppet Split(string path, string name, float scale, BuildCache cache)
    {
        var source = new SvgSource(path);
        var jsonPath = Path.ChangeExtension(path, ".json");
        var description = ReadDescription(jsonPath);
        // The joints are drawn together with the picture and have a file of their own.
        var given = ReadDescription(Path.ChangeExtension(path, ".joints.json"));
        foreach (var (part, more) in description["parts"] as JsonObject ?? [])
        {
            given[part] = more?.DeepClone();
        }

        description.Remove("parts");

        var groups = source.Root.Elements().Where(e => e.Name.LocalName == "g" && e.Attribute("id") is not null).ToList();
        if (groups.Count == 0)
        {
            throw new ContentException(path, "has no top-level <g id=\"...\">, so the puppet has no parts");
        }

        foreach (var (part, _) in given)
        {
            if (groups.All(g => g.Attribute("id")!.Value != part))
            {
                throw new ContentException(jsonPath, $"the part \"{part}\" is not drawn in {Path.GetFileName(path)}");
            }
        }

        var pictures = new List<Picture>();
        var parts = new JsonObject(); // in drawing order, the backmost first
        foreach (var group in groups)
        {
            var id = group.Attribute("id")!.Value;
            var others = groups.Where(g => g != group).Select(g => g.Attribute("id")!.Value).ToHashSet();
            var alone = new XElement(source.Root);
            foreach (var other in alone.Elements().Where(e => others.Contains((string?)e.Attribute("id") ?? "")).ToList())
            {
                other.SetAttributeValue("display", "none"); // not removed: the part may refer to what lies in it
            }

            var drawing = Drawing.Of(source, alone, scale, trim: true, cache) ?? throw new ContentException(path, $"the part \"{id}\" draws nothing visible");
            var area = drawing.Area;
            // The part is a picture by itself: what lay around it is not its own.
            var picture = new Picture($"puppets/{name}/{id}", drawing with { Area = SKRectI.Create(area.Width, area.Height) }, area.Width / scale, area.Height / scale, null);
            pictures.Add(picture);

            var place = given[id]?.DeepClone() as JsonObject ?? [];
            place["x"] = area.Left / scale;
            place["y"] = area.Top / scale;
            place["width"] = picture.Width;
            place["height"] = picture.Height;
            parts[id] = place;
        }
        description["width"] = source.Width;
        description["height"] = source.Height;
        description["parts"] = parts;
        return new Puppet(name, pictures, description);
    }

    private static JsonObject ReadDescription(string path)
    {
        if (!File.Exists(path))
        {
            return [];
        }

        try
        {
            return JsonNode.Parse(File.ReadAllText(path)) as JsonObject ?? throw new ContentException(path, "must be a JSON object");
        }
        catch (JsonException e)
        {
            throw new ContentException(path, e.Message, e);
        }
    }
}
