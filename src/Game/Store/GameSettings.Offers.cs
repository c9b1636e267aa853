namespace Velmora.Game;

/// <summary>Products and offers of the settings document.</summary>
public sealed partial class GameSettings
{
    /// <summary>Links every offer to its product.</summary>
    public void SetProductKeys()
    {
        foreach (var offer in store_offers)
        {
            offer.product_key = GetProductKeyByID(offer.product_key_id) ?? offer.product_key;
        }

        foreach (var offer in special_offers)
        {
            offer.product_key = GetProductKeyByID(offer.product_key_id) ?? offer.product_key;
        }
    }

    public ProductKey? GetProductKeyByID(int id) => product_keys.Find(key => key.id == id);
}
