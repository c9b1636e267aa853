/*
 * Reads and writes lists as a 32-bit count followed by the items, each handled by the one item
 * type in vtype. That type is first known by id, so bind must run before a value is read or sent.
 * Weight tells whether the type can be used at all.
 */
using System.Collections;

namespace Velmora.Game.Net;

/// <summary>Values arrive as <c>List&lt;object?&gt;</c>; any list may be sent.</summary>
public sealed class DATATYPE_ARRAY : DATATYPE_BASE
{
    private int? _weight;

    /// <summary>The item type: its id until <see cref="bind"/>, its object afterwards.</summary>
    public object? vtype;

    public override void bind()
    {
        // An id missing from the definitions stays a ushort; isSameType then refuses every list
        // and Weight gives 0.
        if (vtype is ushort id && EntityDef.id2datatypes.GetValueOrDefault(id) is { } type)
        {
            vtype = type;
        }
    }

    public override object createFromStream(MemoryStream stream)
    {
        var item = (DATATYPE_BASE)vtype!;
        var count = stream.readUint32();
        // Tested before the count sizes the list: 5 items claimed with 3 bytes left throws here.
        if (count > (uint)stream.length())
        {
            // Every item takes at least a byte.
            throw new MalformedMessageException($"a list of {count} items where {stream.length()} bytes are left");
        }

        var items = new List<object?>((int)count);
        for (var i = 0; i < count; i++)
        {
            items.Add(item.createFromStream(stream));
        }

        return items;
    }

    public override void addToStream(Bundle stream, object? v)
    {
        var items = (IList)v!;
        stream.writeUint32((uint)items.Count);
        foreach (var item in items)
        {
            ((DATATYPE_BASE)vtype!).addToStream(stream, item);
        }
    }

    /// <summary>Empty bytes, not an empty list; <see cref="Entity.getDefinedList"/> reads either.</summary>
    public override object parseDefaultValStr(string v) => Array.Empty<byte>();

    public override bool isSameType(object? v)
    {
        if (vtype is not DATATYPE_BASE type)
        {
            Dbg.ERROR_MSG($"DATATYPE_ARRAY::isSameType: has not bind! baseType={vtype?.GetType().Name}");
            return false;
        }

        // A byte array is an IList too, so it is shut out by name; an empty list passes.
        return v is IList items and not byte[] && items.Cast<object?>().All(type.isSameType);
    }

    internal override int Weight(int depth)
    {
        if (_weight is null)
        {
            // Stands while the item type is weighed, so a list that holds itself meets this 0
            // instead of recursing without end.
            _weight = 0;
            _weight = depth < 16 && vtype is DATATYPE_BASE type && type.Weight(depth + 1) > 0 ? 1 : 0;
        }

        return _weight.Value;
    }
}
