using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Velmora.Game.Net;

/// <summary>
/// The game-server client, one at a time: the connection, the server's definitions, the entities and the login.
/// Its public methods named "Client_…" are the handlers of the server's messages.
/// </summary>
public partial class EntityNetApp : IOwner
{
    public const string component = "client";

    private static readonly DateTimeOffset UnixStartDate = DateTimeOffset.UnixEpoch;

    public string username = "entitynet";
    public string password = "123456";
    public string baseappIP = "";
    public ushort baseappPort;

    /// <summary>"loginapp", "baseapp" or empty.</summary>
    public volatile string currserver = "";

    /// <summary>What to do once the login app's messages are known.</summary>
    public string currstate = "";

    public string serverVersion = "";
    public string clientVersion = "1.3.12";
    public string serverScriptVersion = "";
    public string clientScriptVersion = "0.1.0";
    public string serverProtocolMD5 = "";
    public string serverEntitydefMD5 = "";
    public ulong entity_uuid;
    public int entity_id;
    public string entity_type = "";
    public readonly ConcurrentDictionary<int, Entity> entities = [];

    private readonly byte[] _encryptedKey = [];
    private EntityNetArgs _args = new();
    private NetworkInterface _networkInterface = null!;
    private PersistentInfos? _persistentInfos;
    private byte[] _serverdatas = [];
    private byte[] _clientdatas = [];

    public EntityNetApp(EntityNetArgs args)
    {
        if (app is not null)
        {
            throw new InvalidOperationException("Only one instance of EntityNetApp!");
        }

        app = this;
        try
        {
            initialize(args);
        }
        catch
        {
            // A half-made client would stand in the way of the next one.
            Lifetime.Dispose();
            app = null;
            throw;
        }
    }

    public Lifetime Lifetime { get; } = new();

    /// <summary>The one instance, or none.</summary>
    public static EntityNetApp? app { get; private set; }

    public static bool loadingLocalMessages_ { get; private set; }

    public static bool loginappMessageImported_ { get; private set; }

    public static bool baseappMessageImported_ { get; private set; }

    public static bool entitydefImported_ { get; private set; }

    public static bool isImportServerErrorsDescr_ { get; private set; }

    public static EntityNetApp getSingleton() =>
        app ?? throw new InvalidOperationException("Please create EntityNetApp!");

    /// <summary>A rough check, for the account flows that ask for an address.</summary>
    public static bool validEmail(string text) =>
        Regex.IsMatch(text, @"^[^@\s]+@[^@\s.]+(\.[^@\s.]+)+$", RegexOptions.None, TimeSpan.FromSeconds(1));

    public virtual bool initialize(EntityNetArgs args)
    {
        _args = args;
        _updatePlayerToServerPeroid = args.syncPlayerMS;
        _lastTickTime = _lastTickCBTime = _lastUpdateToServerTime = GetCurrentTimeInMs();
        Message.bindFixedMessage();
        _networkInterface = new NetworkInterface(args);
        Event.registerIn(ClientEvents.createAccount, this, createAccount);
        Event.registerIn(ClientEvents.login, this, login);
        Event.registerIn(ClientEvents.reloginBaseapp, this, reloginBaseapp);
        Event.registerIn(ClientEvents.resetPassword, this, resetPassword);
        Event.registerIn(ClientEvents.bindAccountEmail, this, bindAccountEmail);
        Event.registerIn(ClientEvents.newPassword, this, newPassword);
        Event.registerIn(ClientEvents._closeNetwork, this, _closeNetwork);
        if (args.persistentDataPath.Length > 0)
        {
            _persistentInfos = new PersistentInfos(args.persistentDataPath);
        }

        return true;
    }

    /// <summary>Main thread.</summary>
    public virtual void destroy()
    {
        Dbg.WARNING_MSG("EntityNet::destroy()");
        reset();
        Lifetime.Dispose();
        resetMessages();
        app = null;

        // Nobody may deliver the entities' last call once the session's owner is gone.
        EntityMailbox.Deliver();
    }

    /// <summary>Start of every login. What the server has described is kept.</summary>
    public virtual void reset()
    {
        Event.clearFiredEvents();
        clearEntities(true);
        ForgetDoubtfulDefinitions();
        currserver = "";
        currstate = "";
        _serverdatas = [];
        serverVersion = "";
        serverScriptVersion = "";
        entity_uuid = 0;
        entity_id = 0;
        entity_type = "";
        _entityIDAliasIDList.Clear();
        ClearBufferedUpdates();
        _lastTickTime = GetCurrentTimeInMs();
        _updateLastTickCBTime();
        _lastUpdateToServerTime = _lastTickTime;
        ClearSpace();
        ReplaceNetworkInterface();
        _spacedatas.Clear();
    }

    /// <summary>Forgets everything the server has described.</summary>
    public void resetMessages()
    {
        loadingLocalMessages_ = false;
        loginappMessageImported_ = false;
        baseappMessageImported_ = false;
        entitydefImported_ = false;
        isImportServerErrorsDescr_ = false;
        serverErrs.Clear();
        Message.clear();
        EntityDef.clear();
        Entity.clear();
        Dbg.DEBUG_MSG("EntityNet::resetMessages()");
    }

    /// <summary>One processing step. Whatever goes wrong in it ends the connection, not the client.</summary>
    /// <param name="subState">Sub-state of the game's login; a lost socket is reported with 0 only.</param>
    public virtual void process(int subState)
    {
        try
        {
            _networkInterface.process(subState);
            Event.processInEvents();
            sendTick();
        }
        catch (Exception e)
        {
            Dbg.ERROR_MSG($"EntityNet::process(): closing the connection after an error\n{e}");
            _networkInterface.close(true);
        }
    }

    public NetworkInterface networkInterface() => _networkInterface;

    public byte[] serverdatas() => _serverdatas;

    public EntityNetArgs getInitArgs() => _args;

    public long GetCurrentTimeInMs() => (long)(_args.clock.GetUtcNow() - UnixStartDate).TotalMilliseconds;

    /// <summary>In-event: the connection has failed or cannot be trusted any more.</summary>
    public void _closeNetwork(NetworkInterface? networkInterface) => networkInterface?.close(true);

    internal void closeAfterError() => Event.fireIn(ClientEvents._closeNetwork, _networkInterface);

    private void ReplaceNetworkInterface()
    {
        _networkInterface.reset();
        _networkInterface = new NetworkInterface(_args);
    }
}
