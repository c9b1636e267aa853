namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>What the server may choose configurations by. The request adds keys of its own, so a set serves one fetch.</summary>
public sealed class ConfigFilters
{
    internal Dictionary<string, object> Values { get; } = [];

    /// <exception cref="ArgumentException">The key is there already.</exception>
    public void PutBool(string key, bool value) => Values.Add(key, value);

    /// <inheritdoc cref="PutBool"/>
    public void PutInt(string key, int value) => Values.Add(key, value);

    /// <inheritdoc cref="PutBool"/>
    public void PutFloat(string key, float value) => Values.Add(key, value);

    /// <inheritdoc cref="PutBool"/>
    public void PutString(string key, string value) => Values.Add(key, value);
}
