namespace Velmora.Game;

/// <summary>The time for an island bonus ran out while the player was away.</summary>
public sealed class IslandBonusEnd : Condition
{
    public override bool IsReady()
    {
        if (GameSettings.IslandState is not { lastSeenDate: > 0, isActivated: true, isReward: false } state || GameManager.gameSettings is not { } settings)
        {
            return false;
        }

        var now = GameSettings.ServerNow;
        var offered = settings.IslandsOf(state.eventKey).FindAll(island => !GameSettings.IsSettled(island));

        // Events come again under the same key: one that was over before the countdown began says nothing of it.
        return settings.events.Exists(entry => entry.type == GameEventType.Island
            && entry.event_key == state.eventKey
            && offered.Exists(island => state.lastSeenDate + island.timer < now || (state.lastSeenDate < entry.end_time && entry.end_time < now)));
    }
}
