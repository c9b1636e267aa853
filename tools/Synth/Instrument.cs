using System.Text.Json.Nodes;

namespace Velmora.Synth;

/// <summary>What a note is made of. Times are seconds, gains decibels, bends semitones.</summary>
public sealed record Instrument
{
    /// <summary>sine, triangle, saw, pulse, noise or string (a plucked one).</summary>
    public string Wave { get; init; } = "sine";

    /// <summary>In place of a wave, sines as [ratio to the note, amplitude, decay time].</summary>
    public float[][]? Partials { get; init; }

    /// <summary>A second sine that shakes the first one's phase, at this ratio to the note...</summary>
    public float FmRatio { get; init; } = 1;

    /// <summary>...this strongly at first, dying away over FmDecay.</summary>
    public float Fm { get; init; }

    public float FmDecay { get; init; } = 0.2f;
    public float PulseWidth { get; init; } = 0.5f;

    public float Attack { get; init; } = 0.002f;
    public float Decay { get; init; } = 0.4f;

    /// <summary>0 rings out by itself, whatever the note's length.</summary>
    public float Sustain { get; init; }

    public float Release { get; init; } = 0.08f;

    /// <summary>Starts this far off the note and falls into place within BendTime.</summary>
    public float Bend { get; init; }

    public float BendTime { get; init; } = 0.04f;

    /// <summary>Slides this far over the note's length.</summary>
    public float Glide { get; init; }

    public float Vibrato { get; init; }
    public float VibratoRate { get; init; } = 5.5f;

    /// <summary>low, high or band; empty for none. Moves from FilterFrom to FilterTo (Hz) over FilterTime, by default the note's length.</summary>
    public string Filter { get; init; } = "";

    public float FilterFrom { get; init; } = 2000;
    public float FilterTo { get; init; }
    public float FilterTime { get; init; }
    public float Resonance { get; init; } = 0.7f;

    /// <summary>Sung vowels (a e i o u) passed through over the note.</summary>
    public string Vowels { get; init; } = "";

    /// <summary>The knock, breath or pick noise at the start of a note.</summary>
    public float Knock { get; init; }

    public float KnockHz { get; init; } = 2500;
    public float KnockDecay { get; init; } = 0.02f;

    /// <summary>Copies of the note, this many cents apart and spread over the stereo field.</summary>
    public int Unison { get; init; } = 1;

    public float Detune { get; init; } = 8;
    public float Spread { get; init; } = 0.7f;
    public float Drive { get; init; }
    public float Tremolo { get; init; }
    public float TremoloRate { get; init; } = 6;
    public float Gain { get; init; }
    public int Transpose { get; init; }
}

/// <summary>The instruments every recipe can name, and those of one recipe.</summary>
public sealed class Orchestra(Dictionary<string, JsonObject> own)
{
    private static readonly Dictionary<string, JsonObject> Common = Recipe.ReadShared<JsonObject>("instruments");

    private readonly Dictionary<(string, string?), Instrument> _known = [];

    public Instrument Find(string name, JsonObject? changes)
    {
        var key = (name, changes?.ToJsonString());
        return _known.TryGetValue(key, out var known) ? known : _known[key] = Make(name, changes);
    }

    private Instrument Make(string name, JsonObject? changes)
    {
        var parts = Gather(name, 0);
        foreach (var (field, value) in changes ?? [])
        {
            parts[field] = value?.DeepClone();
        }

        return Recipe.Read<Instrument>(parts);
    }

    private JsonObject Gather(string name, int depth)
    {
        // The recipe's own comes first, but may be like the common one of its name.
        var found = depth == 0 && own.TryGetValue(name, out var mine) ? mine
            : Common.TryGetValue(name, out var common) ? common
            : own.GetValueOrDefault(name);
        if (found is null || depth > 8)
        {
            throw new FormatException($"there is no instrument \"{name}\"");
        }

        var result = found["like"] is { } like ? Gather((string)like!, depth + 1) : [];
        foreach (var (field, value) in found.Where(f => f.Key != "like"))
        {
            result[field] = value?.DeepClone();
        }

        return result;
    }
}
