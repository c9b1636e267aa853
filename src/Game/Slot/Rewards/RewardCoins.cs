namespace Velmora.Game;

/// <summary>Coins that came with a reward and wait for the counter to show them.</summary>
internal static class RewardCoins
{
    /// <summary>
    /// Lets the counter take the next of them. What spins, strikes and buildings have changed is left to their own screens.
    /// </summary>
    public static void CountNext(GameManager? gameManager)
    {
        if (GameManager.account is not { } account
            || account.incomingValues.Find(IsFromReward) is not Account.Coins next)
        {
            return;
        }

        account.incomingValues.Remove(next);
        gameManager?.hudManager?.coins?.SetCoinsChanged(next, false);
    }

    private static bool IsFromReward(Account.IncomingValues value) =>
        value is Account.Coins && value.from is EFrom.reward or EFrom.store or EFrom.ads or EFrom.colletion;
}
