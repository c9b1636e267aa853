namespace Velmora.Game;

/// <summary>The whole pictures of the worlds' puzzles.</summary>
public sealed class PuzzleBackgroundsDatabase
{
    /// <summary>By world.</summary>
    public List<Sprite> Backgrounds { get; set; } = [];

    public Sprite? GetBackground(int index) => Backgrounds.ElementAtOrDefault(index) ?? Backgrounds.FirstOrDefault();
}
