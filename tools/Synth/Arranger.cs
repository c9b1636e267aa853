/*
 * Works out when, how high, how long and how loud each note sounds. Layers places a recipe's loose
 * notes by even steps or by seeded chance. Music walks through a score's form section by section:
 * Events parses each track's part into steps of sixteenths, Find turns their signs into pitches
 * under the current chord, and Swing shifts their times. Instruments come from one Orchestra, and
 * both ways return plain notes for a later stage to play.
 */
using System.Globalization;

namespace Velmora.Synth;

/// <summary>Turns layers and scores into notes.</summary>
public sealed class Arranger(Recipe recipe)
{
    private readonly Orchestra _orchestra = new(recipe.Instruments);

    /// <summary>
    /// SelectMany passes each layer's position as number, which enters the notes' seeds; reordering
    /// layers therefore changes them.
    /// </summary>
    public List<Note> Layers() => [.. recipe.Layers.SelectMany(Layer)];

    private IEnumerable<Note> Layer(Layer layer, int number)
    {
        var instrument = _orchestra.Find(layer.Play, layer.With);
        var tokens = layer.Notes.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Draws come from one sequence in the order token, time, pan, volume; changing that order
        // changes each scattered layer.
        var chance = new Noise(layer.Seed + 17);
        float Chance() => (chance.Next() + 1) / 2;
        var count = layer.Scatter > 0 ? layer.Scatter : tokens.Length;
        for (var i = 0; i < count; i++)
        {
            // The 0.9999 keeps a draw of 1 inside the array: with 4 tokens it gives 3.9996, so
            // index 3. Crowd above 1 draws notes towards the start: chance 0.5, Crowd 2 and Over 4
            // give 1 second.
            var (token, at, pan, volume) = layer.Scatter > 0
                ? (tokens[(int)(Chance() * 0.9999f * tokens.Length)], MathF.Pow(Chance(), layer.Crowd) * layer.Over, chance.Next() * 0.6f, 0.5f + Chance() / 2)
                : (tokens[i], i * layer.Step, 0, 1);
            // A rest still uses up its i, so later notes keep their time, swell and seed.
            if (token == "-")
            {
                continue;
            }

            volume *= Gain(layer.Gain + layer.Swell * i);
            foreach (var name in token.Split('+'))
            {
                yield return new Note(layer.At + at, instrument, Pitch.Note(name), layer.Length, volume, layer.Pan + pan, number * 100 + i + 1);
            }
        }
    }

    /// <summary>The notes of the whole piece and its length in seconds.</summary>
    public (List<Note> Notes, float Length) Music(Score score)
    {
        // A beat lasts 60 / Bpm seconds and a sixteenth is a quarter of it: 0.125 s at 120.
        var sixteenth = 15 / score.Bpm;
        var notes = new List<Note>();
        // The seed is fixed and the sequence runs through the whole piece, so an added note shifts
        // the small deviations of all that are worked out after it.
        var hand = new Noise(7);
        var start = 0;
        foreach (var name in score.Form.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var section = score.Sections.GetValueOrDefault(name) ?? throw new FormatException($"there is no section \"{name}\"");
            // Spaces part the bars, commas the chords within a bar.
            var bars = section.Chords.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(bar => bar.Split(',').Select(Pitch.Chord).ToArray()).ToArray();
            var length = bars.Length * score.Bar;
            foreach (var (trackName, part) in section.Parts)
            {
                var track = score.Tracks.GetValueOrDefault(trackName) ?? throw new FormatException($"section {name} plays \"{trackName}\", which is no track");
                var instrument = _orchestra.Find(track.Play, track.With);
                if (track.Damp && instrument.Sustain == 0)
                {
                    instrument = instrument with { Sustain = 1, Release = 0.25f };
                }

                if (track.Damp)
                {
                    // This has to follow the change of Sustain and Release, as it measures the
                    // instrument as it will sound.
                    instrument = Evened(instrument);
                }

                var events = Events(part, track.Unit, score.Bar);
                var partLength = events.Sum(e => e.Length);
                // A part is repeated until the section is full: 16 sixteenths play four times in
                // 64. The test for zero comes first, or the remainder would divide by zero.
                if (partLength == 0 || length % partLength != 0)
                {
                    throw new FormatException($"section {name}, \"{trackName}\": {partLength} sixteenths do not fill {length}");
                }

                // The inner loop moves at onwards; it ends exactly at length because the part
                // divides it.
                for (var at = 0; at < length;)
                {
                    foreach (var (pitches, held, volume) in events)
                    {
                        var bar = bars[at / score.Bar];
                        // Chords share a bar evenly: in a bar of 16 with two chords, at 24 is 8
                        // into the second bar, and 8 * 2 / 16 picks chord 1.
                        var chord = bar[at % score.Bar * bar.Length / score.Bar];
                        var time = Swing(score, start + at) * sixteenth;
                        // Start and end are both swung, so a note's length fits the gap to the
                        // next step.
                        var seconds = Swing(score, start + at + held) * sixteenth - time;
                        for (var i = 0; i < pitches.Length; i++)
                        {
                            // No player is a machine: a chord is struck one string after the other, no two notes are alike.
                            var late = 0.009f * i + 0.004f * (1 + hand.Next());
                            // Rounding to milliseconds keeps equal notes equal in length despite
                            // tiny float differences between their places in the piece.
                            notes.Add(new Note(time + late, instrument, Find(pitches[i], chord, track), MathF.Round(seconds * track.Hold, 3),
                                volume * Gain(track.Gain + hand.Next()), track.Pan, 1));
                        }
                        at += held;
                    }
                }
            }
            start += length;
        }
        // The length counts whole sections, without what may ring on after the last.
        return (notes, start * sixteenth);
    }

    /// <summary>Struck notes fade while blown ones last: whoever has the melody is as loud over a whole note.</summary>
    private static Instrument Evened(Instrument instrument)
    {
        const float note = 0.4f;
        // The target is 20 below the instrument's own gain. With gain -6 it is -26; if -30 is
        // heard, the gain becomes -2.
        var wanted = instrument.Gain - 20;
        var heard = Loudness.Measure(new Voice(instrument, Recipe.Rate).Play(76, note, 1), Recipe.Rate, note);
        return instrument with { Gain = instrument.Gain + wanted - heard };
    }

    /// <summary>
    /// 20 decibels are a factor of 10, 0 leaves the volume as it is.
    /// </summary>
    private static float Gain(float decibels) => MathF.Pow(10, decibels / 20);

    /// <summary>
    /// "E5:4 G5 - 1+3+5:2!" (note:length; "!" louder, "?" softer; numbers count up the chord), or a drum grid
    /// such as "X..x..x." with a sixteenth a sign. "|" must stand at the end of a bar.
    /// </summary>
    internal static List<(string[] Pitches, int Length, float Volume)> Events(string part, int unit, int bar)
    {
        var events = new List<(string[], int, float)>();
        foreach (var token in part.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (token == "|")
            {
                var played = events.Sum(e => e.Item2);
                if (played % bar != 0)
                {
                    throw new FormatException($"a bar line stands after {played} sixteenths: \"{part}\"");
                }

                continue;
            }
            // Drum signs are tested before notes and ignore unit; a dot becomes a step without
            // pitches, so time passes in silence.
            if (token.All(c => c is 'X' or 'x' or 'o' or '.'))
            {
                events.AddRange(token.Select(c => (c == '.' ? Array.Empty<string>() : ["C4"], 1, c switch { 'X' => 1f, 'x' => 0.7f, _ => 0.4f })));
                continue;
            }
            // "1+3+5:2!" gives 1.25 here, loses its "!" and splits into three pitches and length
            // 2. Without a colon the length is unit.
            var volume = token[^1] switch { '!' => 1.25f, '?' => 0.6f, _ => 1f };
            var parts = token.TrimEnd('!', '?').Split(':');
            var (text, length) = (parts[0], unit);
            if (parts.Length > 1 && (!int.TryParse(parts[1], CultureInfo.InvariantCulture, out length) || length < 1))
            {
                throw new FormatException($"\"{token}\" is not a note and its length");
            }

            events.Add((text == "-" ? [] : text.Split('+'), length, volume));
        }
        return events;
    }

    private static float Find(string pitch, (int Bass, int[] Notes) chord, Track track)
    {
        if (pitch == "b")
        {
            // Octave 2 and bass 0 give 36.
            return 12 * (track.Octave + 1) + chord.Bass;
        }

        if (!int.TryParse(pitch, CultureInfo.InvariantCulture, out var degree))
        {
            // A named note stands as written, whatever the chord and the track's octave.
            return Pitch.Note(pitch);
        }
        // 1, 2, 3... are the chord's notes from the root up, going on in the next octave.
        var notes = track.Close ? [.. chord.Notes.Select(n => n % 12).Order()] : chord.Notes;
        // In a chord of three notes, degree 4 gives above 1 and index 0: the first note, an octave
        // higher.
        var (above, index) = Math.DivRem(degree - 1, notes.Length);
        return 12 * (track.Octave + 1 + above) + notes[index];
    }

    /// <summary>Moves the second of each two notes back.</summary>
    private static float Swing(Score score, int step)
    {
        var pair = score.SwingUnit * 2;
        var (whole, within) = Math.DivRem(step, pair);
        var middle = score.SwingUnit * (1 + score.Swing);
        // Each half of the pair is stretched or squeezed evenly, so order is kept. With SwingUnit
        // 2 and Swing 0.5, steps 1, 2, 3, 4 fall at 1.5, 3, 3.5, 4; Swing 0 changes nothing.
        return whole * pair + (within <= score.SwingUnit
            ? within * middle / score.SwingUnit
            : middle + (within - score.SwingUnit) * (pair - middle) / score.SwingUnit);
    }
}
