/*
 * Opening the window while the game manager still marks an arrival from a notification resets the
 * mark and its click type together.
 */
namespace Velmora.Game;

/// <summary>The player's friends.</summary>
public sealed class FriendsListPopup : Window, IBuiltSoon
{
    public ScrollView? scrollRect { get; set; }

    protected override bool IsReported => false;

    public override void OpenWindow()
    {
        base.OpenWindow();
        if (gameManager is { isFromNotification: true } gm)
        {
            gm.isFromNotification = false;
            gm.clickType = ClickOnNotification.None;
        }
    }
}
