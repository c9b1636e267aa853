namespace Velmora.Engine;

/// <summary>What a window is drawn with.</summary>
public enum WindowDrawing
{
    /// <summary>The graphics card, unless there is none or the processor only plays one.</summary>
    Best,
    Card,
    Processor,

    /// <summary>The processor, which paints every frame from scratch: to compare with when a picture looks wrong.</summary>
    Plain,
}

/// <summary>How the program's window is made.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "";

    /// <summary>Name of the picture that the system shows for the window.</summary>
    public string Icon { get; init; } = "";

    public WindowDrawing Drawing { get; init; }

    /// <summary>Close after so many steps; 0 runs until the player closes the window.</summary>
    public int Steps { get; init; }

    /// <summary>File for a picture of what the window shows when it closes.</summary>
    public string? Picture { get; init; }
}
