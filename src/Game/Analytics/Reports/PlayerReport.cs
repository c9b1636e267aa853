namespace Velmora.Game;

/// <summary>
/// Something a player did, and where the player stood then. The back office knows some keys in two spellings; its sink takes the
/// names of these properties for them.
/// </summary>
public abstract record PlayerReport
{
    public int WorldID { get; private set; }

    public int LocationID { get; private set; }

    public uint Stars { get; private set; }

    public int Level { get; private set; }

    /// <summary>The player has paid with money before.</summary>
    public bool IsDepositorClient { get; private set; }

    public int WorldId => WorldID;

    public int LocationId => LocationID;

    public int LevelID => Level;

    public bool IsDepositiorClient => IsDepositorClient;

    /// <summary>Notes where the player stands.</summary>
    public void Note(Account player)
    {
        (WorldID, LocationID, Stars, Level) = (player.currentWorldId, player.currentLocationId, player.stars, player.level);
        IsDepositorClient = player.isDepositorClient() != 0;
    }
}
