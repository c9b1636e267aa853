/*
 * Remembers what the player has had from timed events and keeps the client's marks in step. Spend
 * notes an event's id in a list of limited length; OfferAnew reads it through IsSpent to set or
 * clear the marks of islands and offers when the running events change. UseRewardLink grants a
 * link's reward once for each event and notes the time in UsedLinks, from which PushGameEvents
 * rebuilds the client's list.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private const int RememberedEvents = 40;

    private List<GameEvent>? _seenEvents;

    private GameEvent? ActiveEvent(GameEventType type) => _game.ActiveEvent(type);

    private bool IsSpent(GameEvent entry) => _data.SpentEvents.Contains(entry.id);

    private void Spend(int eventId)
    {
        if (eventId == 0)
        {
            return;
        }

        // Taking the id out and adding it at the end makes it the newest, since Trim drops from
        // the front.
        _data.SpentEvents.Remove(eventId);
        _data.SpentEvents.Add(eventId);
        Trim(_data.SpentEvents);
    }

    /// <summary>
    /// With 43 entries the first 3 go; with 40 or fewer the count is 0 and nothing is removed.
    /// </summary>
    private static void Trim<T>(List<T> memory) => memory.RemoveRange(0, Math.Max(0, memory.Count - RememberedEvents));

    /// <summary>An island's bonus and an event's offer can be had once in each event; the client knows them by one mark for all.</summary>
    private void OfferAnew()
    {
        // The game hands out the same list until an event begins or ends or the settings change,
        // so comparing references is enough to skip the work.
        if (ReferenceEquals(_seenEvents, _game.RunningEvents))
        {
            return;
        }

        _seenEvents = _game.RunningEvents;
        // MarkEvents holds the id last handled under each key. A new event with an old key has
        // another id, so its marks are set afresh.
        foreach (var running in _seenEvents.Where(entry => _data.MarkEvents.GetValueOrDefault(entry.event_key) != entry.id))
        {
            _data.MarkEvents[running.event_key] = running.id;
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

    private bool IsMarked(BitStorageSlot slot, ulong mask) => (_data.Bits[(int)slot] & mask) != 0;

    private void Mark(BitStorageSlot slot, ulong mask, bool isDone)
    {
        // For mask 2, a word of 6 stays 6 when done and becomes 4 when not; only a changed word is
        // stored and pushed.
        var word = isDone ? _data.Bits[(int)slot] | mask : _data.Bits[(int)slot] & ~mask;
        if (word != _data.Bits[(int)slot])
        {
            _data.Bits[(int)slot] = word;
            Push("bit_storage");
        }
    }

    /// <summary>The events whose one reward the player has had. The end is a length, counted from the start.</summary>
    private void PushGameEvents()
    {
        Call("clearGameEvents");
        foreach (var (id, time) in _data.UsedLinks)
        {
            if (Settings.events.Find(entry => entry.id == id) is { } entry)
            {
                // A link used at 1000 in an event that ends at 1600 is sent with the length 600;
                // an end before the use gives 0.
                Call("addGameEventsItem", id, 0, time, 0, Math.Max(0, entry.end_time - time));
            }
        }

        Call("initializeGameEvents");
    }

    private void UseRewardLink(int eventId)
    {
        var running = Settings.events.Find(entry => entry.id == eventId && entry.type == GameEventType.RewardLink
            && entry.start_time <= Now && Now < entry.end_time);
        if (running is not null && !_data.UsedLinks.ContainsKey(eventId)
            && Settings.reward_links.Find(row => row.event_key == running.event_key) is { } link)
        {
            // Ids that the settings no longer know are dropped here, so the memory of used links
            // does not grow with every event.
            foreach (var old in _data.UsedLinks.Keys.Where(id => !Settings.events.Exists(entry => entry.id == id)).ToArray())
            {
                _data.UsedLinks.Remove(old);
            }

            _data.UsedLinks[eventId] = Now;
            PushGameEvents();
            Draw(Collect(SettingRewardType.reward_type_reward_link, link.ureward, hasRawCoins: true));
            return;
        }

        // Nothing was granted, but the client still gets the list of used events as it stands.
        PushGameEvents();
    }
}
