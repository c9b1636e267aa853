namespace Velmora.GameData;

/// <summary>One row of reel cells. In the document its "data" is the cells, then kind, amount and targetIconAmount.</summary>
public record Slots
{
    public int chance { get; set; }
    public List<ESlot> data { get; set; } = [];

    /// <summary>What the row pays. Only the services read it.</summary>
    public ESlot kind { get; set; }

    /// <summary>Per cent of the level's column for coins, else a plain number. Only the services read it.</summary>
    public int amount { get; set; }

    /// <summary>Units the row adds to the fuel bar.</summary>
    public int targetIconAmount { get; set; }
}
