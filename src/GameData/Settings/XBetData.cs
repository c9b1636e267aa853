/*
 * Ties a number of spins and a bet multiplier to a level.
 */
namespace Velmora.GameData;

public record XBetData
{
    public int spins { get; set; }
    public int bets_multiplier { get; set; }
    public int level { get; set; }
}
