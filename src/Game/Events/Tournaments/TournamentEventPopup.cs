/*
 * Announces the running tournament; either way out refreshes the slots window's button, may enter
 * the tournament, and then closes.
 */
namespace Velmora.Game;

/// <summary>Announces a tournament.</summary>
public sealed class TournamentEventPopup : TournamentPopup
{
    public override void CloseByButton() => Leave(isEager: false);

    public void LetsGoClick() => Leave(isEager: true);

    /// <param name="isEager">Also tells a player who has not joined how to.</param>
    private void Leave(bool isEager)
    {
        if (IsOpen && GameManager.gameSettings?.CurrentTournament is { } tournament)
        {
            gameManager!.windowsManager?.slotsWindow?.UpdateTournamentButton();
            // The close button enters only with enough symbols: at 5 of 10 it just closes, while
            // LetsGoClick enters regardless.
            if (isEager || GameManager.account!.tournamentSymbols >= tournament.start_trigger_amount)
            {
                Enter(gameManager, tournament, isAuto: true);
            }
        }

        Close();
    }
}
