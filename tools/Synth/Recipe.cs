using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Velmora.Synth;

/// <summary>How to make a sound: notes laid out in time, or a piece of music, and the room they sound in.</summary>
public sealed record Recipe
{
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        // A misspelt field would otherwise be a sound that is quietly wrong.
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    /// <summary>For the reader only.</summary>
    public string About { get; init; } = "";

    /// <summary>What the game mixes in.</summary>
    public const int Rate = 48000;

    /// <summary>Decibels above or below the loudness all effects, or all music, are brought to.</summary>
    public float Loudness { get; init; }

    public Layer[] Layers { get; init; } = [];
    public Score? Music { get; init; }

    /// <summary>Music in a few words, in place of a score.</summary>
    public Tune? Tune { get; init; }

    /// <summary>Instruments of this recipe alone; "like" names one they start from.</summary>
    public Dictionary<string, JsonObject> Instruments { get; init; } = [];

    public Room Reverb { get; init; } = new();
    public Echo? Echo { get; init; }

    public static Recipe Read(string json)
    {
        var recipe = JsonSerializer.Deserialize<Recipe>(json, Options) ?? throw new FormatException("the recipe is empty");
        return recipe.Tune is { } tune ? Composer.WriteOut(recipe, tune) : recipe;
    }

    internal static T Read<T>(JsonNode node) => node.Deserialize<T>(Options)!;

    /// <summary>What all recipes can name, from a file beside the packer's sources.</summary>
    internal static Dictionary<string, T> ReadShared<T>(string name)
    {
        using var stream = typeof(Recipe).Assembly.GetManifestResourceStream(name)!;
        return JsonSerializer.Deserialize<Dictionary<string, T>>(stream, Options)!;
    }
}

/// <summary>Some notes on one instrument, one after the other or scattered over a time.</summary>
public sealed record Layer
{
    public string Play { get; init; } = "";

    /// <summary>Changes to the instrument, for this layer.</summary>
    public JsonObject? With { get; init; }

    /// <summary>Such as "C5 E5+G5 - C6": a plus joins notes, a dash is a rest.</summary>
    public string Notes { get; init; } = "C4";

    public float At { get; init; }
    public float Step { get; init; } = 0.1f;
    public float Length { get; init; } = 0.1f;
    public float Gain { get; init; }

    /// <summary>Decibels from one note to the next.</summary>
    public float Swell { get; init; }

    public float Pan { get; init; }

    /// <summary>Instead of in order, this many notes taken from the list by chance.</summary>
    public int Scatter { get; init; }

    /// <summary>The seconds they are scattered over.</summary>
    public float Over { get; init; } = 1;

    /// <summary>Above 1 crowds the scattered notes at the start.</summary>
    public float Crowd { get; init; } = 1;

    public int Seed { get; init; } = 1;
}

public sealed record Room
{
    public float Mix { get; init; } = 0.12f;
    public float Size { get; init; } = 0.5f;
    public float Damp { get; init; } = 0.4f;
}

public sealed record Echo
{
    public float Time { get; init; } = 0.2f;
    public float Feedback { get; init; } = 0.35f;
    public float Mix { get; init; } = 0.2f;
}

/// <summary>A piece of music that loops: sections in an order, each with chords and a part for every track that plays.</summary>
public sealed record Score
{
    public float Bpm { get; init; } = 110;

    /// <summary>Sixteenths in a bar.</summary>
    public int Bar { get; init; } = 16;

    /// <summary>0 is straight, 0.33 a full shuffle.</summary>
    public float Swing { get; init; }

    /// <summary>The note value that swings, in sixteenths.</summary>
    public int SwingUnit { get; init; } = 2;

    public string Form { get; init; } = "A";
    public Dictionary<string, Track> Tracks { get; init; } = [];
    public Dictionary<string, Section> Sections { get; init; } = [];
}

public sealed record Track
{
    public string Play { get; init; } = "";
    public JsonObject? With { get; init; }

    /// <summary>Where chord degrees are counted from.</summary>
    public int Octave { get; init; } = 4;

    /// <summary>The chord's notes are counted up from that octave's C, not from its root: neighbouring chords flow into each other.</summary>
    public bool Close { get; init; }

    /// <summary>A note's length in sixteenths where the part does not give one.</summary>
    public int Unit { get; init; } = 2;

    public float Gain { get; init; }
    public float Pan { get; init; }

    /// <summary>A bell or a string is stilled at a note's end, so that the notes of a melody do not blur.</summary>
    public bool Damp { get; init; }

    /// <summary>How much of a note's time it is held.</summary>
    public float Hold { get; init; } = 0.9f;
}

public sealed record Section
{
    /// <summary>One chord a bar; a comma splits a bar evenly.</summary>
    public string Chords { get; init; } = "C";

    /// <summary>By track. A part shorter than the section is repeated.</summary>
    public Dictionary<string, string> Parts { get; init; } = [];
}
