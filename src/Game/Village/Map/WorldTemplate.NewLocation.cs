/*
 * Plays the move to a newly reached location, begun by Refresh in the other half of the class. The
 * island's animation ends in TravelTo, which moves the plate and switches to the village; the
 * switch's callback then lets play go on, starts the routine for popups and closes the map. That
 * routine holds its popups back until the village is quiet.
 */
namespace Velmora.Game;

/// <summary>The player has moved on: the next island opens, then its village, then what follows a new place.</summary>
public sealed partial class WorldTemplate
{
    /// <summary>The player is at a new place, of this world or the first of it.</summary>
    public void TellWhatFollows() => StartRoutine(ShowWhatFollows());

    private void OpenNewLocation()
    {
        var next = Account.currentLocationId;
        window.ActivateInputBlocker(true);
        if (IslandsElementsList.ElementAtOrDefault(next) is { } island)
        {
            // The account already stands at the new location, so the island before it is next - 1.
            // For location 0 that is -1, which gives null.
            island.PlayAnimation(() => TravelTo(next), IslandsElementsList.ElementAtOrDefault(next - 1));
        }
    }

    private void TravelTo(int location)
    {
        window.IsOpeningNewElement = false;
        SetAvatarPos(location);
        _gameManager.windowsManager!.SwitchState(WindowsManager.States.Village, isNeedAnim: true, () =>
        {
            _gameManager.uiManager?.LetPlay();
            TellWhatFollows();
            window.CloseWindow();
            if (location == 1)
            {
                // Locations count from 0, so 1 means that the first island has just been left.
                window.AskForRating("FirstIsland", "FifthIsland");
            }
        });
    }

    private IEnumerator<Wait> ShowWhatFollows()
    {
        yield return Wait.Seconds(MapWindow.FirstSight);
        yield return Wait.Until(IsQuietInVillage);
        var popups = _gameManager.uiManager;
        if (Core.Instance.localStorage?.user?.islandEvent is { } island)
        {
            var isRunning = GameManager.gameSettings?.GetActivatedIslandBonusEvent() is not null;
            // The first match wins: a reward due hides both other cases. Activated, lastSeenDate 1
            // and no running event gives IslandBonusEnd; with lastSeenDate 0 nothing opens.
            PopupType? news = island.isReward ? PopupType.IslandBonusReward
                : island is { isActivated: true, lastSeenDate: >= 1 } && !isRunning ? PopupType.IslandBonusEnd
                : isRunning ? PopupType.IslandBonus
                : null;
            if (news is { } type)
            {
                popups?.OpenPopupByType(type);
            }
        }

        popups?.AskAtLeisure(GameUIEnum.InviteFriendPopup);
        EnableRewardsCalendar();
    }

    private bool IsQuietInVillage() =>
        _gameManager.turns.IsQuiet && _gameManager.windowsManager!.currentState == WindowsManager.States.Village;

    /// <summary>The calendar begins with the location that the settings name.</summary>
    private void EnableRewardsCalendar()
    {
        // With level_rewards_calendar at 5, this passes only while Account.level is 4.
        if (GameManager.gameSettings is not { rewards_calendar_enabled: true } settings
            || Account.level + 1 != settings.level_rewards_calendar
            || Core.Instance.resourceManager.StartPopupsData is not { } start)
        {
            return;
        }

        foreach (var type in new[] { PopupType.Comics, PopupType.RewardCalendar })
        {
            // A completed comic is skipped, but the calendar is still tried. A type without an
            // entry opens nothing; an entry with no conditions passes.
            if ((type != PopupType.Comics || !Account.isFueCompleted(Account.CalendarComicShowed))
                && start.popups.Find(entry => entry.type == type) is { } popup
                && popup.conditions.TrueForAll(condition => condition.IsReady()))
            {
                _gameManager.uiManager?.OpenPopupByType(type);
            }
        }
    }
}
