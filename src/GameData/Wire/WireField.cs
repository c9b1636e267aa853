namespace Velmora.GameData;

/// <summary>A named value: a record's field or a method's argument.</summary>
public sealed record WireField(string Name, WireType Type)
{
    internal static IReadOnlyList<WireField> ListOf((string Name, WireType Type)[] fields) =>
        [.. fields.Select(field => new WireField(field.Name, field.Type))];
}
