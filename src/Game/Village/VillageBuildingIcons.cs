using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>The name of a location and the looks of its buildings, for the shop.</summary>
public sealed class VillageBuildingIcons
{
    [JsonIgnore]
    public int worldID { get; set; }

    [JsonIgnore]
    public int locID { get; set; }

    /// <summary>Key of the location's name.</summary>
    public string LocatinName { get; set; } = "";

    public VillageIcons BuildingIcons_A { get; set; } = new();

    public VillageIcons BuildingIcons_B { get; set; } = new();

    public VillageIcons BuildingIcons_C { get; set; } = new();

    public VillageIcons BuildingIcons_D { get; set; } = new();

    public VillageIcons BuildingIcons_E { get; set; } = new();

    [JsonIgnore]
    public IReadOnlyList<VillageIcons> All => [BuildingIcons_A, BuildingIcons_B, BuildingIcons_C, BuildingIcons_D, BuildingIcons_E];

    /// <summary>The pictures live in the location's bundle and go with it.</summary>
    public void Unload()
    {
    }
}
