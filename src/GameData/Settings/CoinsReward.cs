namespace Velmora.GameData;

/// <summary>Coins of a store pack, one amount for each player level.</summary>
public record CoinsReward
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public List<ulong> data { get; set; } = [];
}
