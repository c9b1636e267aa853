using System.Collections.Concurrent;

namespace Velmora.Game.Net;

/// <summary>
/// One message as the server describes it. Which messages there are is learned at run time; only a handful is known
/// beforehand.
/// </summary>
public sealed class Message
{
    private static readonly object?[] None = [];

    public readonly ushort id;
    public readonly string name;

    /// <summary>Body length, or -1 when the message carries it.</summary>
    public readonly short msglen;

    public readonly Handler? handler;
    public readonly DATATYPE_BASE?[] argtypes;

    /// <summary>Negative without argument types: the handler reads the body itself.</summary>
    public readonly sbyte argsType;

    public Message(ushort msgid, string msgname, short length, sbyte argstype, byte[] msgargtypes, Handler? msghandler)
    {
        id = msgid;
        name = msgname;
        msglen = length;
        argsType = argstype;
        handler = msghandler;
        argtypes = new DATATYPE_BASE?[msgargtypes.Length];
        for (var i = 0; i < msgargtypes.Length; i++)
        {
            argtypes[i] = EntityDef.id2datatypes.GetValueOrDefault(msgargtypes[i]);
            if (argtypes[i] is null)
            {
                Dbg.ERROR_MSG($"Message::Message(): argtype({msgargtypes[i]}) is not found!");
            }
        }
    }

    /// <summary>What the client sends to the login app, by id.</summary>
    public static Dictionary<ushort, Message> loginappMessages { get; private set; } = [];

    /// <summary>What the client sends to the base app, by id.</summary>
    public static Dictionary<ushort, Message> baseappMessages { get; private set; } = [];

    /// <summary>What the server sends, by id.</summary>
    public static Dictionary<ushort, Message> clientMessages { get; private set; } = [];

    /// <summary>Every message by name. Read from the main thread too.</summary>
    public static ConcurrentDictionary<string, Message> messages { get; private set; } = [];

    public static void clear()
    {
        loginappMessages = [];
        baseappMessages = [];
        clientMessages = [];
        messages = [];
        bindFixedMessage();
    }

    public static void bindFixedMessage()
    {
        messages["Loginapp_importClientMessages"] = new(5, "importClientMessages", 0, 0, [], null);
        messages["Loginapp_hello"] = new(4, "hello", -1, -1, [], null);
        messages["Baseapp_importClientMessages"] = new(207, "importClientMessages", 0, 0, [], null);
        messages["Baseapp_importClientEntityDef"] = new(208, "importClientMessages", 0, 0, [], null);
        messages["Baseapp_hello"] = new(200, "hello", -1, -1, [], null);
        BindClient("Client_onHelloCB", 521);
        BindClient("Client_onScriptVersionNotMatch", 522);
        BindClient("Client_onVersionNotMatch", 523);
        BindClient("Client_onImportClientMessages", 518);
    }

    public object?[] createFromStream(MemoryStream msgstream)
    {
        if (argtypes.Length == 0)
        {
            return [msgstream];
        }

        var args = new object?[argtypes.Length];
        for (var i = 0; i < args.Length; i++)
        {
            args[i] = (argtypes[i] ?? throw new MalformedMessageException($"argument {i} has no known type"))
                .createFromStream(msgstream);
        }

        return args;
    }

    /// <summary>
    /// Servers may describe a message's arguments or leave the body to the handler; the bytes are the same. So each
    /// handler takes whichever form it was written for.
    /// </summary>
    public void handleMessage(MemoryStream msgstream)
    {
        var app = EntityNetApp.getSingleton();
        if (handler is null)
        {
            Dbg.WARNING_MSG($"Message::handleMessage: {name}({id}) has no handler, it is skipped");
        }
        else if (handler.Parameters is [var only] && only == typeof(MemoryStream))
        {
            handler.Invoke(app, (object)msgstream);
        }
        else if (argtypes.Length > 0)
        {
            handler.Invoke(app, createFromStream(msgstream));
        }
        else
        {
            handler.Invoke(app, argsType < 0 ? ReadAll(handler.Parameters, msgstream) : None);
        }
    }

    private static void BindClient(string name, ushort id)
    {
        var handler = EntityNetApp.app is { } app ? Handler.Find(app.GetType(), name) : null;
        messages[name] = clientMessages[id] = new Message(id, name, -1, -1, [], handler);
    }

    private static object?[] ReadAll(IReadOnlyList<Type> types, MemoryStream stream) =>
        [.. types.Select(type => Read(type, stream))];

    private static object Read(Type type, MemoryStream stream) => Type.GetTypeCode(type) switch
    {
        TypeCode.Byte => stream.readUint8(),
        TypeCode.UInt16 => stream.readUint16(),
        TypeCode.UInt32 => stream.readUint32(),
        TypeCode.UInt64 => stream.readUint64(),
        TypeCode.SByte => stream.readInt8(),
        TypeCode.Int16 => stream.readInt16(),
        TypeCode.Int32 => stream.readInt32(),
        TypeCode.Int64 => stream.readInt64(),
        TypeCode.Single => stream.readFloat(),
        TypeCode.String => stream.readString(),
        _ when type == typeof(byte[]) => stream.readBlob(),
        _ => throw new InvalidOperationException($"a message cannot hold a {type.Name}"),
    };
}
