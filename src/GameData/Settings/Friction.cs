namespace Velmora.GameData;

/// <summary>Cells at which the last reel may take its time, and how often.</summary>
public record Friction
{
    public int id { get; set; }
    public int slot1 { get; set; }
    public int slot2 { get; set; }
    public int slot3 { get; set; }
    public int chance { get; set; }
    public FrictionType speed { get; set; }
}
