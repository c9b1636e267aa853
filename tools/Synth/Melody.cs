using System.Globalization;

namespace Velmora.Synth;

/// <summary>A note of a melody, or a rest without a pitch.</summary>
public readonly record struct Tone(int? Pitch, int Length, bool IsSoft = false);

/// <summary>Makes melodies of a motif: it moves along the key until it suits the chords, and agrees with them on the beats.</summary>
public sealed class Melody
{
    // Where flutes and bells are at ease; deeper instruments play it an octave down.
    private const int Lowest = 64;
    private const int Highest = 88;

    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
        ["harmonic"] = [0, 2, 3, 5, 7, 8, 11],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["phrygian"] = [0, 1, 3, 5, 7, 8, 10],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
    };

    private readonly int _tonic;
    private readonly int[] _mode;
    private readonly Groove _groove;

    public Melody(string key, Groove groove)
    {
        var parts = key.Split(' ');
        _tonic = (int)Pitch.Note(parts[0] + "5");
        _tonic -= _tonic > 78 ? 12 : 0;
        _mode = Modes.GetValueOrDefault(parts[^1]) ?? throw new FormatException($"\"{key}\" is not a key");
        _groove = groove;
    }

    /// <summary>Eight bars: the motif, its answer, the motif again, and home.</summary>
    public List<Tone> Theme(IReadOnlyList<Tone> motif, int[][][] chords)
    {
        var bars = Bars(motif);
        var melody = new List<Tone>();
        Fit(melody, [.. bars[0], .. bars[1]], chords);
        if (bars.Length == 4)
        {
            Fit(melody, [.. bars[2], .. bars[3]], chords);
        }
        else
        {
            Fit(melody, [.. bars[0], .. bars[1]], chords, shift: -1, mayMove: true);
        }

        Fit(melody, [.. bars[0], .. bars[1]], chords);

        var home = Nearest(_tonic, chords[7][^1], avoid: null);
        Fit(melody, bars[^2], chords, mayMove: true, towards: home);
        var last = Last(melody);
        var bar = _groove.Bar;
        // By way of another of the chord's notes into its root, and a breath.
        melody.Add(new Tone(Nearest(last == home ? home + 3 : (last + home) / 2, chords[7][0], avoid: home), bar / 4));
        melody.Add(new Tone(home, bar / 2));
        melody.Add(new Tone(null, bar - bar / 4 - bar / 2));
        return melody;
    }

    /// <summary>Eight bars of contrast: the motif's first bar upside down, then a long note to listen to, each time higher.</summary>
    public List<Tone> Bridge(IReadOnlyList<Tone> motif, int[][][] chords)
    {
        var first = Bars(motif)[0];
        var top = first.Max(t => t.Pitch) ?? 1;
        var turned = Array.ConvertAll(first, t => t with { Pitch = top + 1 - t.Pitch });
        var bar = _groove.Bar;
        var melody = new List<Tone>();
        for (var pair = 0; pair < 4; pair++)
        {
            Fit(melody, turned, chords, shift: pair, mayMove: true);
            melody.Add(new Tone(Nearest(Last(melody), chords[2 * pair + 1][0], avoid: Last(melody)), bar - bar / 4));
            melody.Add(new Tone(null, bar / 4));
        }
        return melody;
    }

    /// <summary>Fills the long notes of a melody, for when it comes back.</summary>
    public List<Tone> Adorn(List<Tone> melody) => [.. melody.SelectMany((tone, i) =>
        tone.Pitch is { } pitch && tone.Length is >= 6 and <= 8 && i < melody.Count - 2
            ? [tone with { Length = tone.Length - 4 }, new Tone(Next(pitch), 2, IsSoft: true), new Tone(pitch, 2)]
            : new[] { tone })];

    /// <summary>The chord's notes below a melody, where it rests long enough for two voices.</summary>
    public List<Tone> Below(List<Tone> melody, int[][][] chords)
    {
        var at = 0;
        var voice = new List<Tone>();
        foreach (var tone in melody)
        {
            voice.Add(tone with { Pitch = tone.Length >= 4 && tone.Pitch is { } pitch ? Nearest(pitch - 5, ChordAt(chords, at), avoid: null) : null });
            at += tone.Length;
        }
        return voice;
    }

    /// <summary>Repeats the end of each long note's phrase an octave up while the note is held.</summary>
    public List<Tone> Echo(List<Tone> melody)
    {
        var echo = new List<Tone>();
        Tone before = default;
        foreach (var tone in melody)
        {
            if (tone.Pitch is { } pitch && tone.Length >= 9 && before.Pitch is { } earlier)
            {
                echo.Add(new Tone(null, tone.Length - 6));
                echo.AddRange([new Tone(earlier + 12, 2, IsSoft: true), new Tone(pitch + 12, 4, IsSoft: true)]);
            }
            else
            {
                echo.Add(new Tone(null, tone.Length));
            }
            before = tone;
        }
        return echo;
    }

    private Tone[][] Bars(IReadOnlyList<Tone> motif)
    {
        var bars = new List<List<Tone>> { new() };
        var filled = 0;
        foreach (var tone in motif)
        {
            if (filled == _groove.Bar)
            {
                bars.Add([]);
                filled = 0;
            }
            bars[^1].Add(tone);
            filled += tone.Length;
            if (filled > _groove.Bar)
            {
                throw new FormatException("a note of the motif is held over a bar line");
            }
        }
        return filled == _groove.Bar && bars.Count is 2 or 4
            ? [.. bars.Select(b => b.ToArray())]
            : throw new FormatException(string.Create(CultureInfo.InvariantCulture, $"the motif has to fill two or four bars of {_groove.Bar} sixteenths"));
    }

    /// <summary>Adds a phrase, moved along the key to where it costs the least: few notes bent to the chords, no leap, no shrill or growling note.</summary>
    private void Fit(List<Tone> melody, Tone[] phrase, int[][][] chords, int shift = 0, bool mayMove = false, int? towards = null)
    {
        var at = melody.Sum(t => t.Length);
        var last = melody.Count == 0 ? (int?)null : Last(melody);
        var best = (Cost: float.MaxValue, Tones: new List<Tone>());
        foreach (var move in mayMove ? [0, -1, 1, -2, 2, -3, 3, -4, 4, -7, 7] : new[] { 0 })
        {
            var (tones, cost) = Place(phrase, shift + move, at, chords, last);
            cost += 0.4f * Math.Abs(move)
                + (last is { } from ? Math.Max(0, Math.Abs(tones.Find(t => t.Pitch is not null).Pitch!.Value - from) - 5) : 0)
                + (towards is { } to ? 0.7f * Math.Abs(Last(tones) - to) : 0)
                + 3 * tones.Count(t => t.Pitch is < Lowest or > Highest);
            if (cost < best.Cost)
            {
                best = (cost, tones);
            }
        }
        melody.AddRange(best.Tones);
    }

    private static int Last(List<Tone> melody) => melody.FindLast(t => t.Pitch is not null).Pitch!.Value;

    private (List<Tone> Tones, float Cost) Place(Tone[] phrase, int shift, int at, int[][][] chords, int? last)
    {
        var tones = new List<Tone>();
        var cost = 0f;
        int? before = null;
        foreach (var tone in phrase)
        {
            if (tone.Pitch is { } step)
            {
                var chord = ChordAt(chords, at);
                var wanted = Step(step + shift);
                var leansOn = tone.Length >= 4 && chord.Any(n => (wanted - n - 1) % 12 == 0);
                var agrees = tone.Length >= 6 || leansOn || _groove.Beats.Contains(at % _groove.Bar);
                // Where the motif moves, the melody moves.
                var pitch = agrees ? Nearest(wanted, chord, avoid: step == before ? null : last) : Sharpen(wanted, chord);
                cost += Math.Abs(pitch - wanted);
                tones.Add(tone with { Pitch = pitch });
                (last, before) = (pitch, step);
            }
            else
            {
                tones.Add(tone);
            }
            at += tone.Length;
        }
        return (tones, cost);
    }

    private int Step(int step)
    {
        var (octave, index) = Math.DivRem(step - 1 + 7 * 8, 7);
        return _tonic + 12 * (octave - 8) + _mode[index];
    }

    /// <summary>The key's next note up.</summary>
    private int Next(int pitch)
    {
        do
        {
            pitch++;
        }
        while (!_mode.Contains((pitch - _tonic + 120) % 12));
        return pitch;
    }

    /// <summary>A note of the key gives way to the one that a borrowed chord has in its place.</summary>
    private int Sharpen(int pitch, int[] chord)
    {
        if (chord.Any(n => (pitch - n) % 12 == 0))
        {
            return pitch;
        }

        foreach (var near in new[] { pitch + 1, pitch - 1 })
        {
            if (chord.Any(n => (near - n) % 12 == 0) && !_mode.Contains((near - _tonic + 120) % 12))
            {
                return near;
            }
        }

        return pitch;
    }

    /// <summary>The chord's note closest to a pitch, another one than avoided if it is not much farther.</summary>
    private static int Nearest(int pitch, int[] chord, int? avoid) =>
        Enumerable.Range(pitch - 6, 13).Where(p => chord.Any(n => (p - n) % 12 == 0)).MinBy(p => Math.Abs(p - pitch) + (p == avoid ? 5 : 0));

    private int[] ChordAt(int[][][] chords, int at)
    {
        var bar = chords[at / _groove.Bar];
        return bar[at % _groove.Bar * bar.Length / _groove.Bar];
    }
}
