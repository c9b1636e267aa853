namespace Velmora.Game;

/// <summary>Looks of the tournaments.</summary>
public sealed class TournamentsData
{
    public List<Tournament> tournaments { get; set; } = [];

    public Tournament? GetTournamentByType(int type)
    {
        var found = tournaments.Find(tournament => tournament.type == type);
        if (found is null)
        {
            Log.Error($"There is no Tournament with type: {type}");
        }

        return found;
    }
}
