namespace Velmora.Game;

/// <summary>Looks of the store's packs and offers.</summary>
public sealed class StorePacksData;
