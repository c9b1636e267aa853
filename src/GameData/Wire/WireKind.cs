namespace Velmora.GameData;

/// <summary>Kinds of values that travel between the player's two halves.</summary>
public enum WireKind
{
    UInt8,
    UInt16,
    UInt32,
    UInt64,
    Int8,
    Int16,
    Int32,
    Int64,
    Float,
    Double,

    /// <summary>Travels as an unsigned byte, 0 or 1.</summary>
    Bool,

    /// <summary>Text of any language. Plain STRING would lose all but ASCII.</summary>
    Unicode,

    /// <summary>A map from fixed names to values, written in the order of its fields.</summary>
    FixedDict,

    /// <summary>A counted list of one item type.</summary>
    Array,
}
