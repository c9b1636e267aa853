using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace Velmora.Engine;

/// <summary>A part of a jointed character. Places are in the units of its drawing, from the upper left corner, Y down.</summary>
internal sealed record PuppetPart(string Name, Sprite? Picture, Vector2 Place, Vector2 Size, Vector2 Pivot, int Parent)
{
    /// <summary>How much it swings after its parent's movement.</summary>
    public float Loose { get; init; }

    /// <summary>How far it follows the turns of shared movements: a hand that is drawn raised has less way to go.</summary>
    public float Shares { get; init; } = 1;
}

/// <summary>Which value of a part a track moves.</summary>
internal enum PuppetValue
{
    Turn,
    Move,
    Scale,
    Alpha,
}

internal sealed record PuppetTrack(int Part, PuppetValue Value, ClipKeys Keys);

/// <summary>A named movement. Talk opens the mouth, blink closes the eyes, look turns them (X right, Y up, -1 to 1).</summary>
internal sealed record PuppetAnimation(
    string Name, float Length, bool Loops, PuppetTrack[] Tracks, ClipKeys? Talk, ClipKeys? Blink, ClipKeys? Look, (float At, string Name)[] Events);

/// <summary>A jointed character: its parts in drawing order and its animations, read from "puppets/NAME.json".</summary>
internal sealed class PuppetModel
{
    /// <summary>The whole figure, turned and stretched about the ground under its feet.</summary>
    public const int Root = -1;

    private readonly Dictionary<string, PuppetAnimation> _animations = [];
    private readonly Dictionary<string, string> _otherNames = [];

    private PuppetModel(Vector2 size, PuppetPart[] parts)
    {
        Size = size;
        Parts = parts;
        Order = ParentsFirst(parts);
        Ground = new Vector2(size.X / 2, parts.Select(p => p.Place.Y + p.Size.Y).DefaultIfEmpty(size.Y).Max());
    }

    public Vector2 Size { get; }

    public Vector2 Ground { get; private set; }

    public PuppetPart[] Parts { get; }

    /// <summary>Indices of the parts, each after its parent.</summary>
    public int[] Order { get; }

    public IReadOnlyDictionary<string, PuppetAnimation> Animations => _animations;

    public static PuppetModel? Load(string name, Assets assets)
    {
        if (assets.Bytes($"puppets/{name}.json") is not { } bytes)
        {
            Log.Error($"No puppet is named \"{name}\".");
            return null;
        }

        using var json = JsonDocument.Parse(bytes);
        var root = json.RootElement;
        var given = root.GetProperty("parts").EnumerateObject().ToArray();
        var flies = root.TryGetProperty("flies", out var f) && f.GetBoolean();
        var parts = given.Select(p => ReadPart(p, name, given, root, assets)).ToArray();
        if (!flies)
        {
            // Legs stay on the ground while the body leans and bends.
            parts = [.. parts.Select(p => p.Name.StartsWith("leg_", StringComparison.Ordinal) ? p with { Parent = Root } : p)];
        }

        var model = new PuppetModel(new Vector2(root.GetProperty("width").GetSingle(), root.GetProperty("height").GetSingle()), parts);
        if (root.TryGetProperty("ground", out var ground))
        {
            model.Ground = Point(ground);
        }

        // Shared movements first: a character's own ones of the same name take their place.
        foreach (var shared in root.TryGetProperty("motions", out var motions) ? motions.EnumerateArray().Select(m => m.GetString()!) : ["common"])
        {
            if (assets.Table("motions/" + shared) is { } table)
            {
                using var shareable = JsonDocument.Parse(table);
                model.ReadAnimations(shareable.RootElement, name, isShared: true);
            }
            else
            {
                Log.Error($"Puppet \"{name}\": no motions are named \"{shared}\".");
            }
        }

        if (root.TryGetProperty("animations", out var own))
        {
            model.ReadAnimations(own, name, isShared: false);
        }

        model.ApplyOtherNames(name);
        return model;
    }

    /// <summary>"Idle": "idle" is another name for one movement: the character's own one, if it has any.</summary>
    private void ApplyOtherNames(string puppet)
    {
        foreach (var (other, name) in _otherNames)
        {
            if (_animations.TryGetValue(name, out var same))
            {
                _animations.TryAdd(other, same with { Name = other });
            }
            else
            {
                Log.Error($"Puppet \"{puppet}\": \"{other}\" names an unknown animation.");
            }
        }
    }

    private static PuppetPart ReadPart(JsonProperty property, string puppet, JsonProperty[] all, JsonElement root, Assets assets)
    {
        var part = property.Value;
        var place = new Vector2(part.GetProperty("x").GetSingle(), part.GetProperty("y").GetSingle());
        var size = new Vector2(part.GetProperty("width").GetSingle(), part.GetProperty("height").GetSingle());
        var parent = part.TryGetProperty("parent", out var p) && p.ValueKind == JsonValueKind.String
            ? Array.FindIndex(all, a => a.Name == p.GetString())
            : Root;
        return new PuppetPart(
            property.Name,
            assets.Sprite($"puppets/{puppet}/{property.Name}"),
            place,
            size,
            part.TryGetProperty("pivot", out var pivot) ? Point(pivot) : place + size / 2,
            parent)
        {
            Loose = Factor(root, "loose", property.Name, 0),
            Shares = Factor(root, "shares", property.Name, 1),
        };
    }

    private static float Factor(JsonElement root, string list, string part, float otherwise) =>
        root.TryGetProperty(list, out var factors) && factors.TryGetProperty(part, out var factor) ? factor.GetSingle() : otherwise;

    private static Vector2 Point(JsonElement pair) => new(pair[0].GetSingle(), pair[1].GetSingle());

    private static int[] ParentsFirst(PuppetPart[] parts)
    {
        var order = new List<int>();
        var depth = 0;
        while (order.Count < parts.Length && depth++ <= parts.Length)
        {
            for (var i = 0; i < parts.Length; i++)
            {
                if (!order.Contains(i) && (parts[i].Parent == Root || order.Contains(parts[i].Parent)))
                {
                    order.Add(i);
                }
            }
        }

        return order.Count == parts.Length ? [.. order] : throw new InvalidDataException("The parts of a puppet hang on each other in a circle.");
    }

    private void ReadAnimations(JsonElement animations, string puppet, bool isShared)
    {
        foreach (var animation in animations.EnumerateObject())
        {
            if (animation.Value.ValueKind == JsonValueKind.String)
            {
                _otherNames[animation.Name] = animation.Value.GetString()!;
                continue;
            }

            try
            {
                _animations[animation.Name] = ReadAnimation(animation, isShared);
            }
            catch (Exception error) when (error is FormatException or InvalidOperationException)
            {
                Log.Error($"Puppet \"{puppet}\", animation \"{animation.Name}\": {error.Message}");
            }
        }
    }

    private PuppetAnimation ReadAnimation(JsonProperty animation, bool isShared)
    {
        var tracks = new List<PuppetTrack>();
        var events = new List<(float, string)>();
        ClipKeys? talk = null, blink = null, look = null;
        var length = 0f;
        var loops = false;
        foreach (var field in animation.Value.EnumerateObject())
        {
            switch (field.Name)
            {
                case "loop":
                    loops = field.Value.GetBoolean();
                    break;
                case "length":
                    length = field.Value.GetSingle();
                    break;
                case "talk":
                    talk = ClipKeys.Parse(field.Value.GetString()!);
                    break;
                case "blink":
                    blink = ClipKeys.Parse(field.Value.GetString()!);
                    break;
                case "look":
                    look = ClipKeys.Parse(field.Value.GetString()!);
                    break;
                case "events":
                    events.AddRange(field.Value.EnumerateObject().Select(e => (float.Parse(e.Name, CultureInfo.InvariantCulture), e.Value.GetString()!)));
                    break;
                default:
                    ReadTrack(field, tracks, isShared);
                    break;
            }
        }

        return new PuppetAnimation(
            animation.Name, Math.Max(length, tracks.Select(t => t.Keys.Length).DefaultIfEmpty().Max()), loops, [.. tracks], talk, blink, look, [.. events.OrderBy(e => e.Item1)]);
    }

    /// <summary>A track is named "part.value", several parts with "a,b.value".</summary>
    private void ReadTrack(JsonProperty field, List<PuppetTrack> tracks, bool isShared)
    {
        var dot = field.Name.IndexOf('.');
        if (dot < 0 || !Enum.TryParse<PuppetValue>(field.Name[(dot + 1)..], ignoreCase: true, out var value))
        {
            throw new FormatException($"\"{field.Name}\" is not a part's turn, move, scale or alpha.");
        }

        var keys = ClipKeys.Parse(field.Value.GetString()!);
        foreach (var name in field.Name[..dot].Split(','))
        {
            var part = name == "root" ? Root : Array.FindIndex(Parts, p => p.Name == name);
            if (part >= 0 || name == "root")
            {
                var shares = isShared && part >= 0 && value == PuppetValue.Turn ? Parts[part].Shares : 1;
                tracks.Add(new PuppetTrack(part, value, shares == 1 ? keys : keys.Times(shares)));
            }
            else if (!isShared)
            {
                throw new FormatException($"there is no part \"{name}\".");
            }
        }
    }
}
