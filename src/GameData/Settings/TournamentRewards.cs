/*
 * Pairs a tournament place with its reward; CreateTournament makes places 1 to 11.
 */
namespace Velmora.GameData;

public record TournamentRewards
{
    public int place { get; set; }
    public UReward ureward { get; set; } = new();
}
