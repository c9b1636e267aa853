namespace Velmora.GameData;

/// <summary>A call one half makes on the other, with its arguments in wire order.</summary>
public sealed class WireMethod(string name, params (string Name, WireType Type)[] arguments)
{
    public string Name { get; } = name;

    public IReadOnlyList<WireField> Arguments { get; } = WireField.ListOf(arguments);

    public override string ToString() => Name;
}
