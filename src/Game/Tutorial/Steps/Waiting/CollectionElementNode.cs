namespace Velmora.Game;

/// <summary>The first statue of the open pack.</summary>
public sealed class CollectionElementNode : CollectionItemNode
{
    public CollectionElementNode() => FUETag = "CollectionCard_FUE";
}
