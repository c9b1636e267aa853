/*
 * Asks the web service for users, referrals and links as three players who have already been in
 * the game. InitializeAsync starts a service for each test case and logs the three in, keeping
 * their ids and tickets. Ask, Fail and Reply then send requests in their names: Ask insists on
 * success and returns the data, Fail returns the status, and Reply takes any mixture of user and
 * ticket. Time moves only when a test advances the clock.
 */
using System.Net;
using System.Text.Json;

namespace Velmora.Services.Tests;

/// <summary>The web service for users, referrals and links, asked as the game asks it.</summary>
public sealed class UsersApiTests : IAsyncLifetime, IDisposable
{
    private readonly HttpClient _http = new();
    /// <summary>
    /// Shares its index with the tickets: user 0 of a test is the player whose id and ticket stand
    /// at 0.
    /// </summary>
    private readonly string[] _ids = new string[3];
    private readonly string[] _tickets = new string[3];
    private Fixture _services = null!;

    public async Task InitializeAsync()
    {
        _services = await Fixture.Start();
        for (var i = 0; i < _ids.Length; i++)
        {
            // The connection closes at the end of each round, but the ticket still serves for a
            // while, so the tests need no open game.
            using var player = await PlayerClient.Login(_services.Addresses, PlayerClient.Device($"{i}"));
            (_ids[i], _tickets[i]) = ($"{player.Properties["dbid"]}", player.Ticket);
        }
    }

    public async Task DisposeAsync() => await _services.DisposeAsync();

    public void Dispose() => _http.Dispose();

    [Fact]
    public async Task A_user_is_made_by_the_first_save_and_keeps_what_a_later_one_leaves_out()
    {
        // Before the first save there is no record, and the answer is null instead of an error.
        Assert.Equal(JsonValueKind.Null, (await Ask(0, "user.my", "{}")).ValueKind);
        await Ask(0, "user.save", """{"name":"Юля","level":1,"coins":-5,"pl":"android","ref_score":0,"gv":0}""");
        _services.Clock.Advance(TimeSpan.FromSeconds(2));
        // The id, the referrer and the taken score are not the player's to set: below, the first
        // is still his own and the others are empty and 0. The level is taken over, and the name
        // and the coins stay as they were.
        await Ask(0, "user.save", """{"level":7,"id":"9","referrer_id":"9","taken_score":900}""");
        var user = await Ask(1, "user.find", $$"""{"ids":["{{_ids[0]}}"]}""");
        Assert.Equal(("Юля", 7, -5, _ids[0], "", 0), (Text(user, "name"), Number(user, "level"), Number(user, "coins"), Text(user, "id"), Text(user, "referrer_id"), Number(user, "taken_score")));
        // The two seconds on the clock appear as 2000 milliseconds between making and changing.
        Assert.Equal(2000, user.GetProperty("updatedAt").GetInt64() - user.GetProperty("createdAt").GetInt64());
    }

    /// <summary>Who knows as whom somebody signs in elsewhere could do it in his name.</summary>
    [Fact]
    public async Task Others_are_not_told_where_a_user_signs_in()
    {
        await Ask(0, "user.save", """{"name":"Ida","fb":"ida.1","gp":"g","gc":"c","fcm":"token"}""");
        // Whoever asks becomes the referral of the id he names, so user 0 now stands in the list
        // of user 1.
        await Ask(0, "referral.add", Id(1));
        Assert.Equal("ida.1", Text(await Ask(0, "user.my", "{}"), "fb"));
        // A user is shown to others in two ways, by searching and in a list of referrals, and both
        // must leave these fields out.
        var seen = new[] { await Ask(1, "user.find", $$"""{"ids":["{{_ids[0]}}"]}"""), (await Ask(1, "referral.list", "{}"))[0] };
        Assert.All(seen, user =>
        {
            Assert.Equal("Ida", Text(user, "name"));
            Assert.DoesNotContain(user.EnumerateObject(), field => field.Name is "fb" or "gp" or "gc" or "fcm");
        });
    }

    [Fact]
    public async Task A_referral_has_one_referrer_who_takes_its_score_once()
    {
        foreach (var i in new[] { 0, 1, 2 })
        {
            await Ask(i, "user.save", """{"level":1}""");
        }

        // Of the three requests the second alone counts: nobody refers himself, and whoever has a
        // referrer keeps him.
        await Ask(1, "referral.add", Id(1));
        await Ask(1, "referral.add", Id(0));
        await Ask(1, "referral.add", Id(2));
        await Ask(1, "user.save", """{"ref_score":200}""");
        var referral = Assert.Single((await Ask(0, "referral.list", "{}")).EnumerateArray());
        Assert.Equal((_ids[1], _ids[0], 200), (Text(referral, "id"), Text(referral, "referrer_id"), Number(referral, "ref_score")));
        Assert.Empty((await Ask(2, "referral.list", "{}")).EnumerateArray());

        var score = $$"""{"id":"{{_ids[1]}}","score":200}""";
        // The order matters, and C# evaluates a tuple from left to right: a stranger gets nothing,
        // the referrer takes the 200, and a second time nothing is left.
        Assert.Equal(("Nothing to take", "ok", "Nothing to take"), (await Fail(2, "referral.take", score), await Fail(0, "referral.take", score), await Fail(0, "referral.take", score)));
        await Ask(0, "referral.remove", Id(1));
        Assert.Empty((await Ask(0, "referral.list", "{}")).EnumerateArray());
    }

    [Fact]
    public async Task A_short_link_leads_to_its_maker_and_its_page_shows_words_only()
    {
        var link = """{"i":"https://example.org/a.png","t":"<script>alert(1)</script>","d":"\"Привет\"","f":""}""";
        // The same link from the same maker keeps its code, while another maker gets a code of his
        // own. The empty f is filled with the maker's id, as the lookup below shows.
        var code = (await Ask(0, "smart-share.generateShortLink", link)).GetString();
        Assert.Equal(code, (await Ask(0, "smart-share.generateShortLink", link)).GetString());
        Assert.NotEqual(code, (await Ask(1, "smart-share.generateShortLink", link)).GetString());
        var found = await Ask(1, "smart-share.getShortLinkData", $$"""{"shl":"{{code}}"}""");
        Assert.Equal((_ids[0], "\"Привет\""), (Text(found, "f"), Text(found, "d")));
        Assert.Equal("Unknown link", await Fail(1, "smart-share.getShortLinkData", """{"shl":"NOBODY"}"""));

        // The word touch comes in with the extra parameter and with the host name. If it is
        // missing from the page, neither was used to write it.
        using var request = new HttpRequestMessage(HttpMethod.Get, $"{_services.Addresses.IdentityUrl}smart-share?shl={code}&x=$(touch%20x)\"><script>");
        request.Headers.Host = "touch.example";
        using var page = await _http.SendAsync(request);
        // Decoding comes first, so that the command can be compared with its plain quotes.
        var html = WebUtility.HtmlDecode(await page.Content.ReadAsStringAsync());
        Assert.Equal(HttpStatusCode.OK, page.StatusCode);
        Assert.Contains($"--prelogin {_services.Addresses.PreLogin} --link \"{_services.Addresses.IdentityUrl}smart-share?shl={code}\"</code>", html);
        Assert.DoesNotContain("touch", html);
        using var gone = await _http.GetAsync($"{_services.Addresses.IdentityUrl}smart-share?shl=");
        Assert.Equal(HttpStatusCode.NotFound, gone.StatusCode);
    }

    [Theory]
    [InlineData("""{"level":1}""", "0", true, "Bad signature")]
    [InlineData("""{"level":1}""", "999", false, "Unknown user")]
    [InlineData("""{"level":1}""", "10", false, "Unknown user")]
    [InlineData("""{"level":1}""", "", false, "Unknown user")]
    [InlineData("""{"level":"1"}""", "0", false, "Bad request")]
    [InlineData("""{"level":1e99}""", "0", false, "Bad request")]
    [InlineData("""[1]""", "0", false, "Bad request")]
    [InlineData("""{"level":""", "0", false, "Bad request")]
    public async Task What_is_wrong_is_refused_and_changes_nothing(string body, string user, bool isForged, string status)
    {
        // The text 0 stands for the first player, whose id is known only at run time; other texts
        // are sent as ids just as they are.
        var asking = user == "0" ? _ids[0] : user;
        Assert.Equal(status, (await Reply(asking, _tickets[0], "user.save", body, isForged ? "x" : "")).Status);
        // The user still has no record, so a refused save has not left half of one behind either.
        Assert.Equal(JsonValueKind.Null, (await Ask(0, "user.my", "{}")).ValueKind);
    }

    /// <summary>The key comes with every copy of the game, so it opens nothing by itself.</summary>
    [Theory]
    [InlineData("smart-share.generateShortLink", """{"i":"","t":"","d":"","f":""}""")]
    [InlineData("user.save", """{"ref_score":200}""")]
    [InlineData("user.my", "{}")]
    public async Task Nobody_asks_in_anothers_name(string path, string body)
    {
        // The id is the same in all three requests, and just the ticket of its own player opens
        // it.
        Assert.Equal("ok", (await Reply(_ids[0], _tickets[0], path, body)).Status);
        Assert.Equal("Not in the game", (await Reply(_ids[0], _tickets[1], path, body)).Status);
        Assert.Equal("Not in the game", (await Reply(_ids[0], "", path, body)).Status);

        // He has left, and the world ends his session with its next look at the clock.
        var last = "ok";
        // Moves on minute by minute until the ticket is refused. The test does not fix the moment,
        // but it must come within the hour, and asking every minute must not put it off.
        for (var minute = 0; minute < 60 && last == "ok"; minute++)
        {
            _services.Clock.Advance(TimeSpan.FromMinutes(1));
            last = (await Reply(_ids[0], _tickets[0], path, body)).Status;
        }

        Assert.Equal("Not in the game", last);
    }

    [Fact]
    public async Task Nothing_longer_than64_ki_b_is_read()
    {
        // Sends directly, because here the HTTP status counts. 70,000 letters exceed the 65,536
        // bytes allowed for a body; the 600 letters below fit in, but are too many for a name.
        using var user = new WebUser(_services.Addresses, _ids[0], _tickets[0]);
        using var answer = await user.Send("user.save", $$"""{"name":"{{new string('x', 70_000)}}"}""");
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, answer.StatusCode);
        Assert.Equal("Too long", await Fail(0, "user.save", $$"""{"name":"{{new string('x', 600)}}"}"""));
    }

    /// <summary>
    /// Each value goes into the JSON as it stands, so those that are strings bring their own
    /// quotes. The 23 digits are more than a 64-bit number can hold.
    /// </summary>
    [Theory]
    [InlineData("null")]
    [InlineData("\"99999999999999999999999\"")]
    [InlineData("\"-1\"")]
    public async Task An_id_that_cannot_be_one_is_refused(string id) => Assert.Equal("Bad request", await Fail(0, "user.find", $$"""{"ids":[{{id}}]}"""));

    /// <summary>
    /// Throws if the field is missing, so a comparison also proves that the service sent it.
    /// </summary>
    private static string? Text(JsonElement record, string name) => record.GetProperty(name).GetString();

    private static int Number(JsonElement record, string name) => record.GetProperty(name).GetInt32();

    private string Id(int user) => $$"""{"id":"{{_ids[user]}}"}""";

    /// <summary>What the service answers when all is well.</summary>
    private async Task<JsonElement> Ask(int user, string path, string body)
    {
        var (status, data) = await Reply(_ids[user], _tickets[user], path, body);
        Assert.Equal("ok", status);
        return data;
    }

    /// <summary>
    /// Returns the status whatever it is, and so also ok.
    /// </summary>
    private async Task<string?> Fail(int user, string path, string body) => (await Reply(_ids[user], _tickets[user], path, body)).Status;

    private async Task<(string? Status, JsonElement Data)> Reply(string user, string ticket, string path, string body, string forgery = "")
    {
        // User and ticket are separate, so that a test can combine those of two players; a forgery
        // that is not empty spoils the signature.
        using var asking = new WebUser(_services.Addresses, user, ticket, forgery);
        return await asking.Ask(path, body);
    }
}
