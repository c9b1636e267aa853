using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Velmora.Game.Tests;

/// <summary>A content host that answers as a test says, badly too.</summary>
internal sealed class ContentHost : IDisposable
{
    private readonly HttpListener _listener = new();

    public ContentHost()
    {
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Address = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}";
        }

        _listener.Prefixes.Add(Address + "/");
        _listener.Start();
        _ = Serve();
    }

    public string Address { get; }

    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>By path: status and body. Without a body the host accepts the request and stays silent.</summary>
    public ConcurrentDictionary<string, (int Status, byte[]? Body)> Answers { get; } = new();

    public void Put(string path, string text, int status = 200) => Answers[path] = (status, Encoding.UTF8.GetBytes(text));

    public void Dispose() => _listener.Close();

    private async Task Serve()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext request;
            try
            {
                request = await _listener.GetContextAsync();
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                return;
            }

            var path = request.Request.Url!.AbsolutePath;
            Requests.Enqueue(path);
            var (status, body) = Answers.TryGetValue(path, out var answer) ? answer : (404, "<html>Not here</html>"u8.ToArray());
            if (body is not null)
            {
                request.Response.StatusCode = status;
                request.Response.ContentLength64 = body.Length;
                await request.Response.OutputStream.WriteAsync(body);
                request.Response.Close();
            }
        }
    }
}
