/*
 * Decodes entity messages and posts the results to EntityMailbox, whose Deliver applies them
 * later. Client_onCreatedProxies makes the player's entity; updates and calls look their entity up
 * in entities and use its module to read ids and values. An update that comes before its entity is
 * kept and replayed once the entity exists. Removal takes the entity out of entities at once, so
 * later messages no longer find it, while its Destroy waits its turn in the queue.
 */
namespace Velmora.Game.Net;

/// <summary>Messages about entities: decoded here, carried out on the main thread in the same order.</summary>
public partial class EntityNetApp
{
    /// <summary>The server speaks of one entity before it makes it, not of crowds.</summary>
    private const int MostBufferedUpdates = 64;

    private readonly List<int> _entityIDAliasIDList = [];
    /// <summary>
    /// At most one stream for each entity id. The streams belong to this table and are reclaimed
    /// after the replay or by ClearBufferedUpdates.
    /// </summary>
    private readonly Dictionary<int, MemoryStream> _bufferedCreateEntityMessage = [];

    public Entity? player() => findEntity(entity_id);

    public Entity? findEntity(int entityID) => entities.GetValueOrDefault(entityID);

    public void Client_onCreatedProxies(ulong rndUUID, int eid, string entityType)
    {
        Dbg.DEBUG_MSG($"EntityNet::Client_onCreatedProxies: eid({eid}), entityType({entityType})!");
        entity_uuid = rndUUID;
        entity_id = eid;
        entity_type = entityType;
        // The login has come through, so a later reset must not delete the cached definitions.
        // This stands before the early returns because they do not change that.
        _definitionsInDoubt = false;
        if (entities.ContainsKey(eid))
        {
            ReplayBufferedUpdate(eid);
            return;
        }

        if (!EntityDef.moduledefs.TryGetValue(entityType, out var module))
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onCreatedProxies: not found module({entityType})!");
            return;
        }

        if (module.script is null)
        {
            return;
        }

        var entity = CreateEntity(eid, module);
        entity.baseEntityCall = new EntityCall { id = eid, className = entityType, type = ENTITYCALL_TYPE.ENTITYCALL_TYPE_BASE };
        // Buffered properties are posted before Init, so the entity has them when enter runs.
        // baseEntityCall is set earlier still, as the main thread may take up the entity from the
        // first post on.
        ReplayBufferedUpdate(eid);
        EntityMailbox.Post(entity, EntityMailbox.Act.Init);
    }

    public void Client_onUpdatePropertys(MemoryStream stream) => onUpdatePropertys_(stream.readInt32(), stream);

    public void Client_onUpdatePropertysOptimized(MemoryStream stream) =>
        onUpdatePropertys_(getViewEntityIDFromStream(stream), stream);

    public void Client_onRemoteMethodCall(MemoryStream stream) => onRemoteMethodCall_(stream.readInt32(), stream);

    public void Client_onRemoteMethodCallOptimized(MemoryStream stream) =>
        onRemoteMethodCall_(getViewEntityIDFromStream(stream), stream);

    public void Client_onEntityDestroyed(int eid)
    {
        Dbg.DEBUG_MSG($"EntityNet::Client_onEntityDestroyed: entity({eid})");
        if (!entities.TryRemove(eid, out var entity))
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onEntityDestroyed: entity({eid}) not found!");
            return;
        }

        if (eid == entity_id)
        {
            ClearSpace();
        }

        LoseControl(entity);
        // dropped is not set here, unlike in clearEntities: updates and calls already waiting are
        // still delivered before the entity is destroyed.
        EntityMailbox.Post(entity, EntityMailbox.Act.Destroy);
    }

    /// <summary>Ends the session's entities; the player stays when not all are meant.</summary>
    public void clearEntities(bool isall)
    {
        _controlledEntities.Clear();
        foreach (var (eid, entity) in entities)
        {
            // Destroy is posted only by whoever really removed the entity, so it cannot be posted
            // twice.
            if ((isall || eid != entity_id) && entities.TryRemove(eid, out _))
            {
                // Makes Deliver pass over everything still waiting for this entity except its
                // Destroy.
                entity.dropped = true;
                EntityMailbox.Post(entity, EntityMailbox.Act.Destroy);
            }
        }
    }

    /// <summary>
    /// One byte can address 256 places, but aliases are used only up to 255 entries; from 256 on
    /// the full id is sent. With the ids 700 and 701 in the list, the byte 1 gives 701 and the byte
    /// 2 gives 0.
    /// </summary>
    public int getViewEntityIDFromStream(MemoryStream stream)
    {
        if (!_args.useAliasEntityID || _entityIDAliasIDList.Count > 255)
        {
            return stream.readInt32();
        }

        var aliasID = stream.readUint8();
        return aliasID < _entityIDAliasIDList.Count ? _entityIDAliasIDList[aliasID] : 0;
    }

    /// <summary>
    /// The caller must have checked that module.script is not null. className is set before the
    /// entity is stored, because updates and calls find the module through it.
    /// </summary>
    private Entity CreateEntity(int eid, ScriptModule module)
    {
        var entity = (Entity)Activator.CreateInstance(module.script!)!;
        entity.id = eid;
        entity.className = module.name;
        entities[eid] = entity;
        return entity;
    }

    private void onUpdatePropertys_(int eid, MemoryStream stream)
    {
        if (!entities.TryGetValue(eid, out var entity))
        {
            BufferUpdate(eid, stream);
            return;
        }

        var module = EntityDef.moduledefs[entity.className];
        while (stream.length() > 0)
        {
            var utype = module.usePropertyDescrAlias ? stream.readUint8() : stream.readUint16();
            if (!module.idpropertys.TryGetValue(utype, out var property))
            {
                // Without the property the size of its value is unknown, so the next id could not
                // be found. For the same reason an unknown type below gives up the rest of the
                // update; values posted before that stay valid.
                throw new MalformedMessageException($"{module.name} has no property {utype}");
            }

            if (property.utype is null)
            {
                Dbg.ERROR_MSG($"EntityNet::onUpdatePropertys_: {module.name}.{property.name} has no known type, "
                    + $"the update's last {stream.length()} bytes are skipped");
                return;
            }

            EntityMailbox.Post(entity, EntityMailbox.Act.Update, property, property.utype.createFromStream(stream));
        }
    }

    private void onRemoteMethodCall_(int eid, MemoryStream stream)
    {
        // Calls are not buffered as updates are: one that arrives before its entity is lost.
        if (!entities.TryGetValue(eid, out var entity))
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onRemoteMethodCall: entity({eid}) not found!");
            return;
        }

        var module = EntityDef.moduledefs[entity.className];
        var utype = module.useMethodDescrAlias ? stream.readUint8() : stream.readUint16();
        if (!module.idmethods.TryGetValue(utype, out var method))
        {
            throw new MalformedMessageException($"{module.name} has no method {utype}");
        }

        if (method.handler is null || method.args.Contains(null))
        {
            Dbg.WARNING_MSG($"EntityNet::Client_onRemoteMethodCall: {module.name}.{method.name} cannot be called, it is skipped");
            return;
        }

        var args = new object?[method.args.Length];
        for (var i = 0; i < args.Length; i++)
        {
            args[i] = method.args[i]!.createFromStream(stream);
        }

        EntityMailbox.Post(entity, EntityMailbox.Act.Call, method.handler, args);
    }

    /// <summary>Keeps what arrives before its entity does.</summary>
    private void BufferUpdate(int eid, MemoryStream stream)
    {
        // Only the first early update of an entity is kept. A second one, or one for a 65th
        // entity, is logged and dropped.
        if (_bufferedCreateEntityMessage.ContainsKey(eid) || _bufferedCreateEntityMessage.Count >= MostBufferedUpdates)
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onUpdatePropertys: entity({eid}) not found!");
            return;
        }

        var copy = MemoryStream.createObject();
        // The entity id has already been read, so only the bytes after it are kept, in a stream
        // that outlives this message.
        copy.append(stream.unread());
        _bufferedCreateEntityMessage[eid] = copy;
    }

    private void ReplayBufferedUpdate(int eid)
    {
        // The entity must be in entities by now, otherwise onUpdatePropertys_ would buffer the
        // same bytes again.
        if (_bufferedCreateEntityMessage.Remove(eid, out var buffered))
        {
            onUpdatePropertys_(eid, buffered);
            buffered.reclaimObject();
        }
    }

    private void ClearBufferedUpdates()
    {
        foreach (var buffered in _bufferedCreateEntityMessage.Values)
        {
            buffered.reclaimObject();
        }

        _bufferedCreateEntityMessage.Clear();
    }
}
