namespace Velmora.Synth;

/// <summary>Chance that falls the same way on every machine, between -1 and 1.</summary>
public sealed class Noise(int seed)
{
    private uint _state = (uint)seed * 2654435761u | 1;

    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return _state / 2147483648f - 1;
    }
}
