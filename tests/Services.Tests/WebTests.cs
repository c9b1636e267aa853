/*
 * Checks what the service offers over HTTP: bundles and settings by version, reports from clients,
 * the host names it answers to, and identity accounts. Each test starts a Fixture of its own;
 * those that need content write it into the data folder first and then restart with ContentFolder
 * set, since the content is taken in at the start. Some tests also log a player in, to see that a
 * change made on the web side reaches the game.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;

namespace Velmora.Services.Tests;

public class WebTests
{
    /// <summary>
    /// One client serves all tests, as HttpClient is meant to be reused. The timeout turns a
    /// service that hangs into a failed test.
    /// </summary>
    private static readonly HttpClient Http = new() { Timeout = TimeSpan.FromSeconds(20) };

    [Fact]
    public async Task Content_is_served_by_its_version()
    {
        await using var services = await Fixture.Start();
        var bundles = Directory.CreateDirectory(services.FilePath("packed/bundles/hd")).FullName;
        const string List = """{"bundles":[{"crc":1,"name":"ui","version":7,"fs":3}]}""";
        // The list lies one folder above hd, beside the folders of the bundles.
        await File.WriteAllTextAsync(Path.Combine(bundles, "../bundles.json"), List);
        await File.WriteAllTextAsync(Path.Combine(bundles, "ui"), "abc");
        await File.WriteAllTextAsync(Path.Combine(bundles, "secret"), "not in the list");
        Directory.CreateDirectory(services.FilePath("packed/web/art"));
        await File.WriteAllTextAsync(services.FilePath("packed/web/art/a.png"), "png");
        await services.Restart(options => options with { ContentFolder = services.FilePath("packed") });
        var addresses = services.Addresses;

        Assert.Equal("png", await Get($"{addresses.BundlesUrl}/art/a.png"));

        // The empty list of the first start was version 1.
        Assert.Equal(List, await Get(string.Format(addresses.BundlesJsonUrl, 123, "android", "hd", 2)));
        Assert.Equal("""{"bundles":[]}""", await Get(string.Format(addresses.BundlesJsonUrl, 123, "android", "hd", 1)));
        // The 7 is the version that the list gives for ui; the same path with 8 is not found
        // below.
        Assert.Equal("abc", await Get($"{addresses.BundlesUrl}/123/android/hd/7/ui"));
        Assert.Equal("""{"day":"2030-05-01"}""", await Get(addresses.BundlesUrl + string.Format(addresses.GameSettingsJsonUrl, 1)));
        // A file on the disk is not enough: secret is there, but in no list. The slashes are
        // written as %2F because a plain ../ would be resolved by the client before it is sent.
        foreach (var missing in new[] { "123/android/hd/8/ui", "123/android/hd/7/secret", "123/android/hd/7/..%2F..%2Fplayers.db", "settings/9.json", "art/b.png", "art/..%2F..%2Fbundles/bundles.json" })
        {
            using var answer = await Http.GetAsync($"{addresses.BundlesUrl}/{missing}");
            Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
        }
    }

    [Fact]
    public async Task A_location_counts_when_its_bundle_holds_more_than_music()
    {
        await using var services = await Fixture.Start();
        var bundles = Directory.CreateDirectory(services.FilePath("packed/bundles/hd")).FullName;
        await File.WriteAllTextAsync(Path.Combine(bundles, "../bundles.json"), """{"bundles":[{"name":"w1l1","version":7},{"name":"w1l2","version":7}]}""");
        foreach (var (bundle, entry) in new[] { ("w1l1", "templates/LocationAssets/LocationPrefabs/World1/w1l1.xml"), ("w1l2", "sounds/LocationAudio/World_1/tune") })
        {
            // The archive is complete only when it is closed, which happens at the end of each
            // round and so before the restart reads it.
            using var zip = ZipFile.Open(Path.Combine(bundles, bundle), ZipArchiveMode.Create);
            zip.CreateEntry(entry);
        }

        Func<int, int, bool>? hasLocation = null;
        await services.Restart(options => options with
        {
            ContentFolder = services.FilePath("packed"),
            Game = setup =>
            {
                // The host hands the game a function that knows the bundles. The test keeps it and
                // then lets the usual game be made.
                hasLocation = setup.HasLocation;
                return options.Game(setup);
            },
        });
        // In world 1, location 1 has a template and counts, while location 2 has nothing but a
        // tune. Locations 0 and 3 are not in the list at all.
        Assert.Equal([false, true, false, false], Enumerable.Range(0, 4).Select(location => hasLocation!(1, location)));
    }

    [Fact]
    public async Task What_clients_report_is_kept_whatever_it_holds_and_fills_no_disk()
    {
        await using var services = await Fixture.Start();
        // The second line of the message looks like an entry of the log and holds control
        // characters, which must go while ordinary letters of any script stay.
        await Report("4", "It broke.\n2030-05-01 error player 1: forged\e[2J\u202e>>?~ё", string.Concat(Enumerable.Repeat("at Ö()\n", 9000)));
        var lines = await File.ReadAllLinesAsync(services.FilePath("reported.log"));
        Assert.EndsWith(" exception player 361 account 7: It broke.", lines[0]);
        Assert.Equal(["    2030-05-01 error player 1: forged[2J>>?~ё", "    at Ö()"], lines[1..3]);
        // An entry begins at the margin and its further lines are indented by four spaces, so
        // nothing in a report can pass for an entry of its own.
        Assert.All(lines[1..], line => Assert.StartsWith("    ", line));
        await Report("99", "x", "");
        // No parameter is as it should be: the type is no number, two others hold control
        // characters, and the trace is no Base64. The client still gets its OK.
        using (var odd = await Http.PostAsync($"{services.Addresses.DebugUrl}?t=x&p=%0a&m=%00&c=***", null))
        {
            Assert.Equal(HttpStatusCode.OK, odd.StatusCode);
        }

        for (var i = 0; i < 160; i++)
        {
            await Report("0", "again", new string('x', 40_000));
        }

        // The loop sent 160 times 40,000 characters, about 6.4 million. Between 1,048,576 and
        // 2,621,440 bytes may remain in all files of the log together: old reports go, but not
        // everything.
        Assert.InRange(Directory.GetFiles(services.FilePath("."), "reported.log*").Sum(file => new FileInfo(file).Length), 1 << 20, 5 << 19);

        async Task Report(string type, string message, string trace)
        {
            var address = $"{services.Addresses.DebugUrl}?e=6&t={type}&p=361&i=7&l=1&s=1&m={Base64(message)}&c={Base64(trace)}";
            // The form is there because a client sends one; what the log shows comes from the
            // address.
            using var answer = await Http.PostAsync(address, new FormUrlEncodedContent([new("myField", "myData")]));
            Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        }

        static string Base64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
    }

    /// <summary>So a web page would reach what only the game may.</summary>
    [Fact]
    public async Task Nobody_is_answered_by_a_name_that_he_has_lent_this_machine()
    {
        await using var services = await Fixture.Start();
        foreach (var path in new[] { "identity/v1/init", "identity/user.my", "log" })
        {
            Assert.Equal([HttpStatusCode.OK, HttpStatusCode.OK, HttpStatusCode.BadRequest], [await Ask("127.0.0.1"), await Ask("localhost"), await Ask("page.example")]);

            async Task<HttpStatusCode> Ask(string host)
            {
                using var request = new HttpRequestMessage(HttpMethod.Post, $"{services.Addresses.Web}/{path}") { Content = JsonContent.Create(new { }) };
                // The request still goes to this machine and just the name in its header changes,
                // as when a foreign name is made to point here.
                request.Headers.Host = $"{host}:{services.Addresses.WebPort}";
                using var answer = await Http.SendAsync(request);
                return answer.StatusCode;
            }
        }
    }

    [Fact]
    public async Task New_settings_are_announced_to_players()
    {
        await using var services = await Fixture.Start();
        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));

        // The clock passes into the next day, for which new settings are made under the number 2.
        services.Clock.Advance(TimeSpan.FromMinutes(31));
        // The numbers are compared together with their types, hence the casts. The second tells
        // whether to reload: 0 for the change of day, 1 when it is asked for below.
        Assert.Equal([(ushort)2, (byte)0], await player.ExpectCall("setGeneralSettingsIndex"));
        Assert.Equal("""{"day":"2030-05-02"}""", await Get(services.Addresses.BundlesUrl + "/settings/2.json"));

        await services.Host.PublishSettings("{}", isReloadNeeded: true);
        Assert.Equal([(ushort)3, (byte)1], await player.ExpectCall("setGeneralSettingsIndex"));
    }

    [Fact]
    public async Task A_guest_is_known_by_its_token_or_device_and_keeps_its_player_when_it_registers()
    {
        var mail = "";
        await using var services = await Fixture.Start(options => options with { SendMail = (_, text) => mail = text });
        var guest = await Post("init", new { app = 1, p = 1, id = "device", f = true });
        Assert.False(guest.GetProperty("on").GetBoolean());
        var token = guest.GetProperty("tk").GetString()!;
        var id = guest.GetProperty("id").GetInt64();
        // The token counts for more than the device. When it cannot be read, the device decides,
        // as the next line shows.
        Assert.Equal(id, (await Post("init", new { id = "other", tk = token })).GetProperty("id").GetInt64());
        Assert.Equal(id, (await Post("init", new { id = "device", tk = "spoilt" })).GetProperty("id").GetInt64());
        // Without the token the other device gets an account of its own, so the request above has
        // not tied it to the guest.
        Assert.NotEqual(id, (await Post("init", new { id = "other" })).GetProperty("id").GetInt64());
        Assert.Equal(7, (await Post("me", new { tk = "spoilt" })).GetProperty("code").GetInt32());

        // A player who began on the device alone moves to the identity account.
        ulong dbid;
        using (var first = await PlayerClient.Login(services.Addresses, PlayerClient.Device("file")))
        {
            dbid = (ulong)first.Properties["dbid"];
        }

        // The command names the old device along with the new account, and the player found under
        // the one is moved to the other.
        using (var moved = await PlayerClient.Login(services.Addresses, ClientData("change", id, token, "di", """{"id":"file"}""")))
        {
            Assert.Equal(dbid, moved.Properties["dbid"]);
        }

        // Registering keeps the account's id, and the next login says so once.
        var request = (await Post("auth", new { email = "Me@Example.org", tk = token })).GetProperty("req").GetString();
        // A wrong code is refused whether it comes as a number or as text, and two failures do not
        // use up the request.
        Assert.Equal(3, (await Post("code", new { req = request, code = 1 })).GetProperty("code").GetInt32());
        Assert.Equal(3, (await Post("code", new { req = request, code = "1" })).GetProperty("code").GetInt32());
        // The code is the last six characters of the mail. It is sent as a number, so leading
        // zeros fall away: 012345 becomes 12345.
        var registered = await Post("code", new { req = request, code = int.Parse(mail[^6..]) });
        Assert.Equal((id, "me@example.org"), (registered.GetProperty("id").GetInt64(), registered.GetProperty("email").GetString()));
        // The token of the guest still opens the account after registering. The first login
        // reports 1, and the second 0, because the news has been told.
        foreach (var expected in new byte[] { 1, 0 })
        {
            using var player = await PlayerClient.Login(services.Addresses, ClientData("login", id, token, "", "{}"));
            Assert.Equal(dbid, player.Properties["dbid"]);
            await player.Request("reqOnClientEnabled");
            Assert.Equal([expected], await player.ExpectCall("onReqOnClientEnabled"));
        }

        async Task<JsonElement> Post(string path, object body)
        {
            using var answer = await Http.PostAsJsonAsync($"{services.Addresses.IdentityUrl}v1/{path}", body);
            // Reads the body without looking at the HTTP status, since a refusal is told by the
            // code in it.
            return await answer.Content.ReadFromJsonAsync<JsonElement>();
        }

        // The old identity is put in as ready JSON, so a login without one passes an empty object
        // and an empty type.
        static string ClientData(string command, long id, string token, string oldType, string old) =>
            $$"""{"command":"{{command}}","client_type":"0","new_type":"qx","new":{"id":"{{id}}","token":"{{token}}","reg":false},"old_type":"{{oldType}}","old":{{old}},"device_id":"d"}""";
    }

    /// <summary>
    /// Throws unless the status is a success, so each use also checks that the address is served.
    /// </summary>
    private static Task<string> Get(string address) => Http.GetStringAsync(address);
}
