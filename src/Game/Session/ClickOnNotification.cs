namespace Velmora.Game;

/// <summary>What a tapped toast asks the friends' page to show.</summary>
public enum ClickOnNotification
{
    None = 0,
    Gift = 1,
    Statues = 2,
}
