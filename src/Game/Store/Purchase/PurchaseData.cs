namespace Velmora.Game;

/// <summary>A purchase begun from a special offer's screen, for the report that follows it.</summary>
/// <param name="autoOpen">The screen had opened by itself.</param>
public readonly record struct PurchaseData(string productKey, PurchaseSource purchaseSource, bool autoOpen);
