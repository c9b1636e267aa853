namespace Velmora.Game;

/// <summary>The result of an earlier tournament waits to be collected. Asks for the place, which the popup shows.</summary>
public sealed class TournamentReward : Condition
{
    public override bool IsReady()
    {
        if (GameManager.account is not { HasTournamentResult: true } account)
        {
            return false;
        }

        account.reqOldTournamentPlaceByID();
        return true;
    }
}
