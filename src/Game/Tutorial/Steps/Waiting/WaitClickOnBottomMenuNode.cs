namespace Velmora.Game;

/// <summary>Waits until the player goes to another page by its tab.</summary>
public sealed class WaitClickOnBottomMenuNode : WaitClickNode
{
    protected override void Start() => WaitIn(Windows.bottomMenu?.Object);
}
