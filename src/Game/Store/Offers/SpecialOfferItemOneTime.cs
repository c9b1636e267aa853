namespace Velmora.Game;

/// <summary>The card of an offer whose time is only told when it runs out.</summary>
public sealed class SpecialOfferItemOneTime : SpecialOfferItem
{
    protected override int ShownBelow => 2 * DateTimeUtils.SECONDS_IN_DAY;
}
