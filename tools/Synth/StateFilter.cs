/*
 * Splits a signal, sample by sample, into low, band and high parts. Call Tune before the first
 * Run; tuning again midway keeps the state in _a and _b, so the sound runs on.
 */
namespace Velmora.Synth;

/// <summary>A state-variable filter: stays stable however fast its frequency moves.</summary>
public struct StateFilter
{
    private float _a, _b;
    private float _g, _k, _a1;

    public float Low { get; private set; }
    public float Band { get; private set; }
    public float High { get; private set; }

    public void Tune(float hz, float q, int rate)
    {
        // The clamp stays below half the rate, where the tangent would run off to infinity.
        _g = MathF.Tan(MathF.PI * Math.Clamp(hz, 15, rate * 0.45f) / rate);
        _k = 1 / q;
        _a1 = 1 / (1 + _g * (_g + _k));
    }

    public void Run(float x)
    {
        var high = (x - (_g + _k) * _a - _b) * _a1;
        var band = _g * high + _a;
        var low = _g * band + _b;
        _a = _g * high + band;
        _b = _g * band + low;
        (Low, Band, High) = (low, band * _k, high);
    }
}
