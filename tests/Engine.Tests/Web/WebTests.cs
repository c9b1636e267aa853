/*
 * Checks web requests and the bundle store against a small HTTP server on this machine. The
 * constructor starts Serve, which answers by path in the background, while Wait steps the stage
 * until a request is done, because answers reach the game only in a step. The bundle tests count
 * what the server was asked for and look into the store's folder to tell a download from a copy on
 * disk.
 */
using System.IO.Compression;
using System.IO.Hashing;
using System.Net;
using System.Net.Sockets;

namespace Velmora.Engine.Tests.Web;

public sealed class WebTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly HttpListener _server = new();
    private readonly string _address;
    private readonly byte[] _bundle = Bundle();
    /// <summary>
    /// Counts requests for the ui bundle, to prove that a second load didn't go over the network.
    /// </summary>
    private int _asked;

    public WebTests()
    {
        // Port 0 lets the system pick a free one. HttpListener needs the number in its prefix, so
        // it is read here and given back before the server starts.
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            _address = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/";
        }

        _server.Prefixes.Add(_address);
        _server.Start();
        // Not awaited: it runs beside the test until the server is closed.
        _ = Serve();
    }

    public void Dispose()
    {
        // Closing the server also breaks the wait for the next request, which ends Serve.
        _server.Close();
        _stage.Dispose();
    }

    [Fact]
    public void Answers_arrive_in_a_step_of_the_stage()
    {
        var form = _stage.Web.PostForm(_address + "echo", [new("b", "1 &"), new("a", "ж")]);
        var json = _stage.Web.PostJson(_address + "echo", """{"a":1}""");
        Wait(() => form.IsDone && json.IsDone);
        Assert.True(form.Succeeded);
        // In a form the space becomes +, the & must be escaped so as not to split the value, and ж
        // turns into its two UTF-8 bytes.
        Assert.Equal("POST application/x-www-form-urlencoded b=1+%26&a=%D0%B6", form.Text);
        Assert.Equal("""POST application/json; charset=utf-8 {"a":1}""", json.Text);
        Assert.Equal(form.Bytes.Length, form.BytesReceived);
    }

    [Fact]
    public void A_failed_status_is_an_answer_and_a_dead_line_is_none()
    {
        // One request for each way to go wrong: an answer with status 404, a port where nobody is
        // expected to listen, text that is no address, an answer slower than the timeout, and a
        // request given up by the caller.
        var missing = _stage.Web.Get(_address + "missing");
        var dead = _stage.Web.Get("http://127.0.0.1:1/");
        var wrong = _stage.Web.Get("no address");
        var slow = _stage.Web.Get(_address + "never", timeout: 0.05f);
        var aborted = _stage.Web.Get(_address + "never");
        aborted.Abort();
        WebRequest[] all = [missing, dead, wrong, slow, aborted];
        Wait(() => all.All(r => r.IsDone));
        Assert.True(missing is { IsHttpError: true, IsNetworkError: false, Status: HttpStatusCode.NotFound, Text: "not here" });
        Assert.All(all.Skip(1), r => Assert.True(r is { IsNetworkError: true, Succeeded: false, Error.Length: > 0 }));
        // Aborting what is already finished must not throw.
        Assert.All(all, r => r.Abort());
    }

    [Fact]
    public void A_bundle_comes_over_the_network_once()
    {
        var crc = Crc32.HashToUInt32(_bundle);
        var first = Load("ui", 3, crc);
        Assert.Equal((_bundle.Length, "", "ui"), (first.BytesReceived, first.Error, first.Pack!.Name));
        Assert.Equal("hello", first.Pack.Text("tables/x.json"));
        var again = Load("ui", 3, crc);
        // No bytes received but full progress: this one came from disk, and the server was asked
        // only once.
        Assert.Equal((0L, 1f), (again.BytesReceived, again.Progress));
        Assert.Equal("hello", again.Pack!.Text("tables/x.json"));
        Assert.Equal(1, _asked);

        // A damaged copy on disk is replaced; a new version takes the old one's place.
        var kept = Assert.Single(Directory.GetFiles(_stage.Bundles.Folder));
        // Nine bytes are cut off the end, so the kept file no longer matches its checksum and the
        // whole bundle is fetched again.
        File.WriteAllBytes(kept, _bundle[..^9]);
        Assert.Equal(_bundle.Length, Load("ui", 3, crc).BytesReceived);
        Load("ui", 4, crc);
        Assert.Single(Directory.GetFiles(_stage.Bundles.Folder));
        Assert.True(_stage.Bundles.Has(_address + "ui", 4, crc));
        // A kept bundle is known by its name, version and checksum and not by its host, so it
        // survives a change of server.
        Assert.True(_stage.Bundles.Has("https://another.host:8080/ui", 4, crc));
        _stage.Bundles.Clear();
        Assert.False(_stage.Bundles.Has(_address + "ui", 4, crc));
    }

    [Theory]
    [InlineData("ui", 12345u)]
    [InlineData("missing", 0u)]
    [InlineData("echo", 0u)] // no bundle at all
    public void A_wrong_bundle_is_neither_used_nor_kept(string name, uint crc)
    {
        // The three cases fail at different points: a sound bundle with the wrong checksum, a 404,
        // and an answer that is no zip.
        var request = Load(name, 1, crc);
        Assert.Null(request.Pack);
        Assert.NotEqual("", request.Error);
        Assert.False(_stage.Bundles.Has(_address + name, 1, crc));
    }

    [Fact]
    public void A_bundles_pictures_are_ready_before_the_window_asks_for_them()
    {
        _stage.Renderer.Pages.LoadsAhead = true;
        // The checksum 0 doesn't stop a real bundle from being accepted, so the caller needn't
        // know it.
        var pack = Load("pictures", 1, 0).Pack!;
        // Nothing is drawn here; stepping the stage alone must bring in the bytes of a picture
        // page.
        Wait(() => pack.Pages.Any(page => page.Bytes.Sum() > 0));
    }

    private static byte[] Bundle()
    {
        var file = new MemoryStream();
        // The usings close in reverse order, first the entry and then the archive, so the zip is
        // complete when it is copied below.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = new StreamWriter(zip.CreateEntry("tables/x.json").Open()))
        {
            entry.Write("hello");
        }

        return file.ToArray();
    }

    private BundleRequest Load(string name, uint version, uint crc)
    {
        var request = _stage.Bundles.Load(_address + name, version, crc);
        Wait(() => request.IsDone);
        return request;
    }

    /// <summary>
    /// Steps the stage on every try, since waiting alone would never deliver an answer, and fails
    /// after 30 seconds.
    /// </summary>
    private void Wait(Func<bool> done) => Assert.True(SpinWait.SpinUntil(
        () =>
        {
            _stage.Step();
            return done();
        },
        TimeSpan.FromSeconds(30)));

    private async Task Serve()
    {
        while (_server.IsListening)
        {
            try
            {
                var context = await _server.GetContextAsync();
                // Stays null for a path such as /never: then no response is sent and the client is
                // left waiting, as the timeout and abort cases need.
                byte[]? answer = null;
                switch (context.Request.Url!.AbsolutePath)
                {
                    case "/ui":
                        _asked++;
                        answer = _bundle;
                        break;
                    case "/pictures":
                        // Needs the packed content on disk; if it is missing, the read throws.
                        answer = File.ReadAllBytes(Path.Combine(PackedContent.Folder(), "bundles", "sd", "tournamentssd"));
                        break;
                    case "/echo":
                        using (var body = new StreamReader(context.Request.InputStream))
                        {
                            // Turns each character into one byte, which holds as long as the
                            // echoed text is ASCII, as the escaped form is.
                            answer = [.. $"{context.Request.HttpMethod} {context.Request.ContentType} {await body.ReadToEndAsync()}".Select(c => (byte)c)];
                        }

                        break;
                    case "/missing":
                        context.Response.StatusCode = 404;
                        answer = "not here"u8.ToArray();
                        break;
                }

                if (answer is not null)
                {
                    context.Response.ContentLength64 = answer.Length;
                    await context.Response.OutputStream.WriteAsync(answer);
                    context.Response.Close();
                }
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException or IOException)
            {
                // The client gave up, or the test is over.
            }
        }
    }
}
