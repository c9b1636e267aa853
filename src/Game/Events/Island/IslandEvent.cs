namespace Velmora.Game;

/// <summary>The player's island bonus, kept on the device.</summary>
public sealed record IslandEvent
{
    public int id { get; set; }

    public string eventKey { get; set; } = "";

    public UReward ureward { get; set; } = new();

    public int lastSeenDate { get; set; }

    public int timeToEnd { get; set; }

    public bool isActivated { get; set; }

    public bool isReward { get; set; }

    public int worldID { get; set; } = -1;

    public int locID { get; set; } = -1;

    public string locName { get; set; } = "";
}
