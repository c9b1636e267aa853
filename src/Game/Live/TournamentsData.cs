namespace Velmora.Game;

/// <summary>Looks of the tournaments.</summary>
public sealed class TournamentsData;
