/*
 * A level range tied to an event key, listed in sm_balance_multiplier.
 */
namespace Velmora.GameData;

public record Balance
{
    public int id { get; set; }
    public string event_key { get; set; } = "";
    public int level_min { get; set; }
    public int level_max { get; set; }
}
