namespace Velmora.Game;

/// <summary>The bonus for finishing a location in time.</summary>
public sealed partial class GameSettings
{
    /// <summary>A bonus that a running event offers and the player has not settled; null when there is none.</summary>
    public GameIsland? GetIslandBonusEvent()
    {
        foreach (var running in GetActiveEventsByType(GameEventType.Island) ?? [])
        {
            var offered = IslandsOf(running.event_key);
            if (offered.Count == 0)
            {
                return null;
            }

            if (offered.Find(island => !IsSettled(island)) is { } island)
            {
                return island;
            }
        }

        return null;
    }

    /// <summary>The island whose countdown runs, or could start now and end before its event does.</summary>
    public GameIsland? GetActivatedIslandBonusEvent()
    {
        var state = IslandState;
        if (state is not { isActivated: true } && GameManager.account is { IsAllBuilt: true })
        {
            return null;
        }

        foreach (var running in GetActiveEventsByType(GameEventType.Island) ?? [])
        {
            var now = ServerNow;
            var start = state is { isActivated: true } ? state.lastSeenDate : now;
            if (IslandsOf(running.event_key).Find(island => !IsSettled(island) && now < start + island.timer && start + island.timer < running.end_time)
                is { } island)
            {
                return island;
            }
        }

        return null;
    }

    internal static IslandEvent? IslandState => Core.Instance.localStorage?.user?.islandEvent;

    internal static int ServerNow => (int)(GameManager.account?.getServerTime() ?? 0);

    /// <summary>The event in which the countdown began still runs.</summary>
    internal static bool IsIslandEventOn(IslandEvent state) => GameManager.gameSettings?.events.Exists(entry => entry.type == GameEventType.Island
        && entry.event_key == state.eventKey && entry.start_time <= state.lastSeenDate && ServerNow < entry.end_time) == true;

    internal static bool IsSettled(GameIsland island) => GameManager.account?.CheckBitStorageComplete(island.complete_slot, island.complete_mask) == true;

    internal List<GameIsland> IslandsOf(string eventKey) => islands.FindAll(island => island.event_key == eventKey);
}
