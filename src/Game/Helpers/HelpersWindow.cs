namespace Velmora.Game;

/// <summary>The player's helpers.</summary>
public sealed class HelpersWindow : BuiltSoonWindow;
