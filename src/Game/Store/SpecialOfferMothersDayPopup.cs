namespace Velmora.Game;

/// <summary>The offer of a day of the year.</summary>
public sealed class SpecialOfferMothersDayPopup : SpecialOfferPopup;
