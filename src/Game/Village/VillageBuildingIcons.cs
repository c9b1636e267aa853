using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>Icons of one village's buildings.</summary>
public sealed class VillageBuildingIcons
{
    [JsonIgnore]
    public int worldID { get; set; }

    [JsonIgnore]
    public int locID { get; set; }

    /// <summary>Key of the location's name.</summary>
    public string LocatinName { get; set; } = "";

    /// <summary>The pictures live in the location's bundle and go with it.</summary>
    public void Unload()
    {
    }
}
