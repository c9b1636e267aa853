namespace Velmora.Game;

/// <summary>Offers of one kind in the store.</summary>
public sealed class StorePack
{
    /// <summary>0 coins, 1 spins, 2 capsules, 3 potions.</summary>
    public int ID { get; init; }

    public List<StoreOffer> OffersList { get; init; } = [];
}
