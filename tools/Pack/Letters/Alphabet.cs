using System.Text.Json;

namespace Velmora.Pack.Letters;

/// <summary>A typeface as it is written down: the pen, and the line that each letter follows.</summary>
internal sealed record Alphabet
{
    private static readonly JsonSerializerOptions Json = new(JsonSerializerOptions.Web) { UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow };

    /// <summary>Of the type's size, in units of the lines.</summary>
    public required double Em { get; init; }

    /// <summary>Of the capitals, whose top lies at 0.</summary>
    public required double Height { get; init; }

    /// <summary>Of the small capitals that stand for lower case.</summary>
    public required double SmallHeight { get; init; }

    /// <summary>Thickness of what stands upright.</summary>
    public required double Stem { get; init; }

    /// <summary>Thickness of what lies flat.</summary>
    public required double Bar { get; init; }

    public required double OuterCorner { get; init; }

    public required double InnerCorner { get; init; }

    /// <summary>Room between two letters, the hollows of their sides included.</summary>
    public required double Gap { get; init; }

    /// <summary>How much wider one letter is above than below, and the next below than above: they dance a little.</summary>
    public required double Swing { get; init; }

    /// <summary>Degrees that letters lean to one side or the other.</summary>
    public required double Lean { get; init; }

    /// <summary>Letters that are wide below or above by nature, and so always swing that way.</summary>
    public required string WideBelow { get; init; }

    public required string WideAbove { get; init; }

    /// <summary>SVG path data by letter; "=A" takes another's. What follows a "|" may stand out above and below the capitals, and with a "^" it is written with a finer pen.</summary>
    public required IReadOnlyDictionary<char, string> Letters { get; init; }

    public static Alphabet Read(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Alphabet>(File.ReadAllBytes(path), Json)!;
        }
        catch (JsonException e)
        {
            throw new ContentException(path, e.Message, e);
        }
    }
}
