namespace Velmora.Game;

/// <summary>How a player proves who they are to the game server.</summary>
public enum AuthorizeType
{
    /// <summary>Device.</summary>
    di = 0,

    /// <summary>Facebook.</summary>
    fb = 1,

    /// <summary>Database id, for debugging.</summary>
    db = 4,

    /// <summary>Identity service.</summary>
    qx = 6,
    NAN = 1000,
}
