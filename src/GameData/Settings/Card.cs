/*
 * One card of a Collection, with its type and giftable flag.
 */
namespace Velmora.GameData;

public record Card
{
    public int id { get; set; }
    public int type { get; set; }
    public bool giftable { get; set; }
}
