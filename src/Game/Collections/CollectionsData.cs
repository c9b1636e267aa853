namespace Velmora.Game;

/// <summary>Looks of the collections.</summary>
public sealed class CollectionsData;
