using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// Opens when a spin or a building cannot be paid: tells when the next spins come or how many coins are missing, and sells a pack.
/// </summary>
public sealed partial class OutOfCoinsGoBackPopup : Popup
{
    [FromTemplate] private Text TitleText = null!;
    [FromTemplate] private Text consolation = null!;

    /// <summary>Shown when spins are missing.</summary>
    [FromTemplate] private List<SceneObject> forSpins = [];

    /// <summary>Shown when coins are missing.</summary>
    [FromTemplate] private List<SceneObject> forCoins = [];

    /// <summary>The coins that are missing.</summary>
    [FromTemplate] private Text missing = null!;

    /// <summary>The pack for who cannot wait; hidden when the store has none.</summary>
    [FromTemplate] private SceneObject offer = null!;

    [FromTemplate] private Text packTitle = null!;
    [FromTemplate] private Picture iconCoins = null!;
    [FromTemplate] private Picture iconSpins = null!;
    [FromTemplate] private Picture smallIcon = null!;
    [FromTemplate] private Text Amount = null!;
    [FromTemplate] private Text price = null!;

    /// <summary>Coins, then spins.</summary>
    [FromTemplate] private List<Sprite> rewardIconSprites = [];

    private StoreOffer? _productData;
    private FromWhwre from;

    /// <summary>The player lacks coins rather than spins.</summary>
    private bool _needsCoins;

    public override void Init()
    {
        base.Init();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINS, this, CloseWhenCharged);
    }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        var given = data as OutOfCoinsData;
        (from, _productData) = (given?.from ?? FromWhwre.Slots, given?.productData);
        _needsCoins = given is { isCoins: true };
        forSpins.ForEach(part => part.SetActive(!_needsCoins));
        forCoins.ForEach(part => part.SetActive(_needsCoins));
        TitleText.Key = _needsCoins ? "UI/OutOfCoinsPopup.Title.Coins" : "UI/OutOfCoinsPopup.Title.Spins";
        if (_needsCoins)
        {
            consolation.Key = "UI/OutOfCoinsPopup.Consolation.Coins";
            missing.Value = MissingCoins().ToString("n0", CultureInfo.CurrentCulture);
        }

        ShowPack();
    }

    private void ShowPack()
    {
        var product = _productData is { } sold ? Core.Instance.IAPController.GetItemByStoreKey(sold.key) : null;
        var amount = product?.IsProductInitialized() == true ? GameManager.gameSettings!.GetPackAmount(_productData!) : null;
        offer.SetActive(amount is not null);
        if (amount is null)
        {
            return;
        }

        SetRewardIcon();
        price.Value = product!.PriceText;

        // A coupon counts here, too.
        Amount.Value = (IAPController.CouponInForce?.Raise(amount.Value) ?? amount.Value).ToString("n0", CultureInfo.CurrentCulture);
        packTitle.Key = $"UI/StorePackages.{_productData!.asset_name}";
    }

    private void SetRewardIcon()
    {
        var isCoins = _productData!.entity_type == SettingRewardEntityType.coins;
        var picture = isCoins ? iconCoins : iconSpins;
        picture.Sprite = Core.Instance.resourceManager.PacksData?.GetRewardSprite(_productData.asset_name) ?? picture.Sprite;
        iconCoins.Object.SetActive(isCoins);
        iconSpins.Object.SetActive(!isCoins);
        smallIcon.Sprite = rewardIconSprites[isCoins ? 0 : 1];
    }

    /// <summary>What the building that was refused costs beyond the player's coins.</summary>
    private ulong MissingCoins() =>
        gameManager?.windowsManager?.villageView is { Location: { } village, locationController: { } location }
            ? village.MissingCoins(location.CantUpgradeBuildingID)
            : 0;

    /// <summary>The player has waited: on with the game.</summary>
    private void CloseWhenCharged(uint old, uint spins)
    {
        if (IsOpen && !_needsCoins && spins >= (GameManager.account?.comboButton ?? 1))
        {
            Close();
        }
    }
}
