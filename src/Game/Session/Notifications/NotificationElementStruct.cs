namespace Velmora.Game;

/// <summary>The badge of one button of the bottom menu.</summary>
public sealed class NotificationElementStruct : Behaviour
{
    public NotificationType type { get; set; }

    public CanvasGroup? notification { get; set; }

    public Text? nitificationCount { get; set; }
}
