/*
 * Holds one progress step of a tournament; CreateTournament puts two into each segment.
 */
namespace Velmora.GameData;

public record TournamentSlider
{
    public int segment { get; set; }
    public int amount { get; set; }
    public UReward ureward { get; set; } = new();
}
