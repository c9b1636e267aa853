using System.Globalization;

namespace Velmora.Game;

/// <summary>Coins for the next thing to build, and some more. Every way out of it takes them.</summary>
public sealed class MissingResourcesRewardPopup : Popup
{
    [FromTemplate] private Text coinsAmountText = null!;
    private uint coinsAmount;
    private bool _isClaimed;

    public override void Open()
    {
        coinsAmount = CountCoins();
        coinsAmountText.Value = coinsAmount.ToString("n0", CultureInfo.CurrentCulture);
        base.Open();
    }

    public void ClaimButton()
    {
        if (_isClaimed || !IsSeen)
        {
            return;
        }

        _isClaimed = true;
        gameManager?.hudManager?.SetStoreLastBuyingClick(gameManager.GetRootForPopups());
        GameManager.account?.reqMissingResourcesReward(coinsAmount);
        Close();
    }

    /// <summary>What the cheapest repair or upgrade still lacks, and the fixed part. The server counts it again.</summary>
    private static uint CountCoins()
    {
        var extra = GameManager.gameSettings?.missing_resources_coins_amount ?? 0;
        if (GameManager.account is not { } account)
        {
            return (uint)extra;
        }

        var cheapest = account.buildings
            .SelectMany(building => new[] { building.RepairPrice, building.price.Cast<int?>().ElementAtOrDefault((int)building.level) })
            .Min();
        return (uint)(Math.Max(0, (cheapest ?? 0) - (long)account.coins) + extra);
    }
}
