namespace Velmora.Game;

/// <summary>The look of one kind of tournament.</summary>
public sealed class Tournament
{
    public int type { get; set; }

    /// <summary>Its symbol on the reels.</summary>
    public Sprite? Icon { get; set; }

    /// <summary>Folder of its templates in the tournaments' bundle.</summary>
    public string tournamentPath { get; set; } = "";

    public Template? GetPopup(TournamentPopupType kind) => null;

    public Template? GetTournamentsButton() => Find("TournamentsButton");

    public Template? GetTournamentsEffect() => Find("TournamentsEffect");

    private Template? Find(string name) => Core.Instance.resourceManager.GetTournamentsAsset<Template>(
        Core.Instance.gs.GetBundleNameByGraphicQuality("tournaments"), tournamentPath, name, "prefab");
}
