/*
 * Holds a bet event's rows under its key; the list starts empty.
 */
namespace Velmora.GameData;

public record XBet
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public string event_key { get; set; } = "";
    public List<XBetData> data { get; set; } = [];
}
