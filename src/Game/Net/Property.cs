namespace Velmora.Game.Net;

public sealed class Property
{
    public string name = "";

    /// <summary>None when the definitions name a type that nobody described.</summary>
    public DATATYPE_BASE? utype;

    public ushort properUtype;
    public EntityDataFlags properFlags;
    public short aliasID = -1;
    public string defaultValStr = "";

    /// <summary>The class's method "set_" + name; gets the old value once the new one is stored.</summary>
    public Handler? setmethod;

    public object? val;

    public bool isBase() => properFlags is EntityDataFlags.ED_FLAG_BASE_AND_CLIENT or EntityDataFlags.ED_FLAG_BASE;

    public bool isOwnerOnly() =>
        properFlags is EntityDataFlags.ED_FLAG_CELL_PUBLIC_AND_OWN or EntityDataFlags.ED_FLAG_OWN_CLIENT;

    public bool isOtherOnly() => properFlags is EntityDataFlags.ED_FLAG_OTHER_CLIENTS;

    /// <summary>An entity's own copy, with the default as its value.</summary>
    internal Property Copy()
    {
        var copy = (Property)MemberwiseClone();
        copy.val = utype?.parseDefaultValStr(defaultValStr);
        return copy;
    }
}
