/*
 * Fills the message, error, type and class tables from what the server sends, or from bytes an
 * earlier run kept. Each Client_ handler takes the raw body, has the private import of the same
 * name decode it, and then offers the body to the cache. importMessagesFromMemoryStream feeds
 * cached bodies through the same imports. Types come before classes, because a class refers to
 * them by id. Cached definitions stay in doubt until the server creates the player's entity; a
 * reset before that deletes them.
 */
namespace Velmora.Game.Net;

/// <summary>What the server describes at run time: messages, failure codes, data types and entity classes.</summary>
public partial class EntityNetApp
{
    /// <summary>
    /// Static like the message and type tables it describes, so a new EntityNetApp still knows
    /// which server they came from. It is compared only when there is no cache.
    /// </summary>
    private static string _importedDigest = "";

    /// <summary>Definitions from the cache that no server has yet answered to.</summary>
    private bool _definitionsInDoubt;

    /// <summary>
    /// The body is taken before the import reads the stream, and the server's name before the
    /// import's completion step can change currserver. The cache comes last, so a body that makes
    /// the import throw is not stored.
    /// </summary>
    public void Client_onImportClientMessages(MemoryStream stream)
    {
        var body = stream.getbuffer();
        var server = currserver;
        onImportClientMessages(stream);
        _persistentInfos?.onImportClientMessages(server, body);
    }

    public void Client_onImportServerErrorsDescr(MemoryStream stream)
    {
        var body = stream.getbuffer();
        onImportServerErrorsDescr(stream);
        _persistentInfos?.onImportServerErrorsDescr(body);
    }

    public void Client_onImportClientEntityDef(MemoryStream stream)
    {
        var body = stream.getbuffer();
        onImportClientEntityDef(stream);
        _persistentInfos?.onImportClientEntityDef(body);
    }

    /// <summary>Replays what an earlier run imported. False when it would not carry a login.</summary>
    public bool importMessagesFromMemoryStream(
        byte[] loginapp_clientMessages, byte[] baseapp_clientMessages, byte[] entitydefMessages, byte[] serverErrorsDescr)
    {
        resetMessages();
        loadingLocalMessages_ = true;
        try
        {
            // onImportClientMessages sorts server messages by currserver, so each replay needs the
            // right name set first. The finally block empties it again, also when an import
            // throws.
            currserver = "loginapp";
            Replay(loginapp_clientMessages, onImportClientMessages);
            currserver = "baseapp";
            Replay(baseapp_clientMessages, onImportClientMessages);
            Replay(serverErrorsDescr, onImportServerErrorsDescr);
            Replay(entitydefMessages, onImportClientEntityDef);
        }
        finally
        {
            loadingLocalMessages_ = false;
            currserver = "";
        }

        // Checks that a login can be sent and answered with these tables, and that at least one
        // class has a script here. An empty class table fails too, since All is true for no
        // elements. Error descriptions are not required.
        string[] needed =
            ["Loginapp_login", "Baseapp_loginBaseapp", "Entity_onRemoteMethodCall", "Client_onLoginSuccessfully", "Client_onCreatedProxies"];
        if (!needed.All(Message.messages.ContainsKey) || EntityDef.moduledefs.Values.All(module => module.script is null))
        {
            return false;
        }

        loginappMessageImported_ = true;
        baseappMessageImported_ = true;
        entitydefImported_ = true;
        isImportServerErrorsDescr_ = true;
        // Cleared by Client_onCreatedProxies, the first proof that a server got along with these
        // tables.
        _definitionsInDoubt = true;
        Dbg.DEBUG_MSG("EntityNet::importMessagesFromMemoryStream(): is successfully!");
        return true;
    }

    /// <summary>The server says something the definitions do not know: the next session imports them anew.</summary>
    internal void distrustDefinitions()
    {
        _persistentInfos?.deleteFiles();
        _importedDigest = "";
    }

    /// <summary>
    /// An empty body imports nothing and is no error here; the caller's check for needed messages
    /// and classes decides whether the rest is enough.
    /// </summary>
    private static void Replay(byte[] body, Action<MemoryStream> import)
    {
        if (body.Length == 0)
        {
            return;
        }

        var stream = MemoryStream.createObject();
        stream.append(body);
        import(stream);
        stream.reclaimObject();
    }

    /// <summary>Broken definitions show as a login that gets nowhere; without this every later one would too.</summary>
    private void ForgetDoubtfulDefinitions()
    {
        // The replay leaves currserver empty, so a reset before any server was named says nothing
        // about the definitions and keeps the cache.
        if (_definitionsInDoubt && currserver.Length > 0)
        {
            Dbg.WARNING_MSG("EntityNet::reset(): the login with the cached definitions came to nothing, they are deleted");
            distrustDefinitions();
            _definitionsInDoubt = false;
        }
    }

    /// <summary>
    /// With a cache, the decision about stale definitions is left to it. Without one, the two
    /// digests are joined so that a change in either counts, and the tables are reset only if
    /// something was imported. The baseapp's digest is not compared, so the tables are not thrown
    /// away in the middle of a login.
    /// </summary>
    private void onServerDigest(string protocolMD5, string entitydefMD5)
    {
        serverProtocolMD5 = protocolMD5;
        serverEntitydefMD5 = entitydefMD5;
        if (_persistentInfos is not null)
        {
            _persistentInfos.onServerDigest(currserver, protocolMD5, entitydefMD5);
            return;
        }

        // Without a cache the tables in memory can still be those of an older server.
        if (currserver != "baseapp" && _importedDigest != protocolMD5 + entitydefMD5)
        {
            _importedDigest = protocolMD5 + entitydefMD5;
            if (loginappMessageImported_)
            {
                resetMessages();
            }
        }
    }

    /// <summary>
    /// Each entry is read as id, length, name, argument kind, a one-byte count and that many type
    /// bytes. Every field has to be read, even for messages nobody handles, or the next entry would
    /// start at the wrong byte.
    /// </summary>
    private void onImportClientMessages(MemoryStream stream)
    {
        var count = stream.readUint16();
        Dbg.DEBUG_MSG($"EntityNet::Client_onImportClientMessages: start currserver={currserver}(msgsize={count})...");
        for (var i = 0; i < count; i++)
        {
            var id = stream.readUint16();
            var length = stream.readInt16();
            var name = stream.readString();
            var argsType = stream.readInt8();
            var argtypes = new byte[stream.readUint8()];
            for (var j = 0; j < argtypes.Length; j++)
            {
                argtypes[j] = stream.readUint8();
            }

            // A length of -1 passes and -2 throws, which ends the import; entries stored before it
            // stay in the tables.
            if (length < -1)
            {
                throw new MalformedMessageException($"message {name} of {length} bytes");
            }

            var isClient = name.Contains("Client_");
            var handler = isClient ? Handler.Find(GetType(), name) : null;
            // A client message without a method here is still registered, with a null handler, so
            // its id and length remain known.
            if (isClient && handler is null)
            {
                Dbg.WARNING_MSG(
                    $"EntityNet::onImportClientMessages[{currserver}]: interface({name}/{id}/{length}) no implement!");
            }

            var message = new Message(id, name, length, argsType, argtypes, handler);
            if (name.Length > 0)
            {
                Message.messages[name] = message;
            }

            // Client, login app and base app messages have separate tables, so the same id can
            // occur in each of them. Within one table a later entry replaces an earlier one.
            var table = isClient ? Message.clientMessages
                : currserver == "loginapp" ? Message.loginappMessages : Message.baseappMessages;
            table[id] = message;
        }

        onImportClientMessagesCompleted();
    }

    private void onImportServerErrorsDescr(MemoryStream stream)
    {
        var count = stream.readUint16();
        for (var i = 0; i < count; i++)
        {
            var id = stream.readUint16();
            // The two texts are read in argument order, after the id, although the id is passed
            // last.
            serverErrs[id] = new ServerErr(stream.readUtf8Blob(), stream.readUtf8Blob(), id);
        }
    }

    private void onImportClientEntityDef(MemoryStream stream)
    {
        createDataTypeFromStreams(stream, true);
        // No class count is sent: classes follow one another until the stream is used up, so each
        // must be read to its exact end.
        while (stream.length() > 0)
        {
            ImportClass(stream);
        }

        onImportEntityDefCompleted();
    }

    private void createDataTypeFromStreams(MemoryStream stream, bool canprint)
    {
        var count = stream.readUint16();
        Dbg.DEBUG_MSG($"EntityNet::createDataTypeFromStreams: importAlias(size={count})!");
        for (var i = 0; i < count; i++)
        {
            createDataTypeFromStream(stream, canprint);
        }

        // Binding waits until the whole list is stored, because an array or dictionary can name a
        // type id that comes later in it.
        foreach (var type in EntityDef.datatypes.Values)
        {
            type?.bind();
        }

        foreach (var (name, id) in EntityDef.datatype2id)
        {
            // A weight of 0 marks a type that cannot be decoded, and both lookups are set to null
            // so that FindType reports its users. A name without an object, such as BOOL from the
            // built-in rows, gives null here, which is not equal to 0, and is passed over.
            if (EntityDef.datatypes.GetValueOrDefault(name)?.Weight(0) == 0)
            {
                Dbg.ERROR_MSG($"EntityNet::createDataTypeFromStreams: {name}({id}) has an unknown member or no end, it cannot be used");
                EntityDef.datatypes[name] = null;
                EntityDef.id2datatypes[id] = null;
            }
        }
    }

    private static void createDataTypeFromStream(MemoryStream stream, bool canprint)
    {
        var id = stream.readUint16();
        var basename = stream.readString();
        var alias = stream.readString();
        // Unnamed types still need a key of their own: id 25 without an alias becomes Null_25.
        alias = alias.Length > 0 ? alias : $"Null_{id}";
        if (canprint)
        {
            Dbg.DEBUG_MSG($"EntityNet::Client_onImportClientEntityDef: importAlias({basename}:{alias}:{id})!");
        }

        DATATYPE_BASE? type;
        if (basename == "FIXED_DICT")
        {
            var fields = stream.readUint8();
            var dict = new DATATYPE_FIXED_DICT { implementedBy = stream.readString() };
            for (var i = 0; i < fields; i++)
            {
                // The index is evaluated before the assigned value, so the field's name is read
                // first and its type id second, as they are sent.
                dict.dicttype[stream.readString()] = stream.readUint16();
            }

            type = dict;
        }
        else if (basename == "ARRAY")
        {
            type = new DATATYPE_ARRAY { vtype = stream.readUint16() };
        }
        else
        {
            // An alias shares the object of its base type. An unknown base gives null, which is
            // stored as such and is reported when a property or method uses it.
            type = EntityDef.datatypes.GetValueOrDefault(basename);
        }

        EntityDef.datatypes[alias] = type;
        EntityDef.id2datatypes[id] = type;
        EntityDef.datatype2id[alias] = id;
    }

    /// <summary>
    /// The four counts come first and the bodies follow in the same order: properties, client
    /// methods, base methods, cell methods.
    /// </summary>
    private static void ImportClass(MemoryStream stream)
    {
        var name = stream.readString();
        var classID = stream.readUint16();
        int propertys = stream.readUint16(), methods = stream.readUint16();
        int base_methods = stream.readUint16(), cell_methods = stream.readUint16();
        Dbg.DEBUG_MSG($"EntityNet::Client_onImportClientEntityDef: import({name}), propertys({propertys}), "
            + $"clientMethods({methods}), baseMethods({base_methods}), cellMethods({cell_methods})!");
        var module = new ScriptModule(name);
        for (var i = 0; i < propertys; i++)
        {
            ImportProperty(stream, module);
        }

        for (var i = 0; i < methods; i++)
        {
            var method = ReadMethod(stream, module);
            method.handler = module.script is null ? null : Handler.Find(module.script, method.name);
            // True when the method was found on Entity or on a type Entity derives from; a method
            // declared by the script class itself keeps its handler.
            if (method.handler?.Declared.IsAssignableFrom(typeof(Entity)) == true)
            {
                // What every entity has is the client's own, not for the server to call.
                method.handler = null;
            }

            module.methods[method.name] = method;
            // One flag serves the whole class, so its methods must either all have aliases or all
            // have none. Alias 3 is stored under 3 and later read as one byte; with -1 the key is
            // methodUtype, read as two bytes.
            module.useMethodDescrAlias = method.aliasID != -1;
            module.idmethods[module.useMethodDescrAlias ? (ushort)method.aliasID : method.methodUtype] = method;
        }

        for (var i = 0; i < base_methods; i++)
        {
            var method = ReadMethod(stream, module);
            module.base_methods[method.name] = module.idbase_methods[method.methodUtype] = method;
        }

        for (var i = 0; i < cell_methods; i++)
        {
            var method = ReadMethod(stream, module);
            module.cell_methods[method.name] = module.idcell_methods[method.methodUtype] = method;
        }

        // The module is registered even so, which lets Client_onCreatedProxies tell a class
        // without a script from one the server never described.
        if (module.script is null)
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onImportClientEntityDef: module({name}) not found!");
        }

        foreach (var method in module.methods.Values.Where(method => method.handler is null))
        {
            Dbg.WARNING_MSG($"{name}({module.script}):: method({method.name}) no implement!");
        }

        EntityDef.idmoduledefs[classID] = module;
        EntityDef.moduledefs[name] = module;
    }

    private static void ImportProperty(MemoryStream stream, ScriptModule module)
    {
        // The initializers run in the order written, and that is the order of the fields in the
        // stream; they cannot be rearranged.
        var property = new Property
        {
            properUtype = stream.readUint16(),
            properFlags = (EntityDataFlags)stream.readUint32(),
            aliasID = stream.readInt16(),
            name = stream.readString(),
            defaultValStr = stream.readString(),
        };
        property.utype = FindType(stream.readUint16(), $"{module.name}.{property.name}");
        // The setter is found by name: a property hp looks for set_hp. It stays null when the
        // script has none.
        property.setmethod = module.script is null ? null : Handler.Find(module.script, "set_" + property.name);
        property.val = property.utype?.parseDefaultValStr(property.defaultValStr);
        module.propertys[property.name] = property;
        // The same rule as for methods: one flag for all properties of the class, which also
        // decides the id's width in onUpdatePropertys_.
        module.usePropertyDescrAlias = property.aliasID != -1;
        module.idpropertys[module.usePropertyDescrAlias ? (ushort)property.aliasID : property.properUtype] = property;
    }

    private static Method ReadMethod(MemoryStream stream, ScriptModule module)
    {
        var method = new Method
        {
            methodUtype = stream.readUint16(),
            aliasID = stream.readInt16(),
            name = stream.readString(),
        };
        // An argument of unknown type stays null in the array, and onRemoteMethodCall_ skips calls
        // to such a method.
        method.args = new DATATYPE_BASE?[stream.readUint8()];
        for (var i = 0; i < method.args.Length; i++)
        {
            method.args[i] = FindType(stream.readUint16(), $"{module.name}.{method.name}");
        }

        return method;
    }

    /// <summary>
    /// Returns null instead of throwing, so that one unknown type costs a property or method and
    /// not the whole import.
    /// </summary>
    private static DATATYPE_BASE? FindType(ushort id, string user)
    {
        var type = EntityDef.id2datatypes.GetValueOrDefault(id);
        if (type is null)
        {
            Dbg.ERROR_MSG($"EntityNet::Client_onImportClientEntityDef: {user} has the unknown type {id}, it cannot be used");
        }

        return type;
    }
}
