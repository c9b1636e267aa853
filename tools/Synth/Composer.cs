/*
 * Turns a tune, the short form of a recipe, into a full score. WriteOut looks up the groove and
 * band, has Melody build a theme and a bridge from the motif and chords, and writes them as text
 * parts for each section in Waiting. Players merges the band's tracks with the tune's changes.
 * Grooves and bands are shared by all calls, so they are copied before anything is changed.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Synth;

/// <summary>Writes a tune out as a score: its melody, and what the band plays under it, growing from round to round.</summary>
public static class Composer
{
    private static readonly Dictionary<string, Groove> Grooves = Recipe.ReadShared<Groove>("grooves");
    private static readonly Dictionary<string, Band> Bands = Recipe.ReadShared<Band>("bands");

    /// <summary>The theme, with more players, the bridge, and the theme with all of them.</summary>
    private const string Form = "A A2 B A3";

    /// <summary>Who waits in a section; all others play.</summary>
    private static readonly Dictionary<string, string[]> Waiting = new()
    {
        ["A"] = ["pad", "tock"],
        ["A2"] = ["pad"],
        ["B"] = ["boom"],
        ["A3"] = [],
    };

    public static Recipe WriteOut(Recipe recipe, Tune tune)
    {
        var groove = Find(Grooves, tune.Groove, "groove");
        var band = Find(Bands, tune.Band, "band");
        // A part of the tune replaces the groove's of the same name; an empty one silences it, as
        // the filter below drops it.
        var parts = new Dictionary<string, string>(groove.Parts);
        foreach (var (part, notes) in tune.Parts)
        {
            parts[part] = notes;
        }

        var melody = new Melody(tune.Key, groove);
        // Motif notes are degrees of the key, 1 being the tonic. Of joined notes only the first
        // counts; an event without pitches is a rest.
        var motif = Arranger.Events(tune.Motif, 2, groove.Bar).ConvertAll(e => new Tone(e.Pitches is [var step, ..] ? int.Parse(step) : null, e.Length));
        var (home, away) = (Chords(tune.Chords), Chords(tune.Bridge));
        var theme = melody.Theme(motif, home);
        var adorned = melody.Adorn(theme);
        var bridge = melody.Bridge(motif, away);

        var sections = new Dictionary<string, Section>();
        foreach (var (name, waiting) in Waiting)
        {
            // A new dictionary each time, so that melody parts added below stay in their own
            // section.
            var played = parts.Where(p => p.Value != "" && !waiting.Contains(p.Key)).ToDictionary();
            if (name == "B")
            {
                played["lead"] = Write(bridge);
                played["echo"] = Write(melody.Echo(bridge));
            }
            else
            {
                // The tune goes round: a band that passes it on is heard as more than one that repeats it.
                played[name == "A2" ? "second" : "lead"] = Write(name == "A" ? theme : adorned);
                if (name == "A3")
                {
                    // Made from the adorned theme, so that it rests under the short notes Adorn
                    // puts in.
                    played["below"] = Write(melody.Below(adorned, home));
                }
            }
            sections[name] = new Section { Chords = name == "B" ? tune.Bridge : tune.Chords, Parts = played };
        }
        return recipe with
        {
            Reverb = band.Reverb,
            Echo = band.Echo,
            Music = new Score
            {
                Bpm = tune.Bpm,
                Bar = groove.Bar,
                Swing = groove.Swing,
                Form = Form,
                Tracks = Players(band, tune.Players),
                Sections = sections,
            },
        };
    }

    private static Dictionary<string, Track> Players(Band band, Dictionary<string, JsonNode> changes)
    {
        // Cloned because the band is shared, and because a JSON node can have only one parent; the
        // changes below are cloned for the latter reason.
        var players = band.Players.ToDictionary(p => p.Key, p => p.Value.DeepClone().AsObject());
        foreach (var (part, change) in changes)
        {
            // A part the band lacks starts empty and takes Track's defaults.
            var player = players.TryGetValue(part, out var known) ? known : players[part] = [];
            if (change is JsonObject fields)
            {
                foreach (var (field, value) in fields)
                {
                    player[field] = value?.DeepClone();
                }
            }
            else
            {
                player["play"] = change.DeepClone();
            }
        }
        // Damp is decided by the track's name here, whatever band or tune say.
        return players.ToDictionary(p => p.Key, p => Recipe.Read<Track>(p.Value) with { Damp = p.Key is "lead" or "second" or "below" });
    }

    private static int[][][] Chords(string text)
    {
        // "C Am,F" gives one chord in the first bar and two in the second. Only the chord's notes
        // are kept, not a bass after a slash. Melody reads chords up to index 7, hence exactly
        // eight bars.
        var bars = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return bars.Length == 8
            ? [.. bars.Select(bar => bar.Split(',').Select(chord => Pitch.Chord(chord).Notes).ToArray())]
            : throw new FormatException($"a tune has eight bars of chords, not {bars.Length}: \"{text}\"");
    }

    /// <summary>
    /// A pitch of 72 held for 4 becomes "C5:4", a soft one "C5:4?", a rest "-:4".
    /// </summary>
    private static string Write(List<Tone> melody) =>
        string.Join(' ', melody.Select(t => $"{(t.Pitch is { } pitch ? Pitch.Name(pitch) : "-")}:{t.Length}{(t.IsSoft ? "?" : "")}"));

    private static T Find<T>(Dictionary<string, T> known, string name, string kind) =>
        known.TryGetValue(name, out var found) ? found : throw new FormatException($"there is no {kind} \"{name}\"");
}
