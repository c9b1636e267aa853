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

    /// <summary>The player has logged in.</summary>
    public void UpdateOffers()
    {
        GameManager.account?.reqServerTime();
        UpdateFirstTimeOffer();
    }

    /// <summary>The first-time offer runs from the moment the player first saw it.</summary>
    public void UpdateFirstTimeOffer()
    {
        if (GameManager.account is not { so_first_time_last_time: not 0 } account)
        {
            return;
        }

        foreach (var offer in special_offers.Where(offer => offer.so_type == SpecialOfferType.FirstTime))
        {
            offer.time = account.so_first_time_last_time;
        }
    }

    /// <summary>Several special offers are open to the player now.</summary>
    public bool IsChainOfSpacialOffers() => false;

    public List<SpecialOffer>? GetCurrentChainOffers() => null;

    public SpecialOffer? GetCurrentOffer() => null;
}
