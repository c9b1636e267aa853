namespace Velmora.Game;

/// <param name="source">The network that has a video ready.</param>
public sealed record FreeCoinsPopupData(IAdsSource source, PlacementType placement) : IPopupData;
