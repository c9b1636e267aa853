namespace Velmora.Synth;

/// <summary>How loud a sound is to the ear, which hears high tones better than low ones.</summary>
public static class Loudness
{
    /// <summary>The loudest stretch of so many seconds, in decibels below full scale.</summary>
    public static float Measure(Stereo sound, int rate, float stretch)
    {
        var squares = new double[sound.Length];
        foreach (var channel in new[] { sound.Left, sound.Right })
        {
            var body = new StateFilter();
            var presence = new StateFilter();
            body.Tune(45, 0.7f, rate);
            presence.Tune(1700, 0.7f, rate);
            for (var i = 0; i < channel.Length; i++)
            {
                body.Run(channel[i]);
                presence.Run(body.High);
                var heard = body.High + 0.58 * presence.High;
                squares[i] += heard * heard / 2;
            }
        }
        var window = Math.Max(1, (int)(stretch * rate));
        double sum = 0, best = 0;
        for (var i = 0; i < squares.Length; i++)
        {
            sum += squares[i] - (i >= window ? squares[i - window] : 0);
            best = Math.Max(best, sum);
        }
        return 10 * (float)Math.Log10(best / window + 1e-12);
    }
}
