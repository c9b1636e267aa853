using System.Numerics;

namespace Velmora.Game;

/// <summary>Toasts, and what others do to the player.</summary>
public sealed partial class GameManager
{
    /// <summary>The toasts on screen, the oldest first.</summary>
    public List<NotificationElement> notificationElements { get; } = [];

    /// <summary>The friends' page was opened from a toast.</summary>
    public bool isFromNotification { get; set; }

    public ClickOnNotification clickType { get; set; }

    /// <summary>Somebody has attacked or robbed this player.</summary>
    public void IsMeAchtung(EEventType type, Account.TUserInfo user, ulong stolenCoins)
    {
        switch (type)
        {
            case EEventType.attack:
                // Shown now: left waiting, the loss would take the next crown's place.
                account!.Take<Account.Stars>(static change => change.amount < 0);
                hudManager?.stars?.UpdateStars();
                break;
            case EEventType.loot:
                if (account!.TakeCoins() is not null)
                {
                    hudManager?.coins?.SetCoins();
                }

                break;
            case EEventType.attack_failed when hudManager?.shields is { } shields:
                // A helper that caught the attack has saved the shield.
                if (shields.ActiveShieldsCount - account!.shields is > 0 and var lost)
                {
                    hudManager.indicators?.ShowShieldSubtractionIndicator(-lost, 0);
                }

                shields.SetShieldsWithDelay();
                break;
        }

        SpawnEventNotification(type, user, stolenCoins);
        if (windowsManager?.villageView?.locationController is { } location)
        {
            Tween.PunchPosition(location.island, new Vector2(0, 30), 0.6f, 20, 0.5f);
        }
    }

    public void SpawnEventNotification(EEventType type, Account.TUserInfo user, ulong stolenCoins) =>
        Spawn(toast => toast.SetData(type, user, stolenCoins, notificationElements.Count));

    public void SpawnQuestNotification(int questID)
    {
        // It may have been replaced before its toast's turn came.
        if (account?.daily_quests.Exists(quest => quest.quest_id == questID) == true)
        {
            Spawn(toast => toast.SetData(questID, notificationElements.Count));
        }

        windowsManager?.slotsWindow?.questButton?.CheckShowButtonEffect();
    }

    public void SpawnSupportGiftNotification() => Spawn(toast => toast.SetData());

    /// <summary>The tutorial's attacker; this toast is not among the others.</summary>
    public void SpawnFUEAttackNotification(Account.TUserInfo user)
    {
        if (MakeToast() is { } toast)
        {
            toast.SetFUEAttackData(user);
            toast.Show();
        }
    }

    public void RemoveNotificationElement(NotificationElement toast) => notificationElements.Remove(toast);

    /// <summary>A toast of a gift was tapped: the friends' page shows it.</summary>
    public void NotificationClicked(ClickOnNotification click, BottomMenuController.BottomMenuButtonTypes page)
    {
        if (isAutoSpin || IsBlockInput || windowsManager is not { currentState: WindowsManager.States.Slot })
        {
            return;
        }

        clickType = click;
        isFromNotification = true;
        windowsManager.bottomMenu?.ClickOnButton(page);
    }

    private void Spawn(Action<NotificationElement> fill)
    {
        if (MakeToast() is { } toast)
        {
            notificationElements.Add(toast);
            fill(toast);
            toast.Show();
        }
    }

    private NotificationElement? MakeToast()
    {
        if (windowsManager is not { } windows || core.resourceManager.PrefabsData?.nitificationElement is not { } template)
        {
            Log.Error("A toast has no template or no place; it is not shown.");
            return null;
        }

        return template.Instantiate<NotificationElement>(windows.windowsRoot ?? windows.Object);
    }
}
