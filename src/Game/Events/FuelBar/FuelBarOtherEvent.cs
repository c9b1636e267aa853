using System.Globalization;

namespace Velmora.Game;

/// <summary>Other symbols count when all three are on the line.</summary>
public sealed class FuelBarOtherEvent : FuelBarEventPanelBase
{
    [FromTemplate] private Picture rewardImage = null!;
    [FromTemplate] private Text rewardAmount = null!;
    [FromTemplate] private Text targetAmount = null!;
    [FromTemplate] private List<Sprite> rewardIcons = null!;

    public override void Show()
    {
        base.Show();
        targetAmount.Value = GameManager.gameSettings!.GetFuelBarEventAmountForTarget(bar.target, 3).ToString(CultureInfo.InvariantCulture);
        if (bar.sections.ElementAtOrDefault(GameManager.account!.mfb_section) is { } section)
        {
            SectionReward.Show(section.ureward, rewardImage, rewardAmount, rewardIcons);
        }
    }
}
