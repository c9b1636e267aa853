/*
 * An event key with four links and two delays, the mp_ links having a delay of their own; missing
 * links stay empty strings.
 */
namespace Velmora.GameData;

public record FollowFBInsta
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public string event_key { get; set; } = "";
    public int time_delay { get; set; }
    public string fb_link { get; set; } = "";
    public string insta_link { get; set; } = "";
    public int mp_time_delay { get; set; }
    public string mp_link1 { get; set; } = "";
    public string mp_link2 { get; set; } = "";
}
