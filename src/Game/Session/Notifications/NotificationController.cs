/*
 * Keeps a count per kind in notifications and their sum in TotalCount. The methods here change the
 * kind first and the total second, because setting the total redraws the badges from both. Init
 * stores the managers, registers for server events and messages in the HUD's name, and then takes
 * the first counts. It must come before other calls that read the game manager or are to draw
 * anything.
 */
namespace Velmora.Game;

/// <summary>Counts the news of each kind and draws the badges of the HUD and the bottom menu.</summary>
public sealed partial class NotificationController
{
    private GameManager? _gameManager;
    private HUDManager? _hud;
    private WindowsManager? _windowsManager;
    private int _totalCount;

    /// <summary>There are news, and the badges show them.</summary>
    public event Action? OnNotificationUpdate;

    /// <summary>Kinds without news have no entry.</summary>
    public Dictionary<NotificationType, int> notifications { get; } = [];

    public int TotalCount
    {
        get => _totalCount;
        private set
        {
            // A negative total means that the counts no longer agree, so all kinds are dropped and
            // the total starts again from zero.
            if (value < 0)
            {
                notifications.Clear();
            }

            _totalCount = Math.Max(0, value);
            Draw(isCleared: value < 0);
        }
    }

    public void Init(GameManager gm, HUDManager hud, WindowsManager? windows)
    {
        (_gameManager, _hud, _windowsManager) = (gm, hud, windows);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ADDEVENT, hud, ADDEvent);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DELEVENT_REFRESH, hud, SetInboxe);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEINBOX, hud, SetInboxe);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ISLANDNOTIFICATION, hud, UpdateBuildings);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_FRIENDS, hud, SetInboxe);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SUPPORT_GIFTS, hud, SetInboxe);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEVEL, hud, UpdateDailyBonusButton);
        Messages.Subscribe(MsgName.REMOVE_INGAME_NOTIFICATION, hud, RemoveNotification);
        Messages.Subscribe(MsgName.CHANGE_VIEW_WORLD_ID, hud, ViewedChange);
        // Comes after the managers are stored, since each added entry draws through them.
        SetInboxe();
        SetDailyBonus();
        SetWorlds();
        UpdateBuildings();
    }

    public void StopWaiting() => timerRout?.Stop();

    public void AddNotification(NotificationType type)
    {
        notifications[type] = Count(type) + 1;
        TotalCount++;
    }

    public void RemoveNotification(NotificationType type)
    {
        // Removing a kind that has no entry changes nothing and draws nothing.
        if (!notifications.TryGetValue(type, out var count))
        {
            return;
        }

        if (count > 1)
        {
            notifications[type] = count - 1;
        }
        else
        {
            // The last one takes the entry with it, so no kind is kept with a count of zero.
            notifications.Remove(type);
        }

        TotalCount--;
    }

    public void RemoveAllNotificationByType(NotificationType type)
    {
        if (notifications.Remove(type, out var count))
        {
            // Takes the whole kind off in one step, so the badges are redrawn once and not once
            // per entry.
            TotalCount -= count;
        }
    }

    private int Count(NotificationType type) => notifications.GetValueOrDefault(type);

    /// <summary>
    /// For kinds that are a yes or no; a second call leaves the count at 1.
    /// </summary>
    private void AddOnce(NotificationType type)
    {
        if (Count(type) == 0)
        {
            AddNotification(type);
        }
    }
}
