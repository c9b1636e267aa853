/*
 * A helper's id, status and unlock level, an entry of helpers_list.
 */
namespace Velmora.GameData;

public record HelperData
{
    public int id { get; set; }
    public int status { get; set; }
    public int unlock_level { get; set; }
}
