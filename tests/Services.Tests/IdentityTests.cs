/*
 * Tests the identity server over HTTP: letters with codes, their limits, linked logins, the life
 * of tokens, and which game player an account leads to. Each test starts a People, which wraps a
 * Fixture, catches the letters in Mail instead of sending them, and posts JSON through Ask or
 * arbitrary bodies through Send. An account is the JSON answer itself, read with Text, Id and
 * Code. Time passes only when a test moves the manual clock, so limits and expiry can be counted
 * exactly. Signing in takes two steps, auth for a letter and then code with the number from it.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Net.Sockets;
using System.Text.Json;

namespace Velmora.Services.Tests;

public sealed class IdentityTests
{
    /// <summary>
    /// Shared by the tests; requests give the full address, since each Fixture has its own ports
    /// and gets others on a restart.
    /// </summary>
    private static readonly HttpClient Http = new();

    [Fact]
    public async Task A_code_cannot_be_guessed_by_asking_for_new_ones()
    {
        await using var people = await People.Start();
        var request = await people.Ask("auth", new { email = "me@example.org" });
        // Read before the next auth, because Mail keeps only the latest letter for an address.
        var right = people.Mail["me@example.org"];
        // One more than the right code is sure to be wrong, and the remainder keeps it within six
        // digits: 999999 becomes 0.
        var wrong = (int.Parse(right) + 1) % 1_000_000;

        // Five tries end a code, also for the right one; other letters are untouched, to whomever they went.
        var mine = await people.Ask("auth", new { email = "me@example.org" });
        var letter = people.Mail["me@example.org"];
        for (var i = 0; i < 5; i++)
        {
            Assert.Equal(3, Code(await people.Ask("code", new { req = Text(request, "req"), code = wrong })));
        }

        Assert.Equal(4, Code(await people.Ask("code", new { req = Text(request, "req"), code = int.Parse(right) })));
        Assert.Equal(2, Code(await people.Ask("code", new { req = "unknown", code = 1 })));

        // Who asks gets five letters an hour and twelve a day. However many of them a stranger spoils, the owner's own is good.
        var refusals = new List<int>();
        // Two letters have gone out already. An answer of 32 means the hour is used up, so the
        // clock moves on and the owner takes the first letter of the new hour; 33 means the day is
        // used up and ends the loop. On the empty list LastOrDefault gives 0, which lets the first
        // round run.
        while (refusals.LastOrDefault() != 33)
        {
            request = await people.Ask("auth", new { email = "Me@example.org " });
            refusals.Add(Code(request));
            if (refusals[^1] == 32)
            {
                people.Clock.Jump(TimeSpan.FromHours(1));
                mine = await people.Ask("auth", new { email = "me@example.org" });
                letter = people.Mail["me@example.org"];
            }

            // Spoils the letter just sent with five wrong codes. After a refusal there is no new
            // request to spoil, so the loop is skipped.
            for (var i = 0; i < 5 && refusals[^1] == 0; i++)
            {
                wrong = (int.Parse(people.Mail["me@example.org"]) + 1) % 1_000_000;
                Assert.Equal(3, Code(await people.Ask("code", new { req = Text(request, "req"), code = wrong })));
            }
        }

        // The two letters from above and three more make five, then 32. The owner's letter and
        // four more make ten for the day, then 32 again. The owner's next is the eleventh, the
        // stranger's the twelfth, then 33.
        Assert.Equal([0, 0, 0, 32, 0, 0, 0, 0, 32, 0, 33], refusals);
        // The owner's last letter still works although a later one to the same address has been
        // spoilt.
        Assert.Equal(0, Code(await people.Ask("code", new { req = Text(mine, "req"), code = int.Parse(letter) })));
        people.Clock.Jump(TimeSpan.FromDays(1));
        Assert.Equal(0, Code(await people.Ask("auth", new { email = "me@example.org" })));
    }

    [Fact]
    public async Task One_stranger_does_not_use_up_the_letters_of_an_address()
    {
        await using var people = await People.Start();
        var (stranger, owner, third) = (await people.Ask("init", new { id = "1" }), await people.Ask("init", new { id = "2" }), await people.Ask("init", new { id = "3" }));
        Assert.Equal([0, 0, 0, 0, 0, 32], await Try(stranger));
        Assert.Equal([0, 0, 0, 0, 0, 32], await Try(owner));

        // Nor do many of them write to one address without end.
        Assert.Equal([32, 32, 32, 32, 32, 32], await Try(third));

        // Who has lost his token, as whoever was signed out from elsewhere, is no worse off for those who never had one.
        Assert.Equal([0, 0, 0, 0, 0, 32], await Try(null, "somebody@example.org"));
        // A second address gets its full five after the first has used up its own, so askers with
        // an unknown token do not share one allowance. The clock stands still throughout: 10 + 5 +
        // 5 letters stay below the 30 an hour that the next test counts.
        Assert.Equal([0, 0, 0, 0, 0, 32], await Try(null, "else@example.org"));

        // Asks six times, one more than the five that one asker is granted. Without an asker it
        // sends a token the server does not know.
        async Task<List<int>> Try(JsonElement? asker, string email = "me@example.org")
        {
            var answers = new List<int>();
            while (answers.Count < 6)
            {
                answers.Add(Code(await people.Ask("auth", new { email, tk = asker is { } one ? Text(one, "tk") : "lost" })));
            }

            return answers;
        }
    }

    /// <summary>Letters open in the game, one after another.</summary>
    [Fact]
    public async Task Nobody_is_buried_in_letters()
    {
        await using var people = await People.Start();

        // A web page may send this without being asked for its right to.
        var (status, _) = await people.Send("auth", new StringContent("""{"email":"me@example.org"}"""));
        Assert.Equal((HttpStatusCode.BadRequest, 0), (status, people.Mail.Count));
        for (var i = 0; i < 40; i++)
        {
            // Each address is new, so no limit of a single address is reached: the 32 from the
            // thirty-first on comes from a limit over all of them.
            Assert.Equal(i < 30 ? 0 : 32, Code(await people.Ask("auth", new { email = $"{i}@example.org" })));
        }

        // As the addresses differ, no letter overwrites another and the count of entries is the
        // count of letters.
        Assert.Equal(30, people.Mail.Count);
        people.Clock.Jump(TimeSpan.FromHours(1));
        Assert.Equal(0, Code(await people.Ask("auth", new { email = "me@example.org" })));
    }

    [Fact]
    public async Task Many_at_once_guess_no_more_than_one()
    {
        await using var people = await People.Start();
        var request = Text(await people.Ask("auth", new { email = "me@example.org" }), "req");
        var right = int.Parse(people.Mail["me@example.org"]);
        // The offsets 1 to 60 give sixty different codes, none of them right. Exactly five may be
        // judged wrong, the rest must find the code ended; a server that checks the tries and
        // counts them in separate steps could let more through.
        var answers = await Task.WhenAll(Enumerable.Range(1, 60).Select(i => people.Ask("code", new { req = request, code = (right + i) % 1_000_000 })));
        Assert.Equal(5, answers.Count(answer => Code(answer) == 3));
        Assert.Equal(55, answers.Count(answer => Code(answer) == 4));

        var asked = await Task.WhenAll(Enumerable.Range(0, 30).Select(_ => people.Ask("auth", new { email = "me@example.org" })));
        // The letter asked for at the top counts too, so four of the hour's five are left for
        // thirty requests at once.
        Assert.Equal(4, asked.Count(answer => Code(answer) == 0));
    }

    /// <summary>Whatever is sent, it is refused in an orderly way, and the next player is served.</summary>
    [Fact]
    public async Task Nonsense_is_refused_and_cut_connections_are_forgotten()
    {
        await using var people = await People.Start();
        // Signed in before the nonsense begins, so that the last request can show that the account
        // and its token have outlived it.
        var me = await people.SignIn("me@example.org", null);
        string[] paths = ["init", "me", "auth", "code", "logout", "facebook", "google-link", "gamecenter", "service-unlink"];
        var deep = string.Concat(Enumerable.Repeat("[", 500));
        // Each value holds half of a surrogate pair. The raw string sends the escapes as they are
        // written: valid JSON syntax, but no valid text once decoded.
        var lone = """{"tk":"\ud800","id":"\ud800","email":"\udfff@x.org","req":"\ud800","fb":"\ud800","code":"\ud800"}""";
        foreach (var (path, body) in paths.SelectMany(path => new[] { "", "nonsense", "null", "[]", "7", deep, lone }.Select(body => (path, body))))
        {
            // A device without a name of its own gets a guest all the same.
            Assert.Equal(path == "init" && body == lone ? HttpStatusCode.OK : HttpStatusCode.BadRequest, (await people.Send(path, new StringContent(body, MediaTypeHeaderValue.Parse("application/json")))).Status);
        }

        object?[] odd = [null, true, -1, 1e300, new[] { 1 }, new { a = 1 }, "", new string('x', 6000), "' OR 1=1 --"];
        // Each odd value goes into all fields at once, whichever of them a path reads. Only init
        // may answer OK here, as it can give out a guest without a usable token.
        foreach (var (path, value) in paths.SelectMany(path => odd.Select(value => (path, value))))
        {
            var (status, text) = await people.Send(path, JsonContent.Create(new { tk = value, id = value, email = value, req = value, code = value, fb = value, ltk = value, type = value, f = value, all = value }));
            Assert.True(status == HttpStatusCode.BadRequest || (path == "init" && status == HttpStatusCode.OK), $"{path}: {status} {text}");
        }

        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, (await people.Send("init", JsonContent.Create(new string('x', 70_000)))).Status);
        foreach (var email in new[] { "me", "@", "me@example", "a b@example.org", "me@example.org\nyou@example.org", "<b>me</b>@example.org" })
        {
            Assert.Equal(1, Code(await people.Ask("auth", new { email })));
        }

        for (var i = 0; i < 50; i++)
        {
            using var cut = new TcpClient("127.0.0.1", people.Port);
            // Announces 1000 bytes of body and sends six, so the server is still waiting for the
            // rest when the connection goes.
            await cut.GetStream().WriteAsync("POST /identity/v1/init HTTP/1.1\r\nHost: x\r\nContent-Length: 1000\r\n\r\n{\"id\":"u8.ToArray());
            // Lingering for zero seconds makes the close a reset; without it the connection ends
            // in the ordinary way. Even and odd rounds so cover both.
            cut.LingerState = new LingerOption(i % 2 == 0, 0);
        }

        Assert.Equal(Id(me), Id(await people.Ask("me", new { tk = Text(me, "tk"), f = true })));
        Assert.DoesNotContain(people.Log, line => line.Contains("failed", StringComparison.Ordinal));
    }

    [Fact]
    public async Task Logins_of_other_services_lead_to_one_account_each()
    {
        await using var people = await People.Start();
        var me = await people.SignIn("me@example.org", null);
        var you = await people.SignIn("you@example.org", null);

        // Unknown to all, the login waits for an address, and belongs to that account from then on.
        var held = await people.Ask("google", new { code = "trial.google.1111", tk = (string?)null });
        // No tk means that nobody is signed in yet. The ltk of the same answer stands for the
        // waiting login, and SignIn hands it on with the request for a letter.
        Assert.False(held.TryGetProperty("tk", out _));
        var linked = await people.SignIn("me@example.org", null, Text(held, "ltk"));
        Assert.Equal("1111", Text(linked.GetProperty("links")[0], "iid"));
        Assert.Equal(Id(me), Id(await people.Ask("google", new { code = "trial.google.1111" })));

        // By the rows: a login that is me's already, a second Google login for me, a Facebook code
        // sent to Google, a code without the trial form, the apple path, and a spoilt token. The
        // last row links again what me already has, which is no error.
        foreach (var (path, body, code) in new (string, object, int)[]
        {
            ("google-link", new { tk = Text(you, "tk"), code = "trial.google.1111" }, 9),
            ("google-link", new { tk = Text(me, "tk"), code = "trial.google.2222" }, 8),
            ("google-link", new { tk = Text(me, "tk"), code = "trial.facebook.1111" }, 20),
            ("facebook-link", new { tk = Text(me, "tk"), fb = "1111" }, 6),
            ("apple-link", new { tk = Text(me, "tk"), code = "x" }, 10),
            ("facebook-link", new { tk = "spoilt", fb = "trial.facebook.1111" }, 7),
            ("google-link", new { tk = Text(me, "tk"), code = "trial.google.1111" }, 0),
        })
        {
            Assert.Equal(code, Code(await people.Ask(path, body)));
        }

        // Only its owner takes a login off; the device then hears of the change, once.
        Assert.True((await people.Ask("me", new { tk = Text(linked, "tk"), f = false })).GetProperty("c").GetBoolean());
        var link = Text(linked.GetProperty("links")[0], "id");
        await people.Ask("service-unlink", new { tk = Text(you, "tk"), id = link, type = "google" });
        // The request with the other account's token must have changed nothing: the login still
        // leads to me.
        Assert.Equal(Id(me), Id(await people.Ask("google", new { code = "trial.google.1111" })));
        await people.Ask("service-unlink", new { tk = Text(me, "tk"), id = link, type = "google" });
        // Taken off with one token of the account, asked with another. The first answer after the
        // change carries the list of links, now empty; the same question asked again gets c
        // instead, as nothing has changed in between.
        Assert.Equal(0, (await people.Ask("me", new { tk = Text(linked, "tk"), f = false })).GetProperty("links").GetArrayLength());
        Assert.True((await people.Ask("me", new { tk = Text(linked, "tk"), f = false })).GetProperty("c").GetBoolean());
    }

    [Fact]
    public async Task Tokens_end_but_nobody_loses_a_guest()
    {
        await using var people = await People.Start();
        var guest = await people.Ask("init", new { id = "device" });
        var me = await people.SignIn("me@example.org", null);
        var left = await people.Ask("logout", new { tk = Text(me, "tk"), id = "device" });
        Assert.Equal(Id(guest), Id(left));

        // The answer may have got lost on the way, and the device away for long: only what it has from that answer ends the old token.
        people.Clock.Jump(TimeSpan.FromDays(300));
        // The order of these three requests matters. The old token still works as long as the one
        // from the logout answer is unused; the first use of that one ends the old, which then
        // gets 7.
        Assert.Equal(Id(me), Id(await people.Ask("init", new { tk = Text(me, "tk"), id = "device" })));
        Assert.Equal(Id(guest), Id(await people.Ask("init", new { tk = Text(left, "tk"), id = "device" })));
        Assert.Equal(7, Code(await people.Ask("me", new { tk = Text(me, "tk") })));

        // Who looks in once in a while stays signed in for good.
        Assert.Equal(Id(me), Id(await people.Ask("me", new { tk = Text(left, "rtk") })));
        // Each visit starts the time afresh: 390, 250 and 250 days add up to 890, yet the token
        // holds. The 500 days without a visit that follow are too long.
        for (var visit = 0; visit < 3; visit++)
        {
            people.Clock.Jump(TimeSpan.FromDays(visit == 0 ? 390 : 250));
            Assert.Equal(Id(me), Id(await people.Ask("me", new { tk = Text(left, "rtk") })));
        }

        people.Clock.Jump(TimeSpan.FromDays(500));
        Assert.Equal(7, Code(await people.Ask("me", new { tk = Text(left, "rtk") })));
        // By now 1690 days have passed since the guest's token was given. The device name is a new
        // one, so it is the token that has to lead back to the guest.
        Assert.Equal(Id(guest), Id(await people.Ask("init", new { id = "elsewhere", tk = Text(guest, "tk") })));
    }

    /// <summary>
    /// People sign in, out and over on three devices, services restart and answers get lost: each account always leads to the
    /// same player, and no player to two accounts.
    /// </summary>
    [Fact]
    public async Task Whatever_is_linked_and_left_each_player_stays_with_one_account()
    {
        // The fixed seed gives the same choices on each run, so a failure can be repeated.
        var random = new Random(5);
        await using var people = await People.Start();
        for (var journey = 0; journey < 200; journey++)
        {
            var devices = Enumerable.Range(0, 3).Select(i => new TrialDevice($"{journey}-{i}")).ToArray();
            // Owners leads from a player to the account last seen with it, players from an account
            // to its player. Both start empty with each journey, as no device, address or login
            // name is used in two journeys.
            var owners = new Dictionary<ulong, long>();
            var players = new Dictionary<long, ulong>();
            for (var step = 0; step < 8; step++)
            {
                var device = devices[random.Next(devices.Length)];
                if (device.Account is not { } held || Code(await people.Ask("me", new { tk = Text(held, "tk") })) != 0)
                {
                    device.Account = await people.Ask("init", new { id = device.Name });
                }

                // One answer in four is thrown away: the server has done its part, but the device
                // goes on with what it held before.
                var isLost = random.Next(4) == 0;
                switch (random.Next(5))
                {
                    case 0:
                        // Two addresses, and below two Google logins, among three devices make
                        // them meet on the same accounts often.
                        var answer = await people.SignIn($"{journey}-{random.Next(2)}@example.org", Text(device.Account.Value, "tk"));
                        device.Account = isLost ? device.Account : answer;
                        break;
                    case 1 when device.Account.Value.TryGetProperty("email", out var email) && email.ValueKind == JsonValueKind.String:
                        var left = await people.Ask("logout", new { tk = Text(device.Account.Value, "tk"), id = device.Name });
                        device.Account = isLost ? device.Account : left;
                        break;
                    case 2:
                        // The answer is not looked at, since a refusal is as good as a link here;
                        // what counts is the player found below.
                        await people.Ask("google-link", new { tk = Text(device.Account.Value, "tk"), code = $"trial.google.{journey}-{random.Next(2)}000" });
                        break;
                    case 3:
                        var google = await people.Ask("google", new { code = $"trial.google.{journey}-{random.Next(2)}000", tk = Text(device.Account.Value, "tk") });
                        // Without a tk the login belongs to no account yet, and the device keeps
                        // the one it has.
                        device.Account = google.TryGetProperty("tk", out _) && !isLost ? google : device.Account;
                        break;
                    case 4 when journey % 20 == 0:
                        await people.Restart();
                        break;
                }

                // A token may have ended while the clock went on.
                if (Code(await people.Ask("me", new { tk = Text(device.Account.Value, "tk") })) != 0)
                {
                    continue;
                }

                var (id, dbid) = await people.Play(device);
                // For an account not seen before the default is dbid itself, so the first visit
                // passes; later ones must find the same player.
                Assert.Equal(dbid, players.GetValueOrDefault(id, dbid));
                players[id] = dbid;

                // A guest's player may go along to the account that he signs in to, never a registered one's.
                if (owners.TryGetValue(dbid, out var owner) && owner != id)
                {
                    Assert.DoesNotContain(owner, people.Registered);
                    // The guest has given its player away, so it may come back with another one;
                    // the old entry would make the check above fail.
                    players.Remove(owner);
                }

                owners[dbid] = id;
            }
        }
    }

    /// <summary>
    /// A missing key throws, so a refusal where an account or request was expected fails the test
    /// at once.
    /// </summary>
    private static string Text(JsonElement answer, string key) => answer.GetProperty(key).GetString()!;

    private static long Id(JsonElement answer) => answer.GetProperty("id").GetInt64();

    /// <summary>
    /// Successful answers carry no code, which is read as 0 here.
    /// </summary>
    private static int Code(JsonElement answer) => answer.TryGetProperty("code", out var code) ? code.GetInt32() : 0;

    private sealed class TrialDevice(string name)
    {
        public string Name => name;

        public JsonElement? Account { get; set; }

        /// <summary>With whom the device last played.</summary>
        public JsonElement? Played { get; set; }
    }

    /// <summary>Asks the identity server as devices do, and reads the mail.</summary>
    private sealed class People : IAsyncDisposable
    {
        private Fixture _services = null!;

        /// <summary>
        /// The latest code for each address. The server writes it while it handles requests,
        /// several at once in some tests, hence the concurrent dictionary.
        /// </summary>
        public ConcurrentDictionary<string, string> Mail { get; } = new();

        /// <summary>
        /// Accounts that have been signed in to with a letter. The long journey uses it to tell
        /// them from guests, whose player may move.
        /// </summary>
        public HashSet<long> Registered { get; } = [];

        public ManualClock Clock => _services.Clock;

        public static async Task<People> Start()
        {
            var people = new People();
            people._services = await Fixture.Start(people.TakeMail);
            return people;
        }

        public IEnumerable<string> Log => _services.Log;

        public int Port => new Uri(_services.Addresses.IdentityUrl).Port;

        public async Task<(HttpStatusCode Status, string Text)> Send(string path, HttpContent body)
        {
            using var answer = await Http.PostAsync($"{_services.Addresses.IdentityUrl}v1/{path}", body);
            return (answer.StatusCode, await answer.Content.ReadAsStringAsync());
        }

        /// <summary>
        /// Start options are built afresh on a restart, so TakeMail has to be given again or
        /// letters would no longer reach Mail. Clock and data folder belong to the Fixture and
        /// carry over.
        /// </summary>
        public Task Restart() => _services.Restart(TakeMail);

        /// <summary>
        /// Returns the JSON whatever the status, so refusals are read through Code. Send is for
        /// bodies that are no proper JSON and for tests of the status itself.
        /// </summary>
        public async Task<JsonElement> Ask(string path, object body)
        {
            using var answer = await Http.PostAsJsonAsync($"{_services.Addresses.IdentityUrl}v1/{path}", body);
            return await answer.Content.ReadFromJsonAsync<JsonElement>();
        }

        public async Task<JsonElement> SignIn(string email, string? token, string? linkToken = null)
        {
            var request = await Ask("auth", new { email, tk = token, ltk = linkToken });
            if (Code(request) != 0)
            {
                // A little over a day clears the hourly and the daily limits alike, so one more
                // try is enough. The clock is shared, so this can also end tokens that devices
                // hold.
                Clock.Jump(TimeSpan.FromDays(1.1));
                request = await Ask("auth", new { email, tk = token, ltk = linkToken });
            }

            var user = await Ask("code", new { req = Text(request, "req"), code = int.Parse(Mail[email]) });
            Registered.Add(Id(user));
            return user;
        }

        /// <summary>Logs in to the game: the account, and the player it leads to.</summary>
        public async Task<(long Id, ulong Player)> Play(TrialDevice device)
        {
            var now = device.Account!.Value;
            // The first login of a device names only the new account; later ones are a change that
            // also proves the account played before. Old is cast to object because its two forms
            // have different types, and the serializer then writes whichever is there.
            var document = new
            {
                command = device.Played is null ? "login" : "change",
                client_type = "0",
                new_type = "qx",
                @new = new { id = Id(now).ToString(), token = Text(now, "tk"), reg = false },
                old_type = device.Played is null ? "" : "qx",
                old = device.Played is { } old ? (object)new { id = Id(old).ToString(), token = Text(old, "tk") } : new { },
                device_id = device.Name,
            };
            using var player = await PlayerClient.Login(_services.Addresses, JsonSerializer.Serialize(document));
            // Set only after the login has succeeded, so that the next change names an account the
            // game has really seen on this device.
            device.Played = now;
            return (Id(now), (ulong)player.Properties["dbid"]);
        }

        public ValueTask DisposeAsync() => _services.DisposeAsync();

        private ServiceHostOptions TakeMail(ServiceHostOptions options) => options with { SendMail = (email, code) => Mail[email] = code };
    }
}
