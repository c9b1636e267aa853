/*
 * Converts between .NET values and wire bytes, led by a WireType. Write and Read choose by kind
 * and call themselves again for the items of an array and the fields of a record, so nesting
 * follows the type. No type marks are written, so both sides must use the same type. DefaultOf
 * gives numeric kinds a long, which Write then narrows to the property's kind.
 */
using System.Collections;
using System.Globalization;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Properties and arguments, written and read by their types.</summary>
public static class WireValues
{
    /// <summary>
    /// Keeps the reading of numbers given as text independent of the machine's regional settings.
    /// </summary>
    private static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    /// <summary>
    /// The value needn't have the exact .NET type: numbers are converted, so a long 5 can be
    /// written as UInt8. Text, arrays and records are cast instead, and a wrong type throws
    /// InvalidCastException.
    /// </summary>
    public static void Write(WireWriter writer, WireType type, object? value)
    {
        // Fails before this value writes anything, naming the wire type. Parts of an enclosing
        // list or record written earlier stay in the writer; WireWriter.CutTo can drop them.
        ArgumentNullException.ThrowIfNull(value, type.Name);
        switch (type.Kind)
        {
            // Convert checks the range, where a plain cast would wrap: 300 throws
            // OverflowException instead of being sent as 44. Fractions round to the nearest whole
            // number, halves to the even one, so 2.5 becomes 2.
            case WireKind.UInt8: writer.WriteUInt8(Convert.ToByte(value, Plain)); break;
            case WireKind.UInt16: writer.WriteUInt16(Convert.ToUInt16(value, Plain)); break;
            case WireKind.UInt32: writer.WriteUInt32(Convert.ToUInt32(value, Plain)); break;
            case WireKind.UInt64: writer.WriteUInt64(Convert.ToUInt64(value, Plain)); break;
            case WireKind.Int8: writer.WriteInt8(Convert.ToSByte(value, Plain)); break;
            case WireKind.Int16: writer.WriteInt16(Convert.ToInt16(value, Plain)); break;
            case WireKind.Int32: writer.WriteInt32(Convert.ToInt32(value, Plain)); break;
            case WireKind.Int64: writer.WriteInt64(Convert.ToInt64(value, Plain)); break;
            case WireKind.Float: writer.WriteSingle(Convert.ToSingle(value, Plain)); break;
            case WireKind.Double: writer.WriteDouble(Convert.ToDouble(value, Plain)); break;
            case WireKind.Bool: writer.WriteUInt8(Convert.ToBoolean(value, Plain) ? (byte)1 : (byte)0); break;
            case WireKind.Unicode: writer.WriteUnicode((string)value); break;
            case WireKind.Array: WriteList(writer, type.Item!, (IEnumerable)value); break;
            case WireKind.FixedDict: WriteRecord(writer, type, (IReadOnlyDictionary<string, object>)value); break;
            default: throw new ArgumentException($"{type} can't be written", nameof(type));
        }
    }

    /// <summary>The value with the exact .NET type of its wire type.</summary>
    public static object Read(ref WireReader reader, WireType type) => type.Kind switch
    {
        WireKind.UInt8 => reader.ReadUInt8(),
        WireKind.UInt16 => reader.ReadUInt16(),
        WireKind.UInt32 => reader.ReadUInt32(),
        WireKind.UInt64 => reader.ReadUInt64(),
        WireKind.Int8 => reader.ReadInt8(),
        WireKind.Int16 => reader.ReadInt16(),
        WireKind.Int32 => reader.ReadInt32(),
        WireKind.Int64 => reader.ReadInt64(),
        WireKind.Float => reader.ReadSingle(),
        WireKind.Double => reader.ReadDouble(),
        WireKind.Bool => reader.ReadUInt8() != 0,
        WireKind.Unicode => reader.ReadUnicode(),
        WireKind.Array => ReadList(ref reader, type.Item!),
        WireKind.FixedDict => ReadRecord(ref reader, type),
        _ => throw new ArgumentException($"{type} can't be read", nameof(type)),
    };

    /// <summary>What <see cref="Read"/> returns for a type.</summary>
    public static Type TypeOf(WireType type) => type.Kind switch
    {
        WireKind.UInt8 => typeof(byte),
        WireKind.UInt16 => typeof(ushort),
        WireKind.UInt32 => typeof(uint),
        WireKind.UInt64 => typeof(ulong),
        WireKind.Int8 => typeof(sbyte),
        WireKind.Int16 => typeof(short),
        WireKind.Int32 => typeof(int),
        WireKind.Int64 => typeof(long),
        WireKind.Float => typeof(float),
        WireKind.Double => typeof(double),
        WireKind.Bool => typeof(bool),
        WireKind.Unicode => typeof(string),
        WireKind.Array => typeof(List<object>),
        WireKind.FixedDict => typeof(Dictionary<string, object>),
        _ => throw new ArgumentException($"{type} can't be read", nameof(type)),
    };

    /// <summary>The value a property has before the rules give it one.</summary>
    public static object DefaultOf(WireProperty property) => property.Type.Kind switch
    {
        WireKind.Unicode => property.Default,
        WireKind.Array => Array.Empty<object>(),
        _ => property.Default.Length > 0 ? long.Parse(property.Default, Plain) : 0L,
    };

    /// <summary>
    /// Layout is a 32-bit count and then the items. The UInt16 values 5 and 7 take 4 + 2 + 2 = 8
    /// bytes.
    /// </summary>
    private static void WriteList(WireWriter writer, WireType item, IEnumerable values)
    {
        // The count goes out ahead of the items, so the sequence is gathered first. This also
        // means it is enumerated only once.
        var items = values.Cast<object>().ToList();
        writer.WriteUInt32((uint)items.Count);
        foreach (var value in items)
        {
            Write(writer, item, value);
        }
    }

    private static void WriteRecord(WireWriter writer, WireType type, IReadOnlyDictionary<string, object> record)
    {
        // The type's order of fields rules, not the dictionary's, because names are not sent and
        // ReadRecord relies on the position. Keys the type doesn't know are ignored.
        foreach (var field in type.Fields)
        {
            if (!record.TryGetValue(field.Name, out var value))
            {
                throw new ArgumentException($"{type} lacks \"{field.Name}\"");
            }

            Write(writer, field.Type, value);
        }
    }

    private static List<object> ReadList(ref WireReader reader, WireType item)
    {
        // Not sized by the count: it is the sender's word until the items have been read.
        var count = reader.ReadCount();
        // Grows as items arrive, so a large count followed by too few bytes ends in a
        // WireFaultException from the reader without a large allocation up front.
        var items = new List<object>();
        for (var i = 0; i < count; i++)
        {
            items.Add(Read(ref reader, item));
        }

        return items;
    }

    /// <summary>
    /// Takes the names from the type, as the bytes hold only the values. The result has every field
    /// of the type and can be given back to Write.
    /// </summary>
    private static Dictionary<string, object> ReadRecord(ref WireReader reader, WireType type)
    {
        // This size comes from our own type, not from the sender, so it can be used at once.
        var record = new Dictionary<string, object>(type.Fields.Count);
        foreach (var field in type.Fields)
        {
            record[field.Name] = Read(ref reader, field.Type);
        }

        return record;
    }
}
