namespace Velmora.Services;

/// <summary>What became of the players when their file was found damaged at the start.</summary>
public enum Restoration
{
    /// <summary>The file was sound.</summary>
    None,

    /// <summary>No player lost anything.</summary>
    Whole,

    /// <summary>Some players are as they were when the last good copy was made.</summary>
    FromCopy,

    /// <summary>Some players are lost, and there was no copy.</summary>
    Partial,
}
