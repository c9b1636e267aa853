namespace Velmora.Game;

/// <summary>Waits until the player chooses the friends in the menu.</summary>
[Unread("WindowType")]
public sealed class WaitMenuFriendsClickNode : WaitClickNode
{
    protected override void Start() => WaitIn(Windows.GetWindow<MenuWindow>().Object);
}
