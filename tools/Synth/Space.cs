/*
 * Adds echo and reverberation to a sound in place. Neither method lengthens it, so the caller must
 * first leave room for the tail. AddReverb mixes both channels to one input, then AddWet works out
 * each side's answer from it.
 */
namespace Velmora.Synth;

/// <summary>Echo and reverberation.</summary>
public static class Space
{
    private static readonly int[] Combs = [1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617];
    private static readonly int[] Diffusers = [556, 441, 341, 225];

    public static void AddEcho(Stereo sound, Echo echo, int rate)
    {
        var delay = (int)(echo.Time * rate);
        var (left, right) = (new float[sound.Length], new float[sound.Length]);
        // Starts at the delay so that i - delay never falls below zero; a sound shorter than the
        // delay gets no echo.
        for (var i = delay; i < sound.Length; i++)
        {
            // The repeats change sides.
            left[i] = sound.Right[i - delay] + right[i - delay] * echo.Feedback;
            right[i] = sound.Left[i - delay] * 0.8f + left[i - delay] * echo.Feedback;
        }
        // Mixed in only now because the loop above must read the dry sound; otherwise repeats
        // would feed back through it as well.
        for (var i = 0; i < sound.Length; i++)
        {
            sound.Left[i] += left[i] * echo.Mix;
            sound.Right[i] += right[i] * echo.Mix;
        }
    }

    public static void AddReverb(Stereo sound, Room room, int rate)
    {
        if (room.Mix <= 0)
        {
            return;
        }

        var input = new float[sound.Length];
        for (var i = 0; i < input.Length; i++)
        {
            input[i] = (sound.Left[i] + sound.Right[i]) * 0.5f;
        }

        // The two tasks share only the input, which they just read; each writes to its own
        // channel. The spread of 23 makes the right side's lines longer, so the sides differ.
        Parallel.Invoke(() => AddWet(sound.Left, input, 0, room, rate), () => AddWet(sound.Right, input, 23, room, rate));
    }

    private static void AddWet(float[] dry, float[] input, int spread, Room room, int rate)
    {
        var wet = new float[input.Length];
        var feedback = 0.7f + 0.28f * room.Size;
        foreach (var length in Combs)
        {
            // Lengths are samples at 44100 a second, scaled to the rate: 1116 becomes 1214 at
            // 48000.
            var line = new float[(length + spread) * rate / 44100];
            var dull = 0f;
            for (int i = 0, at = 0; i < input.Length; i++, at = at + 1 == line.Length ? 0 : at + 1)
            {
                var heard = line[at];
                wet[i] += heard;
                // Damp holds back fast changes, so each turn round the line comes back duller.
                dull = heard * (1 - room.Damp) + dull * room.Damp;
                line[at] = input[i] * 0.12f + dull * feedback;
            }
        }
        foreach (var length in Diffusers)
        {
            var line = new float[(length + spread) * rate / 44100];
            for (int i = 0, at = 0; i < wet.Length; i++, at = at + 1 == line.Length ? 0 : at + 1)
            {
                var heard = line[at];
                // The line must take the old wet[i] before the next step overwrites it.
                line[at] = wet[i] + heard * 0.5f;
                wet[i] = heard - wet[i];
            }
        }
        for (var i = 0; i < dry.Length; i++)
        {
            dry[i] += wet[i] * room.Mix * 2;
        }
    }
}
