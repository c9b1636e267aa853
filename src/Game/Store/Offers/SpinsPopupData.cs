namespace Velmora.Game;

/// <summary>The offer for a player who runs out of spins.</summary>
public sealed record SpinsPopupData(SpecialOffer offer) : IPopupData;
