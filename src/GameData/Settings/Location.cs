/*
 * Ties a location id to its building level count and extra building.
 */
namespace Velmora.GameData;

public record Location
{
    public int location_id { get; set; }
    public int building_level_count { get; set; }
    public int extra_building_id { get; set; }
}
