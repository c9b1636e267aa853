namespace Velmora.Game;

/// <summary>Pages of the store. Its tabs stand in another order: that of <see cref="OfferCategory"/>.</summary>
public enum StorePageTypes
{
    COINS_PAGE = 0,
    CAPSULES_PAGE = 1,
    SPINS_PAGE = 2,
    POTIONS_PAGE = 3,
}
