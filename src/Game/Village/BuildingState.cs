namespace Velmora.Game;

/// <summary>A look of a building.</summary>
/// <param name="sprite">Its picture; the same name with "_crash" shows it broken.</param>
/// <param name="height">Of its top above its foot.</param>
/// <param name="width">Of what can be tapped.</param>
public sealed record BuildingState(string? sprite, float height, float width);
