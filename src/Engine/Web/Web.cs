/*
 * Sends HTTP requests on pool threads and hands each outcome back through the stage. Get, PostForm
 * and PostJson all go through Send, which returns the WebRequest at once and leaves the work to
 * Run. Run sends the message, lets Read collect the body while reporting progress, and turns
 * failures into an error text. Its last steps post the outcome to the stage and take the request
 * off the count of background work. One HttpClient serves all requests, so what differs between
 * them, such as timeout and headers, is set in Run.
 */
using System.Net;
using System.Text;

namespace Velmora.Engine;

/// <summary>Web requests whose answers arrive on the main thread of a stage.</summary>
public sealed class Web : IDisposable
{
    private readonly Stage _stage;
    private readonly HttpClient _client;

    internal Web(Stage stage)
    {
        _stage = stage;
        _client = new HttpClient(new SocketsHttpHandler
        {
            AutomaticDecompression = DecompressionMethods.All,
            ConnectTimeout = TimeSpan.FromSeconds(30),
            PooledConnectionIdleTimeout = TimeSpan.FromSeconds(30),
            Proxy = new ProxyForOthers(HttpClient.DefaultProxy),
        })
        {
            // The client's own limit would apply to every request alike; Run sets one for each
            // request instead.
            Timeout = Timeout.InfiniteTimeSpan,
        };
        _client.DefaultRequestHeaders.ExpectContinue = false;
    }

    public WebRequest Get(string address, float timeout = 0, IReadOnlyDictionary<string, string>? headers = null) =>
        Send(HttpMethod.Get, address, null, timeout, headers);

    /// <summary>Posts the fields of a form, in their order.</summary>
    public WebRequest PostForm(string address, IEnumerable<KeyValuePair<string, string>> fields, float timeout = 0, IReadOnlyDictionary<string, string>? headers = null) =>
        Send(HttpMethod.Post, address, new FormUrlEncodedContent(fields), timeout, headers);

    public WebRequest PostJson(string address, string json, float timeout = 0, IReadOnlyDictionary<string, string>? headers = null) =>
        Send(HttpMethod.Post, address, new StringContent(json, Encoding.UTF8, "application/json"), timeout, headers);

    /// <param name="timeout">Seconds until the request is given up; 0 waits for as long as it takes.</param>
    public WebRequest Send(
        HttpMethod method,
        string address,
        HttpContent? content,
        float timeout = 0,
        IReadOnlyDictionary<string, string>? headers = null)
    {
        var request = new WebRequest(address);
        // Counted before the task starts, so whoever reads Underway right after Send already sees
        // this request. Run makes the matching End.
        _stage.Background.Begin();
        Task.Run(() => Run(request, method, content, timeout, headers));
        return request;
    }

    public void Dispose() => _client.Dispose();

    /// <summary>Reads an answer's body and reports how much has come.</summary>
    private static async Task<byte[]> Read(HttpResponseMessage answer, WebRequest request, CancellationToken stop)
    {
        // The length is null when the answer does not state one, as with a body that is
        // decompressed on the way.
        request.Expect(answer.Content.Headers.ContentLength);
        await using var body = await answer.Content.ReadAsStreamAsync(stop).ConfigureAwait(false);
        // Only the starting capacity: the stated length, at most 1 << 28 = 268,435,456 bytes,
        // which also keeps the cast to int in range. A longer body makes the stream grow.
        var bytes = new MemoryStream((int)Math.Min(answer.Content.Headers.ContentLength ?? 0, 1 << 28));
        var buffer = new byte[64 * 1024];
        int read;
        while ((read = await body.ReadAsync(buffer, stop).ConfigureAwait(false)) > 0)
        {
            bytes.Write(buffer, 0, read);
            request.Receive(read);
        }

        return bytes.ToArray();
    }

    private async Task Run(WebRequest request, HttpMethod method, HttpContent? content, float timeout, IReadOnlyDictionary<string, string>? headers)
    {
        HttpStatusCode status = 0;
        byte[] bytes = [];
        var error = "";
        var isNetworkError = false;
        // One token stands for both abort and timeout. The time limit runs over the headers and
        // the body together.
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(request.Aborted);
        try
        {
            if (timeout > 0)
            {
                stop.CancelAfter(TimeSpan.FromSeconds(timeout));
            }

            using var message = new HttpRequestMessage(method, request.Address) { Content = content };
            foreach (var (name, value) in headers ?? new Dictionary<string, string>())
            {
                // A header that cannot be added is skipped and does not fail the request.
                message.Headers.TryAddWithoutValidation(name, value);
            }

            // Returns once the headers are in; otherwise the client would buffer the whole body
            // first and Read could report no progress.
            using var answer = await _client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop.Token).ConfigureAwait(false);
            bytes = await Read(answer, request, stop.Token).ConfigureAwait(false);
            status = answer.StatusCode;
            // An HTTP failure is no network error: a 404 keeps its status and body and gets an
            // error such as "HTTP/1.1 404 Not Found".
            error = answer.IsSuccessStatusCode ? "" : $"HTTP/1.1 {(int)status} {answer.ReasonPhrase}";
        }
        catch (OperationCanceledException)
        {
            isNetworkError = true;
            // Both causes raise the same exception; only an abort has cancelled the request's own
            // token.
            error = request.Aborted.IsCancellationRequested ? "Request aborted" : "Request timeout";
        }
        catch (Exception failure)
        {
            // An address that is none ends here too; whoever waits is told either way.
            isNetworkError = true;
            error = failure.Message;
        }

        // Posted before End, so that once the count drops the outcome is already queued on the
        // stage.
        _stage.Post(() => request.End(status, bytes, error, isNetworkError));
        _stage.Background.End();
    }

    /// <summary>The system's proxy, but not for services on this machine.</summary>
    private sealed class ProxyForOthers(IWebProxy system) : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => system.Credentials;
            set => system.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => system.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || system.IsBypassed(host);
    }
}
