namespace Velmora.GameData;

/// <summary>The step to which coins are rounded when the raw amount lies within [min, max].</summary>
public record RoundUp
{
    public ulong min { get; set; }
    public ulong max { get; set; }
    public ulong value { get; set; }
}
