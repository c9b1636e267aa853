namespace Velmora.Game.Net;

public sealed class Method
{
    public string name = "";
    public ushort methodUtype;
    public short aliasID = -1;

    /// <summary>An empty place stands for a type that nobody described.</summary>
    public DATATYPE_BASE?[] args = [];

    /// <summary>For methods the server calls: the client class's method of that name.</summary>
    public Handler? handler;
}
