namespace Velmora.Game;

/// <summary>A clan's entity. Nothing in the game fills it yet.</summary>
public sealed class Clan : Net.Entity
{
    public string name { get; set; } = "";

    public List<TClanMember> members { get; } = [];

    public sealed record TClanMember(ulong dbid, byte status, ulong user_event_id, ulong clan_event_id);
}
