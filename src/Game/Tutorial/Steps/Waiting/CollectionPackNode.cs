namespace Velmora.Game;

/// <summary>The first pack of statues.</summary>
public sealed class CollectionPackNode : CollectionItemNode
{
    public CollectionPackNode() => FUETag = "PackCard_FUE";
}
