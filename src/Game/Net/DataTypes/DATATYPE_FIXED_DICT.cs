/*
 * Reads and writes records as their bare field values, with neither keys nor a count on the wire,
 * so both ends must agree on the order in dicttype. bind replaces the field types' ids by type
 * objects and must run before values are read or sent. Weight sums up the nested fields to refuse
 * types that cannot be used.
 */
namespace Velmora.Game.Net;

/// <summary>A record with fixed keys; values are <c>Dictionary&lt;string, object?&gt;</c>.</summary>
public sealed class DATATYPE_FIXED_DICT : DATATYPE_BASE
{
    private const int MostValues = 4096;

    private int? _weight;

    public string implementedBy = "";

    /// <summary>
    /// The fields in wire order, each with its type: the type's id until <see cref="bind"/>, its object afterwards.
    /// </summary>
    public readonly OrderedDictionary<string, object?> dicttype = [];

    public override void bind()
    {
        for (var i = 0; i < dicttype.Count; i++)
        {
            // A field already bound is no longer a ushort, so binding again changes nothing.
            if (dicttype.GetAt(i).Value is ushort id && EntityDef.id2datatypes.GetValueOrDefault(id) is { } type)
            {
                dicttype.SetAt(i, type);
            }
        }
    }

    public override object createFromStream(MemoryStream stream)
    {
        var values = new Dictionary<string, object?>(dicttype.Count);
        foreach (var (key, type) in dicttype)
        {
            values[key] = ((DATATYPE_BASE)type!).createFromStream(stream);
        }

        return values;
    }

    public override void addToStream(Bundle stream, object? v)
    {
        var values = (IDictionary<string, object?>)v!;
        foreach (var (key, type) in dicttype)
        {
            ((DATATYPE_BASE)type!).addToStream(stream, values[key]);
        }
    }

    /// <summary>
    /// The given text is not used: each field supplies its own default, an integer 0 for example,
    /// and an unbound field null.
    /// </summary>
    public override object parseDefaultValStr(string v) =>
        dicttype.ToDictionary(field => field.Key, field => (field.Value as DATATYPE_BASE)?.parseDefaultValStr(""));

    /// <summary>
    /// Each defined key must be present with a fitting value; extra keys pass, and addToStream
    /// leaves them out.
    /// </summary>
    public override bool isSameType(object? v) => v is IDictionary<string, object?> values
        && dicttype.All(field => values.TryGetValue(field.Key, out var value)
            && field.Value is DATATYPE_BASE type && type.isSameType(value));

    internal override int Weight(int depth)
    {
        if (_weight is null)
        {
            // A record that reaches itself through its fields finds this 0 and so becomes
            // unusable.
            _weight = 0;
            var sum = dicttype.Count > 0 && depth < 16 ? 1 : 0;
            foreach (var field in dicttype.Values)
            {
                var weight = (field as DATATYPE_BASE)?.Weight(depth + 1) ?? 0;
                // The record counts 1 for itself, so three plain fields give 4. A field of weight
                // 0 or a sum above 4096 makes it 0, and it stays 0 for the remaining fields.
                sum = weight == 0 || sum == 0 || sum + weight > MostValues ? 0 : sum + weight;
            }

            _weight = sum;
        }

        return _weight.Value;
    }
}
