namespace Velmora.Game;

/// <summary>Coins that came with rewards and wait for the counter to show them.</summary>
internal static class RewardCoins
{
    /// <summary>
    /// Hands them to the counter, those of a reward that found no popup free too. What spins, strikes and buildings have changed is left
    /// to their own screens.
    /// </summary>
    public static void Count(GameManager? gameManager)
    {
        if (GameManager.account is not { } account || account.incomingValues.FindAll(IsFromReward) is not [Account.Coins first, ..] waiting)
        {
            return;
        }

        account.incomingValues.RemoveAll(waiting.Contains);
        var sum = new Account.Coins { oldValue = first.oldValue, amount = waiting.Sum(change => change.amount), from = first.from };
        gameManager?.hudManager?.coins?.SetCoinsChanged(sum, false);
    }

    private static bool IsFromReward(Account.IncomingValues value) =>
        value is Account.Coins && value.from is EFrom.reward or EFrom.store or EFrom.ads or EFrom.colletion;
}
