namespace Velmora.Services;

/// <summary>A player in the game. The session stays for a while when its connection is lost.</summary>
internal sealed class Session(ulong dbid, string ticket, int entityId, IPlayer player, ClientLink link)
{
    public ulong DbId => dbid;

    public string Ticket => ticket;

    public int EntityId => entityId;

    public IPlayer Player => player;

    public ClientLink Link => link;

    /// <summary>Proves a returning client; new at each return.</summary>
    public ulong Uuid { get; set; }

    public Connection? Connection { get; set; }

    public DateTimeOffset LostAt { get; set; }
}
