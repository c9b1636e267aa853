/*
 * Drives the static RemoteConfigs inside a running App whose host returns prepared answers for
 * /remote-configs. The constructor calls Begin, which restarts the app, waits for BackOffice,
 * records setAbInfo calls and initialises RemoteConfigs; calling it again inside a test shows what
 * the cache kept. Fetch sets an answer, requests it and waits until FetchCompleted has added an
 * entry to _completed. The tests then look at the request body, that entry, _groups and
 * RuntimeConfig.
 */
using Velmora.Engine;
using Velmora.Game.VuvoVivovaRIR;

namespace Velmora.Game.Tests;

/// <summary>The remote configuration against a server that answers as a test says.</summary>
public sealed class RemoteConfigsTests : IDisposable
{
    /// <summary>
    /// The offered test sets speed to 3 and the plain configs set it to 1, so reading speed tells
    /// whether the test is in force. The name is in the configs alone and has to show through the
    /// test.
    /// </summary>
    private const string Offer = """{"$":7,"f":0,"c":9,"ab":{"id":4,"key":"bets","gid":2,"g":"b","u":86400,"v":{"$":1.5,"speed":3}},"configs":{"speed":1,"name":"Ada"}}""";

    private readonly App _app = new();
    private readonly List<ConfigResponse> _completed = [];
    private readonly List<string> _groups = [];

    public RemoteConfigsTests() => Begin("1.0");

    public void Dispose() => _app.Dispose();

    [Fact]
    public void An_offered_test_begins_when_it_is_applied_and_outlives_the_program()
    {
        Fetch(Offer, filters => filters.PutInt("level", 5));
        // A fresh start sends 0 for both $ and c. The request after the restart sends 7 and 9,
        // taken from this answer, and adds the running group as ab.
        Assert.Equal("""{"level":5,"#":31,"$":0,"c":0,"v":"1.0","p":1,"f":1}""", _app.Host.Bodies.Last());
        // The offer is handed out in the completed entry but is not yet active, so speed still
        // reads 1.
        Assert.Null(RemoteConfigs.GetAbConfig());
        Assert.Equal((true, 2), (_completed[^1].success, _completed[^1].newAbConfig!.GetGroupId()));
        Assert.Equal(1, RemoteConfigs.RuntimeConfig.ParseConfig("speed", 0));

        RemoteConfigs.ApplyAb();
        // An entry is the id and group of a test: 4 2 comes from id 4 and gid 2 in the offer,
        // while 0 0 means no test.
        Assert.Equal(["0 0", "0 0", "4 2"], _groups);
        Assert.Equal(3, RemoteConfigs.RuntimeConfig.ParseConfig("speed", 0));
        Assert.Equal("Ada", RemoteConfigs.RuntimeConfig.ParseConfig("name", ""));
        Assert.Equal(-1, RemoteConfigs.RuntimeConfig.ParseConfig("name", -1));

        Begin("1.1");
        var active = RemoteConfigs.GetAbConfig()!;
        // ParseData reads the $ inside v, and u counts seconds from 1970: 86400 is one day, hence
        // 2 January.
        Assert.Equal(("bets", 'b', 1.5, new DateTime(1970, 1, 2)), (active.GetKey(), active.GetCharacterGroupId(), active.ParseData(0.0), active.GetEndTime()));

        // The server says that the test goes on, and tells one value anew.
        Fetch("""{"$":8,"f":1,"c":10,"configs":{"name":"Bo"}}""");
        Assert.Equal("""{"#":31,"$":7,"c":9,"v":"1.1","p":1,"f":1,"ab":2}""", _app.Host.Bodies.Last());
        Assert.Equal((true, null), (_completed[^1].success, _completed[^1].newAbConfig));
        // With f at 1 the answer is merged: the name changes, the test goes on and speed stays 3.
        Assert.Equal((3, "Bo", 2), (
            RemoteConfigs.RuntimeConfig.ParseConfig("speed", 0), RemoteConfigs.RuntimeConfig.ParseConfig("name", ""), RemoteConfigs.GetAbConfig()!.GetGroupId()));

        // Any other answer ends it.
        Fetch("""{"$":9,"c":10}""");
        Assert.Null(RemoteConfigs.GetAbConfig());
        Assert.Equal("0 0", _groups[^1]);
        Begin("1.1");
        // Speed drops from 3 to 1, the value of the first offer, which neither later answer named.
        Assert.Equal((null, 1), (RemoteConfigs.GetAbConfig(), RemoteConfigs.RuntimeConfig.ParseConfig("speed", 0)));
    }

    [Theory]
    [InlineData(500, "<html>Sorry</html>")]
    [InlineData(400, """{"code":5,"msg":"no such application"}""")]
    [InlineData(200, "<html>Welcome to this hotel's network</html>")]
    [InlineData(200, """{"$":-1,"configs":{}}""")]
    [InlineData(200, """{"$":3,"configs":[1,2]}""")]
    [InlineData(200, """{"$":3,"ab":{"g":"two letters"}}""")]
    [InlineData(200, "")]
    public void A_wrong_or_broken_answer_changes_nothing(int status, string answer)
    {
        Fetch(Offer);
        RemoteConfigs.ApplyAb();
        var before = RemoteConfigs.RuntimeConfig;

        Fetch(answer, status: status);

        // The default entry is success false with no test, so a refused answer still has to raise
        // FetchCompleted.
        Assert.Equal(default, _completed[^1]);
        Assert.Equal(before, RemoteConfigs.RuntimeConfig);
    }

    [Fact]
    public void A_late_answer_finds_the_game_going_on()
    {
        var answer = new TaskCompletionSource();
        _app.Host.Hold = answer.Task;
        _app.Host.Put("/remote-configs", Offer);
        RemoteConfigs.FetchConfigs(new());
        _app.WaitUntil(() => _app.Host.Bodies.Count == 1);
        // The import lands while the request is still open. The later answer wins: the imported
        // test is gone, the offered one waits to be applied, and abSync takes its 7.
        Assert.True(RemoteConfigs.ImportAb("""{"ab":{"id":1,"gid":8},"$":2}"""));
        Assert.Empty(_completed);

        answer.SetResult();
        _app.WaitUntil(() => _completed.Count == 1);
        Assert.Equal((null, 7ul), (RemoteConfigs.GetAbConfig(), RemoteConfigs.RuntimeConfig.abSync));
    }

    [Fact]
    public void An_assignment_can_be_carried_to_another_device()
    {
        Fetch(Offer);
        RemoteConfigs.ApplyAb();
        var exported = RemoteConfigs.ExportAb();
        RemoteConfigs.ResetAll();
        Assert.Equal(("{}", -1), (RemoteConfigs.ExportAb(), RemoteConfigs.RuntimeConfig.ParseConfig("speed", -1)));

        Assert.False(RemoteConfigs.ImportAb("null"));
        Assert.False(RemoteConfigs.ImportAb("nonsense"));
        Assert.True(RemoteConfigs.ImportAb(exported));
        Assert.Equal((exported, 3), (RemoteConfigs.ExportAb(), RemoteConfigs.RuntimeConfig.ParseConfig("speed", -1)));
    }

    [Fact]
    public void The_cache_is_enciphered_and_takes_over_what_older_versions_kept()
    {
        var file = Path.Combine(_app.Folder, "tembric", "config-test.data");
        // Without the cache file, the next start has to turn to the old preferences.
        File.Delete(file);
        var preferences = _app.Core.Stage.Device.Preferences;
        preferences.Set("remote_configs_sync", "12");
        preferences.Set("remote_configs", """{"speed":6}""");
        preferences.Set("remote_configs_ab", "torn {");
        Begin("1.0");
        // The torn test is dropped by itself; the sync number and the configs beside it are kept.
        Assert.Equal((12ul, 6, null), (RemoteConfigs.RuntimeConfig.abSync, RemoteConfigs.RuntimeConfig.ParseConfig("speed", 0), RemoteConfigs.GetAbConfig()));
        Assert.Equal("", _app.Core.Stage.Device.Preferences.GetString("remote_configs"));
        Assert.Equal("""{"$":12,"configs":{"speed":6}}""", new Encryptor("Kq8mZt2LxP4wRn5B", "Jx2Tu6Hu0Ob1Aa9U").Decrypt(File.ReadAllBytes(file)));

        File.WriteAllText(file, "not ours");
        Begin("1.0");
        Assert.Equal(default, RemoteConfigs.RuntimeConfig);
    }

    /// <summary>Starts the program anew.</summary>
    private void Begin(string version)
    {
        _app.Restart();
        BackOffice.InitSDK();
        _app.WaitUntil(() => BackOffice.IsInitialized);
        _groups.Clear();
        _app.Core.Stage.Device.Native("velmora.backoffice.Bridge").Called += call =>
        {
            if (call.Method == "setAbInfo")
            {
                _groups.Add(string.Join(' ', call.Arguments));
            }
        };
        // A fetch that comes before Init must leave the configs uninitialised.
        RemoteConfigs.FetchConfigs(new());
        Assert.False(RemoteConfigs.IsInitialized);
        RemoteConfigs.Init(version);
        RemoteConfigs.FetchCompleted += _completed.Add;
    }

    private void Fetch(string answer, Action<ConfigFilters>? fill = null, int status = 200)
    {
        _app.Host.Put("/remote-configs", answer, status);
        var filters = new ConfigFilters();
        fill?.Invoke(filters);
        // Counted before the request, because the wait ends on one entry more; a failed answer
        // adds one too.
        var before = _completed.Count;
        RemoteConfigs.FetchConfigs(filters);
        _app.WaitUntil(() => _completed.Count > before);
    }
}
