using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Velmora.Services;

/// <summary>Accepts connections on the loopback address and serves each without a thread of its own.</summary>
internal abstract class TcpService(string name, TimeProvider clock, Action<string> log) : IAsyncDisposable
{
    private static readonly TimeSpan SweepInterval = TimeSpan.FromSeconds(10);

    private readonly Socket _listener = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly ConcurrentDictionary<Connection, Task> _connections = new();
    private Task _accepting = Task.CompletedTask;
    private ITimer? _sweeper;
    private volatile bool _stopping;

    public int Port => ((IPEndPoint)_listener.LocalEndPoint!).Port;

    protected TimeProvider Clock { get; } = clock;

    public void Start(int port)
    {
        _listener.Bind(new IPEndPoint(IPAddress.Loopback, port));
        _listener.Listen(1024);
        _accepting = Accept();
        _sweeper = Clock.CreateTimer(_ => CloseSilent(), null, SweepInterval, SweepInterval);
    }

    /// <summary>What has passed over the connection with the client at a port; null when there is none.</summary>
    public Traffic? TrafficWith(int port) => _connections.Select(pair => pair.Key).FirstOrDefault(connection => connection.Port == port)?.Traffic;

    public async ValueTask DisposeAsync()
    {
        _stopping = true;
        _listener.Dispose();
        _sweeper?.Dispose();
        await _accepting.ConfigureAwait(false);
        foreach (var connection in _connections.Keys)
        {
            connection.Dispose();
        }

        await Task.WhenAll(_connections.Values).ConfigureAwait(false);
    }

    /// <summary>Talks with one client until it leaves; a <see cref="WireFaultException"/> ends the connection.</summary>
    protected abstract Task Serve(Connection connection);

    /// <summary>How long this client may stay silent; until it has proven itself, how long it may stay at all.</summary>
    protected abstract TimeSpan Patience(Connection connection);

    protected void Log(string line) => log($"{name}: {line}");

    private async Task Accept()
    {
        while (!_stopping)
        {
            try
            {
                var socket = await _listener.AcceptAsync().ConfigureAwait(false);
                socket.NoDelay = true;
                var connection = new Connection(socket, Clock);
                var done = new TaskCompletionSource();
                _connections[connection] = done.Task;
                _ = Run(connection, done);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // Either we are stopping or the client gave up before it was accepted.
                if (!_stopping)
                {
                    Log($"a connection could not be accepted ({error.Message}); waiting for the next");
                    await Task.Delay(TimeSpan.FromMilliseconds(50)).ConfigureAwait(false);
                }
            }
        }
    }

    private async Task Run(Connection connection, TaskCompletionSource done)
    {
        await Task.Yield();
        var sending = connection.SendLoop();
        try
        {
            await Serve(connection).ConfigureAwait(false);
        }
        catch (WireFaultException fault)
        {
            Log($"{connection.Name} closed: {fault.Message}");
        }
        catch (Exception error)
        {
            Log($"{connection.Name} closed after an error: {error}");
        }

        connection.Dispose();
        await sending.ConfigureAwait(false);
        _connections.TryRemove(connection, out _);
        done.SetResult();
    }

    private void CloseSilent()
    {
        var now = Clock.GetUtcNow();
        foreach (var connection in _connections.Keys)
        {
            if (now - (connection.Owner is null ? connection.Opened : connection.LastHeard) > Patience(connection))
            {
                Log($"{connection.Name} closed: silent or unproven for too long");
                connection.Dispose();
            }
        }
    }
}
