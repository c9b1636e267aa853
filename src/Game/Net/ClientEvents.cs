/*
 * Holds the events that pass between the game and the game-server client, each as one shared
 * object whose type arguments fix what is handed over. Entity gives such an object to
 * Event.fireOut together with itself. The fields are static and readonly, so whoever raises an
 * event and whoever names it elsewhere use the same instance.
 */
namespace Velmora.Game.Net;

/// <summary>What the game-server client is asked to do, and what it tells of the world around the player.</summary>
public static class ClientEvents
{
    public static readonly NetEvent<string, string, byte[]> createAccount = new();
    public static readonly NetEvent<string, string, byte[]> login = new();
    public static readonly NetEvent reloginBaseapp = new();
    public static readonly NetEvent<string> resetPassword = new();
    public static readonly NetEvent<string> bindAccountEmail = new();
    public static readonly NetEvent<string, string> newPassword = new();
    public static readonly NetEvent<NetworkInterface?> _closeNetwork = new();
    public static readonly NetEvent<NetworkInterface.ConnectState> _onConnectionState = new();
    public static readonly NetEvent<int, string, int, byte[]> onImportClientSDK = new();

    public static readonly NetEvent onReloginBaseapp = new();
    /// <summary>
    /// Entity.enterWorld raises it once inWorld is true and the entity's own hook has run, but
    /// before the property setters are called.
    /// </summary>
    public static readonly NetEvent<Entity> onEnterWorld = new();
    public static readonly NetEvent<Entity> onLeaveWorld = new();
    public static readonly NetEvent<Entity> onEnterSpace = new();
    /// <summary>
    /// Raised after inWorld is cleared, so the entity already counts as outside.
    /// </summary>
    public static readonly NetEvent<Entity> onLeaveSpace = new();
    /// <summary>
    /// Entity.set_position raises it only while inWorld is true; after a move the entity already
    /// holds the new place.
    /// </summary>
    public static readonly NetEvent<Entity> set_position = new();
    public static readonly NetEvent<Entity> set_direction = new();
    public static readonly NetEvent<Entity> updatePosition = new();
    public static readonly NetEvent<Entity, bool> onControlled = new();
    public static readonly NetEvent<Entity> onLoseControlledEntity = new();
    public static readonly NetEvent<string> addSpaceGeometryMapping = new();
    public static readonly NetEvent<uint, string, string> onSetSpaceData = new();
    public static readonly NetEvent<uint, string> onDelSpaceData = new();
    public static readonly NetEvent<short, uint, string> onStreamDataStarted = new();
    public static readonly NetEvent<short, byte[]> onStreamDataRecv = new();
    public static readonly NetEvent<short> onStreamDataCompleted = new();
}
