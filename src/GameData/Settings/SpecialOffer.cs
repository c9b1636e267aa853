/*
 * Holds one special offer on top of what IAPProductBase carries; GameDesign.AddDeal fills it from
 * a deal and a band of levels.
 */
namespace Velmora.GameData;

public record SpecialOffer : IAPProductBase
{
    public int product_key_id { get; set; }
    public SpecialOfferType so_type { get; set; }
    public string item1_asset_name { get; set; } = "";
    public string item2_asset_name { get; set; } = "";
    public string item3_asset_name { get; set; } = "";
    public UReward ureward { get; set; } = new();
    public int param1 { get; set; }
    public BitStorageSlot complete_slot { get; set; }
    /// <summary>
    /// One bit for the deal's index, or 0 for offers that come round again.
    /// </summary>
    public ulong complete_mask { get; set; }
    public ulong time { get; set; }
    public ulong time_delay { get; set; }
    public string event_key { get; set; } = "";
}
