namespace Velmora.Game;

/// <summary>A place that is still being built. It can be visited, but no badge sends the player there.</summary>
public interface IBuiltSoon;
