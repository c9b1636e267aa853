using System.Globalization;

namespace Velmora.Game;

/// <summary>The player's island bonus, kept on the device.</summary>
public sealed record IslandEvent
{
    public int id { get; set; }

    public string eventKey { get; set; } = "";

    public UReward? ureward { get; set; }

    /// <summary>The coins that were promised for this location; at the next one the same reward would hold more.</summary>
    public long coins { get; set; }

    /// <summary>When the countdown began; 0 while none runs.</summary>
    public int lastSeenDate { get; set; }

    public int timeToEnd { get; set; }

    public bool isActivated { get; set; }

    /// <summary>The player's level when a finished location began the countdown; -1 when none did.</summary>
    public int fromLevel { get; set; } = -1;

    /// <summary>The location was finished in time.</summary>
    public bool isReward { get; set; }

    /// <summary>World and location to finish, counted from 1.</summary>
    public int worldID { get; set; } = -1;

    public int locID { get; set; } = -1;

    public string locName { get; set; } = "";

    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsIdle => !isActivated && lastSeenDate <= 0;

    /// <summary>The player is still at the finished location where the countdown began: it is for the next one.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsForNextPlace => fromLevel == GameManager.account?.level;

    /// <summary>It is about the place where the player builds.</summary>
    public void NotePlace()
    {
        var (world, location) = (GameManager.account!.currentWorldId, GameManager.account.currentLocationId);
        (worldID, locID, locName) = (world + 1, location + 1, MapPictures.IslandName(world, location).ToUpper(CultureInfo.CurrentCulture));
    }

    /// <summary>The bonus has been won or lost.</summary>
    public void Reset()
    {
        (id, eventKey, ureward, lastSeenDate, timeToEnd) = (-1, "", null, 0, 0);
        (isActivated, isReward, worldID, locID, locName, coins, fromLevel) = (false, false, -1, -1, "", 0, -1);
    }
}
