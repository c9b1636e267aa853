/*
 * Checks that bundles arrive in order, are verified, kept, fetched again when spoiled and dropped
 * for a new build. The constructor serves four small packs and a list with the size and CRC-32 of
 * each, then loads that list. The list has to be loaded again after each Restart, because the new
 * Core starts without it. Fetched reads the order and number of downloads from the host's
 * requests, which go on counting across restarts.
 */
using System.IO.Hashing;
using System.Text.Json;

namespace Velmora.Game.Tests;

public sealed class BundleTests : IDisposable
{
    private readonly App _app = new();

    public BundleTests()
    {
        string[] names = ["late", "early", "w0l0", "w0l1"];
        var list = names.Select(name =>
        {
            var pack = App.Pack(("Own", $$"""{ "name": "{{name}}" }"""));
            // The 3 equals the build version in the settings of App, and the 6 equals the version
            // in the list entry below.
            _app.Host.Answers[$"/3/android/hd/6/{name}"] = (200, pack);
            return new { name, version = 6, crc = Crc32.HashToUInt32(pack), fs = pack.Length };
        });
        _app.Host.Put("/list/7", JsonSerializer.Serialize(new { bundles = list }));
        LoadList();
    }

    /// <summary>
    /// Requests for the list or for settings do not start with /3/ and are left out. What remains
    /// is the last part of the path: /3/android/hd/6/late gives "late". The query runs anew at each
    /// use, so it sees later requests too.
    /// </summary>
    private IEnumerable<string> Fetched => _app.Host.Requests.Where(path => path.StartsWith("/3/", StringComparison.Ordinal)).Select(path => path[(path.LastIndexOf('/') + 1)..]);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Static_bundles_come_in_their_order_and_only_once()
    {
        Assert.Equal(State.ended, _app.Run(new DowndloadBundlesTask(isStatic: true)).state);
        // Priority 2 comes before 5, against the order in the settings. The two w0 bundles are not
        // marked static and stay out.
        Assert.Equal(["early", "late"], Fetched);
        _app.Core.localStorage!.SaveAll();
        // A file that the list does not name. The next run has to remove it, which is why two
        // files are expected below and not three.
        File.WriteAllText(Path.Combine(_app.Core.Stage.Bundles.Folder, "unlisted"), "an older version");
        _app.Restart();
        LoadList();

        Assert.Equal(State.ended, _app.Run(new DowndloadBundlesTask(isStatic: true)).state);

        // Still the two downloads from before the restart: the kept files were good enough.
        Assert.Equal(2, Fetched.Count());
        Assert.Equal(2, Directory.GetFiles(_app.Core.Stage.Bundles.Folder).Length);
        Assert.NotNull(_app.Core.resourceManager.GetAsset<string>("late", "", "Own", "asset"));
    }

    [Fact]
    public void Rotten_bundles_are_fetched_again()
    {
        _app.Run(new DowndloadBundlesTask(isStatic: true));
        foreach (var file in Directory.GetFiles(_app.Core.Stage.Bundles.Folder))
        {
            File.WriteAllText(file, "rubbish");
        }

        _app.Restart();
        LoadList();

        Assert.Equal(State.ended, _app.Run(new DowndloadBundlesTask(isStatic: true)).state);
        // Two downloads before the restart and two after it, since both files were spoiled.
        Assert.Equal(4, Fetched.Count());
    }

    [Fact]
    public void A_failed_bundle_can_be_tried_again()
    {
        var good = _app.Host.Answers["/3/android/hd/6/late"];
        // The status is 200, so only the content can give the bundle away: it has neither the size
        // nor the checksum of the list.
        _app.Host.Answers["/3/android/hd/6/late"] = (200, "not what the list says"u8.ToArray());
        var task = _app.Run(new DowndloadBundlesTask(isStatic: true));
        Assert.Equal((State.fail, "Cant download Bundle: late"), (task.state, task.error));

        _app.Host.Answers["/3/android/hd/6/late"] = good;
        // The task is set back by hand before the same object runs a second time.
        task.state = State.init;

        Assert.Equal(State.ended, _app.Run(task).state);
    }

    [Fact]
    public void A_request_during_another_waits_for_its_turn()
    {
        var runtime = _app.Core.DownloadRuntimeBundlesTask;
        // Started directly and not through App.Run, which would wait for an end: this task is
        // still in progress when all requests are served.
        runtime.Run();
        List<string> arrived = [];

        _app.Core.resourceManager.LoadBundleImidiatly("w0l0", () => arrived.Add("first"));
        _app.Core.resourceManager.LoadBundleImidiatly("w0l1", () => arrived.Add("second"));
        _app.Core.resourceManager.LoadBundleImidiatly("w0l0", () => arrived.Add("first again"));
        _app.Core.resourceManager.LoadBundleImidiatly("unknown", () => arrived.Add("never"));
        _app.WaitUntil(() => arrived.Count == 3);

        // The third request asks for the same bundle as the first, so both are told together,
        // ahead of the second. The unknown name calls nobody back.
        Assert.Equal(["first", "first again", "second"], arrived);
        Assert.Equal(State.inProgress, runtime.state);
    }

    [Fact]
    public void The_bundles_of_an_older_build_go_and_the_new_ones_must_fit()
    {
        _app.Run(new DowndloadBundlesTask(isStatic: true));
        // Build 2 is older than the 3 in the settings, so the kept bundles go, and 10 free bytes
        // cannot hold new ones. With 3 stored further down, the same 10 bytes are enough.
        _app.Core.localStorage!.lastBuildVersionWithSuccessBundles = 2;
        _app.Core.Stage.Device.Facts.FixedFreeBytes = 10;

        Assert.Equal(State.fail, _app.Run(new CheckFreeSpaceTask()).state);

        Assert.False(Directory.Exists(_app.Core.Stage.Bundles.Folder));
        _app.Core.localStorage.lastBuildVersionWithSuccessBundles = 3;
        Assert.Equal(State.ended, _app.Run(new CheckFreeSpaceTask()).state);
    }

    private void LoadList() => Assert.Equal(State.ended, _app.Run(new DownloadBundlesJSONTask()).state);
}
