namespace Velmora.Game;

/// <summary>Icons of the worlds.</summary>
public sealed class WorldIconsMapper;
