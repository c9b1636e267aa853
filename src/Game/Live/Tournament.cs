namespace Velmora.Game;

/// <summary>The look of one kind of tournament.</summary>
public sealed class Tournament
{
    public int type { get; set; }

    public Template? GetPopup(TournamentPopupType kind) => null;
}
