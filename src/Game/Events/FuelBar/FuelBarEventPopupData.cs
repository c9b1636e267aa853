namespace Velmora.Game;

/// <summary>A running event and the bar that it brings.</summary>
public sealed record FuelBarEventPopupData(GameEvent gameEvent, MainFuelBar currBar) : IPopupData;
