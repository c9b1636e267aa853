namespace Velmora.Game;

/// <summary>A purchase with money.</summary>
/// <param name="Price">In the store's currency.</param>
/// <param name="TransactionID">The store's own number of the purchase.</param>
public sealed record EventsPurchaseParam(float Price, string Currency, string ProductID, string TransactionID, float PriceUSD);

/// <summary>The store was asked for something that costs money.</summary>
/// <param name="TriggerID">What had led the player to the store, and from where.</param>
public sealed record BuyIAPParam(float Price, string ProductID, string TriggerID, string TriggerSourceID, Account.PurchaseResult Result) : PlayerReport;

/// <summary>The store's page opened.</summary>
/// <param name="IsAuto">False when nobody asked for it; the name says the opposite.</param>
/// <param name="OfferNames">Keys of the special offers that run.</param>
public sealed record BankOpenParam(bool IsAuto, string TriggerSourceID, string TriggerID, IReadOnlyList<string> OfferNames) : PlayerReport
{
    public bool SpecialOffer => OfferNames.Count > 0;
}

/// <summary>Something was bought, for coins or for money.</summary>
/// <param name="PriceInCoins">0 for money.</param>
/// <param name="IsAuto">As when the store opened.</param>
/// <param name="OfferIds">The special offers that run.</param>
public sealed record BankPurchaseParam(
    string PurchaseName, int PriceInCoins, bool IsAuto, string TriggerSourceID, string TriggerID, IReadOnlyList<int> OfferIds) : PlayerReport
{
    public bool SpecialOffer => OfferIds.Count > 0;
}

/// <summary>A special offer was shown.</summary>
/// <param name="offer_showed_1">Its key.</param>
public sealed record OfferShowUpParam(bool IsAuto, string offer_showed_1) : PlayerReport;

/// <summary>A special offer was bought, or nearly.</summary>
/// <param name="TimeToEnd">Seconds; -1 for an offer without an end.</param>
/// <param name="NewDepositor">The player's first purchase.</param>
public sealed record OfferPurchaseParam(
    bool IsAuto, int TimeToEnd, string PurchaseName, float Price, Account.PurchaseResult Result, bool NewDepositor) : PlayerReport;

public enum CouponAction
{
    Claimed = 1,
    Closed = 2,
}

/// <summary>The player left the popup that tells of a coupon.</summary>
public sealed record StoreCouponPopupParam(CouponAction CouponAction, int CouponID, int TimeToEnd) : PlayerReport;

public enum CouponActivation
{
    Activated = 1,
    Ended = 2,
}

public sealed record StoreCouponActivateParam(CouponActivation CouponActivation, int CouponID, int TimeToEnd) : PlayerReport;

public enum AdvertStep
{
    Watched = 1,
    Started = 2,
}

/// <summary>What an advert pays: a kind of <see cref="ERewardElementType"/>, or one of these.</summary>
public enum AdvertReward
{
    Travel = 3,
    NotKnownYet = 99,
}

public sealed record ADParam(PlacementType Source, AdvertReward RewardType, int RewardAmount, AdvertStep Complete) : PlayerReport;
