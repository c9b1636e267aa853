using System.Globalization;

namespace Velmora.Game;

/// <summary>A place among the best ten, but not on the podium.</summary>
public sealed class TopPlace : TournamentWinnerElement
{
    [FromTemplate] private Text place = null!;

    public override void Init()
    {
        base.Init();
        place.Value = GameManager.account!.TournamentResult.GetValueOrDefault().Place.ToString(CultureInfo.CurrentCulture);
    }
}
