using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Which live events are over for the player, and the marks by which the client knows what he had of them.</summary>
internal sealed class Events(Player player) : Feature<Events.State>(player, data => data.Events)
{
    private const int RememberedEvents = 40;

    public static AccountPart Part { get; } = new AccountPart<Events>(player => player.Events)
    {
        Properties =
        {
            ["bit_storage"] = events => events.Data.Bits,
        },
        Requests =
        {
            { "reqSetBitStorage", (Events events, int slot, ulong mask) => events.MarkWorlds(slot, mask) },
        },
        DebugRequests =
        {
            { "cheatStartEvent", (Events events, string key) => events.Game.StartEvent(key) },
        },
    };

    private List<GameEvent>? _seenEvents;

    public override void Restart() => _seenEvents = null;

    public bool IsSpent(GameEvent entry) => Data.Spent.Contains(entry.id);

    /// <summary>The event of this key that the player was offered last; 0 when there was none.</summary>
    public int Offered(string eventKey) => Data.MarkEvents.GetValueOrDefault(eventKey);

    public void Spend(int eventId)
    {
        if (eventId == 0)
        {
            return;
        }

        Data.Spent.Remove(eventId);
        Data.Spent.Add(eventId);
        Trim(Data.Spent);
    }

    /// <summary>Keeps the latest only.</summary>
    public static void Trim<T>(List<T> memory) => memory.RemoveRange(0, Math.Max(0, memory.Count - RememberedEvents));

    /// <summary>An island's bonus and an event's offer can be had once in each event; the client knows them by one mark for all.</summary>
    public override void KeepTime()
    {
        if (ReferenceEquals(_seenEvents, Game.RunningEvents))
        {
            return;
        }

        _seenEvents = Game.RunningEvents;
        foreach (var running in _seenEvents.Where(entry => Data.MarkEvents.GetValueOrDefault(entry.event_key) != entry.id))
        {
            Data.MarkEvents[running.event_key] = running.id;
            foreach (var island in Settings.islands.Where(row => row.event_key == running.event_key))
            {
                Mark(island.complete_slot, island.complete_mask, IsSpent(running));
            }

            foreach (var offer in Settings.special_offers.Where(row => row.event_key == running.event_key))
            {
                Mark(offer.complete_slot, offer.complete_mask, IsSpent(running));
            }
        }
    }

    public bool IsMarked(BitStorageSlot slot, ulong mask) => (Data.Bits[(int)slot] & mask) != 0;

    public void Mark(BitStorageSlot slot, ulong mask, bool isDone)
    {
        var word = isDone ? Data.Bits[(int)slot] | mask : Data.Bits[(int)slot] & ~mask;
        if (word != Data.Bits[(int)slot])
        {
            Data.Bits[(int)slot] = word;
            Push("bit_storage");
        }
    }

    public void UnmarkWorld(int world) => Data.Bits[(int)BitStorageSlot.complete_slot_world] &= ~(1UL << world);

    /// <summary>The other words mark what was bought or won, and only the rules write them.</summary>
    private void MarkWorlds(int slot, ulong mask)
    {
        if (slot == (int)BitStorageSlot.complete_slot_world)
        {
            Data.Bits[slot] |= mask;
        }

        Push("bit_storage");
    }

    public sealed class State
    {
        public List<ulong> Bits { get; set; } = [0, 0, 0, 0, 0];

        /// <summary>The last events that offered anew what the marks above belong to, by their keys.</summary>
        public Dictionary<string, int> MarkEvents { get; set; } = [];

        /// <summary>Events that are over for the player, the latest last: a clock that is set back brings none of them again.</summary>
        public List<int> Spent { get; set; } = [];
    }
}
