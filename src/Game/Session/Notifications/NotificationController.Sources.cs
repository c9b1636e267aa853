/*
 * Turns the account's data into counts per kind. The Set and Update methods run at the start from
 * Init, and most run again on server events; those for the inbox and the buildings drop their
 * kinds and count afresh, while ADDEvent adds a single new event. Kinds that are either there or
 * not, such as the map and the daily bonus, go through AddOnce so that they never count twice.
 */
namespace Velmora.Game;

/// <summary>Where news come from: inbox, friends, the daily bonus, the map, and what the player can afford to build.</summary>
public sealed partial class NotificationController
{
    private Routine? timerRout;

    /// <summary>The kind of the gift whose sender's record is on the way.</summary>
    private EEventType lastADDType;

    public void SetInboxe()
    {
        // Both kinds are emptied first because this runs again on every refresh and would
        // otherwise add to the old counts.
        RemoveAllNotificationByType(NotificationType.Inbox);
        RemoveAllNotificationByType(NotificationType.Friends);
        // Only entries whose status is not set count as news.
        foreach (var entry in GameManager.account!.events.Where(entry => !entry.status))
        {
            if (entry.event_type is EEventType.attack or EEventType.attack_failed or EEventType.loot or EEventType.friend_list_invite)
            {
                AddNotification(NotificationType.Inbox);
            }
            else if (IsFriendsGift(entry))
            {
                AddNotification(NotificationType.Friends);
            }
        }

        // However many gifts the crew has, they are one row among the friends.
        if (GameManager.account.supportGifts.Count > 0)
        {
            AddNotification(NotificationType.Friends);
        }
    }

    public void ADDEvent(ulong eventId)
    {
        if (GameManager.account!.GetEventByID(eventId) is not { } entry)
        {
            return;
        }

        // An invitation is counted here whatever its status; the check for status comes after it.
        if (entry.event_type == EEventType.friend_list_invite)
        {
            AddNotification(NotificationType.Inbox);
        }
        else if (entry.status)
        {
            return;
        }
        else if (entry.event_type is EEventType.attack or EEventType.attack_failed or EEventType.loot)
        {
            AddNotification(NotificationType.Inbox);
        }
        else if (IsFriendsGift(entry))
        {
            lastADDType = entry.event_type;
            // The handler is registered before the request goes out, so that the answer finds it.
            // UserInfo removes it again.
            Net.Event.registerOut(Events.SERVER_ACCOUNT_USERINFO(entry.user_dbID), _hud!, UserInfo);
            GameManager.account.GetUserInfo([entry.user_dbID]);
            AddNotification(NotificationType.Friends);
        }
    }

    /// <summary>The record of a gift's sender has arrived.</summary>
    public void UserInfo(Account.TUserInfo user)
    {
        Net.Event.deregisterOut(Events.SERVER_ACCOUNT_USERINFO(user.dbid), UserInfo);
        if (lastADDType is EEventType.gift or EEventType.gift_statues)
        {
            _gameManager!.SpawnEventNotification(lastADDType, user, 0);
        }

        // Back to a kind that shows no toast, so a further record does not repeat the last gift.
        lastADDType = EEventType.server_info;
    }

    public void SetDailyBonus()
    {
        // The stored level is one below the one compared: with level_daily_bonus 5, an account at
        // level 4 qualifies.
        if (GameManager.account!.level + 1 >= GameManager.gameSettings!.level_daily_bonus)
        {
            CheckDailyBonus();
        }
    }

    public void UpdateDailyBonusButton(int old, int current)
    {
        // Equality, not "at least": only the level-up that reaches the limit starts the check, and
        // later ones leave it alone.
        if (current + 1 == GameManager.gameSettings!.level_daily_bonus)
        {
            CheckDailyBonus();
        }
    }

    /// <summary>In a world's last location the map has something to offer, until all worlds are complete. Damage done later does not matter.</summary>
    public void SetWorlds()
    {
        // Also true for an empty list of worlds, which removes the entry.
        if (GameManager.account!.worlds.TrueForAll(world => world.flags.HasFlag(WorldsFlags.Passed)))
        {
            RemoveAllNotificationByType(NotificationType.Map);
        }
        else if (GameManager.account.IsLastLocation)
        {
            AddOnce(NotificationType.Map);
        }
    }

    /// <summary>Counts the upgrades and repairs that the player's coins pay for, the cheapest first.</summary>
    public void UpdateBuildings()
    {
        var account = GameManager.account!;
        RemoveAllNotificationByType(NotificationType.Island);
        ulong spent = 0;
        // Sorting puts the cheapest first, so the first price that exceeds the coins ends the
        // count. With 350 coins and prices of 400, 100 and 200, the sums are 100, 300 and 700,
        // which gives 2.
        foreach (var price in account.buildings.SelectMany(building => Prices(building, account.GetCurrentBuildingsLevelCount())).Order())
        {
            spent += (ulong)price;
            if (spent > account.coins)
            {
                break;
            }

            AddNotification(NotificationType.Island);
        }
    }

    /// <summary>
    /// A gift counts only once it is no longer on its way and if its sender is among the in-game
    /// friends.
    /// </summary>
    private static bool IsFriendsGift(Account.TEvent entry) =>
        entry is { event_type: EEventType.gift or EEventType.gift_statues, IsOnItsWay: false }
        && GameManager.account!.inGameFriends.Exists(friend => friend.user_dbID == entry.user_dbID);

    private static IEnumerable<int> Prices(Account.TBuilding building, int top)
    {
        if (building.RepairPrice is { } repair)
        {
            yield return repair;
        }

        // Yields each remaining upgrade, not just the next one: level 1 with top 3 and five prices
        // gives price[1] and price[2]. The smaller of the two limits keeps the index inside the
        // list.
        for (var level = (int)building.level; level < Math.Min(top, building.price.Count); level++)
        {
            yield return building.price[level];
        }
    }

    private void CheckDailyBonus()
    {
        if (_gameManager!.CheckFreeDailyBonus())
        {
            AddOnce(NotificationType.DailyBonus);
            return;
        }

        RemoveNotification(NotificationType.DailyBonus);
        // The check can run more than once; stopping the earlier wait leaves a single routine.
        timerRout?.Stop();
        timerRout = Core.Instance.StartRoutine(WaitForNextDay());
    }

    private IEnumerator<Wait> WaitForNextDay()
    {
        // Compares the server's day once per real second. A vanished account also ends the loop,
        // since null equals no day, hence the check before the badge is added.
        var day = GameManager.account!.getServerDay();
        while (GameManager.account?.getServerDay() == day)
        {
            yield return Wait.RealSeconds(1);
        }

        if (GameManager.account is not null)
        {
            AddOnce(NotificationType.DailyBonus);
        }
    }
}
