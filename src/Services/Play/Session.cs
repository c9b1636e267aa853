namespace Velmora.Services;

/// <summary>A player in the game. The session stays for a while when its connection is lost.</summary>
internal sealed class Session
{
    /// <param name="told">Takes the session whenever its client has something to hear.</param>
    public Session(ulong dbid, string ticket, int entityId, IPlayer player, Action<Session> told)
    {
        (DbId, Ticket, EntityId, Player) = (dbid, ticket, entityId, player);
        Link = new(entityId, () => told(this));
    }

    public ulong DbId { get; }

    public string Ticket { get; }

    public int EntityId { get; }

    public IPlayer Player { get; }

    public ClientLink Link { get; }

    /// <summary>Proves a returning client; new at each return.</summary>
    public ulong Uuid { get; set; }

    public Connection? Connection { get; set; }

    public DateTimeOffset LostAt { get; set; }
}
