namespace Velmora.Game;

/// <summary>A purchase with money, as analytics hears of it.</summary>
/// <param name="TransactionID">The store's own number of the purchase.</param>
public sealed record PurchaseReport(float Price, string Currency, string ProductID, string TransactionID, float PriceUSD);
