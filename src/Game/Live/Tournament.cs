namespace Velmora.Game;

/// <summary>The look of one kind of tournament.</summary>
public sealed class Tournament
{
    public int type { get; set; }

    /// <summary>Its symbol on the reels.</summary>
    public Sprite? Icon { get; set; }

    public Template? GetPopup(TournamentPopupType kind) => null;

    public Template? GetTournamentsButton() => null;
}
