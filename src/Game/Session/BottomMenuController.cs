namespace Velmora.Game;

/// <summary>The buttons that choose a page of the strip.</summary>
public sealed class BottomMenuController : Behaviour
{
    public enum BottomMenuButtonTypes
    {
        SHOP = 0,
        COLLECTIONS = 1,
        SLOT = 2,
        ISLAND = 3,
        FRIENDS = 4,
    }

    /// <summary>Places for badges.</summary>
    public List<NotificationElementStruct> notifications { get; set; } = [];

    public void ClickOnButton(BottomMenuButtonTypes type)
    {
    }

    public void SetAllButtonsToBlockedState(bool needBlock)
    {
    }
}
