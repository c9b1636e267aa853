/*
 * Looks up a tournament's looks by type, with Current taking the type from the account and giving
 * null for type 0.
 */
namespace Velmora.Game;

/// <summary>Looks of the tournaments.</summary>
public sealed class TournamentsData
{
    public List<Tournament> tournaments { get; set; } = [];

    /// <summary>That of the tournament that runs for the player.</summary>
    public static Tournament? Current => GameManager.account is { current_tournament_type: not 0 } account
        ? Core.Instance.resourceManager.TournamentsData?.GetTournamentByType(account.current_tournament_type)
        : null;

    /// <summary>
    /// The first match wins; an unknown type is logged and gives null, so callers must check.
    /// </summary>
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
