using System.Globalization;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>What a tap will cost, written where the finger goes.</summary>
public sealed class PriceTag : Behaviour
{
    /// <summary>From here on, figures no longer fit.</summary>
    private const int Million = 1_000_000;

    [FromTemplate] private Text _amount = null!;

    /// <summary>While the player's coins do not cover it.</summary>
    [FromTemplate] private SKColor _missing;

    /// <param name="price">Null when there is nothing to pay.</param>
    public void Show(int? price)
    {
        Object.SetActive(price is not null);
        if (price is { } cost)
        {
            _amount.Value = cost < Million ? cost.ToString("n0", CultureInfo.CurrentCulture) : EventTexts.Amount((ulong)cost);
            _amount.Color = GameManager.account?.coins >= (ulong)cost ? SKColors.White : _missing;
        }
    }
}
