namespace Velmora.Game;

/// <param name="OnSucces">Told the location when the player travels.</param>
public sealed record BackToOldWorldsData(int worldId, int id, Action<int> OnSucces) : IPopupData;
