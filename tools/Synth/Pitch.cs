/*
 * Converts between text and pitch numbers: Note and Chord read names, Name writes them, and
 * Frequency gives hertz. Note and Chord share Step, which splits a letter and its accidental from
 * the rest; text they can't read ends in a FormatException.
 */
using System.Globalization;

namespace Velmora.Synth;

/// <summary>Names of notes and chords. Notes are counted in semitones, C4 being 60.</summary>
public static class Pitch
{
    /// <summary>
    /// Indexed by letter from A, so A is 9 and C is 0.
    /// </summary>
    private static readonly int[] Naturals = [9, 11, 0, 2, 4, 5, 7];

    private static readonly Dictionary<string, int[]> Qualities = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["m7"] = [0, 3, 7, 10],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["add9"] = [0, 4, 7, 14],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["dim"] = [0, 3, 6],
        ["dim7"] = [0, 3, 6, 9],
        ["aug"] = [0, 4, 8],
    };

    public static float Frequency(float note) => 440 * MathF.Pow(2, (note - 69) / 12);

    /// <summary>"C#5", "Bb3", or a frequency as "220hz".</summary>
    public static float Note(string name)
    {
        // The result may lie between two semitones. "0hz" fails the test and is then refused as a
        // note.
        if (name.EndsWith("hz", StringComparison.Ordinal) && float.TryParse(name[..^2], CultureInfo.InvariantCulture, out var hz) && hz > 0)
        {
            return 69 + 12 * MathF.Log2(hz / 440);
        }

        var (step, rest) = Step(name);
        // "C#5" is 12 * 6 + 1 = 73.
        return int.TryParse(rest, CultureInfo.InvariantCulture, out var octave)
            ? 12 * (octave + 1) + step
            : throw new FormatException($"\"{name}\" is not a note");
    }

    /// <summary>
    /// Each name fills two characters: 61 takes the slot at 2, "C#", and octave 61 / 12 - 1 = 4.
    /// Flats come back as sharps, and the note must not be negative.
    /// </summary>
    public static string Name(int note) => $"{"C C#D D#E F F#G G#A A#B ".Substring(note % 12 * 2, 2).Trim()}{note / 12 - 1}";

    /// <summary>"Am7" or "C/E" as semitones above C, the bass first when it is another note.</summary>
    public static (int Bass, int[] Notes) Chord(string name)
    {
        var parts = name.Split('/');
        var (root, quality) = Step(parts[0]);
        if (!Qualities.TryGetValue(quality, out var intervals))
        {
            throw new FormatException($"\"{name}\" is not a known chord");
        }

        // Notes are not wrapped into one octave: "Am7" gives 9, 12, 16, 19.
        return (parts.Length > 1 ? Step(parts[1]).Step : root, [.. intervals.Select(i => root + i)]);
    }

    private static (int Step, string Tail) Step(string name)
    {
        if (name.Length == 0 || name[0] is < 'A' or > 'G')
        {
            throw new FormatException($"\"{name}\" is not a note");
        }

        var step = Naturals[name[0] - 'A'];
        // The step may leave 0 to 11: "Cb" is -1, so that "Cb4" is 59, the same as "B3".
        return name.Length > 1 && (name[1] == '#' || name[1] == 'b')
            ? (step + (name[1] == '#' ? 1 : -1), name[2..])
            : (step, name[1..]);
    }
}
