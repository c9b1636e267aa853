namespace Velmora.Game;

/// <summary>Greets a player who has joined, once in each tournament.</summary>
public sealed class TournamentPlayNowPopup : TournamentScoresPopup
{
    public override void CloseByButton()
    {
        if (IsOpen)
        {
            ShowNext(GameUIEnum.TournamentLeaderboardPopup, TournamentPopupType.LeaderBoard, isAuto: true);
        }

        Close();
    }

    public void PlayClick() => CloseByButton();
}
