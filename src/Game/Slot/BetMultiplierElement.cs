/*
 * Writes the account's bet, such as 5X, at its parent's origin and destroys its own object after
 * 1.25 seconds.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>The new bet, large, for a moment.</summary>
public sealed class BetMultiplierElement : Behaviour
{
    private const float Seconds = 1.25f;

    public CanvasGroup? group { get; set; }

    public Text? _winCountText { get; set; }

    public void Show()
    {
        group?.Alpha = 1;
        // The caller must set comboButton first; without an account this reads 1X.
        _winCountText?.Value = (GameManager.account?.comboButton ?? 1) + "X";

        Object.LocalPosition = Vector2.Zero;
        After(Seconds, Hide);
    }

    public void Hide() => Object.Destroy();
}
