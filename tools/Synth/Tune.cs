using System.Text.Json.Nodes;

namespace Velmora.Synth;

/// <summary>A piece of music in a few words, for the composer to write out.</summary>
public sealed record Tune
{
    /// <summary>Who plays: a name from bands.json.</summary>
    public string Band { get; init; } = "";

    /// <summary>Such as "G major" or "D dorian". Fanfares sound over every village, so C, E and G belong to its key.</summary>
    public string Key { get; init; } = "C major";

    public float Bpm { get; init; } = 100;

    /// <summary>How the band accompanies: a name from grooves.json.</summary>
    public string Groove { get; init; } = "stroll";

    /// <summary>Eight bars for the theme, the last of them at home.</summary>
    public string Chords { get; init; } = "";

    /// <summary>Eight bars for the part between, which lead back.</summary>
    public string Bridge { get; init; } = "";

    /// <summary>The theme's first two bars, or four, in steps of the key: 1 is its first note, 0 the one below.</summary>
    public string Motif { get; init; } = "";

    /// <summary>Changes to the band: another instrument for a part, or any fields of its track.</summary>
    public Dictionary<string, JsonNode> Players { get; init; } = [];

    /// <summary>Changes to the groove, by part.</summary>
    public Dictionary<string, string> Parts { get; init; } = [];
}

/// <summary>What a band plays under a melody.</summary>
public sealed record Groove
{
    public int Bar { get; init; } = 16;
    public float Swing { get; init; }

    /// <summary>The sixteenths of a bar that carry weight: there the melody agrees with the chord.</summary>
    public int[] Beats { get; init; } = [0, 8];

    /// <summary>A bar for each part.</summary>
    public Dictionary<string, string> Parts { get; init; } = [];
}

/// <summary>Players by part, and the room they play in.</summary>
public sealed record Band
{
    public Room Reverb { get; init; } = new();
    public Echo? Echo { get; init; }
    public Dictionary<string, JsonObject> Players { get; init; } = [];
}
