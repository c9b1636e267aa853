namespace Velmora.Game.Net;

/// <summary>How the game-server client is set up, and what it needs to know of the program around it.</summary>
public sealed class EntityNetArgs
{
    /// <summary>Login host, or a host template with "{0}" in place of the port.</summary>
    public string ip = "127.0.0.1";

    public int port = 20013;
    public CLIENT_TYPE clientType = CLIENT_TYPE.CLIENT_TYPE_MINI;

    /// <summary>Folder of the definition cache; empty means no cache.</summary>
    public string persistentDataPath = "";

    public int syncPlayerMS = 100;
    public bool useAliasEntityID = true;

    /// <summary>Call every base property's setter once after an entity's <c>__init__</c>.</summary>
    public bool isOnInitCallPropertysSetMethods = true;

    public uint SEND_BUFFER_MAX = 262144;
    public uint RECV_BUFFER_MAX = 262144;
    public bool isMultiThreads;

    /// <summary>Processing steps a second of the client's own thread.</summary>
    public int threadUpdateHZ = 10;

    /// <summary>Milliseconds between heartbeats; below 1 there are none.</summary>
    public int serverHeartbeatTick = 5000;

    /// <summary>Asked when the socket is found dead: only a logged-in player's loss is reported then.</summary>
    public Func<bool> isLoggedIn = () => false;

    /// <summary>The environment's setting that the base app shares the login host's address.</summary>
    public Func<bool> loginIPToBaseIP = () => false;

    /// <summary>Told at every processing step whether the connection is valid (the debug panel's light).</summary>
    public Action<bool>? connectionStatus;

    public TimeProvider clock = TimeProvider.System;

    public int getRecvBufferSize() => (int)RECV_BUFFER_MAX;

    public int getSendBufferSize() => (int)SEND_BUFFER_MAX;
}
