/*
 * Pays the reward of a running link event once and notes when the player last followed two pages.
 * A request with an event id goes to Use, which checks the settings and Data.Used, records the
 * time there and resends the list before it draws the reward. PushLists rebuilds the client's list
 * between a clear and an initialize call.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Rewards for links and for pages to follow.</summary>
internal sealed class Links(Player player) : Feature<Links.State>(player, data => data.Links)
{
    public static AccountPart Part { get; } = new AccountPart<Links>(player => player.Links)
    {
        Properties =
        {
            ["event_fb_last_time"] = links => links.Data.FollowTime,
            ["event_insta_last_time"] = links => links.Data.PhotoTime,
        },
        Requests =
        {
            { "reqEventRewardLink", (Links links, int eventId) => links.Use(eventId) },
            { "reqEventFBLastTime", (Links links, ulong _) => links.Follow() },
            { "reqEventInstaLastTime", (Links links, ulong _) => links.FollowPhotos() },
        },
    };

    /// <summary>The events whose one reward the player has had. The end is a length, counted from the start.</summary>
    public override void PushLists()
    {
        Call("clearGameEvents");
        foreach (var (id, time) in Data.Used)
        {
            // An event that has left the settings has no end time to count from, so it is skipped.
            if (Settings.events.Find(entry => entry.id == id) is { } entry)
            {
                // Used at 1000 with an end at 1600, the length is 600; an end before the use gives
                // 0 instead of a negative length.
                Call("addGameEventsItem", id, 0, time, 0, Math.Max(0, entry.end_time - time));
            }
        }

        Call("initializeGameEvents");
    }

    private void Use(int eventId)
    {
        var running = Settings.events.Find(entry => entry.id == eventId && entry.type == GameEventType.RewardLink
            && entry.start_time <= Now && Now < entry.end_time);
        if (running is not null && !Data.Used.ContainsKey(eventId)
            && Settings.reward_links.Find(row => row.event_key == running.event_key) is { } link)
        {
            // ToArray fixes the keys to drop before the loop takes any out of the same dictionary.
            foreach (var old in Data.Used.Keys.Where(id => !Settings.events.Exists(entry => entry.id == id)).ToArray())
            {
                Data.Used.Remove(old);
            }

            // Recorded before the reward is drawn, so a repeated request finds the key and gets
            // the list alone.
            Data.Used[eventId] = Now;
            PushLists();
            Player.Rewards.Draw(Player.Rewards.Collect(SettingRewardType.reward_type_reward_link, link.ureward, hasRawCoins: true));
            return;
        }

        PushLists();
    }

    private void Follow()
    {
        Data.FollowTime = Now;
        Push("event_fb_last_time");
    }

    private void FollowPhotos()
    {
        Data.PhotoTime = Now;
        Push("event_insta_last_time");
    }

    public sealed class State
    {
        public Dictionary<int, long> Used { get; set; } = [];
        public long FollowTime { get; set; }
        public long PhotoTime { get; set; }
    }
}
