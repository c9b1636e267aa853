namespace Velmora.Game;

/// <summary>Coins that came with rewards and wait for the counter to show them.</summary>
internal static class RewardCoins
{
    /// <summary>Hands them to the counter. What spins, strikes and buildings have changed is left to their own screens.</summary>
    public static void Count(GameManager? gameManager) => Show(gameManager, GameManager.account?.TakeGivenCoins());

    /// <summary>Hands all that waits to the counter.</summary>
    public static void CountAll(GameManager? gameManager) => Show(gameManager, GameManager.account?.TakeCoins());

    private static void Show(GameManager? gameManager, Account.Coins? change)
    {
        if (change is not null)
        {
            gameManager?.hudManager?.coins?.SetCoinsChanged(change, false);
        }
    }
}
