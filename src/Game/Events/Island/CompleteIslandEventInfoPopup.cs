/*
 * Announces a running island bonus and records it in local storage. Init picks the event, notes
 * and saves it, fills the view and starts the countdown; Open then shows the popup, or destroys it
 * when Init found no event. The popup closes itself when the countdown runs out.
 */
namespace Velmora.Game;

/// <summary>Announces the island bonus: finish this location in time. The first look starts the countdown.</summary>
public sealed class CompleteIslandEventInfoPopup : Popup
{
    private GameIsland? currentIslandEvent;
    private Routine? timerRout;

    [FromTemplate] private Text timer = null!;
    [FromTemplate] private Text islandName = null!;
    [FromTemplate] private Picture islandIcon = null!;
    [FromTemplate] private CompleteIslandEventRewardElement rewardsList = null!;

    public override void Init()
    {
        base.Init();

        // It may have been won since the popup was asked for.
        currentIslandEvent = GameSettings.IslandState is { isReward: true } ? null : GameManager.gameSettings?.GetActivatedIslandBonusEvent();
        if (currentIslandEvent is not { } island || Core.Instance.localStorage?.user is not { } storage)
        {
            return;
        }

        Note(storage.islandEvent, island);
        storage.SaveAll();
        islandName.Value = storage.islandEvent.locName;
        islandIcon.Sprite = MapPictures.Island(GameManager.account!.currentWorldId, GameManager.account.currentLocationId);
        rewardsList.SetRewards(island.ureward, storage.islandEvent.coins);
        StartTimer();
    }

    public override void Open()
    {
        if (currentIslandEvent is null)
        {
            // There is no bonus, or no more.
            DestroyPopup();
            return;
        }

        Open(() => gameManager?.windowsManager?.slotsWindow?.islandBonusButton?.Show());
    }

    public void StartTimer()
    {
        // A former countdown must stop first, or two would write to the same text and both close
        // the popup.
        timerRout?.Stop();
        timerRout = StartRoutine(IslandCountdown.Run(currentIslandEvent, timer, () =>
        {
            IslandCountdown.TellTimeIsUp();
            Close();
        }));
    }

    private static void Note(IslandEvent state, GameIsland island)
    {
        // Only an idle state gets a start time and a duration, so looking again doesn't prolong
        // the countdown.
        if (state.IsIdle)
        {
            (state.isActivated, state.lastSeenDate, state.timeToEnd) = (true, GameSettings.ServerNow, island.timer);
        }

        // Place, event and reward are written at each look, even while the clock keeps its first
        // start.
        state.NotePlace();
        (state.id, state.eventKey, state.ureward, state.coins) = (island.id, island.event_key, island.ureward, (long)island.ureward.CoinsAmount);
    }
}
