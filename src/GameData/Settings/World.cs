/*
 * Groups a world's locations with its pack number and two separate rewards, which start as empty
 * objects and not as null.
 */
namespace Velmora.GameData;

public record World
{
    public string name { get; set; } = "";
    public int pack_id { get; set; }
    public List<Location> location { get; set; } = [];
    public UReward world_ureward { get; set; } = new();
    public UReward puzzle_ureward { get; set; } = new();
}
