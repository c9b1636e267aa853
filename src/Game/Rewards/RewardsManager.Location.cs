namespace Velmora.Game;

/// <summary>What follows when a location is finished.</summary>
public sealed partial class RewardsManager
{
    /// <summary>The last building's own animation lasts this long.</summary>
    private const double BuildingSeconds = 2.5;

    public void SetCompleteAllLocations() => isCompleteAllLocations = GameManager.account is { IsAllBuilt: true };

    /// <summary>Seconds left of the island bonus; negative when its time is over.</summary>
    public int GetTimeToIslandBonusEventEnd() =>
        Core.Instance.localStorage?.user?.islandEvent is { } island && GameManager.account is { } account
            ? (int)(island.lastSeenDate + (long)island.timeToEnd - (long)account.getServerTime())
            : 0;

    private IEnumerator<Wait> CompleteLocation(TReward reward)
    {
        var turns = _gameManager.turns;
        using var village = turns.Hold(Act.Build, _gameManager);
        reward.elements.RemoveAll(element => element.amount <= 0);
        UpdateIslandBonus();

        // Whoever taps on meanwhile would be led away from it, and a strike would begin below it.
        using var pages = turns.Hold(Act.Swipe | Act.Strip | Act.Spin, _gameManager);
        yield return Wait.Seconds(BuildingSeconds);
        yield return Wait.Until(IsMachineAtRest);
        if (GameManager.account?.IsLocationBuilt != true)
        {
            // The player has travelled on, or a blow has undone a building: the reward is his, and there is nothing to celebrate.
            village.Dispose();
            OpenCapsule(new RewardData(reward));
            yield break;
        }

        // A game that starts in a finished place has opened this popup already, or the map; they come again after the reward.
        _gameManager.mapWindow?.CloseWindow();
        Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.CompleteLocationPopup);
        _gameManager.hudManager?.HideAll();
        Send(GameUIEnum.CompletePopup, new CompletePopupData(CompleteState.LOCATION, reward));
        yield return Wait.Until(() => _gameManager.uiManager?.IsPopupOpened() == true);
        pages.Dispose();
        yield return Wait.Until(() => IsWayOnOffered() || turns.IsUncovered);

        // The question how to go on does not come when a building was struck down meanwhile.
        if (!IsWayOnOffered())
        {
            _gameManager.windowsManager?.ShowHud();
        }

        bool IsMachineAtRest() => _gameManager.windowsManager is
        {
            currentState: not (WindowsManager.States.Attack or WindowsManager.States.Raid),
            slotsWindow.slotMachine.isSpinClicked: false,
            transitionAnimation: null or { IsPlaying: false },
        };

        bool IsWayOnOffered() => _gameManager.uiManager?.IsShown(GameUIEnum.CompleteLocationPopup) == true;
    }

    /// <summary>
    /// A location stands finished. That counts, not its reward, which comes a little later: by then the time may be up, or the program gone.
    /// </summary>
    public void WinIslandBonus()
    {
        // Who stays and builds up again what blows have undone has won nothing yet.
        if (GameSettings.IslandState is { lastSeenDate: > 0, IsForNextPlace: false })
        {
            UpdateIslandBonus();
        }
    }

    private void UpdateIslandBonus()
    {
        if (GameManager.gameSettings is not { } settings
            || settings.GetIslandBonusEvent() is null
            || settings.GetActivatedIslandBonusEvent() is not { } island
            || Core.Instance.localStorage?.user is not { } storage)
        {
            return;
        }

        var state = storage.islandEvent;
        if (state.isActivated || state.lastSeenDate > 0)
        {
            if (!state.isReward)
            {
                Slots?.islandBonusButton?.Hide();
                state.isReward = true;
                state.NotePlace();

                // The promise was perhaps read at the place before, or never, and at the next one the coins would look like more.
                state.coins = (long)island.ureward.CoinsAmount;
                storage.SaveAll();
            }

            return;
        }

        state.isActivated = true;
        state.lastSeenDate = (int)GameManager.account!.getServerTime();
        state.fromLevel = GameManager.account.level;
        (state.id, state.eventKey, state.ureward, state.timeToEnd) = (island.id, island.event_key, island.ureward, island.timer);
        storage.SaveAll();
        GameManager.account.analyticsIslandBonusStatus(IslandBonusStep.Started, GetTimeToIslandBonusEventEnd());
    }
}
