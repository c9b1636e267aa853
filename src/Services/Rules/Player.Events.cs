using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private GameEvent? ActiveEvent(GameEventType type) => _game.ActiveEvent(type);

    /// <summary>The events whose one reward the player has had. The end is a length, counted from the start.</summary>
    private void PushGameEvents()
    {
        Call("clearGameEvents");
        foreach (var (id, time) in _data.UsedLinks)
        {
            if (Settings.events.Find(entry => entry.id == id) is { } entry)
            {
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
            foreach (var old in _data.UsedLinks.Keys.Where(id => !Settings.events.Exists(entry => entry.id == id)).ToArray())
            {
                _data.UsedLinks.Remove(old);
            }

            _data.UsedLinks[eventId] = Now;
            PushGameEvents();
            Draw(Collect(SettingRewardType.reward_type_reward_link, link.ureward, hasRawCoins: true));
            return;
        }

        PushGameEvents();
    }
}
