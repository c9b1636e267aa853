/*
 * Checks how the game settings are downloaded, kept as a file and read again, and how a failed
 * download of the bundle list is reported. Each test has its own App, whose settings version 4
 * appears both in the served path and in the name of the kept file. Tests that restart call
 * SaveAll first, so that the storage of the next Core finds its data on disk.
 */
namespace Velmora.Game.Tests;

public sealed class DocumentTests : IDisposable
{
    /// <summary>
    /// Both entries have the id 9, so the 0 and 1 expected later can only come from their positions
    /// in the list.
    /// </summary>
    private const string Document = """{"spins_max_amount":50,"regular_daily_bonus":[{"id":9},{"id":9}]}""";

    private readonly App _app = new();

    private string Kept => Path.Combine(_app.Environment, "game_settings_4.json");

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_second_start_downloads_nothing()
    {
        _app.Host.Put("/settings/4", Document);
        _app.Run(new DownloadGameSettingsJSONTask());
        _app.Core.localStorage!.SaveAll();
        _app.Restart();

        var again = _app.Run(new DownloadGameSettingsJSONTask());

        Assert.Equal((State.ended, SubState.fullEnd), (again.state, again.subState));
        Assert.Equal([0, 1], GameManager.gameSettings!.regular_daily_bonus.Select(bonus => bonus.id));
        // The only request is that of the first start, so the second was served by the kept file.
        Assert.Single(_app.Host.Requests);
        // A further run without a restart in between ends differently: notFullEnd instead of
        // fullEnd.
        Assert.Equal(SubState.notFullEnd, _app.Run(new DownloadGameSettingsJSONTask()).subState);
    }

    /// <summary>
    /// An empty file, one that is no JSON, and JSON that breaks off in the middle.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("rubbish")]
    [InlineData("""{"spins_max_amount":5""")]
    public void A_rotten_copy_is_replaced_by_a_download(string content)
    {
        _app.Host.Put("/settings/4", Document);
        _app.Run(new DownloadGameSettingsJSONTask());
        _app.Core.localStorage!.SaveAll();
        File.WriteAllText(Kept, content);
        _app.Restart();

        Assert.Equal(State.ended, _app.Run(new DownloadGameSettingsJSONTask()).state);

        Assert.Equal(50, GameManager.gameSettings!.spins_max_amount);
        // One request made the copy, the other replaced it after it was spoiled.
        Assert.Equal(2, _app.Host.Requests.Count);
    }

    /// <summary>
    /// A value of the wrong type, a bare null, a page instead of JSON, and valid JSON under an
    /// error status. The last case shows that the status counts even when the body could be read.
    /// </summary>
    [Theory]
    [InlineData(200, """{"spins_max_amount":"none"}""")]
    [InlineData(200, "null")]
    [InlineData(404, "<html>")]
    [InlineData(500, """{"spins_max_amount":1}""")]
    public void A_failure_is_no_document_and_the_next_try_heals(int status, string body)
    {
        _app.Host.Put("/settings/4", body, status);

        var task = _app.Run(new DownloadGameSettingsJSONTask());

        Assert.Equal(State.fail, task.state);
        Assert.StartsWith("Cant parse json: ", task.error, StringComparison.Ordinal);
        Assert.Null(GameManager.gameSettings);
        // A bad answer must not be kept, or the next start would find it in place of a document.
        Assert.False(File.Exists(Kept));

        _app.Host.Put("/settings/4", Document);
        // The same task object runs again without its state being set back first.
        Assert.Equal(State.ended, _app.Run(task).state);
    }

    [Fact]
    public void A_dead_host_is_reported()
    {
        // The listener is closed before the request. App.Dispose disposes the host once more, so
        // its Dispose has to bear a second call.
        _app.Host.Dispose();

        var task = _app.Run(new DownloadBundlesJSONTask());

        Assert.Equal((State.fail, "isNetworkError: True || timeOutError: False"), (task.state, task.error));
    }

    [Fact]
    public void A_silent_host_is_given_up()
    {
        // Without a body the host stays silent. IsHurried lets frames go on while the download is
        // under way; otherwise the first pause would last the full 20 seconds and the wait would
        // fail before game time reached the timeout.
        _app.Host.Answers["/list/7"] = (200, null);
        _app.IsHurried = true;

        var task = _app.Run(new DownloadBundlesJSONTask());

        Assert.Equal((State.fail, "isNetworkError: False || timeOutError: True"), (task.state, task.error));
    }
}
