namespace Velmora.Game;

/// <summary>What a purchase with a coupon brought.</summary>
public sealed record CouponPurchaseRewardData(List<TReward> rewards) : IPopupData;
