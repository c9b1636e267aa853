namespace Velmora.Game;

/// <summary>A new player's one offer, which always tells its time.</summary>
public sealed class SpecialOfferOneTimePopup : TimedOfferPopup
{
    protected override int ShownBelow => int.MaxValue;
}
