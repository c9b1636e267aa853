namespace Velmora.Game;

/// <summary>A place that is still being built. It can be visited, but the game sends nobody there.</summary>
public interface IBuiltSoon;
