namespace Velmora.Game;

/// <summary>Coins that came with rewards and wait for the counter to show them.</summary>
internal static class RewardCoins
{
    /// <summary>
    /// Hands them to the counter, those of a reward that found no popup free too. What spins, strikes and buildings have changed is left
    /// to their own screens.
    /// </summary>
    public static void Count(GameManager? gameManager) => Count(gameManager, IsFromReward);

    /// <summary>Hands the chosen changes, all of them of coins, to the counter as one.</summary>
    public static void Count(GameManager? gameManager, Predicate<Account.IncomingValues> isCounted)
    {
        if (GameManager.account is not { } account || account.incomingValues.FindAll(isCounted) is not [Account.Coins first, ..] waiting)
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
