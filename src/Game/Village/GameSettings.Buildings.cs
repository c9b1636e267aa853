namespace Velmora.Game;

/// <summary>Prices of buildings.</summary>
public sealed partial class GameSettings
{
    /// <summary>Appends the levels' prices; the list grows with every login, and its first pass stays valid.</summary>
    public void SetExtraBuildingPrices() => extraBuildingPrices.AddRange(levels.Select(level => level.extra_building_price));

    /// <summary>What repairing costs, from what building costs.</summary>
    public List<int> GetFixBuildingPrices(IEnumerable<int> prices) => [.. prices.Select(price => (int)(price * multiplier_price_to_fix_building))];
}
