/*
 * Shows the upgrade gift from the game settings and hands it out. Open fills the amount and icon
 * before the popup opens; ClaimReward asks the account for the gift, clears the saved flag that
 * BundleUpgraded reads, and closes.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The gift for new content.</summary>
public sealed class UpdateRewardPopup : Popup
{
    [FromTemplate] private Text rewardAmount = null!;
    [FromTemplate] private Picture rewardIcon = null!;

    /// <summary>Coins, spins.</summary>
    private List<Sprite> rewardSprites = [];

    private bool _isClaimed;

    public override void Open()
    {
        var reward = GameManager.gameSettings!.reward_upgrade_bundles.ureward;
        if (reward.coins != 0)
        {
            rewardAmount.Value = reward.CoinsAmount.ToString("n0", CultureInfo.CurrentCulture);
            rewardIcon.Sprite = rewardSprites[0];
        }

        // Runs after the coins, so a gift with both shows only its spins.
        if (reward.spins > 0)
        {
            rewardAmount.Value = reward.spins.ToString(CultureInfo.CurrentCulture);
            rewardIcon.Sprite = rewardSprites[1];
        }

        base.Open();
    }

    public void ClaimReward()
    {
        if (_isClaimed || !IsSeen)
        {
            return;
        }

        // Set before the request, so a second tap sends none.
        _isClaimed = true;
        gameManager?.hudManager?.SetStoreLastBuyingClick(gameManager.GetRootForPopups());
        GameManager.account?.reqUpgradeBundlesReward();
        if (Core.Instance.localStorage is { } storage)
        {
            storage.isBudleUpgrade = false;
            storage.SaveAll();
        }

        Close();
    }
}
