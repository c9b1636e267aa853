namespace Velmora.Game;

/// <summary>An offer whose goods are set by the settings.</summary>
public sealed class SpecialOfferDynamicPopup : SpecialOfferPopup;
