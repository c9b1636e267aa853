/*
 * Describes a product on sale by its place, category and reward, on top of what IAPProductBase
 * carries.
 */
namespace Velmora.GameData;

public record StoreOffer : IAPProductBase
{
    public StoreOfferLocation location { get; set; }
    public OfferCategory category_id { get; set; }
    public int product_key_id { get; set; }
    public UReward ureward { get; set; } = new();
    public SettingRewardEntityType entity_type { get; set; }
    public int entity_id { get; set; }
}
