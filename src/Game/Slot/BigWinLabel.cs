using System.Globalization;

namespace Velmora.Game;

/// <summary>Rolls up the coins of a big win in the middle of the screen.</summary>
public sealed class BigWinLabel : Behaviour
{
    public Text amount { get; set; } = null!;

    public float rollSeconds { get; set; } = 1.1f;

    protected override void OnStart()
    {
        if (Object.GetInParents<SlotsWindow>() is { } window)
        {
            Tween.Number(Object, 0, window.result.reward_count, rollSeconds, Show).Ease(Ease.OutCubic)
                .OnComplete(() => Tween.PunchScale(amount.Object, 0.18f, 0.35f, 8));
        }
    }

    private void Show(long value) => amount.Value = value.ToString("n0", CultureInfo.InvariantCulture);
}
