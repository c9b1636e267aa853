namespace Velmora.Game;

/// <summary>The player's entity on the game server, seen from the client.</summary>
public sealed partial class Account : Net.Entity
{
    public ulong dbid { get; private set; }
}
