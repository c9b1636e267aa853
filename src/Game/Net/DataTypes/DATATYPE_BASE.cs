namespace Velmora.Game.Net;

/// <summary>One type of the server's definitions: reads and writes its values, parses defaults, checks arguments.</summary>
public class DATATYPE_BASE
{
    public const float NET_FLT_MAX = 3.4028235e38f;

    public static bool isNumeric(object? v) => v is sbyte or byte or short or ushort or int or uint or long or ulong
        or char or decimal or float or double or bool;

    /// <summary>Turns the member types, known by id while the definitions are read, into type objects.</summary>
    public virtual void bind()
    {
    }

    public virtual object? createFromStream(MemoryStream stream) => null;

    public virtual void addToStream(Bundle stream, object? v)
    {
    }

    public virtual object? parseDefaultValStr(string v) => null;

    public virtual bool isSameType(object? v) => v is null;

    /// <summary>
    /// How many values one value of this type holds; 0 when it cannot be used, because a member is unknown, it holds
    /// itself, or it is larger than any honest definition.
    /// </summary>
    internal virtual int Weight(int depth) => 1;
}
