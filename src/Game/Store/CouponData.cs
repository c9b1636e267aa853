namespace Velmora.Game;

/// <summary>The player's coupon, kept on the device.</summary>
public sealed record CouponData
{
    public int lastSeenDate { get; set; }

    public bool isActivated { get; set; }

    public int percent { get; set; }
}
