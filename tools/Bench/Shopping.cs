namespace Velmora.Bench;

/// <summary>What a player spends his money on.</summary>
internal enum Shopping
{
    None,
    Packs,
    Offers,
    Cards,
}
