using System.Net;
using System.Text;

namespace Velmora.Engine;

/// <summary>
/// A request under way. Its state changes only on the main thread; await <see cref="Completion"/>,
/// or look at <see cref="IsDone"/> from frame to frame. It never throws: read how it ended.
/// </summary>
public sealed class WebRequest
{
    private readonly TaskCompletionSource<WebRequest> _completion = new();
    private readonly CancellationTokenSource _abort = new();
    private long _received;
    private long _expected;

    internal WebRequest(string address) => Address = address;

    public string Address { get; }

    public bool IsDone { get; private set; }

    /// <summary>No complete answer came: no connection, broken off, aborted or out of time.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>An answer came, and its status tells of a failure.</summary>
    public bool IsHttpError => (int)Status >= 400;

    public bool Succeeded => IsDone && !IsNetworkError && !IsHttpError;

    /// <summary>0 until an answer came.</summary>
    public HttpStatusCode Status { get; private set; }

    /// <summary>What went wrong; empty when nothing did.</summary>
    public string Error { get; private set; } = "";

    public byte[] Bytes { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Bytes);

    public long BytesReceived => Interlocked.Read(ref _received);

    /// <summary>0 to 1; stays 0 while the size is not known.</summary>
    public float Progress => IsDone && !IsNetworkError ? 1 : Interlocked.Read(ref _expected) is > 0 and var all ? Math.Min(1f, (float)BytesReceived / all) : 0;

    public Task<WebRequest> Completion => _completion.Task;

    internal CancellationToken Aborted => _abort.Token;

    /// <summary>Gives the request up; one that has ended stays as it is.</summary>
    public void Abort()
    {
        if (!IsDone)
        {
            _abort.Cancel();
        }
    }

    internal void Expect(long? bytes) => Interlocked.Exchange(ref _expected, bytes ?? 0);

    internal void Receive(int bytes) => Interlocked.Add(ref _received, bytes);

    internal void End(HttpStatusCode status, byte[] bytes, string error, bool isNetworkError)
    {
        (Status, Bytes, Error, IsNetworkError) = (status, bytes, error, isNetworkError);
        IsDone = true;
        _abort.Dispose();
        _completion.SetResult(this);
    }
}
