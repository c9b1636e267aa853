namespace Velmora.Game;

/// <summary>The helpers' data.</summary>
public sealed class HelpersSettings;
