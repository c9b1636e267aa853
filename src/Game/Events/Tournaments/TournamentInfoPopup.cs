namespace Velmora.Game;

/// <summary>The rules. A participant comes from the leaderboard, and goes back there.</summary>
public sealed class TournamentInfoPopup : TournamentScoresPopup
{
    public override void CloseByButton()
    {
        if (IsOpen
            && GameManager.gameSettings?.CurrentTournament is { } tournament
            && GameManager.account!.tournamentSymbols >= tournament.start_trigger_amount)
        {
            ShowNext(GameUIEnum.TournamentLeaderboardPopup, TournamentPopupType.LeaderBoard, isAuto: true);
        }

        Close();
    }
}
