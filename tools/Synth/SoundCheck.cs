/*
 * Measures a finished sound and throws a FormatException at the first limit it breaks: length,
 * then loudness, then peak, offset and ends of the left channel, then of the right.
 * Synthesiser.Make runs it after levelling, and Synthesiser.IsFault counts the exception as the
 * recipe's fault. The samples are only read.
 */
namespace Velmora.Synth;

/// <summary>Stops a sound that would click, distort or stand out from the others from reaching a player.</summary>
public static class SoundCheck
{
    public static void Run(Stereo sound, Recipe recipe)
    {
        var seconds = sound.Length / (float)Recipe.Rate;
        var music = recipe.Music is not null;
        var (shortest, longest) = music ? (20f, 180f) : (0.03f, 8f);
        if (seconds < shortest || seconds > longest)
        {
            throw new FormatException($"lasts {seconds:0.00} s; allowed are {shortest} to {longest} s");
        }

        var loudness = Loudness.Measure(sound, Recipe.Rate, Synthesiser.Stretch(recipe));
        var target = Synthesiser.Target(recipe);
        // Negated so that NaN is refused too: every comparison with NaN is false, so a plain ">=
        // 2" would let it through. The peak test below is written the same way.
        if (!(MathF.Abs(loudness - target) < 2))
        {
            throw new FormatException($"has a loudness of {loudness:0.0} dB where {target:0.0} is wanted: silent, or all peaks");
        }

        foreach (var channel in new[] { sound.Left, sound.Right })
        {
            var peak = channel.Max(MathF.Abs);
            if (!(peak < 0.95f))
            {
                throw new FormatException($"is distorted: it peaks at {peak:0.00} of full scale");
            }

            var offset = channel.Average();
            if (MathF.Abs(offset) > 0.005f)
            {
                throw new FormatException($"is off centre by {offset:0.000}");
            }
            // A loop's end meets its start; an effect's ends meet silence.
            var jump = music ? MathF.Abs(channel[0] - channel[^1]) : Math.Max(MathF.Abs(channel[0]), MathF.Abs(channel[^1]));
            if (jump > 0.05f)
            {
                throw new FormatException($"clicks at its ends: a jump of {jump:0.00}");
            }
        }
    }
}
