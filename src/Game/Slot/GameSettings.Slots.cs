namespace Velmora.Game;

/// <summary>Bets and near misses.</summary>
public sealed partial class GameSettings
{
    /// <summary>The bets of a level, counted from 1: the regular ones, then those of a running event. Null when there is none.</summary>
    public List<XBetData>? GetXBetList(int level)
    {
        if (slot_xbets.Count == 0)
        {
            return null;
        }

        List<XBetData> bets = [.. slot_xbets[0].data];
        if (GetActiveEventsByType(GameEventType.XBet) is [var running, ..])
        {
            bets.AddRange(slot_xbets.Where(list => list.event_key == running.event_key).SelectMany(list => list.data));
        }

        bets.RemoveAll(bet => bet.level > level);
        return bets.Count > 0 ? bets : null;
    }

    /// <summary>The near miss of three cells: their own row, else one that begins alike and ends otherwise.</summary>
    public Friction? GetFriction(int slot1, int slot2, int slot3) =>
        slots_friction.Find(row => row.slot1 == slot1 && row.slot2 == slot2 && row.slot3 == slot3)
        ?? slots_friction.Find(row => row.slot1 == slot1 && row.slot2 == slot2 && row.slot3 != slot3);
}
