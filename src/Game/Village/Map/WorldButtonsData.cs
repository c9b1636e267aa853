namespace Velmora.Game;

/// <summary>Looks of the worlds' buttons on the map.</summary>
public sealed class WorldButtonsData;
