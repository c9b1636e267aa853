namespace Velmora.Game;

/// <summary>Prices of buildings.</summary>
public sealed partial class GameSettings
{
    public void SetExtraBuildingPrices() => extraBuildingPrices = [.. levels.Select(level => level.extra_building_price)];

    /// <summary>What repairing costs, from what building costs.</summary>
    public List<int> GetFixBuildingPrices(IEnumerable<int> prices) => [.. prices.Select(price => (int)(price * multiplier_price_to_fix_building))];
}
