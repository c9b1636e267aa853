namespace Velmora.Game;

/// <summary>A piece of game logic that is data.</summary>
public abstract class Node
{
    public virtual Node Clone() => (Node)MemberwiseClone();
}
