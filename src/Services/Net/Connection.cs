using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Velmora.Services;

/// <summary>One client's socket. Sending only queues; a loop of its own writes the bytes in order.</summary>
internal sealed class Connection(Socket socket, TimeProvider clock) : IDisposable
{
    // A client that stops reading must not fill the memory of the services.
    private const int MostWaitingBytes = 1 << 20;

    private readonly Channel<byte[]> _outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    private int _waitingBytes;
    private int _closed;
    private long _heard;
    private long _told;

    /// <summary>What the app keeps about the client; null until it has proven itself.</summary>
    public object? Owner { get; set; }

    public DateTimeOffset LastHeard { get; private set; } = clock.GetUtcNow();

    public DateTimeOffset Opened { get; } = clock.GetUtcNow();

    public string Name { get; } = socket.RemoteEndPoint?.ToString() ?? "?";

    /// <summary>The client's end of the connection.</summary>
    public int Port { get; } = (socket.RemoteEndPoint as IPEndPoint)?.Port ?? 0;

    /// <summary>What has passed so far.</summary>
    public Traffic Traffic => new(Volatile.Read(ref _heard), Volatile.Read(ref _told));

    /// <summary>Counts received bytes that have been dealt with.</summary>
    public void Hear(int count) => Volatile.Write(ref _heard, _heard + count);

    public void Send(byte[] bytes)
    {
        Interlocked.Add(ref _told, bytes.Length);
        if (Interlocked.Add(ref _waitingBytes, bytes.Length) > MostWaitingBytes || !_outgoing.Writer.TryWrite(bytes))
        {
            Dispose();
        }
    }

    /// <summary>Sends what is queued until the connection is closed.</summary>
    public async Task SendLoop()
    {
        try
        {
            await foreach (var bytes in _outgoing.Reader.ReadAllAsync().ConfigureAwait(false))
            {
                for (var sent = 0; sent < bytes.Length;)
                {
                    sent += await socket.SendAsync(bytes.AsMemory(sent), SocketFlags.None).ConfigureAwait(false);
                }

                Interlocked.Add(ref _waitingBytes, -bytes.Length);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            Dispose();
        }
    }

    /// <summary>The number of bytes received; 0 when the connection is over.</summary>
    public async ValueTask<int> Receive(Memory<byte> into)
    {
        try
        {
            var count = await socket.ReceiveAsync(into, SocketFlags.None).ConfigureAwait(false);
            LastHeard = clock.GetUtcNow();
            return count;
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            return 0;
        }
    }

    /// <summary>Leaves the client time to read the last words.</summary>
    public void CloseAfter(TimeSpan delay) =>
        _ = Task.Delay(delay, clock).ContinueWith(_ => Dispose(), TaskScheduler.Default);

    public void Dispose()
    {
        if (Interlocked.Exchange(ref _closed, 1) == 0)
        {
            _outgoing.Writer.TryComplete();
            socket.Dispose();
        }
    }
}
