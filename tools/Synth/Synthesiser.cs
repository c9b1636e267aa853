/*
 * Turns a recipe's JSON into the bytes of a sound file. Render reads the recipe and Make builds
 * the sound, by Music if there is a score and by Effect if not; both mix the notes, add the room
 * and then level the result. Make passes it through SoundCheck before anything is written.
 * AddSpace and Level change the arrays they are given, so the order of the steps matters.
 */
using System.Text.Json;

namespace Velmora.Synth;

/// <summary>Makes sounds from recipes.</summary>
public static class Synthesiser
{
    // Effects stand out from the music without hurting.
    private const float EffectLoudness = -17;
    private const float MusicLoudness = -22;
    private const float Ceiling = 0.89f;

    /// <summary>Seconds.</summary>
    private const int LongestRing = 5;

    /// <summary>The file as the game plays it.</summary>
    public static byte[] Render(string json)
    {
        var recipe = Recipe.Read(json);
        var sound = Make(recipe);
        return recipe.Music is null ? Wav.Write(sound, Recipe.Rate) : MusicFile.Write(sound);
    }

    public static Stereo Make(Recipe recipe)
    {
        var sound = recipe.Music is { } score ? Music(recipe, score) : Effect(recipe);
        SoundCheck.Run(sound, recipe);
        return sound;
    }

    /// <summary>The recipe is at fault, not this program.</summary>
    public static bool IsFault(Exception e) => e is JsonException or FormatException;

    public static float Target(Recipe recipe) => recipe.Loudness + (recipe.Music is null ? EffectLoudness : MusicLoudness);

    /// <summary>The stretch whose loudness counts: a blink for an effect, a phrase for music.</summary>
    public static float Stretch(Recipe recipe) => recipe.Music is null ? 0.2f : 10;

    private static Stereo Effect(Recipe recipe)
    {
        var dry = Mixer.Mix(new Arranger(recipe).Layers(), Recipe.Rate);
        // Seconds of room for echo and reverberation to die away: an echo with a reverb of Size
        // 0.5 gets 1 + 0.4 + 0.75 = 2.15. Trim later cuts what stays silent.
        var tail = (recipe.Echo is null ? 0 : 1f) + (recipe.Reverb.Mix > 0 ? 0.4f + 1.5f * recipe.Reverb.Size : 0);
        var sound = Longer(dry, dry.Length + (int)(tail * Recipe.Rate));
        AddSpace(sound, recipe);
        Level(sound, recipe);
        return Trim(sound, Recipe.Rate);
    }

    private static Stereo Music(Recipe recipe, Score score)
    {
        var (notes, seconds) = new Arranger(recipe).Music(score);
        var dry = Mixer.Mix(notes, Recipe.Rate, (int)(seconds * Recipe.Rate));
        // The room still rings with the end when the piece begins anew.
        var before = Math.Min(dry.Length, LongestRing * Recipe.Rate);
        // Puts the last seconds of the piece in front of it, so that the echo, the reverb and the
        // filters are already ringing with the end when the start comes. The extra part is cut off
        // again below, before levelling, so that only what is heard is measured.
        var whole = new Stereo([.. dry.Left[^before..], .. dry.Left], [.. dry.Right[^before..], .. dry.Right]);
        AddSpace(whole, recipe);
        var sound = new Stereo(whole.Left[before..], whole.Right[before..]);
        Level(sound, recipe);
        return sound;
    }

    private static void AddSpace(Stereo sound, Recipe recipe)
    {
        if (recipe.Echo is { } echo)
        {
            Space.AddEcho(sound, echo, Recipe.Rate);
        }

        Space.AddReverb(sound, recipe.Reverb, Recipe.Rate);
        // Each channel needs its own filters, since they carry state from sample to sample.
        foreach (var channel in new[] { sound.Left, sound.Right })
        {
            // Takes out what only moves the loudspeaker.
            var rumble = new StateFilter();
            rumble.Tune(28, 0.7f, Recipe.Rate);
            // Small loudspeakers swallow the top.
            var air = new StateFilter();
            air.Tune(2800, 0.6f, Recipe.Rate);
            for (var i = 0; i < channel.Length; i++)
            {
                rumble.Run(channel[i]);
                air.Run(rumble.High);
                // Well above 2800 Hz this adds up to 1.7 times the level, about 4.6 dB.
                channel[i] = rumble.High + 0.7f * air.High;
            }
        }
    }

    private static void Level(Stereo sound, Recipe recipe)
    {
        // Rounding off the peaks costs a little loudness, so it takes a few goes.
        for (var round = 0; round < 4; round++)
        {
            var missing = Target(recipe) - Loudness.Measure(sound, Recipe.Rate, Stretch(recipe));
            if (MathF.Abs(missing) < 0.2f)
            {
                return;
            }

            // Decibels to a factor: 20 missing means ten times. The cap of 60, a factor of 1000,
            // keeps the gain finite even if the gap is infinite, as infinity times a zero sample
            // would be NaN.
            var gain = MathF.Pow(10, Math.Min(missing, 60) / 20);
            foreach (var channel in new[] { sound.Left, sound.Right })
            {
                for (var i = 0; i < channel.Length; i++)
                {
                    channel[i] = Round(channel[i] * gain);
                }
            }
        }
    }

    /// <summary>Leaves quiet samples alone and bends loud ones below the ceiling.</summary>
    private static float Round(float x)
    {
        const float knee = 0.6f;
        var size = MathF.Abs(x);
        // The curve meets the straight part at the knee with the same slope, so there is no
        // corner: 0.6 stays 0.6, and 1.2 becomes about 0.88.
        return size <= knee ? x : MathF.CopySign(knee + (Ceiling - knee) * MathF.Tanh((size - knee) / (Ceiling - knee)), x);
    }

    private static Stereo Trim(Stereo sound, int rate)
    {
        const float silent = 0.003f;
        var end = sound.Length;
        // The threshold is absolute, so this must follow Level. At least one sample is left, even
        // of pure silence.
        while (end > 1 && MathF.Abs(sound.Left[end - 1]) < silent && MathF.Abs(sound.Right[end - 1]) < silent)
        {
            end--;
        }

        // Keeps 40 ms after the last audible sample. The fade out below takes 50 ms, so it starts
        // just inside the audible part.
        var result = Longer(sound, Math.Min(sound.Length, end + rate / 25));
        foreach (var channel in new[] { result.Left, result.Right })
        {
            Fade(channel.AsSpan(0, Math.Min(channel.Length, rate / 1000)), rising: true);
            Fade(channel.AsSpan(channel.Length - Math.Min(channel.Length, rate / 20)), rising: false);
        }
        return result;
    }

    private static void Fade(Span<float> samples, bool rising)
    {
        for (var i = 0; i < samples.Length; i++)
        {
            // One ramp starts at exactly 0 and the other ends there: four samples are multiplied
            // by 0, 1/4, 2/4, 3/4, or the reverse. This gives an effect the silent ends that
            // SoundCheck asks for.
            samples[i] *= (rising ? i : samples.Length - 1 - i) / (float)samples.Length;
        }
    }

    private static Stereo Longer(Stereo sound, int length)
    {
        // Array.Resize pads with zeros or cuts off the end. If the length is unchanged it keeps
        // the same array, so the result may share its samples with the sound passed in.
        var (left, right) = (sound.Left, sound.Right);
        Array.Resize(ref left, length);
        Array.Resize(ref right, length);
        return new Stereo(left, right);
    }
}
