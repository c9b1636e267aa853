namespace Velmora.Game;

/// <summary>The product of a purchase in progress.</summary>
public sealed class IAPProduct;
