namespace Velmora.Game;

/// <summary>A step at which nothing happens; lists may hold it.</summary>
public abstract class PassingNode : ActionNode
{
    protected override void Start() => Finish();
}
