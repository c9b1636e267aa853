using System.Globalization;

namespace Velmora.Game;

/// <summary>What a box on a tournament's track holds, and the symbols that open it.</summary>
public sealed class TournamentBoxRewardInfo : BoxRewardInfo
{
    private Text? reachCountText;

    public int reachCount { get; set; }

    public override void Show()
    {
        base.Show();
        reachCountText?.Value = reachCount.ToString(CultureInfo.CurrentCulture);
    }
}
