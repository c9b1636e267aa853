namespace Velmora.Game;

/// <summary>The coupon's badge on a page of the store.</summary>
public sealed class CouponLabel : Behaviour
{
    [FromTemplate] private Text percentText = null!;
    [FromTemplate] private SceneObject coinsIcon = null!;
    [FromTemplate] private SceneObject spinsIcon = null!;
    [FromTemplate] private SceneObject coinsText = null!;
    [FromTemplate] private SceneObject spinsText = null!;

    public void SetData(bool isCoins)
    {
        coinsIcon.SetActive(isCoins);
        coinsText.SetActive(isCoins);
        spinsIcon.SetActive(!isCoins);
        spinsText.SetActive(!isCoins);
        var coupon = CouponsController.Shown;
        percentText.Value = $"{coupon?.info_panel}%";

        // The coupon may have ended just now.
        Object.SetActive(coupon is not null);
    }
}
