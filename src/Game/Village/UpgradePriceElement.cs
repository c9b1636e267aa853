using System.Globalization;

namespace Velmora.Game;

/// <summary>What an upgrade cost, rising from the building.</summary>
public sealed class UpgradePriceElement : Behaviour
{
    private const float Seconds = 2;

    [FromTemplate] private Animator _animator = null!;
    [FromTemplate] private Text _priceText = null!;

    /// <param name="isRight">It leans to the right; at the right edge of the screen it leans to the left.</param>
    public void Show(long price, bool isRight)
    {
        if (!isRight)
        {
            _animator.SetTrigger("leftTrigger");
        }

        _priceText.Value = price.ToString("n0", CultureInfo.CurrentCulture);
        After(Seconds, Object.Destroy);
    }
}
