namespace Velmora.Synth;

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

    /// <summary>As long as the notes ring.</summary>
    public static Stereo Mix(IReadOnlyList<Note> notes, int rate) =>
        Mix(notes, rate, notes.Count == 0 ? 1 : notes.Max(n => (int)(n.At * rate) + new Voice(n.Instrument, rate).Frames(n.Held)));

    /// <summary>So many frames, going round: what rings on past the end is heard at the start.</summary>
    public static Stereo Mix(IReadOnlyList<Note> notes, int rate, int frames)
    {
        var mix = Stereo.Silence(frames);
        // Music repeats itself: the same note of the same instrument is made once.
        foreach (var same in notes.GroupBy(n => (n.Instrument, n.Pitch, n.Held, n.Seed)))
        {
            var sound = new Voice(same.Key.Instrument, rate).Play(same.Key.Pitch, same.Key.Held, same.Key.Seed);
            foreach (var note in same)
            {
                var (left, right) = Pan(note.Pan);
                Add(mix.Left, sound.Left, (int)(note.At * rate), note.Volume * left);
                Add(mix.Right, sound.Right, (int)(note.At * rate), note.Volume * right);
            }
        }
        return mix;
    }

    private static void Add(float[] mix, float[] sound, int start, float volume)
    {
        var at = start % mix.Length;
        foreach (var sample in sound)
        {
            mix[at] += sample * volume;
            if (++at == mix.Length)
            {
                at = 0;
            }
        }
    }
}
