/*
 * One section of a MainFuelBar: an amount and the reward set beside it.
 */
namespace Velmora.GameData;

public record MainFuelBarSection
{
    public int amount { get; set; }
    public UReward ureward { get; set; } = new();
}
