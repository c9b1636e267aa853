namespace Velmora.Game;

/// <summary>Backgrounds of the worlds' puzzles.</summary>
public sealed class PuzzleBackgroundsDatabase;
