using System.Globalization;

namespace Velmora.Game;

/// <summary>Other symbols count when all three are on the line.</summary>
public sealed class FuelBarOtherEvent : FuelBarEventPanelBase
{
    [FromTemplate] private Text targetAmount = null!;

    public override void Show()
    {
        base.Show();
        targetAmount.Value = GameManager.gameSettings!.GetFuelBarEventAmountForTarget(bar.target, 3).ToString(CultureInfo.InvariantCulture);
    }
}
