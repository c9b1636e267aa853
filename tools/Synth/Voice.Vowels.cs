/*
 * Makes a voice sing: Sing sends the samples through three band filters side by side, tuned to the
 * mouth's tones, and replaces them with the weighted sum. Copy calls it when the instrument has
 * Vowels, before drive and filter.
 */
namespace Velmora.Synth;

public sealed partial class Voice
{
    /// <summary>The three tones of the mouth for each vowel, and how strong they are.</summary>
    private static (float[] Hz, float[] Gain) Mouth(char vowel) => vowel switch
    {
        'a' => ([800, 1200, 2800], [1, 0.6f, 0.25f]),
        'e' => ([480, 1900, 2600], [1, 0.5f, 0.3f]),
        'i' => ([300, 2300, 3000], [1, 0.4f, 0.35f]),
        'o' => ([480, 850, 2700], [1, 0.6f, 0.12f]),
        'u' => ([320, 700, 2500], [1, 0.45f, 0.08f]),
        _ => throw new FormatException($"'{vowel}' is not a vowel"),
    };

    private void Sing(float[] samples, float held)
    {
        var mouths = instrument.Vowels.Select(Mouth).ToArray();
        var filters = new StateFilter[3];
        var gains = new float[3];
        for (var i = 0; i < samples.Length; i++)
        {
            // Retuning every 32 samples saves work; sample 0 is included, so the filters are tuned
            // before they first run.
            if (i % 32 == 0)
            {
                // Spreads the vowels evenly over the held time and then stays on the last. With
                // "aoi" held for 2 s, place is 0.5 after 0.5 s: halfway from a to o, so the first
                // tone is at 640 Hz.
                var place = Math.Min(1, i / (Math.Max(held, 0.01f) * rate)) * (mouths.Length - 1);
                var from = mouths[(int)place];
                var to = mouths[Math.Min((int)place + 1, mouths.Length - 1)];
                var way = place % 1;
                for (var tone = 0; tone < 3; tone++)
                {
                    filters[tone].Tune(from.Hz[tone] + (to.Hz[tone] - from.Hz[tone]) * way, 7 + tone * 2, rate);
                    gains[tone] = from.Gain[tone] + (to.Gain[tone] - from.Gain[tone]) * way;
                }
            }
            var sung = 0f;
            for (var tone = 0; tone < 3; tone++)
            {
                filters[tone].Run(samples[i]);
                sung += filters[tone].Band * gains[tone];
            }
            samples[i] = sung * 2;
        }
    }
}
