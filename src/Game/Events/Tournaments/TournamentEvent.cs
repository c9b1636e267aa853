namespace Velmora.Game;

/// <summary>A tournament runs for the player.</summary>
public sealed class TournamentEvent : Condition
{
    public override bool IsReady() => GameManager.account is { current_tournament_id: not 0 } && GameManager.gameSettings?.CurrentTournament is not null;
}
