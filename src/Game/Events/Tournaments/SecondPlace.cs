namespace Velmora.Game;

/// <summary>The silver step.</summary>
public sealed class SecondPlace : TournamentWinnerElement;
