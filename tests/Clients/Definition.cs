/*
 * Reads the published account definition into lookup tables, then uses them to decode the messages
 * that follow. The constructor takes the body strictly in order: type aliases, the Account entity,
 * its properties, its client methods and its base methods. Each type id leads to a delegate that
 * reads one value from a BinaryReader, so ReadUpdate and ReadCall look up an id and let the
 * delegates consume the bytes in turn. The tables are filled during construction and only read
 * afterwards.
 */
using System.Text;

namespace Velmora.Tests;

/// <summary>The account as the services publish it, read the way a client reads it.</summary>
public sealed class Definition
{
    /// <summary>
    /// The position is the type id, so the order must stay: UINT8 is 2, UNICODE is 12. The
    /// constructor's loop starts at 1, and slot 0 is never registered.
    /// </summary>
    private static readonly string[] BuiltIn =
    [
        "", "STRING", "UINT8", "UINT16", "UINT32", "UINT64", "INT8", "INT16", "INT32", "INT64",
        "PYTHON", "BLOB", "UNICODE", "FLOAT", "DOUBLE",
    ];

    /// <summary>
    /// Arrays and dictionaries look their inner types up here when a value is read, not when the
    /// alias is, so an alias may refer to one that comes later.
    /// </summary>
    private readonly Dictionary<ushort, Func<BinaryReader, object>> _types = [];
    private readonly Dictionary<ushort, (string Name, ushort Type)> _properties = [];
    private readonly Dictionary<ushort, (string Name, ushort[] Types)> _clientMethods = [];
    private readonly Dictionary<string, (ushort Id, ushort[] Types)> _baseMethods = [];

    public Definition(BinaryReader body)
    {
        // Goes before the aliases, which use Add: an alias that took an id from 1 to 14 would
        // throw.
        for (ushort id = 1; id < BuiltIn.Length; id++)
        {
            _types[id] = Plain(BuiltIn[id]);
        }

        for (var aliases = body.ReadUInt16(); aliases > 0; aliases--)
        {
            ReadAlias(body);
        }

        Assert.Equal("Account", WireClient.Text(body));
        body.ReadUInt16();
        // Tuple parts are evaluated left to right, so the counts are taken in the order they have
        // in the body.
        var (properties, clientMethods, baseMethods) = (body.ReadUInt16(), body.ReadUInt16(), body.ReadUInt16());
        Assert.Equal(0, body.ReadUInt16());
        for (; properties > 0; properties--)
        {
            var id = body.ReadUInt16();
            Assert.Equal(32u, body.ReadUInt32());
            Assert.Equal(-1, body.ReadInt16());
            var name = WireClient.Text(body);
            // This text is not kept, but it must be read, or the type id after it would be taken
            // from the wrong place.
            WireClient.Text(body);
            _properties.Add(id, (name, body.ReadUInt16()));
        }

        for (; clientMethods > 0; clientMethods--)
        {
            var (id, name, types) = ReadMethod(body);
            _clientMethods.Add(id, (name, types));
        }

        for (; baseMethods > 0; baseMethods--)
        {
            var (id, name, types) = ReadMethod(body);
            _baseMethods.Add(name, (id, types));
        }

        Assert.Equal(body.BaseStream.Length, body.BaseStream.Position);
    }

    public IEnumerable<string> PropertyNames => _properties.Values.Select(property => property.Name);

    public ushort BaseMethod(string name) => _baseMethods[name].Id;

    /// <summary>The properties of an update, without the entity id before them.</summary>
    public Dictionary<string, object> ReadUpdate(BinaryReader body)
    {
        var values = new Dictionary<string, object>();
        // No count is sent: pairs of id and value run to the end of the stream, so nothing else
        // may follow them. An unknown id throws.
        while (body.BaseStream.Position < body.BaseStream.Length)
        {
            var (name, type) = _properties[body.ReadUInt16()];
            values[name] = _types[type](body);
        }

        return values;
    }

    public (string Name, object[] Arguments) ReadCall(BinaryReader body)
    {
        var (name, types) = _clientMethods[body.ReadUInt16()];
        // ToArray makes the lazy Select read the arguments now; without it the check of the
        // position below would run too early.
        var call = (name, types.Select(type => _types[type](body)).ToArray());
        Assert.Equal(body.BaseStream.Length, body.BaseStream.Position);
        return call;
    }

    private static (ushort Id, string Name, ushort[] Types) ReadMethod(BinaryReader body)
    {
        var id = body.ReadUInt16();
        Assert.Equal(-1, body.ReadInt16());
        var name = WireClient.Text(body);
        var types = new ushort[body.ReadByte()];
        for (var i = 0; i < types.Length; i++)
        {
            types[i] = body.ReadUInt16();
        }

        return (id, name, types);
    }

    /// <summary>
    /// STRING, PYTHON and BLOB reach the last arm: they can be registered and named by a property,
    /// and throw only when a value is read.
    /// </summary>
    private static Func<BinaryReader, object> Plain(string name) => name switch
    {
        "UINT8" => body => body.ReadByte(),
        "UINT16" => body => body.ReadUInt16(),
        "UINT32" => body => body.ReadUInt32(),
        "UINT64" => body => body.ReadUInt64(),
        "INT8" => body => body.ReadSByte(),
        "INT16" => body => body.ReadInt16(),
        "INT32" => body => body.ReadInt32(),
        "INT64" => body => body.ReadInt64(),
        "FLOAT" => body => body.ReadSingle(),
        "DOUBLE" => body => body.ReadDouble(),
        "UNICODE" => body => Encoding.UTF8.GetString(body.ReadBytes(body.ReadInt32())),
        _ => _ => throw new InvalidDataException(name),
    };

    private void ReadAlias(BinaryReader body)
    {
        var (id, kind, _) = (body.ReadUInt16(), WireClient.Text(body), WireClient.Text(body));
        if (kind == "ARRAY")
        {
            // The delegate keeps the item's id. An array of three UINT16 is a four-byte count and
            // six bytes of items.
            var item = body.ReadUInt16();
            _types.Add(id, values =>
            {
                var list = new List<object>();
                for (var count = values.ReadUInt32(); count > 0; count--)
                {
                    list.Add(_types[item](values));
                }

                return list;
            });
            return;
        }

        Assert.Equal("FIXED_DICT", kind);
        var fields = new (string Name, ushort Type)[body.ReadByte()];
        WireClient.Text(body);
        for (var i = 0; i < fields.Length; i++)
        {
            fields[i] = (WireClient.Text(body), body.ReadUInt16());
        }

        // Fields are read in their declared order, since they carry no ids in the data. A repeated
        // field name throws.
        _types.Add(id, values => fields.ToDictionary(field => field.Name, field => _types[field.Type](values)));
    }
}
