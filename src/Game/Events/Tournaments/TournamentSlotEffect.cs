using System.Globalization;

namespace Velmora.Game;

/// <summary>The symbols that a spin has won, shown over the reels before they fly to the tournament's button.</summary>
public sealed class TournamentSlotEffect : Behaviour
{
    [FromTemplate] private Text _elementsAmountText = null!;
    [FromTemplate] private SceneObject _elementsAmountTR = null!;

    public void ShowElementsAmount(int count)
    {
        _elementsAmountText.Value = count.ToString(CultureInfo.CurrentCulture);
        _elementsAmountTR.SetActive(true);
        _elementsAmountTR.LocalScale = System.Numerics.Vector2.Zero;
        Tween.Scale(_elementsAmountTR, 1, 0.25f).Ease(Ease.OutBack)
            .OnComplete(() => Tween.Scale(_elementsAmountTR, 0, 0.25f).Ease(Ease.InBack).Delay(0.45f));
    }
}
