/*
 * Tells the player how many symbols are needed to join and how many there are now, and runs the
 * countdown that closes the popup just before the tournament ends.
 */
namespace Velmora.Game;

/// <summary>Tells how many symbols make a participant, and how many there are.</summary>
public sealed class TournamentJoinPopup : TournamentPopup
{
    [FromTemplate] private Text _timerText = null!;
    [FromTemplate] private Text _collecedText1 = null!;
    [FromTemplate] private Text _collecedText2 = null!;
    [FromTemplate] private string text1 = "";
    [FromTemplate] private string text2 = "";

    public void GoItClick() => Close();

    public void OpenInfoClick()
    {
        ShowNext(GameUIEnum.TournamentInfoPopup, TournamentPopupType.LeaderBoardInfo, isAuto: false);
        Close();
    }

    protected override void Fill(GameTournament tournament)
    {
        StartTimer(_timerText);
        // Both labels are written once, during Init, so symbols won while the popup is open do not
        // change them.
        _collecedText1.Value = Stage.Texts.Format(text1, "UI", tournament.start_trigger_amount);
        _collecedText2.Value = Stage.Texts.Format(text2, "UI", GameManager.account!.tournamentSymbols);
    }
}
