namespace Velmora.Game;

/// <summary>How a reel runs out.</summary>
/// <param name="startSpeed">Units a second.</param>
/// <param name="spinTime">Reel seconds until it stands.</param>
/// <param name="funcCoef">Above 1 it keeps its speed and stops hard, below 1 it crawls to the end.</param>
/// <param name="maxSpeedForAnimation">Below this speed the symbols can be seen.</param>
/// <param name="shiftPosition">Where the strip starts, from the target: it makes the target arrive just above the line.</param>
public readonly record struct SlotFriction(float startSpeed, float spinTime, float funcCoef, float maxSpeedForAnimation, float shiftPosition);
