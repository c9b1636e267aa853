/*
 * Fills one item of a shelf from its offer and is the base for coins, spins, potions and capsules.
 * Init stores the store, offer and pack ID, then calls the steps that subclasses override for
 * picture and amount. Overrides of Init call the base first, as their own steps rely on those
 * values. Taps and coupons do nothing here; subclasses give them a meaning.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>An offer on a shelf of the store: its picture, its name, its price.</summary>
public class StorePackItem : Behaviour
{
    /// <summary>
    /// The lowest info_panel that earns a badge; subtracting it gives the index into offerSprites.
    /// </summary>
    private const int BestValue = 2;

    /// <summary>By the kind of badge, best value first.</summary>
    private List<Sprite> offerSprites = [];

    private Picture? offerIcon;
    private Text? offerText;

    [FromTemplate] private Picture _itemImage = null!;
    [FromTemplate] private Text _itemTitleText = null!;
    [FromTemplate] private Text _priceText = null!;

    public StoreOffer product_data { get; private set; } = null!;

    /// <summary>Only shown, such as in a panel: it cannot be tapped.</summary>
    public bool isPreview { get; set; }

    protected StorePopup store { get; private set; } = null!;

    protected int _packID { get; private set; }

    public virtual void Init(StorePopup storePopup, StoreOffer offer, int packID)
    {
        (store, product_data, _packID) = (storePopup, offer, packID);
        // The steps from here on read product_data, so the offer has to be stored before them.
        ShowBadge();
        SetRewardIcon();
        if (offer.type == EIAPProductDataType.in_real_currency)
        {
            // Real money prices come as ready text from the purchase controller; the text is empty
            // when it has no such item.
            _priceText.Value = Core.Instance.IAPController.GetItemByStoreKey(offer.key)?.PriceText ?? "";
        }
        else if (offer.type == EIAPProductDataType.in_game_currency)
        {
            _priceText.Value = offer.price.ToString("n0", CultureInfo.CurrentCulture);
        }

        // Runs inside the base Init, so an override can use the store and the offer but nothing
        // its own Init sets afterwards.
        SetRewardAmount();
        _itemTitleText.Key = $"UI/StorePackages.{offer.asset_name}";
    }

    public virtual void SetRewardIcon()
    {
        // An offer without a sprite of its name keeps the picture already on the item.
        if (Core.Instance.resourceManager.PacksData?.GetRewardSprite(product_data.asset_name) is { } picture)
        {
            _itemImage.Sprite = picture;
        }
    }

    /// <summary>
    /// Left empty for items without an amount to show; MoneyPackItem writes its coins or spins
    /// here.
    /// </summary>
    public virtual void SetRewardAmount()
    {
    }

    public virtual void ClickOnItem()
    {
    }

    public virtual void SetToCoupon(bool usable)
    {
    }

    private void ShowBadge()
    {
        // An info_panel of 1 gives -1 and hides the badge, 2 gives 0 for best value, and 3 gives 1
        // for popular.
        var kind = product_data.info_panel - BestValue;
        offerIcon?.Object.SetActive(kind >= 0);
        if (kind >= 0 && offerIcon is not null && offerText is not null)
        {
            // A kind beyond the list keeps the present sprite, and its text is the popular one, as
            // for each kind above 0.
            offerIcon.Sprite = offerSprites.ElementAtOrDefault(kind) ?? offerIcon.Sprite;
            offerText.Key = kind == 0 ? "UI/StorePopup.Button.BestValue" : "UI/StorePopup.Button.Popular";
        }
    }
}
