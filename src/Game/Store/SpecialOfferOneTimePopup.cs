namespace Velmora.Game;

/// <summary>The offer for the first purchase.</summary>
public sealed class SpecialOfferOneTimePopup : SpecialOfferPopup;
