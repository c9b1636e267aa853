/*
 * Draws the count that its owner has put into _messagesCount. Init must be called again after each
 * change; it finds its parts once, and at zero it only turns transparent, leaving the old number
 * in place.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>A badge of the menu window; hidden while there is no news.</summary>
public abstract class Notification : Behaviour
{
    private CanvasGroup? group;
    private Text? counter;

    public NotificationType type { get; set; }

    public int _messagesCount { get; set; }

    public void Init()
    {
        group ??= Object.GetOrAdd<CanvasGroup>();
        counter ??= Object.GetInChildren<Text>();
        group.Alpha = _messagesCount > 0 ? 1 : 0;
        if (_messagesCount > 0 && counter is not null)
        {
            counter.Value = _messagesCount.ToString(CultureInfo.InvariantCulture);
        }
    }
}
