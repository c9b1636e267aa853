/*
 * Presents the reward held in gameManager.cardToShare and lets the player tell others about it.
 * Init turns that reward into one picture and one line of text, and Share sends the same line on.
 * Close clears cardToShare, which DailyBonusWindow tests on closing to decide whether to open this
 * popup.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The golden card that the magician has just dealt, to be shown around.</summary>
public sealed class DailyBonusSharePopup : Popup, IBotPlayed
{
    private const string AskedKey = "DailyBonusBig";

    [FromTemplate] private Picture _prize = null!;
    [FromTemplate] private Text _amount = null!;

    /// <summary>Spins, coins.</summary>
    [FromTemplate] private List<Sprite> RewardBig = null!;

    public override void Init()
    {
        base.Init();
        var reward = gameManager!.cardToShare?.ureward ?? new UReward();
        // Spins take precedence: a reward with 5 spins and 1,000 coins shows only the spins.
        var isSpins = reward.spins > 0;
        var amount = isSpins ? reward.spins : (long)reward.CoinsAmount;
        _prize.Sprite = RewardBig[isSpins ? 0 : 1];
        _amount.Value = $"+{amount.ToString("n0", CultureInfo.CurrentCulture)} {Stage.Texts.Counted(isSpins ? "Common.Spin" : "Common.Coins", amount)}";
    }

    public void Share() => SharingManager.Tell(Account.ShareTrigger.BigDaily, "Share.3FBPostDetails", _amount.Value, "dailybonus/daily_bonus_coins_share");

    public void BotAction() => Close();

    public override void Close()
    {
        gameManager!.cardToShare = null;
        var preferences = Stage.Device.Preferences;
        // The flag is stored before the rating popup is requested, so later closings skip the
        // request.
        if (RateUsPopup.IsWanted && preferences.GetInt(AskedKey) == 0)
        {
            preferences.Set(AskedKey, 1);
            gameManager.uiManager?.AskAtLeisure(GameUIEnum.RateTheGamePopup);
        }

        base.Close();
    }
}
