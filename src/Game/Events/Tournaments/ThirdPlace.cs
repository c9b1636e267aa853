namespace Velmora.Game;

/// <summary>The bronze step.</summary>
public sealed class ThirdPlace : TournamentWinnerElement;
