using System.Globalization;

namespace Velmora.Game;

/// <summary>Coins count from the first one on the line: each number of them has its own worth.</summary>
public sealed class FuelBarCoinsEvent : FuelBarEventPanelBase
{
    [FromTemplate] private List<Text> amounts = null!;

    public override void Show()
    {
        base.Show();
        for (var i = 0; i < amounts.Count; i++)
        {
            amounts[i].Value = GameManager.gameSettings!.GetFuelBarEventAmountForTarget(bar.target, i + 1).ToString(CultureInfo.InvariantCulture);
        }
    }
}
