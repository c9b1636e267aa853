/*
 * Shows how many coins or spins a pack holds and sells it through the in-app purchase controller.
 * Init fills the item and then calls SetToCoupon, which can be called again whenever the coupon's
 * state changes. It switches between the plain amount and the old and raised ones, and ties the
 * coupon animation to the enabling of the item's tab. Subclasses supply the tab and the number
 * format.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>A pack that is bought with money, and grows while a coupon is in force.</summary>
public abstract class MoneyPackItem : StorePackItem
{
    /// <summary>
    /// Tells whether ShowCouponAnimation is attached to the tab. It must change together with the
    /// subscription, or the animation would be attached twice or left behind.
    /// </summary>
    private bool _isSubscribedToEnableTab;

    [FromTemplate] private Text itemAmountText = null!;
    [FromTemplate] private Text couponInfo_panel = null!;
    [FromTemplate] private SceneObject couponLabel = null!;
    [FromTemplate] private SceneObject oldAmountObject = null!;
    [FromTemplate] private Text oldAmountText = null!;
    [FromTemplate] private SceneObject currentAmountObject = null!;
    [FromTemplate] private SceneObject couponAmountObject = null!;
    [FromTemplate] private Text couponAmountText = null!;
    [FromTemplate] private Animator _couponAnimator = null!;

    /// <summary>Place of its tab.</summary>
    protected abstract OfferCategory Tab { get; }

    private long Amount => GameManager.gameSettings?.GetPackAmount(product_data) ?? 0;

    public override void Init(StorePopup storePopup, StoreOffer offer, int packID)
    {
        base.Init(storePopup, offer, packID);
        // Needs the store and the offer, which the base Init sets.
        SetToCoupon(IAPController.CouponInForce is not null);
    }

    public override void SetRewardAmount() => itemAmountText.Value = Format(Amount);

    public override void ClickOnItem()
    {
        if (!isPreview)
        {
            // Tells the HUD which object was tapped before the purchase begins.
            store.gameManager?.hudManager?.SetStoreLastBuyingClick(Object);
            Core.Instance.IAPController.Buy(product_data.key);
        }
    }

    public override void SetToCoupon(bool usable)
    {
        // The plain amount and the pair of old and raised amounts are never switched on together.
        couponLabel.SetActive(usable);
        oldAmountObject.SetActive(usable);
        currentAmountObject.SetActive(!usable);
        couponAmountObject.SetActive(usable);
        if (usable)
        {
            oldAmountText.Value = Format(Amount);
            // Without a shown coupon the percentage and the raised amount keep their former texts.
            if (CouponsController.Shown is { } coupon)
            {
                couponInfo_panel.Value = $"{coupon.info_panel}%";
                couponAmountText.Value = coupon.Raise(Amount).ToString("n0", CultureInfo.CurrentCulture);
            }
        }

        // Acts only on a change, so two calls with true attach the animation once, and false
        // without an earlier true detaches nothing.
        if (usable != _isSubscribedToEnableTab)
        {
            _isSubscribedToEnableTab = usable;
            var tab = store.GetStoreTab((int)Tab);
            tab.OnEnableTab = usable ? tab.OnEnableTab + ShowCouponAnimation : tab.OnEnableTab - ShowCouponAnimation;
        }
    }

    protected abstract string Format(long amount);

    /// <summary>The store makes its items anew; those that go are told of nothing more.</summary>
    protected override void OnDestroyed()
    {
        // The tab's delegate would otherwise keep this item reachable and call its animator after
        // the item is gone.
        if (_isSubscribedToEnableTab)
        {
            store.GetStoreTab((int)Tab).OnEnableTab -= ShowCouponAnimation;
        }
    }

    private void ShowCouponAnimation() => _couponAnimator.SetTrigger("actionTrigger");
}
