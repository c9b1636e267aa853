/*
 * Shows what a coupon purchase brought, then closes by itself. SetData keeps the rewards, and Open
 * starts one Count routine per reward beside a PlayRewardFlying routine. They run side by side and
 * are matched by their waits alone, so a change to one timing must be checked against the others.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>Thanks for a purchase with a coupon: what it brought, and the goods fly to their counter.</summary>
public sealed class CouponAfterPurchasePopup : Popup
{
    [FromTemplate] private CanvasGroup coinsGroup = null!;
    [FromTemplate] private CanvasGroup spinsGroup = null!;
    [FromTemplate] private Text coinsAmount = null!;
    [FromTemplate] private Text spinsAmount = null!;
    [FromTemplate] private Text coinsPercent = null!;
    [FromTemplate] private Text spinsPercent = null!;
    [FromTemplate] private SceneObject _flyAnimationSpawnTransform = null!;

    private List<TReward> _rewards = [];

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Other data, or none, gives an empty list: both groups stay hidden and the popup still
        // closes after its waits.
        _rewards = (data as CouponPurchaseRewardData)?.rewards ?? [];
    }

    public override void Open()
    {
        base.Open();
        (coinsGroup.Alpha, spinsGroup.Alpha) = (0, 0);
        // The last element shown is the one that flies to its counter; null when there is none.
        TRewardElement? last = null;
        // Takes the first element of each reward and skips rewards without elements.
        foreach (var element in _rewards.Select(reward => reward.elements.FirstOrDefault()).OfType<TRewardElement>())
        {
            // Every type other than coins is shown in the spins group.
            var (group, amount, percent) = element.type == ERewardElementType.coins
                ? (coinsGroup, coinsAmount, coinsPercent)
                : (spinsGroup, spinsAmount, spinsPercent);
            group.Alpha = 1;
            StartRoutine(Count(amount, element.amount, percent));
            percent.Value = $"{CouponData.Current?.percent}%";
            last = element;
        }

        StartRoutine(PlayRewardFlying(last));
    }

    /// <summary>First the pack as it was on the shelf, then what the coupon adds.</summary>
    private static IEnumerator<Wait> Count(Text amount, long whole, Text percent)
    {
        void Write(long shown) => amount.Value = shown.ToString("n0", CultureInfo.CurrentCulture);
        // Works the pack back out of the total: 1200 with a 20 percent coupon gives 120000 / 120 =
        // 1000, so the bonus counts from 1000 to 1200. Integer division rounds down, and without a
        // coupon the pack equals the total.
        var pack = whole * 100 / (100 + (CouponData.Current?.percent ?? 0));
        Tween.Number(amount.Object, 0, pack, 0.35f, Write).Ease(Ease.OutCubic);
        // Longer than the 0.35 second count, so that one is done before the next writes to the
        // same text.
        yield return Wait.Seconds(0.65);
        Tween.PunchScale(percent.Object.Parent!, 0.35f, 0.4f, 2);
        Tween.PunchScale(amount.Object, 0.3f, 0.4f, 2);
        amount.Stage.System<Effects>().Play("effects/stars", amount.Object.Parent!, amount.Object.LocalPosition)?.SetAsFirstSibling();
        Tween.Number(amount.Object, pack, whole, 0.4f, Write).Ease(Ease.OutCubic);
    }

    private IEnumerator<Wait> PlayRewardFlying(TRewardElement? reward)
    {
        // Count ends at about 1.05 seconds (0.65 + 0.4), so the goods leave after the full amount
        // is shown.
        yield return Wait.Seconds(1.5);
        var hud = gameManager?.hudManager;
        if (reward is not null)
        {
            hud?.SendToCounter(reward.type, reward.amount, _flyAnimationSpawnTransform, new Vector2(1, 0), needToChangeOrder: true);
        }

        // Leaves time for the flight before the HUD parts are put back and the popup closes.
        yield return Wait.Seconds(2.5);
        hud?.ShowMenuButtonAhead(false);
        hud?.coins?.AddToAhead(false);
        Close();
    }
}
