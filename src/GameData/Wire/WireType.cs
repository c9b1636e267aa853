namespace Velmora.GameData;

/// <summary>
/// The type of a property, an argument or a record's field. Lists and records have an alias name
/// of their own, under which the entity definition publishes them.
/// </summary>
public sealed class WireType
{
    private WireType(WireKind kind, string name, IReadOnlyList<WireField> fields, WireType? item)
    {
        Kind = kind;
        Name = name;
        Fields = fields;
        Item = item;
    }

    public static WireType U8 { get; } = Plain(WireKind.UInt8, "UINT8");

    public static WireType U16 { get; } = Plain(WireKind.UInt16, "UINT16");

    public static WireType U32 { get; } = Plain(WireKind.UInt32, "UINT32");

    public static WireType U64 { get; } = Plain(WireKind.UInt64, "UINT64");

    public static WireType I8 { get; } = Plain(WireKind.Int8, "INT8");

    public static WireType I16 { get; } = Plain(WireKind.Int16, "INT16");

    public static WireType I32 { get; } = Plain(WireKind.Int32, "INT32");

    public static WireType I64 { get; } = Plain(WireKind.Int64, "INT64");

    public static WireType F32 { get; } = Plain(WireKind.Float, "FLOAT");

    public static WireType F64 { get; } = Plain(WireKind.Double, "DOUBLE");

    public static WireType Bool { get; } = Plain(WireKind.Bool, "BOOL");

    public static WireType Text { get; } = Plain(WireKind.Unicode, "UNICODE");

    public WireKind Kind { get; }

    /// <summary>The built-in type's name, or the alias of a list or record.</summary>
    public string Name { get; }

    /// <summary>The record's fields in wire order; empty for every other kind.</summary>
    public IReadOnlyList<WireField> Fields { get; }

    /// <summary>The list's item type; null for every other kind.</summary>
    public WireType? Item { get; }

    public static WireType Record(string alias, params (string Name, WireType Type)[] fields) =>
        new(WireKind.FixedDict, alias, WireField.ListOf(fields), null);

    public static WireType ListOf(string alias, WireType item) => new(WireKind.Array, alias, [], item);

    public override string ToString() => Name;

    private static WireType Plain(WireKind kind, string name) => new(kind, name, [], null);
}
