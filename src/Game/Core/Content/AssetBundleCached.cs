namespace Velmora.Game;

/// <summary>A loaded bundle and the cache version it was loaded as.</summary>
public readonly record struct AssetBundleCached(AssetPack Bundle, uint Version);
