/*
 * An event island with its reward and timer; complete_slot names a storage slot and complete_mask
 * is a 64-bit mask.
 */
namespace Velmora.GameData;

public record GameIsland
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public string event_key { get; set; } = "";
    public UReward ureward { get; set; } = new();
    public int timer { get; set; }
    public BitStorageSlot complete_slot { get; set; }
    public ulong complete_mask { get; set; }
}
