namespace Velmora.Game;

/// <summary>The player has not joined the tournament that runs: who races already needs no invitation.</summary>
public sealed class TournamentToJoin : Condition
{
    public override bool IsReady() =>
        GameManager.gameSettings?.CurrentTournament is { } tournament && GameManager.account!.tournamentSymbols < tournament.start_trigger_amount;
}
