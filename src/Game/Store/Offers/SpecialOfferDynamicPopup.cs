namespace Velmora.Game;

/// <summary>An offer of a live event.</summary>
public sealed class SpecialOfferDynamicPopup : TimedOfferPopup;
