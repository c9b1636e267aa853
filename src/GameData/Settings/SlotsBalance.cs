namespace Velmora.GameData;

/// <summary>A kind of outcome: how often it comes, and the rows it may show. Groups are the balances one can be switched to.</summary>
public record SlotsBalance
{
    public int chance { get; set; }
    public List<Slots> testData { get; set; } = [];
    public int group { get; set; }
}
