namespace Velmora.Engine;

/// <summary>How the program's window is made.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "";

    /// <summary>Draw on the processor even where a graphics card would serve.</summary>
    public bool WithoutGraphicsCard { get; init; }

    /// <summary>Close after so many steps; 0 runs until the player closes the window.</summary>
    public int Steps { get; init; }

    /// <summary>File for a picture of what the window shows when it closes.</summary>
    public string? Picture { get; init; }
}
