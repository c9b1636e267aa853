namespace Velmora.GameData;

/// <summary>Spins of a store pack, one amount for each player level.</summary>
public record SpinsReward
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public List<long> data { get; set; } = [];
}
