/*
 * Serves HTTP on the loopback address, with answers that tests set by path. The constructor opens
 * the port and starts Serve, which gives each connection to an Answer of its own. Answer reads one
 * request, records it, waits for Hold, then sends what Answers has for the path and closes the
 * connection. This runs beside the test's own thread, hence the concurrent collections. Dispose
 * cancels the token that the reads, waits and writes share.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Velmora.Game.Tests;

/// <summary>A content host that answers as a test says, badly too.</summary>
internal sealed class ContentHost : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource _stop = new();

    public ContentHost()
    {
        _listener.Start();
        // Port 0 lets the system pick a free one, so the number is known only after Start.
        Address = $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}";
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>No answer leaves before it ends.</summary>
    public Task Hold { get; set; } = Task.CompletedTask;

    /// <summary>What was posted, in order.</summary>
    public ConcurrentQueue<string> Bodies { get; } = new();

    /// <summary>By path: status and body. Without a body the host accepts the request and stays silent.</summary>
    public ConcurrentDictionary<string, (int Status, byte[]? Body)> Answers { get; } = new();

    public void Put(string path, string text, int status = 200) => Answers[path] = (status, Encoding.UTF8.GetBytes(text));

    public void Dispose()
    {
        _stop.Cancel();
        _listener.Dispose();
    }

    private async Task Serve()
    {
        while (!_stop.IsCancellationRequested)
        {
            // Not awaited, so a request that is held or left in silence does not keep the next one
            // from being accepted.
            _ = Answer(await _listener.AcceptTcpClientAsync(_stop.Token));
        }
    }

    private async Task Answer(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            using var reader = new StreamReader(stream);
            // The second word of the request line: "GET /list/7 HTTP/1.1" gives "/list/7".
            var path = (await reader.ReadLineAsync(_stop.Token))!.Split(' ')[1];
            var length = 0;
            while (await reader.ReadLineAsync(_stop.Token) is { Length: > 0 } header)
            {
                // "Content-Length:" has 15 characters, and int.Parse accepts the blank after them.
                length = header.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase) ? int.Parse(header[15..]) : length;
            }

            if (length > 0)
            {
                // As many characters as bytes: what is posted here is plain.
                var posted = new char[length];
                await reader.ReadBlockAsync(posted, _stop.Token);
                Bodies.Enqueue(new string(posted));
            }

            // Recorded before the wait, so a test can see a request that has no answer yet. Its
            // body is already in Bodies by then.
            Requests.Enqueue(path);
            await Hold.WaitAsync(_stop.Token);
            // Looked up only after Hold has ended, so an answer that changes in the meantime still
            // counts. An unknown path gets a 404 with a page that is not JSON.
            var (status, body) = Answers.TryGetValue(path, out var answer) ? answer : (404, "<html>Not here</html>"u8.ToArray());
            if (body is null)
            {
                // Ends only by cancellation, which throws, so the code below never meets a missing
                // body.
                await Task.Delay(Timeout.Infinite, _stop.Token);
            }

            var head = $"HTTP/1.1 {status} -\r\nContent-Length: {body!.Length}\r\nConnection: close\r\n\r\n";
            await stream.WriteAsync((byte[])[.. Encoding.ASCII.GetBytes(head), .. body], _stop.Token);
        }
    }
}
