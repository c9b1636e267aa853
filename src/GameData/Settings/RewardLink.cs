/*
 * A reward tied to an event key, one entry of reward_links.
 */
namespace Velmora.GameData;

public record RewardLink
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public string event_key { get; set; } = "";
    public UReward ureward { get; set; } = new();
}
