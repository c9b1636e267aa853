/*
 * A fuel bar: the ESlot it targets and its rewarded sections in document order.
 */
namespace Velmora.GameData;

public record MainFuelBar
{
    public int id { get; set; }
    public ESlot target { get; set; }
    public string event_key { get; set; } = "";
    public List<MainFuelBarSection> sections { get; set; } = [];
}
