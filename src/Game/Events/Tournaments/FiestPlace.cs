namespace Velmora.Game;

/// <summary>The winner's step.</summary>
public sealed class FiestPlace : TournamentWinnerElement;
