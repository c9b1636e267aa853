namespace Velmora.Game;

/// <summary>How one building looks.</summary>
public sealed class VillageIcons
{
    /// <summary>By level, from the first on.</summary>
    public List<Sprite> BuildingIcons { get; set; } = [];

    /// <summary>After the location's extra upgrade.</summary>
    public Sprite? ExtraBuilding { get; set; }
}
