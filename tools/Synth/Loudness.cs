namespace Velmora.Synth;

/// <summary>How loud a sound is to the ear, which hears high tones better than low ones.</summary>
public static class Loudness
{
    /// <summary>The loudest stretch of so many seconds, in decibels below full scale.</summary>
    public static float Measure(Stereo sound, int rate, float stretch)
    {
        var (left, right) = (new Ear(rate), new Ear(rate));
        var window = new double[Math.Max(1, (int)(stretch * rate))];
        double sum = 0, best = 0;
        for (int i = 0, at = 0; i < sound.Length; i++, at = at + 1 == window.Length ? 0 : at + 1)
        {
            var square = left.Hear(sound.Left[i]) + right.Hear(sound.Right[i]);
            sum += square - window[at];
            window[at] = square;
            best = Math.Max(best, sum);
        }
        return 10 * (float)Math.Log10(best / window.Length + 1e-12);
    }

    private struct Ear
    {
        private StateFilter _body, _presence;

        public Ear(int rate)
        {
            _body.Tune(45, 0.7f, rate);
            _presence.Tune(1700, 0.7f, rate);
        }

        public double Hear(float sample)
        {
            _body.Run(sample);
            _presence.Run(_body.High);
            var heard = _body.High + 0.58 * _presence.High;
            return heard * heard / 2;
        }
    }
}
