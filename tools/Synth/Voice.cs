/*
 * Renders a note as stereo samples. Play sizes the result with Frames, renders each unison copy
 * through Copy, pans and sums the copies, and brings the sum to the instrument's loudness. Copy
 * picks a source (partials, string, noise or oscillator) and then changes its samples in place:
 * vowels, drive, filter, envelope and finally the knock. Times are in seconds and become samples
 * through the rate; decay factors apply once a sample.
 */
using System.Numerics;

namespace Velmora.Synth;

/// <summary>Two channels of samples.</summary>
public sealed record Stereo(float[] Left, float[] Right)
{
    /// <summary>
    /// Looks at Left alone, so both arrays must be equally long: loops use this length to index
    /// Right too.
    /// </summary>
    public int Length => Left.Length;

    public static Stereo Silence(int length) => new(new float[length], new float[length]);
}

/// <summary>Renders one note of an instrument.</summary>
public sealed partial class Voice(Instrument instrument, int rate)
{
    // Sixty decibels down, where a decay counts as over.
    private const float Silence = 6.9f;

    /// <summary>
    /// With Sustain, the held time counts, but never less than the attack, and the release follows.
    /// Without it the held time is ignored: an attack of 0.01, a Decay of 0.5 and a longest partial
    /// of 1.2 give 1.21 s.
    /// </summary>
    private float Length(float held) => instrument.Sustain > 0
        ? Math.Max(held, instrument.Attack) + instrument.Release
        : instrument.Attack + Math.Max(instrument.Decay, instrument.Partials?.Max(p => p[2]) ?? 0);

    /// <summary>How long a note sounds that is held for so many seconds.</summary>
    public int Frames(float held) => (int)(Length(held) * rate) + 1;

    public Stereo Play(float note, float held, int seed)
    {
        var count = Frames(held);
        var result = Stereo.Silence(count);
        for (var copy = 0; copy < instrument.Unison; copy++)
        {
            // Spreads the copies evenly from -1 to 1, so three get -1, 0 and 1. A single copy sits
            // in the middle, which also avoids dividing by zero. The place sets both detuning, in
            // hundredths of a note, and panning.
            var place = instrument.Unison == 1 ? 0 : 2f * copy / (instrument.Unison - 1) - 1;
            var samples = Copy(note + instrument.Transpose + place * instrument.Detune / 100, held, count, seed + copy * 7919);
            var (left, right) = Mixer.Pan(place * instrument.Spread);
            for (var i = 0; i < count; i++)
            {
                result.Left[i] += samples[i] * left;
                result.Right[i] += samples[i] * right;
            }
        }
        // All instruments sound equally loud, so that a gain in a recipe means the same for each.
        var gain = MathF.Pow(10, (instrument.Gain - 20 - Loudness.Measure(result, rate, 0.08f)) / 20);
        // The gain was measured on the sum of the copies, so more Unison does not make a note
        // louder.
        for (var i = 0; i < count; i++)
        {
            result.Left[i] *= gain;
            result.Right[i] *= gain;
        }
        return result;
    }

    private float[] Copy(float note, float held, int count, int seed)
    {
        var random = new Noise(seed);
        // The order decides: Partials win over Wave, and a name matched by none of these goes on
        // to Oscillator, which throws if it does not know it.
        var samples = instrument switch
        {
            { Partials: not null } => Additive(note, held, count),
            { Wave: "string" } => PluckedString(note, count, random),
            { Wave: "noise" } => Hiss(count, random),
            _ => Oscillator(note, held, count, random),
        };
        if (instrument.Vowels != "")
        {
            Sing(samples, held);
        }

        if (instrument.Drive > 0)
        {
            for (var i = 0; i < count; i++)
            {
                // Dividing by the curve's value at 1 keeps full scale at 1 while quieter samples
                // rise: with a Drive of 1, 0.5 becomes about 0.79.
                samples[i] = MathF.Tanh(samples[i] * (1 + instrument.Drive)) / MathF.Tanh(1 + instrument.Drive);
            }
        }

        if (instrument.Filter != "")
        {
            Filter(samples, held);
        }

        // The envelope comes after the drive, so that its fall does not change how strongly the
        // tone is distorted. The knock comes later still, so that a slow attack cannot swallow it.
        Shape(samples, held);
        if (instrument.Knock > 0)
        {
            Knock(samples, random);
        }

        return samples;
    }

    /// <summary>The frequency at each moment, in cycles a sample.</summary>
    private float Frequency(float note, float time, float held)
    {
        var moved = note;
        if (instrument.Bend != 0)
        {
            // Starts the whole Bend away from the note and closes in: after BendTime e^-3, about 5
            // %, is left, so 12 has become 0.6.
            moved += instrument.Bend * MathF.Exp(-time * 3 / instrument.BendTime);
        }

        if (instrument.Glide != 0)
        {
            // Reaches the full Glide when the note is let go and stays there through the release.
            moved += instrument.Glide * Math.Min(1, time / Math.Max(held, 0.01f));
        }

        if (instrument.Vibrato != 0)
        {
            // Vibrato grows to full depth over the first quarter of a second.
            moved += instrument.Vibrato * Math.Min(1, time * 4) * MathF.Sin(MathF.Tau * instrument.VibratoRate * time);
        }

        return Pitch.Frequency(moved) / rate;
    }

    /// <summary>
    /// True if the pitch never moves; the loops then keep the step worked out at the start.
    /// </summary>
    private bool Steady => instrument is { Bend: 0, Glide: 0, Vibrato: 0 };

    private float[] Additive(float note, float held, int count)
    {
        var samples = new float[count];
        foreach (var partial in instrument.Partials!)
        {
            // The decay is the seconds to fall by sixty decibels at note 60, and halves every 36
            // notes up: 2 s at note 60 is 1 s at note 96.
            var (ratio, amplitude, decay) = (partial[0], partial[1], partial[2]);
            var step = Frequency(note, 0, held);
            // Leaves out partials close to half the rate, beyond which they would fold back as
            // false tones.
            if (step * ratio > 0.45f)
            {
                continue;
            }
            // High notes of a struck thing die sooner.
            var fall = MathF.Exp(-Silence / (decay * MathF.Pow(2, (60 - note) / 36) * rate));
            // A point that turns and shrinks with every sample: its height is the tone.
            var turn = Complex.FromPolarCoordinates(fall, Math.Tau * step * ratio);
            // Starts with no height, so the partial begins at zero without a click.
            var point = new Complex(amplitude, 0);
            // The amplitude shrinks along with the point, only to end the loop once the partial is
            // too faint to matter.
            for (var i = 0; i < count && amplitude > 1e-4f; i++, amplitude *= fall)
            {
                if (!Steady && i % 16 == 0)
                {
                    // Only the turn is replaced; the point keeps its angle, so the wave runs on
                    // without a jump as the pitch moves.
                    turn = Complex.FromPolarCoordinates(fall, Math.Tau * Frequency(note, i / (float)rate, held) * ratio);
                }

                samples[i] += (float)point.Imaginary;
                point *= turn;
            }
        }
        return samples;
    }

    private float[] Oscillator(float note, float held, int count, Noise random)
    {
        var samples = new float[count];
        // Copies that start together would sound like one.
        var phase = instrument.Unison > 1 || instrument.Wave == "saw" ? (random.Next() + 1) / 2 : 0;
        var shaker = 0f;
        var depth = instrument.Fm;
        // The factor for one sample: after FmDecay seconds the depth is down to e^-6.9, about a
        // thousandth.
        var depthFall = MathF.Exp(-Silence / (instrument.FmDecay * rate));
        var step = Frequency(note, 0, held);
        for (var i = 0; i < count; i++)
        {
            if (!Steady && i % 8 == 0)
            {
                step = Frequency(note, i / (float)rate, held);
            }

            // Phase runs from 0 to 1 in each cycle. Only the sine uses the shaker. The pulse
            // subtracts its own mean to stay centred: a PulseWidth of 0.25 averages -0.5, which is
            // taken away again.
            samples[i] = instrument.Wave switch
            {
                "sine" => MathF.Sin(MathF.Tau * phase + depth * MathF.Sin(MathF.Tau * shaker)),
                "triangle" => 1 - 4 * MathF.Abs(phase - 0.5f),
                "saw" => 2 * phase - 1 - Smooth(phase, step),
                "pulse" => (phase < instrument.PulseWidth ? 1 : -1) + Smooth(phase, step) - Smooth((phase + 1 - instrument.PulseWidth) % 1, step)
                    - (2 * instrument.PulseWidth - 1),
                _ => throw new FormatException($"\"{instrument.Wave}\" is not a wave"),
            };
            phase = (phase + step) % 1;
            shaker = (shaker + step * instrument.FmRatio) % 1;
            depth *= depthFall;
        }
        return samples;
    }

    /// <summary>Rounds a wave's jump, whose edge would ring with false notes.</summary>
    private static float Smooth(float phase, float step)
    {
        // The sample just after the jump: the correction goes from -1 at the jump to 0 one step
        // later. Just before the jump it climbs from 0 to 1, so a saw meets zero from both sides.
        if (phase < step)
        {
            var t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }

    /// <summary>A burst of noise that runs round a loop as long as the string, duller with every turn.</summary>
    private float[] PluckedString(float note, int count, Noise random)
    {
        var samples = new float[count];
        // Half a sample is taken off because averaging two neighbours in the loop adds that delay.
        // A cycle of 100.25 samples gives 99.75, so size 99 and fraction 0.75: 99 * 0.25 + 100 *
        // 0.75 + 0.5 is 100.25 again.
        var period = 1 / Frequency(note, 0, 1) - 0.5f;
        var size = (int)period;
        var fraction = period - size;
        var line = new float[size + 1];
        var dull = 0f;
        for (var i = 0; i <= size; i++)
        {
            line[i] = dull += 0.45f * (random.Next() - dull);
        }

        // The noise rarely averages zero. Taking the mean out of what is heard, and letting only
        // the distance from it decay, keeps the string centred.
        var mean = line.Average();
        // The loss for one turn of the loop rather than one sample, hence the period in it.
        var loss = MathF.Exp(-Silence * period / (instrument.Decay * rate));
        float before = 0;
        for (int i = 0, at = 0; i < count; i++, at = (at + 1) % (size + 1))
        {
            // The oldest sample, between two places so that the note is in tune.
            var oldest = line[(at + 1) % (size + 1)] * (1 - fraction) + line[at] * fraction;
            samples[i] = (oldest - mean) * 1.6f;
            // Overwrites the oldest place only after it was read. The average with the sample
            // before is what dulls each turn.
            line[at] = mean + loss * ((oldest + before) / 2 - mean);
            before = oldest;
        }
        return samples;
    }

    private static float[] Hiss(int count, Noise random)
    {
        var samples = new float[count];
        for (var i = 0; i < count; i++)
        {
            samples[i] = random.Next();
        }

        return samples;
    }

    private void Filter(float[] samples, float held)
    {
        var filter = new StateFilter();
        // Without a FilterTo the frequency stays at FilterFrom.
        var to = instrument.FilterTo > 0 ? instrument.FilterTo : instrument.FilterFrom;
        var time = instrument.FilterTime > 0 ? instrument.FilterTime : Math.Max(held, 0.01f);
        for (var i = 0; i < samples.Length; i++)
        {
            if (i % 16 == 0)
            {
                // Moves by equal ratios, as the ear hears pitch: from 200 to 3200 Hz it is at 800
                // halfway through. After FilterTime it stays at the target.
                filter.Tune(instrument.FilterFrom * MathF.Pow(to / instrument.FilterFrom, Math.Min(1, i / (time * rate))), instrument.Resonance, rate);
            }

            filter.Run(samples[i]);
            samples[i] = instrument.Filter switch
            {
                "low" => filter.Low,
                "high" => filter.High,
                "band" => filter.Band,
                _ => throw new FormatException($"\"{instrument.Filter}\" is not a filter"),
            };
        }
    }

    private void Shape(float[] samples, float held)
    {
        var attack = Math.Max(1, (int)(instrument.Attack * rate));
        // The release begins when the note is let go, but not during the attack. Without Sustain
        // it never begins.
        var end = instrument.Sustain > 0 ? Math.Max(attack, (int)(held * rate)) : int.MaxValue;
        var fall = MathF.Exp(-Silence / (Math.Max(instrument.Decay, 0.001f) * rate));
        var release = MathF.Exp(-Silence / (Math.Max(instrument.Release, 0.001f) * rate));
        var level = 1f;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i >= end)
            {
                // Falls from whatever level was reached, so letting go early makes no jump.
                level *= release;
            }
            else if (i >= attack && (instrument.Partials is null || instrument.Sustain > 0) && instrument.Wave != "string")
            {
                // Closes in on Sustain. Strings, and partials without Sustain, skip this because
                // they already decay where they are made; doing it here too would shorten them.
                level = instrument.Sustain + (level - instrument.Sustain) * fall;
            }

            var rise = i < attack ? i / (float)attack : 1;
            // Swings between 1 - Tremolo and 1, so it only ever makes the note quieter.
            var shake = instrument.Tremolo > 0 ? 1 - instrument.Tremolo * (0.5f + 0.5f * MathF.Sin(MathF.Tau * instrument.TremoloRate * i / rate)) : 1;
            samples[i] *= level * rise * shake;
        }
        // The last 5 ms go down to exactly 0, as the envelope alone leaves a remainder that would
        // click where the array ends.
        var fade = Math.Min(samples.Length, rate / 200);
        for (var i = 0; i < fade; i++)
        {
            samples[^(i + 1)] *= i / (float)fade;
        }
    }

    private void Knock(float[] samples, Noise random)
    {
        var filter = new StateFilter();
        filter.Tune(instrument.KnockHz, 1.2f, rate);
        var level = instrument.Knock;
        var fall = MathF.Exp(-Silence / (instrument.KnockDecay * rate));
        // Adds band-filtered noise from the very first sample and stops once it is too faint to
        // matter.
        for (var i = 0; i < samples.Length && level > 1e-4f; i++, level *= fall)
        {
            filter.Run(random.Next());
            samples[i] += filter.Band * level;
        }
    }
}
