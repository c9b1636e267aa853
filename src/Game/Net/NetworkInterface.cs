using System.Net;
using System.Net.Sockets;
using Velmora.Engine;

namespace Velmora.Game.Net;

/// <summary>
/// One TCP connection to a login app or base app. Its background work only posts in-events; what they mean is done on
/// the thread that runs the client's processing.
/// </summary>
public sealed class NetworkInterface(EntityNetArgs args)
{
    public const int TCP_PACKET_MAX = 5840;

    // A request may come from the main thread at the very moment the connection stands: the first message on it
    // belongs to whoever asked for the connection.
    private readonly Lock _opening = new();
    private Socket? _socket;
    private PacketReceiver? _packetReceiver;
    private PacketSender? _packetSender;
    private ConnectState? _connecting;

    ~NetworkInterface()
    {
        Dbg.DEBUG_MSG("NetworkInterface::~NetworkInterface(), destructed!!!");
        _socket?.Dispose();
    }

    public delegate void ConnectCallback(string ip, int port, bool success, object? userData);

    public bool connected { get; private set; }

    public bool connecting => _connecting is not null;

    /// <summary>The other end's address, for the log.</summary>
    public string remote { get; private set; } = "";

    /// <summary>Bytes that have passed over this connection.</summary>
    public (long sent, long received) traffic => (_packetSender?.total ?? 0, _packetReceiver?.total ?? 0);

    public Socket? sock() => _socket;

    public PacketReceiver? packetReceiver() => _packetReceiver;

    public bool valid() => _socket is { Connected: true };

    /// <summary>
    /// The callback runs once, on the processing thread, after the event "onConnectionState"; not at all when the
    /// connection is given up before.
    /// </summary>
    public void connectTo(string ip, int port, ConnectCallback? callback, object? userData)
    {
        if (ip.Contains("{0}"))
        {
            ip = ip.Replace("{0}", port.ToString());
            port = 443;
        }

        if (valid() || connecting)
        {
            throw new InvalidOperationException("Have already connected!");
        }

        var state = new ConnectState(this, ip, port, callback, userData);
        Log.Info($"connect: {ip} : {port}");
        Dbg.DEBUG_MSG($"connect to {ip}:{port} ...");
        connected = false;
        _connecting = state;
        Event.registerIn(ClientEvents._onConnectionState, state.lifetime, _onConnectionState);
        _ = Task.Run(() => _asyncConnect(state));
    }

    public void _onConnectionState(ConnectState state)
    {
        if (state != _connecting)
        {
            return;
        }

        state.lifetime.Dispose();
        lock (_opening)
        {
            _connecting = null;
            var success = state.error.Length == 0 && state.socket is { Connected: true };
            if (success)
            {
                var socket = state.socket!;

                // Not asked of the socket, which throws when the other side has reset it meanwhile.
                remote = $"{state.connectIP}:{state.connectPort}";
                Dbg.DEBUG_MSG($"NetworkInterface::_onConnectionState(), connect to {remote} is success!");
                _packetReceiver = new PacketReceiver(this, socket, args.getRecvBufferSize());
                _packetSender = new PacketSender(this, socket, args.getSendBufferSize());
                _socket = socket;
                connected = true;
                _packetReceiver.startRecv();
            }
            else
            {
                state.socket?.Dispose();
                reset();
                Dbg.ERROR_MSG(
                    $"NetworkInterface::_onConnectionState(), connect error! ip: {state.connectIP}:{state.connectPort}, err: {state.error}");
            }

            Event.fireAll(Events.ENTITYNET_onConnectionState, success);
            state.connectCB?.Invoke(state.connectIP, state.connectPort, success, state.userData);
        }
    }

    public bool send(MemoryStream stream) =>
        valid() ? trySend([stream]) : throw new ArgumentException("invalid socket!");

    public void process(int subState)
    {
        args.connectionStatus?.Invoke(valid());
        if (_socket is null)
        {
            return;
        }

        // What came before the socket died may say why it did.
        _packetReceiver?.process();
        if (_socket is { Connected: false } && subState == 0 && args.isLoggedIn())
        {
            Dbg.ERROR_MSG("process: _networkInterface.connected == false!");
            close(true);
        }
    }

    /// <summary>Without the event the whole session is given up, a connection under way included.</summary>
    public void close(bool isFireEvent)
    {
        var socket = Interlocked.Exchange(ref _socket, null);
        connected = false;
        if (!isFireEvent)
        {
            Abandon();
        }

        if (socket is null)
        {
            return;
        }

        _packetReceiver?.stop();
        socket.Dispose();
        if (isFireEvent)
        {
            Event.fireAll(Events.ENTITYNET_onDisconnected);
        }
    }

    public void reset()
    {
        Abandon();
        _packetReceiver?.stop();
        if (Interlocked.Exchange(ref _socket, null) is { } socket)
        {
            if (socket.Connected)
            {
                Dbg.DEBUG_MSG($"NetworkInterface::reset(), close socket from '{remote}'");
            }

            socket.Dispose();
        }

        _packetReceiver = null;
        _packetSender = null;
        connected = false;
    }

    /// <summary>False only without a connection; a message that finds no room is lost with an error in the log.</summary>
    internal bool trySend(List<MemoryStream> streams)
    {
        lock (_opening)
        {
            if (!valid() || _packetSender is null)
            {
                return false;
            }

            _packetSender.send(streams);
            return true;
        }
    }

    private void Abandon()
    {
        if (Interlocked.Exchange(ref _connecting, null) is { } state)
        {
            state.abandon();
        }
    }

    private async Task _asyncConnect(ConnectState state)
    {
        Dbg.DEBUG_MSG($"NetWorkInterface::_asyncConnect(), will connect to '{state.connectIP}:{state.connectPort}' ...");
        try
        {
            var address = (await Dns.GetHostAddressesAsync(state.connectIP).ConfigureAwait(false))[0];
            state.connectIP = address.ToString();
            var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp)
            {
                NoDelay = true,
                ReceiveBufferSize = 2 * args.getRecvBufferSize(),
                SendBufferSize = 2 * args.getSendBufferSize(),
            };
            state.take(socket);
            await socket.ConnectAsync(address, state.connectPort).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            state.error = e.Message.Length > 0 ? e.Message : e.GetType().Name;
            if (!state.abandoned)
            {
                Dbg.ERROR_MSG(
                    $"NetWorkInterface::_asyncConnect(), connect to '{state.connectIP}:{state.connectPort}' fault! error = '{state.error}'");
            }
        }

        if (state.abandoned)
        {
            return;
        }

        Dbg.DEBUG_MSG(
            $"NetWorkInterface::_asyncConnectCB(), connect to '{state.connectIP}:{state.connectPort}' finish. error = '{state.error}'");
        Event.fireIn(ClientEvents._onConnectionState, state);
    }

    /// <summary>One attempt to connect.</summary>
    public sealed class ConnectState(
        NetworkInterface networkInterface, string ip, int port, ConnectCallback? callback, object? data)
    {
        public readonly NetworkInterface networkInterface = networkInterface;
        public readonly int connectPort = port;
        public readonly ConnectCallback? connectCB = callback;
        public readonly object? userData = data;
        public readonly Lifetime lifetime = new();
        public string connectIP = ip;

        /// <summary>Not empty: the attempt failed.</summary>
        public string error = "";

        public Socket? socket { get; private set; }

        public bool abandoned { get; private set; }

        internal void take(Socket made)
        {
            lock (this)
            {
                socket = made;
                if (abandoned)
                {
                    made.Dispose();
                }
            }
        }

        internal void abandon()
        {
            lifetime.Dispose();
            lock (this)
            {
                abandoned = true;
                socket?.Dispose();
            }
        }
    }
}
