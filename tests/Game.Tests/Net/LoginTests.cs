/*
 * Checks what the client asks for while logging in, and when it can do without asking. The tests
 * play the server through Peer, either request by request or with LetIn, whose result tells
 * whether the client had to fetch the definitions. What was learned may live in the running app
 * or, with a cache, in files under Folder. Restart separates the two by destroying the app and
 * making a new one over the same folder.
 */
using Velmora.Game.Net;

namespace Velmora.Game.Tests.Net;

public sealed class LoginTests : NetTest
{
    [Fact]
    public void The_first_login_asks_for_everything_and_ends_with_the_players_entity()
    {
        _ = new EntityNetApp(Args());
        Login();
        Peer.Accept();
        Assert.Equal(new Body().Text("1.3.12").Text("0.1.0").Blob([]).Bytes, Peer.Expect(4));
        Peer.SayHello();
        Peer.Expect(5, false);
        Peer.Send(Peer.Messages, new Body().Raw(Peer.MessageList));
        Peer.Expect(Peer.Errors, false);
        // The body holds a type byte, the data given to login as a blob, then name and password as
        // texts ended by zero.
        Assert.Equal(new Body().U8(7).Blob([1, 2]).Text("Velmora").Text("word").Bytes, Peer.Expect(Peer.Login));
        // One entry, number 20, with its name and description as UTF-8 blobs. It goes out before
        // the refusal, so the text for 20 is known when the refusal is heard.
        Peer.Send(Peer.ErrorsReply, new Body().U16(1).U16(20).Blob("WÖRT").Blob("nein"));
        Peer.Send(Peer.LoginFailed, new Body().U16(20).Blob([]));
        Peer.Until(() => Heard.Contains("refused 20"));
        Assert.Equal("WÖRT [nein]", EntityNetApp.getSingleton().serverErr(20));
        Assert.Equal("", EntityNetApp.getSingleton().serverErr(21));

        // The second try knows the login app already; only the base app's side is still to be learned.
        Login();
        Peer.Accept();
        Peer.Expect(4);
        Peer.SayHello();
        // Expect takes the next request whatever it is, so a renewed question for messages or
        // errors would fail here with the wrong id.
        Peer.Expect(Peer.Login);
    }

    [Fact]
    public void What_came_before_the_entity_is_there_when_it_starts_and_every_setter_runs_once()
    {
        _ = new EntityNetApp(Args());
        Login();
        Assert.True(Peer.LetIn(coins: 100));
        // The value came before the entity, so __init__ sees 100 already and the setter afterwards
        // gets 100 as the old value too. The setter for bad also runs but writes nothing.
        Assert.Equal(["init coins=100", "coins 100->100", "tags "], Player.Diary);
        Assert.True(Player.isPlayer());
    }

    [Fact]
    public void A_second_login_asks_for_nothing_until_the_server_has_changed()
    {
        _ = new EntityNetApp(Args());
        Login();
        Assert.True(Peer.LetIn());
        var first = Player;
        // Logging in again on the same app destroys the first entity, while the definitions stay.
        Login();
        Assert.False(Peer.LetIn());
        Assert.Equal("destroyed", first.Diary[^1]);
        // The digest in the hello is what the client compares, so a new one makes its definitions
        // stale.
        Peer.Digest = "newer protocol";
        Login();
        Assert.True(Peer.LetIn());
    }

    [Fact]
    public void Definitions_are_kept_for_the_next_start()
    {
        _ = new EntityNetApp(Args(cache: true));
        Login();
        Assert.True(Peer.LetIn());
        Restart();
        Login();
        Assert.False(Peer.LetIn());
        Assert.Equal("KICK [schon da]", EntityNetApp.getSingleton().serverErr(9));
    }

    [Theory]
    [InlineData("clientEntityDef.", null)]
    [InlineData("baseapp_clientMessages.", null)]
    [InlineData("serverErrorsDescr.", null)]
    [InlineData("clientEntityDef.", "rubbish")]
    [InlineData("loginapp_clientMessages.", "\u0001\0")]
    [InlineData("entitynet.digest.", "another")]
    public void A_cache_with_a_hole_or_rubbish_is_replaced(string file, string? content)
    {
        _ = new EntityNetApp(Args(cache: true));
        Login();
        Peer.LetIn();
        EntityNetApp.app!.destroy();
        // Single demands exactly one file with this prefix, so a renamed or doubled cache file
        // fails here instead of leaving the cache whole.
        var path = Directory.GetFiles(Folder, file + "*").Single();
        File.Delete(path);
        if (content is not null)
        {
            File.WriteAllText(path, content);
        }

        _ = new EntityNetApp(Args(cache: true));
        Login();
        Assert.True(Peer.LetIn());
        Restart();
        Login();
        // The replaced files must be complete again, or this login would have to ask as well.
        Assert.False(Peer.LetIn());
    }

    [Fact]
    public void Cached_definitions_that_lead_nowhere_are_given_up_with_the_login()
    {
        _ = new EntityNetApp(Args(cache: true));
        Login();
        Peer.LetIn();
        Restart();
        Login();
        Peer.Accept();
        Peer.Expect(4);
        Peer.SayHello();
        Peer.Expect(Peer.Login);
        // The connection ends after the login request and before any answer, with definitions from
        // the cache in use. The next start must therefore fetch them afresh.
        Peer.Drop();
        Restart();
        Login();
        Assert.True(Peer.LetIn());
    }

    [Fact]
    public void A_servers_digest_cannot_name_a_file_outside_the_folder()
    {
        Peer.Digest = "../../outside/";
        _ = new EntityNetApp(Args(cache: true));
        Login();
        Assert.True(Peer.LetIn());
        // All five cache files must lie directly in Folder; one led elsewhere by the slashes and
        // dots in the digest would be missing from the count.
        Assert.Equal(5, Directory.GetFiles(Folder).Length);
        Restart();
        Login();
        Assert.False(Peer.LetIn());
    }

    private void Restart()
    {
        EntityNetApp.app!.destroy();
        _ = new EntityNetApp(Args(cache: true));
    }
}
