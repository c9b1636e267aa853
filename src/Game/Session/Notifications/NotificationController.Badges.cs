/*
 * Draws the counts on the HUD and the bottom menu. Draw runs whenever TotalCount is set, while
 * ViewedChange redraws only the island badge when the viewed place changes.
 */
using System.Globalization;

namespace Velmora.Game;

public sealed partial class NotificationController
{
    private NotificationElementStruct? IslandSlot => Slot(NotificationType.Island);

    /// <summary>The player looks at another location, or is home again.</summary>
    public void ViewedChange()
    {
        if (GameManager.account is { } account)
        {
            // Away from home the badge is only hidden. The count itself stays, so coming back
            // shows it again.
            var shown = account is { viewWorldId: < 0, viewLocationId: < 0 } ? Count(NotificationType.Island) : 0;
            Show(IslandSlot?.notification, IslandSlot?.nitificationCount, shown);
        }
    }

    /// <summary>
    /// A missing badge is skipped; a count of zero hides it without touching the text.
    /// </summary>
    private static void Show(CanvasGroup? badge, Text? text, int count)
    {
        if (badge is null)
        {
            return;
        }

        badge.Alpha = count > 0 ? 1 : 0;
        if (count > 0 && text is not null)
        {
            text.Value = count.ToString(CultureInfo.InvariantCulture);
        }
    }

    /// <summary>
    /// Null while there is no windows manager or bottom menu; Show then draws nothing.
    /// </summary>
    private NotificationElementStruct? Slot(NotificationType type) =>
        _windowsManager?.bottomMenu?.notifications.Find(slot => slot.type == type);

    private void Draw(bool isCleared)
    {
        // Nothing can be drawn before Init has handed over the HUD.
        if (_hud is not { } hud)
        {
            return;
        }

        hud.menu?.notification?.SetActive(_totalCount > 0);
        var island = _totalCount > 0 && GameManager.account is { viewLocationId: < 0 } ? Count(NotificationType.Island) : 0;
        Show(IslandSlot?.notification, IslandSlot?.nitificationCount, island);
        Show(hud.villageShop?.notification, hud.villageShop?.nitificationCount, island);
        if (_totalCount > 0 || isCleared)
        {
            var friends = Slot(NotificationType.Friends);
            Show(friends?.notification, friends?.nitificationCount, Count(NotificationType.Friends));
        }

        if (_totalCount > 0)
        {
            if (hud.menu?.nitificationCount is { } total)
            {
                total.Value = _totalCount.ToString(CultureInfo.InvariantCulture);
            }

            // Raised last, when the HUD's badges already agree with the counts that listeners will
            // read.
            OnNotificationUpdate?.Invoke();
        }
    }
}
