namespace Velmora.Game;

/// <summary>Counters and buttons over the game's screens.</summary>
public sealed class HUDManager : Behaviour;
