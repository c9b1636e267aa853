using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The bonus for finishing a location soon after arriving there, while an event offers it.</summary>
internal sealed partial class Player
{
    /// <summary>The client's countdown begins when its popup opens, some time after the arrival.</summary>
    private const int IslandTolerance = 900;

    private void WinIslandBonus()
    {
        if (ActiveEvent(GameEventType.Island) is { } running && _data.ArrivedAt >= running.start_time
            && Settings.islands.Find(row => row.event_key == running.event_key && !IsMarked(row.complete_slot, row.complete_mask)) is { } island
            && Now <= _data.ArrivedAt + island.timer + IslandTolerance)
        {
            _data.IslandWins.Add(island.id);
        }
    }

    /// <summary>
    /// Paid once. A client that claims again has lost the first answer: it is shown the same goods, because only they close
    /// its popup.
    /// </summary>
    private void CompleteIslandEvent(bool isWon, int id)
    {
        if (Settings.islands.Find(row => row.id == id) is not { } island)
        {
            return;
        }

        var isDue = _data.IslandWins.Remove(id);
        if (isWon)
        {
            Draw(isDue ? Collect(SettingRewardType.reward_type_event_island, island.ureward) : Describe(SettingRewardType.reward_type_event_island, island.ureward));
        }

        Spend(_data.MarkEvents.GetValueOrDefault(island.event_key));
        Mark(island.complete_slot, island.complete_mask, isDone: true);
    }
}
