/*
 * Carries a player from the login call to a running session and keeps that session alive. login()
 * resets the session and connects to the login app; hello and the import of message definitions
 * follow, then the flow named in currstate. A successful answer brings the base app's address,
 * where connecting, hello and import are repeated before the entity definitions and
 * Baseapp_loginBaseapp. The shared steps read currserver to know which server they talk to.
 * reloginBaseapp() takes a shorter way, without hello or import. sendTick() closes a connection
 * whose ticks stay unanswered.
 */
using System.Collections.Concurrent;

namespace Velmora.Game.Net;

/// <summary>The conversation with the login app and the base app.</summary>
public partial class EntityNetApp
{
    /// <summary>
    /// Compared before counting: the first tick leaves the count at 0, the next five raise it to 5,
    /// and the period after those closes the connection.
    /// </summary>
    private const int MostUnansweredTicks = 5;

    /// <summary>
    /// Milliseconds since the Unix epoch, like _lastTickCBTime. While this is the later of the two,
    /// the last tick is still unanswered.
    /// </summary>
    private long _lastTickTime;
    private long _lastTickCBTime;
    private int _emptyTickCBCount;

    /// <summary>
    /// Static like the import flags, so it outlives a new login; resetMessages() empties it.
    /// </summary>
    public static ConcurrentDictionary<ushort, ServerErr> serverErrs { get; } = [];

    /// <summary>The server's own words for a failure code; empty when it has none.</summary>
    public string serverErr(ushort id) => serverErrs.TryGetValue(id, out var e) ? $"{e.name} [{e.descr}]" : "";

    /// <summary>
    /// The three values are kept in fields because they are sent much later, from callbacks. The
    /// reset() inside ConnectLoginapp leaves them alone.
    /// </summary>
    public void login(string user, string passwd, byte[] datas)
    {
        username = user;
        password = passwd;
        _clientdatas = datas;
        ConnectLoginapp("login", "login_loginapp()");
    }

    /// <summary>For the log, which may be sent to others: with the whole name they could speak for the player.</summary>
    private static string Short(string name) => name.Length > 8 ? $"{name[..4]}…" : name;

    /// <summary>Shows another service that this player is in the game.</summary>
    public string Prove(string userId, byte[] body) => WebKeys.Prove(username, userId, body);

    /// <summary>Takes the session up again after a lost connection. Nothing happens while there is one, or one is on its way.</summary>
    public void reloginBaseapp()
    {
        // Both clocks are renewed before the check, so even a call that returns early starts the
        // count of unanswered ticks again. _lastTickTime is set first, so that the answer does not
        // look older than the tick.
        _lastTickTime = GetCurrentTimeInMs();
        _updateLastTickCBTime();
        if (_networkInterface.valid() || _networkInterface.connecting)
        {
            return;
        }

        Event.fireAll(ClientEvents.onReloginBaseapp);
        // Connects without reset(), because the relogin message needs entity_uuid and entity_id,
        // which reset() would set to 0.
        _networkInterface.connectTo(BaseappHost, baseappPort, onReloginTo_baseapp, null);
    }

    /// <summary>
    /// The fields must be read in exactly this order. onServerDigest gets both digests before the
    /// login goes on, because the next step looks at the import flags to decide what to ask the
    /// server for.
    /// </summary>
    public void Client_onHelloCB(MemoryStream stream)
    {
        serverVersion = stream.readString();
        serverScriptVersion = stream.readString();
        var protocol = stream.readString();
        var entitydef = stream.readString();
        var ctype = stream.readInt32();
        Dbg.DEBUG_MSG($"EntityNet::Client_onHelloCB: verInfo({serverVersion}), + ctype({ctype})!");
        _updateLastTickCBTime();
        onServerDigest(protocol, entitydef);
        if (currserver == "baseapp")
        {
            onLogin_baseapp();
        }
        else
        {
            onLogin_loginapp();
        }
    }

    /// <summary>
    /// Only reports the mismatch and leaves the connection as it is. _persistentInfos is null when
    /// no persistent data path was given, hence the conditional call.
    /// </summary>
    public void Client_onVersionNotMatch(MemoryStream stream)
    {
        serverVersion = stream.readString();
        Dbg.ERROR_MSG($"Client_onVersionNotMatch: verInfo={clientVersion}(server: {serverVersion})");
        Event.fireAll(Events.ENTITYNET_onVersionNotMatch, clientVersion, serverVersion);
        _persistentInfos?.onVersionNotMatch(clientVersion, serverVersion);
    }

    public void Client_onScriptVersionNotMatch(MemoryStream stream)
    {
        serverScriptVersion = stream.readString();
        Dbg.ERROR_MSG($"Client_onScriptVersionNotMatch: verInfo={clientScriptVersion}(server: {serverScriptVersion})");
        Event.fireAll(Events.ENTITYNET_onScriptVersionNotMatch, clientScriptVersion, serverScriptVersion);
        _persistentInfos?.onScriptVersionNotMatch(clientScriptVersion, serverScriptVersion);
    }

    /// <summary>
    /// _serverdatas is replaced before the event is fired, so a listener that calls serverdatas()
    /// gets the data of this answer.
    /// </summary>
    public void Client_onLoginFailed(MemoryStream stream)
    {
        var failedcode = stream.readUint16();
        _serverdatas = stream.readBlob();
        _definitionsInDoubt = false;
        Dbg.ERROR_MSG($"EntityNet::Client_onLoginFailed: failedcode({failedcode}), datas({_serverdatas.Length})!");
        Event.fireAll(Events.ENTITYNET_onLoginFailed, failedcode, _serverdatas);
    }

    /// <summary>
    /// The server's spelling of the account name replaces the one the player typed; the base app
    /// login and every later relogin send this name together with the password kept by login().
    /// </summary>
    public void Client_onLoginSuccessfully(MemoryStream stream)
    {
        username = stream.readString();
        baseappIP = stream.readString();
        baseappPort = stream.readUint16();
        _serverdatas = stream.readBlob();
        Dbg.DEBUG_MSG(
            $"EntityNet::Client_onLoginSuccessfully: accountName({Short(username)}), addr({baseappIP}:{baseappPort}), datas({_serverdatas.Length})!");
        Event.fireOut(Events.ENTITYNET_onLoginBaseapp);
        // The login app's connection is given up and a fresh interface made for the base app.
        // Calling reset() instead would also empty _serverdatas, which has just been read.
        ReplaceNetworkInterface();
        _networkInterface.connectTo(BaseappHost, baseappPort, onConnectTo_baseapp, null);
    }

    public void Client_onLoginBaseappFailed(ushort failedcode)
    {
        _definitionsInDoubt = false;
        Dbg.ERROR_MSG($"EntityNet::Client_onLoginBaseappFailed: failedcode({failedcode})!");
        Event.fireAll(Events.ENTITYNET_onLoginBaseappFailed, failedcode);
    }

    public void Client_onReloginBaseappFailed(ushort failedcode)
    {
        Dbg.ERROR_MSG($"EntityNet::Client_onReloginBaseappFailed: failedcode({failedcode})!");
        Event.fireAll(Events.ENTITYNET_onReloginBaseappFailed, failedcode);
    }

    /// <summary>
    /// The id read here replaces the one just used and must be kept, since onReloginTo_baseapp
    /// sends it at the next relogin.
    /// </summary>
    public void Client_onReloginBaseappSuccessfully(MemoryStream stream)
    {
        entity_uuid = stream.readUint64();
        Dbg.DEBUG_MSG($"EntityNet::Client_onReloginBaseappSuccessfully: name({Short(username)})!");
        Event.fireAll(Events.ENTITYNET_onReloginBaseappSuccessfully);
    }

    /// <summary>
    /// Only announces the kick; the connection is not closed here.
    /// </summary>
    public void Client_onKicked(ushort failedcode)
    {
        Dbg.DEBUG_MSG($"Client_onKicked: failedcode={failedcode}");
        Event.fireAll(Events.ENTITYNET_onKicked, failedcode);
    }

    public void Client_onAppActiveTickCB() => _updateLastTickCBTime();

    /// <summary>The heartbeat, last in every processing step. After six ticks without an answer the connection is closed.</summary>
    public void sendTick()
    {
        // Until the messages of one of the servers are imported, neither movement nor heartbeat is
        // sent.
        if (!_networkInterface.valid() || (!loginappMessageImported_ && !baseappMessageImported_))
        {
            return;
        }

        var now = GetCurrentTimeInMs();
        // Runs before the heartbeat test because movement has a period of its own; it goes on even
        // when serverHeartbeatTick is below 1, which turns the heartbeat off.
        updatePlayerToServer(now);
        if (_args.serverHeartbeatTick < 1 || now - _lastTickTime <= _args.serverHeartbeatTick)
        {
            return;
        }

        // Strictly less, so an answer in the same millisecond counts. A tick at 1000 answered at
        // 1040 passes; if the last answer came at 990, the tick is counted as unanswered.
        if (_lastTickCBTime < _lastTickTime)
        {
            if (_emptyTickCBCount >= MostUnansweredTicks)
            {
                Dbg.ERROR_MSG("sendTick: Receive appTick timeout!");
                _networkInterface.close(true);
                return;
            }

            _emptyTickCBCount++;
        }

        var tick = currserver == "loginapp" ? "Loginapp_onClientActiveTick" : "Baseapp_onClientActiveTick";
        // Send makes the same test, but would log an error in each period for a tick the server
        // has not described.
        if (Message.messages.ContainsKey(tick))
        {
            Send(tick);
        }

        _lastTickTime = now;
    }

    /// <summary>
    /// Only the host can be swapped for the configured one; the port is the one the server gave in
    /// either case.
    /// </summary>
    private string BaseappHost => _args.loginIPToBaseIP() ? _args.ip : baseappIP;

    /// <summary>
    /// Restarts the wait for an answer. Besides the tick's own answer, hello, reset() and the
    /// connection callbacks come here, so the time spent connecting is not held against the server.
    /// </summary>
    private void _updateLastTickCBTime()
    {
        _lastTickCBTime = GetCurrentTimeInMs();
        _emptyTickCBCount = 0;
    }

    /// <summary>
    /// reset() must come first: it replaces the interface that connectTo is called on. It also
    /// empties currstate, so the state travels as user data and is set only when the connection
    /// stands.
    /// </summary>
    private void ConnectLoginapp(string state, string flow)
    {
        reset();
        _networkInterface.connectTo(_args.ip, _args.port, onConnectTo_loginapp, (state, flow));
    }

    private void onConnectTo_loginapp(string ip, int port, bool success, object? userData)
    {
        // Needs the pair packed by ConnectLoginapp; null or another type throws here.
        var (state, flow) = ((string, string))userData!;
        _updateLastTickCBTime();
        if (!success)
        {
            Dbg.ERROR_MSG($"EntityNet::{flow}: connect {ip}:{port} is error!");
            return;
        }

        // Both must be set before hello(), which picks its message by currserver; currstate is
        // needed later, when the messages are known.
        currserver = "loginapp";
        currstate = state;
        Dbg.DEBUG_MSG($"EntityNet::{flow}: connect {ip}:{port} is success!");
        hello();
    }

    private void onConnectTo_baseapp(string ip, int port, bool success, object? userData)
    {
        _updateLastTickCBTime();
        if (!success)
        {
            Dbg.ERROR_MSG($"EntityNet::login_baseapp(): connect {ip}:{port} is error!");
            return;
        }

        // Until this point currserver still names the login app. From here on hello(),
        // Client_onHelloCB and sendTick() take their base app branch.
        currserver = "baseapp";
        currstate = "";
        Dbg.DEBUG_MSG($"EntityNet::login_baseapp(): connect {ip}:{port} is successfully!");
        hello();
    }

    /// <summary>
    /// Sends no hello and leaves currserver alone, so it relies on the message definitions from the
    /// earlier login; without them Send only logs an error. Name, password, entity_uuid and
    /// entity_id identify the session to take up.
    /// </summary>
    private void onReloginTo_baseapp(string ip, int port, bool success, object? userData)
    {
        if (!success)
        {
            Dbg.ERROR_MSG($"EntityNet::reloginBaseapp(): connect {ip}:{port} is error!");
            return;
        }

        Dbg.DEBUG_MSG($"EntityNet::relogin_baseapp(): connect {ip}:{port} is successfully!");
        Send("Baseapp_reloginBaseapp", bundle =>
        {
            bundle.writeString(username);
            bundle.writeString(password);
            bundle.writeUint64(entity_uuid);
            bundle.writeInt32(entity_id);
        });
        _updateLastTickCBTime();
    }

    private void hello() => Send(currserver == "loginapp" ? "Loginapp_hello" : "Baseapp_hello", bundle =>
    {
        bundle.writeString(clientVersion);
        bundle.writeString(clientScriptVersion);
        bundle.writeBlob(_encryptedKey);
    });

    /// <summary>
    /// The import flags are static and survive reset(), so a second login usually skips the request
    /// and goes straight on.
    /// </summary>
    private void onLogin_loginapp()
    {
        if (loginappMessageImported_)
        {
            onImportClientMessagesCompleted();
            return;
        }

        Send("Loginapp_importClientMessages");
        Dbg.DEBUG_MSG("EntityNet::onLogin_loginapp: send importClientMessages ...");
        Event.fireOut(Events.ENTITYNET_Loginapp_importClientMessages);
    }

    private void onLogin_baseapp()
    {
        if (baseappMessageImported_)
        {
            onImportClientMessagesCompleted();
            return;
        }

        Send("Baseapp_importClientMessages");
        Dbg.DEBUG_MSG("EntityNet::onLogin_baseapp: send importClientMessages ...");
        Event.fireOut(Events.ENTITYNET_Baseapp_importClientMessages);
    }

    /// <summary>
    /// Called when definitions have arrived or were already known. While loadingLocalMessages_ is
    /// set, it marks the messages as imported but sends no request for error texts or entity
    /// definitions.
    /// </summary>
    private void onImportClientMessagesCompleted()
    {
        Dbg.DEBUG_MSG(
            $"EntityNet::onImportClientMessagesCompleted: successfully! currserver={currserver}, currstate={currstate}");
        if (currserver == "loginapp")
        {
            if (!isImportServerErrorsDescr_ && !loadingLocalMessages_)
            {
                Dbg.DEBUG_MSG("EntityNet::onImportClientMessagesCompleted(): send importServerErrorsDescr!");
                // Set before sending, so the error texts are asked for once; the login flow below
                // does not wait for them.
                isImportServerErrorsDescr_ = true;
                Send("Loginapp_importServerErrorsDescr");
            }

            if (!loadingLocalMessages_)
            {
                StartFlow();
            }

            loginappMessageImported_ = true;
            return;
        }

        baseappMessageImported_ = true;
        // Three cases: definitions missing, so ask for them; definitions known, so log in at once;
        // missing while local messages are being loaded, so nothing is done here.
        if (!entitydefImported_ && !loadingLocalMessages_)
        {
            Dbg.DEBUG_MSG(
                $"EntityNet::onImportClientMessagesCompleted: send importEntityDef({entitydefImported_}) ...");
            Send("Baseapp_importClientEntityDef");
            Event.fireOut(Events.ENTITYNET_Baseapp_importClientEntityDef);
        }
        else if (entitydefImported_)
        {
            onImportEntityDefCompleted();
        }
    }

    /// <summary>
    /// The last step towards the base app. The flag is set in any case, but the login is sent only
    /// outside the loading of local messages.
    /// </summary>
    private void onImportEntityDefCompleted()
    {
        Dbg.DEBUG_MSG("EntityNet::onImportEntityDefCompleted: successfully!");
        entitydefImported_ = true;
        if (!loadingLocalMessages_)
        {
            Send("Baseapp_loginBaseapp", bundle =>
            {
                bundle.writeString(username);
                bundle.writeString(password);
            });
        }
    }

    /// <summary>
    /// The write order is the message's body. clientType has to fit into a signed byte.
    /// </summary>
    private void SendLogin()
    {
        Dbg.DEBUG_MSG($"EntityNet::login_loginapp(): send login! username={username}");
        Send("Loginapp_login", bundle =>
        {
            bundle.writeInt8((sbyte)_args.clientType);
            bundle.writeBlob(_clientdatas);
            bundle.writeString(username);
            bundle.writeString(password);
        });
    }

    /// <summary>
    /// Messages are found by name among those bound at start or imported from the server. An
    /// unknown name is logged and dropped without an exception, so callers do not learn of it.
    /// Without a body only the message itself is sent.
    /// </summary>
    private void Send(string message, Action<Bundle>? body = null)
    {
        if (!Message.messages.TryGetValue(message, out var described))
        {
            Dbg.ERROR_MSG($"EntityNet: the server has not described {message}, it is not sent");
            return;
        }

        var bundle = Bundle.createObject();
        bundle.newMessage(described);
        body?.Invoke(bundle);
        bundle.send(_networkInterface);
    }
}
