namespace Velmora.Game;

/// <summary>The result of an earlier tournament waits to be collected. Asks for the place, which the popup shows.</summary>
public sealed class TournamentReward : Condition
{
    public static bool IsWaiting => GameManager.account is { tournament_id: not 0 } account && account.tournament_id != account.current_tournament_id;

    public override bool IsReady()
    {
        if (IsWaiting)
        {
            GameManager.account!.reqOldTournamentPlaceByID();
        }

        return IsWaiting;
    }
}
