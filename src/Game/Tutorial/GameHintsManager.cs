namespace Velmora.Game;

/// <summary>Hints that appear during play.</summary>
public sealed class GameHintsManager
{
    /// <summary>0 when no hint shows.</summary>
    public int currentHint { get; private set; }

    public void CheckOpenWindows()
    {
    }

    public void CheckSlotHints()
    {
    }
}
