/*
 * Shows the current coupon in the store: its percentage, a label on the coins and spins tabs, and
 * the coupon state of each pack item. Init calls ListenToCoupons, which binds SetCoupons to the
 * session's controller; each update then clears the old labels and builds the display anew. The
 * list couponLabels holds what the next update must remove.
 */
using SkiaSharp;

namespace Velmora.Game;

/// <summary>A coupon in the store: badges on the pages of coins and spins, and larger packs.</summary>
public sealed partial class StorePopup
{
    private const float FootHeight = 86;

    private readonly List<CouponLabel> couponLabels = [];

    [FromTemplate] private Template couponLabelTemplate = null!;
    [FromTemplate] private Text coinsPercent = null!;
    [FromTemplate] private Text spinsPercent = null!;
    [FromTemplate] private CanvasGroup coinsPercentGroup = null!;
    [FromTemplate] private CanvasGroup spinsPercentGroup = null!;

    private CouponsController? _coupons;

    public void SetCoupons(bool usable)
    {
        // Old labels go first, so repeated updates never stack two on one tab.
        couponLabels.ForEach(RemoveLabel);
        couponLabels.Clear();
        var coupon = usable ? CouponsController.Shown : null;
        coinsPercentGroup.Alpha = spinsPercentGroup.Alpha = coupon is null ? 0 : 1;
        if (coupon is not null)
        {
            coinsPercent.Value = spinsPercent.Value = $"{coupon.info_panel}%";
            AddLabel(OfferCategory.StorePack_coins);
            AddLabel(OfferCategory.StorePack_spins);
        }

        foreach (var item in storePacks.SelectMany(pack => pack.coinsAndSpinsElements))
        {
            item.SetToCoupon(coupon is not null);
        }
    }

    protected override void OnDestroyed() => _coupons?.OnCuponUpdated -= SetCoupons;

    /// <summary>Each session has a controller of its own.</summary>
    private void ListenToCoupons()
    {
        // Unsubscribing first keeps a repeated Init from adding SetCoupons twice or leaving it on
        // the previous controller.
        _coupons?.OnCuponUpdated -= SetCoupons;
        _coupons = GameManager.couponController;
        _coupons?.OnCuponUpdated += SetCoupons;
    }

    private static void RemoveLabel(CouponLabel label)
    {
        // The padding is reset while the label still has its parent, undoing what AddLabel set.
        label.Object.Parent!.Get<Column>()!.Padding = default;
        label.Object.Destroy();
    }

    private void AddLabel(OfferCategory category)
    {
        // The category's number doubles as the index into the tabs.
        var label = couponLabelTemplate.Instantiate<CouponLabel>(GetStoreTab((int)category).TabTransform);
        label.Object.SiblingIndex = 1;
        label.SetData(category == OfferCategory.StorePack_coins);
        couponLabels.Add(label);

        // The last shelf can be scrolled clear of what lies over the foot of the page.
        label.Object.Parent!.Get<Column>()!.Padding = new SKRect(0, 0, 0, FootHeight);
    }
}
