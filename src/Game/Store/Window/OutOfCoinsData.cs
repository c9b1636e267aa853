namespace Velmora.Game;

/// <param name="productData">What the popup sells.</param>
/// <param name="isCoins">Coins are missing rather than spins.</param>
public sealed record OutOfCoinsData(StoreOffer? productData, bool isCoins, FromWhwre from) : IPopupData;
