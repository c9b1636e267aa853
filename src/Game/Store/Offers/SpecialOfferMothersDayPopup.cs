namespace Velmora.Game;

/// <summary>An offer of a season's feast.</summary>
public sealed class SpecialOfferMothersDayPopup : TimedOfferPopup;
