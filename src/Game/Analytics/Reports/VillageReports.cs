namespace Velmora.Game;

/// <summary>A building was raised or repaired, maybe on a visit to an earlier place.</summary>
/// <param name="Complete">It was the last one of its place.</param>
/// <param name="PuzzleComplete">It was the wonder, which brings a piece of the puzzle.</param>
public sealed record LocationParam(
    int World, int Location, bool Repair, int BuildingID, int BuildingLevel, bool Complete, bool PuzzleComplete) : PlayerReport;

/// <summary>A pack of statues is complete.</summary>
public sealed record CollectionParam(int CollectionID, int World, uint AllStars) : PlayerReport;

/// <param name="Progress">Pieces of the world's puzzle.</param>
public sealed record PuzzlesParam(int World, int Progress) : PlayerReport;
