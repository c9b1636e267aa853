using System.Collections.Concurrent;

namespace Velmora.Pack.Sound;

/// <summary>One note to be heard: when (seconds), what, how loud (a factor) and where.</summary>
public readonly record struct Note(float At, Instrument Instrument, float Pitch, float Held, float Volume, float Pan, int Seed);

/// <summary>Lays notes out on a common stretch of time.</summary>
public static class Mixer
{
    public static (float Left, float Right) Pan(float place)
    {
        var angle = (Math.Clamp(place, -1, 1) + 1) * MathF.PI / 4;
        return (MathF.Cos(angle) * 1.2f, MathF.Sin(angle) * 1.2f);
    }

    public static Stereo Mix(IReadOnlyList<Note> notes, int rate)
    {
        // Music repeats itself: the same note of the same instrument is made once.
        var known = new ConcurrentDictionary<(Instrument, float, float, int), Lazy<Stereo>>();
        Stereo Sound(Note note) => known.GetOrAdd((note.Instrument, note.Pitch, note.Held, note.Seed),
            _ => new Lazy<Stereo>(() => new Voice(note.Instrument, rate).Play(note.Pitch, note.Held, note.Seed))).Value;

        Parallel.ForEach(notes, note => Sound(note));
        var mix = Stereo.Silence(notes.Count == 0 ? 1 : notes.Max(n => (int)(n.At * rate) + Sound(n).Length));
        foreach (var note in notes)
        {
            var sound = Sound(note);
            var start = (int)(note.At * rate);
            var (left, right) = Pan(note.Pan);
            for (var i = 0; i < sound.Length; i++)
            {
                mix.Left[start + i] += sound.Left[i] * note.Volume * left;
                mix.Right[start + i] += sound.Right[i] * note.Volume * right;
            }
        }
        return mix;
    }
}
