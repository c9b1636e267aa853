/*
 * Turns a list of rewards into popups after dropping the empty ones. DrawRewardList counts the
 * cards, then passes a lone reward to DrawOnly and several to DrawSeveral, which choose between
 * potion popup, capsule, coupon popup and packs. Potions and support gifts open directly, the
 * others go through CheckFUEIsPlaying and may open later, while the purchase banner does not wait
 * for them.
 */
namespace Velmora.Game;

/// <summary>Rewards that come several at a time: purchases, offers, gifts of the support team.</summary>
public sealed partial class RewardsManager
{
    /// <param name="rate">What a coupon multiplied the goods by.</param>
    public void DrawRewardList(List<TReward> rewards, long rate)
    {
        // The first reward's type stands for the whole list here.
        if (rewards is [] or [{ type: SettingRewardType.weeks_reward_calendar or SettingRewardType.tournament_place }, ..])
        {
            return;
        }

        // A reward is dropped when it has no elements or a single one of amount 0; amounts 0 and 5
        // together stay. Each reward left has a first element, which IsPotion relies on, and the
        // new list lets OpenInTurn remove from it without touching the caller's.
        List<TReward> shown = [.. rewards.Where(reward => reward.elements is not ([] or [{ amount: 0 }]))];
        if (shown.Count == 0)
        {
            return;
        }

        shown.ForEach(CountCards);
        if (shown.Count == 1)
        {
            DrawOnly(shown, rate);
        }
        else
        {
            DrawSeveral(shown);
        }

        OpenPurchaseBanner();
    }

    public void OpenRewardPopupWithMultipleRewards(List<TReward> rewards) => OpenPacks(rewards, GameManager.account?.lastBuyedItem);

    public void OpenCouponRewardPopup(List<TReward> rewards) =>
        Send(GameUIEnum.CouponAfterPourchase, new CouponPurchaseRewardData(rewards));

    /// <summary>The popup is about potions only; coins of the same purchase are counted at once.</summary>
    public void OpenRewardPotionPopup(List<TReward> rewards)
    {
        RewardCoins.CountAll(_gameManager);
        Send(GameUIEnum.RewardPotionPopup, new PotionRewardData(rewards));
    }

    private static void OpenPacks(List<TReward> rewards, IAPProductBase? product)
    {
        // The popup shows one thing at a time, so each has to be a reward of its own.
        List<TReward> single = [.. rewards.SelectMany(reward => reward.elements.Select(
            element => new TReward { type = reward.type, subType = reward.subType, multiplier = reward.multiplier, elements = { element } }))];
        // A reward of coins and spins has become two by now, each with the type, subtype and
        // multiplier of the first.
        if (single.Count > 0)
        {
            Send(GameUIEnum.RewardBaseElementsPopup, new RewardBaseElementsData(single, product));
        }
    }

    private static bool IsPotion(TReward reward) => reward.elements[0].type == ERewardElementType.helpers_food;

    private static void OpenPurchaseBanner() =>
        Send(GameUIEnum.SuccessfulSendPopup, new SuccessfullSendData(SendType.TransactionSuccessful));

    private void DrawOnly(List<TReward> rewards, long rate)
    {
        if (IsPotion(rewards[0]))
        {
            OpenRewardPotionPopup(rewards);
            return;
        }

        CheckFUEIsPlaying(() =>
        {
            // The subtype decides before the rate: a capsule opens even at rate 2, and only a
            // reward without subtype gets the coupon popup from 2 upwards.
            if (rewards[0].subType != ERewardSubType.None)
            {
                OpenCapsule(new RewardData(rewards[0]));
            }
            else if (rate < 2)
            {
                OpenRewardPopupWithMultipleRewards(rewards);
            }
            else
            {
                OpenCouponRewardPopup(rewards);
            }
        });
    }

    private void DrawSeveral(List<TReward> rewards)
    {
        switch (rewards[0].type)
        {
            // Potions are picked out first, as the next case also takes store and would open a
            // capsule for them.
            case SettingRewardType.store when IsPotion(rewards[0]):
                OpenRewardPotionPopup(rewards);
                break;
            case SettingRewardType.so_first_time or SettingRewardType.so_mothers_day or SettingRewardType.store:
                CheckFUEIsPlaying(() => OpenInTurn(rewards, 0));
                break;
            case SettingRewardType.so_spins:
                CheckFUEIsPlaying(() => OpenRewardPopupWithMultipleRewards(rewards));
                break;
            case SettingRewardType.support_gift:
                // Their capsule comes last.
                OpenInTurn(rewards, rewards.Count - 1);
                break;
        }
    }

    /// <summary>The capsule first, then the packs.</summary>
    private void OpenInTurn(List<TReward> rewards, int capsule)
    {
        var first = rewards[capsule];
        // Taken out before the packs are shown, or it would appear twice: of three rewards, one
        // comes in the capsule and two are left for the callback.
        rewards.RemoveAt(capsule);
        OpenCapsule(new RewardData(first, isSpecialOffer: true, () => OpenRewardPopupWithMultipleRewards(rewards)));
    }
}
