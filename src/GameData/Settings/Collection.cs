/*
 * A pack of cards, the stars that unlock it and its reward.
 */
namespace Velmora.GameData;

public record Collection
{
    public int pack_id { get; set; }
    public int stars_to_unlock { get; set; }
    public List<Card> cards { get; set; } = [];
    public UReward ureward { get; set; } = new();
}
