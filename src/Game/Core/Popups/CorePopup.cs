namespace Velmora.Game;

/// <summary>A popup of the start-up.</summary>
public abstract class CorePopup : Popup
{
    /// <summary>Makes the buttons of the template do what the popup does.</summary>
    protected static void Listen(Button? button, Action clicked) => button?.AddListener(clicked);
}
