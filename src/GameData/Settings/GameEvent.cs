namespace Velmora.GameData;

/// <summary>One entry of the live-event schedule; times are Unix seconds.</summary>
public record GameEvent
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public GameEventType type { get; set; }
    public string uid { get; set; } = "";
    public string event_key { get; set; } = "";
    public long start_time { get; set; }
    public long end_time { get; set; }
}
