namespace Velmora.Game;

/// <summary>The look of one kind of tournament.</summary>
public sealed class Tournament
{
    public int type { get; set; }

    /// <summary>Its symbol on the reels.</summary>
    public Sprite? Icon { get; set; }

    /// <summary>Folder of its templates in the tournaments' bundle.</summary>
    public string tournamentPath { get; set; } = "";

    /// <summary>Its name, in the sheet "UI".</summary>
    public string tournamentNameKey { get; set; } = "";

    public Template? GetPopup(TournamentPopupType kind) => kind switch
    {
        TournamentPopupType.Event => Find("TournamentsEventPopup"),
        TournamentPopupType.JoinEvent => Find("TournamentsJoinEventPopup"),
        TournamentPopupType.LeaderBoard => Find("TournamentsLeaderboardPopup"),
        TournamentPopupType.Winner => Find("TournamentsWinnerPopup"),
        TournamentPopupType.PlayNow => Find("TournamentsPlayNowPopup"),
        TournamentPopupType.LeaderBoardInfo => Find("TournamentsLeaderboardInfoPopup"),
        _ => null,
    };

    /// <summary>The button on the slot machine's page.</summary>
    public Template? GetTournamentsButton() => Find("TournamentsButton");

    /// <summary>What shows the symbols that a spin has won.</summary>
    public Template? GetTournamentsEffect() => Find("TournamentsEffect");

    private Template? Find(string name) => Core.Instance.resourceManager.GetTournamentsAsset<Template>(
        Core.Instance.gs.GetBundleNameByGraphicQuality("tournaments"), tournamentPath, name, "prefab");
}
