/*
 * Keeps track of the space the player is in, of entities entering, moving and leaving, and passes
 * data streams on as events. The handlers read the message and update the session's own tables at
 * once, while calls on an entity are posted to EntityMailbox through OnMain, in the order in which
 * they must happen. In the other direction updatePlayerToServer, called from sendTick(), reports
 * the player's own movement. A spaceID of 0 means that the player is in no space and stops those
 * reports.
 */
using System.Numerics;

namespace Velmora.Game.Net;

/// <summary>
/// Worlds, spaces, positions and data streams: the protocol knows them, though this game sends none.
/// </summary>
public partial class EntityNetApp
{
    /// <summary>Entities whose movement the server has handed to this client.</summary>
    private readonly List<Entity> _controlledEntities = [];

    /// <summary>
    /// Outer key is the space id, inner key the data's name.
    /// </summary>
    private readonly Dictionary<uint, Dictionary<string, string>> _spacedatas = [];
    private Vector3 _entityServerPos;
    /// <summary>
    /// Milliseconds between two reports; initialize() replaces it with syncPlayerMS.
    /// </summary>
    private float _updatePlayerToServerPeroid = 100;
    private long _lastUpdateToServerTime;

    public uint spaceID { get; private set; }

    public string spaceResPath { get; private set; } = "";

    public bool isLoadedGeometry { get; private set; }

    public Vector3 entityServerPos() => _entityServerPos;

    /// <summary>Body: entity id, class id (unsigned 16-bit), whether it stands on the ground.</summary>
    public void Client_onEntityEnterWorld(MemoryStream stream)
    {
        var eid = stream.readInt32();
        var classID = stream.readUint16();
        var isOnGround = stream.readUint8() != 0;
        // The class id matters only for an entity that is not known yet; a known one, such as the
        // player's own after leaving a world, is used again.
        if (!entities.TryGetValue(eid, out var entity))
        {
            if (!EntityDef.idmoduledefs.TryGetValue(classID, out var module) || module.script is null)
            {
                Dbg.ERROR_MSG($"EntityNet::Client_onEntityEnterWorld: not found module({classID})!");
                return;
            }

            entity = CreateEntity(eid, module);
            // Updates that came in before the entity existed are applied now, ahead of posting
            // Init and enterWorld.
            ReplayBufferedUpdate(eid);
            EntityMailbox.Post(entity, EntityMailbox.Act.Init);
        }

        // Removing first keeps the id from being listed twice when an entity enters again.
        _entityIDAliasIDList.Remove(eid);
        _entityIDAliasIDList.Add(eid);
        entity.cellEntityCall = new EntityCall { id = eid, className = entity.className };
        OnMain(entity, e =>
        {
            e.isOnGround = isOnGround;
            e.enterWorld();
        });
    }

    public void Client_onEntityLeaveWorld(int eid)
    {
        if (!entities.TryGetValue(eid, out var entity))
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onEntityLeaveWorld: entity({eid}) not found!");
            return;
        }

        _entityIDAliasIDList.Remove(eid);
        OnMain(entity, e => e.leaveWorld());
        // The player's own entity outlives the world: it stays in entities and only the space is
        // cleared. Any other entity is removed and destroyed.
        if (eid == entity_id)
        {
            ClearSpace();
            return;
        }

        LoseControl(entity);
        entities.TryRemove(eid, out _);
        // Posted after leaveWorld, so that the entity has left before it is destroyed.
        EntityMailbox.Post(entity, EntityMailbox.Act.Destroy);
    }

    public void Client_onEntityLeaveWorldOptimized(MemoryStream stream) =>
        Client_onEntityLeaveWorld(getViewEntityIDFromStream(stream));

    public void Client_onControlEntity(int eid, sbyte isControlled)
    {
        if (!entities.TryGetValue(eid, out var entity))
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onControlEntity: entity({eid}) not found!");
            return;
        }

        // Removed first, so a repeated message does not list the entity twice. The player's own
        // entity is not added, but its isControlled flag is still set below, and that flag stops
        // updatePlayerToServer.
        _controlledEntities.Remove(entity);
        if (isControlled != 0 && eid != entity_id)
        {
            _controlledEntities.Add(entity);
        }

        OnMain(entity, e =>
        {
            e.isControlled = isControlled != 0;
            e.onControlled(e.isControlled);
            Event.fireOut(ClientEvents.onControlled, e, e.isControlled);
        });
    }

    public void Client_onEntityEnterSpace(int eid, uint space)
    {
        if (entities.TryGetValue(eid, out var entity))
        {
            // Only the player's own entity moves spaceID; others just get their enterSpace call.
            spaceID = eid == entity_id ? space : spaceID;
            OnMain(entity, e => e.enterSpace());
        }
    }

    public void Client_onEntityLeaveSpace(int eid)
    {
        if (entities.TryGetValue(eid, out var entity))
        {
            OnMain(entity, e => e.leaveSpace());
            if (eid == entity_id)
            {
                ClearSpace();
            }
        }
    }

    /// <summary>Body: space id, then keys and values as strings.</summary>
    public void Client_initSpaceData(MemoryStream stream)
    {
        // Must run before spaceID is overwritten, because it drops the data stored under the old
        // id.
        ClearSpace();
        spaceID = stream.readUint32();
        while (stream.length() > 0)
        {
            // Arguments are evaluated from left to right, so the key is read before the value.
            Client_setSpaceData(spaceID, stream.readString(), stream.readString());
        }
    }

    public void Client_setSpaceData(uint space, string key, string value)
    {
        if (!_spacedatas.TryGetValue(space, out var datas))
        {
            _spacedatas[space] = datas = [];
        }

        datas[key] = value;
        // This key carries the path of the space's geometry. The state is set before the event, so
        // listeners already find it, and the general event below follows as for any other key.
        if (key == "_mapping")
        {
            spaceResPath = value;
            isLoadedGeometry = true;
            Event.fireOut(ClientEvents.addSpaceGeometryMapping, value);
        }

        Event.fireOut(ClientEvents.onSetSpaceData, space, key, value);
    }

    public void Client_delSpaceData(uint space, string key)
    {
        // Remove is false for a key that is not there, so the event is fired only for a real
        // deletion.
        if (_spacedatas.TryGetValue(space, out var datas) && datas.Remove(key))
        {
            Event.fireOut(ClientEvents.onDelSpaceData, space, key);
        }
    }

    public void Client_onUpdateBasePos(float x, float y, float z) => _entityServerPos = new Vector3(x, y, z);

    /// <summary>
    /// The height stays as it was: (1, 2, 3) with x 5 and z 6 becomes (5, 2, 6).
    /// </summary>
    public void Client_onUpdateBasePosXZ(float x, float z) => _entityServerPos = _entityServerPos with { X = x, Z = z };

    public void Client_onUpdateBaseDir(float yaw, float pitch, float roll)
    {
        if (player() is { } entity)
        {
            // A direction vector holds roll, pitch, yaw as X, Y, Z, the reverse of the order of
            // the arguments.
            OnMain(entity, e => e.turnTo(new Vector3(roll, pitch, yaw)));
        }
    }

    /// <summary>Body: entity id, position, direction.</summary>
    public void Client_onSetEntityPosAndDir(MemoryStream stream)
    {
        var eid = stream.readInt32();
        // Read here and not in the posted action, which may run when the stream is no longer at
        // this message.
        var position = new Vector3(stream.readFloat(), stream.readFloat(), stream.readFloat());
        var direction = new Vector3(stream.readFloat(), stream.readFloat(), stream.readFloat());
        if (entities.TryGetValue(eid, out var entity))
        {
            OnMain(entity, e =>
            {
                e.moveTo(position);
                e.turnTo(direction);
            });
        }
    }

    /// <summary>
    /// Body: view id, a byte that says which of x, y, z, roll, pitch and yaw follow (lowest bit first), those as floats.
    /// </summary>
    public void Client_onUpdateData(MemoryStream stream)
    {
        var eid = getViewEntityIDFromStream(stream);
        var given = stream.readUint8();
        var values = new float?[6];
        for (var i = 0; i < values.Length; i++)
        {
            // With 37, binary 100101, bits 0, 2 and 5 are set, so three floats follow: x, z and
            // yaw. The other three stay null and take nothing from the stream.
            values[i] = (given >> i & 1) != 0 ? stream.readFloat() : null;
        }

        if (entities.TryGetValue(eid, out var entity))
        {
            OnMain(entity, e =>
            {
                // Missing parts are filled in when the action runs, so they include the moves
                // posted before it.
                e.moveTo(new Vector3(values[0] ?? e.position.X, values[1] ?? e.position.Y, values[2] ?? e.position.Z));
                e.turnTo(new Vector3(values[3] ?? e.direction.X, values[4] ?? e.direction.Y, values[5] ?? e.direction.Z));
                e.onUpdateVolatileData();
                Event.fireOut(ClientEvents.updatePosition, e);
            });
        }
    }

    public void Client_onStreamDataStarted(short id, uint datasize, string descr) =>
        Event.fireOut(ClientEvents.onStreamDataStarted, id, datasize, descr);

    public void Client_onStreamDataRecv(MemoryStream stream) =>
        Event.fireOut(ClientEvents.onStreamDataRecv, stream.readInt16(), stream.readBlob());

    public void Client_onStreamDataCompleted(short id) => Event.fireOut(ClientEvents.onStreamDataCompleted, id);

    /// <summary>
    /// Handlers use this instead of calling the entity directly, so its calls are queued behind
    /// those already posted.
    /// </summary>
    private static void OnMain(Entity entity, Action<Entity> act) =>
        EntityMailbox.Post(entity, EntityMailbox.Act.Run, act);

    /// <summary>
    /// The event is fired only if the entity was in the list.
    /// </summary>
    private void LoseControl(Entity entity)
    {
        if (_controlledEntities.Remove(entity))
        {
            Event.fireOut(ClientEvents.onLoseControlledEntity, entity);
        }
    }

    private void ClearSpace()
    {
        // Needs the old spaceID as its key, so it comes before the id is set to 0.
        _spacedatas.Remove(spaceID);
        spaceID = 0;
        spaceResPath = "";
        isLoadedGeometry = false;
    }

    /// <summary>Tells the server where the player went, while the player is in a space.</summary>
    private void updatePlayerToServer(long now)
    {
        // The pattern also covers a missing player. A player controlled by the server is not
        // reported, since its movement does not come from here.
        if (spaceID == 0 || now - _lastUpdateToServerTime < _updatePlayerToServerPeroid
            || player() is not { inWorld: true, isControlled: false } entity)
        {
            return;
        }

        // Set before the comparison, so a player who stands still is also checked just once per
        // period.
        _lastUpdateToServerTime = now;
        // Taken once, so that the values compared, remembered and sent are the same even if the
        // entity moves meanwhile.
        var (position, direction) = (entity.position, entity.direction);
        if (position == entity._entityLastLocalPos && direction == entity._entityLastLocalDir)
        {
            return;
        }

        (entity._entityLastLocalPos, entity._entityLastLocalDir) = (position, direction);
        Send("Baseapp_onUpdateDataFromClient", bundle =>
        {
            float[] values = [position.X, position.Y, position.Z, direction.X, direction.Y, direction.Z];
            foreach (var value in values)
            {
                bundle.writeFloat(value);
            }

            bundle.writeUint8((byte)(entity.isOnGround ? 1 : 0));
            bundle.writeUint32(spaceID);
        });
    }
}
