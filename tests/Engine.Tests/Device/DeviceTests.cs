/*
 * Checks the services a device offers the game: preferences, log, the one-program rule, links,
 * notifications, sign-in, adverts and sharing. Where a player would have to reply, the test puts a
 * DeviceAnswer in the queue of the scripted screens, calls the service, and then steps the stage,
 * since the reply is delivered by Step and not within the call. Notifications are also checked on
 * Step, against a clock the test moves by hand.
 */
using System.Collections.Concurrent;

namespace Velmora.Engine.Tests.Device;

public sealed class DeviceTests : IDisposable
{
    private readonly Stage _stage = new();

    /// <summary>
    /// The cast holds as long as no test here puts other screens on the device.
    /// </summary>
    private ScriptedScreens Screens => (ScriptedScreens)_stage.Device.Screens;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Preferences_outlive_the_run_and_a_broken_file()
    {
        var file = Path.Combine(_stage.Device.DataFolder, "preferences.json");
        _stage.Device.Preferences.Set("IsSoundsOff", 1);
        _stage.Device.Preferences.Set("name", "Ж \"x\"");
        var id = _stage.Device.Facts.Id;

        // The first stage is still open, so the values must have reached the file when they were
        // set, not on disposal. The device's id must come from the same folder to be equal.
        using var later = new Stage();
        later.Device.DataFolder = _stage.Device.DataFolder;
        Assert.Equal((1, "Ж \"x\"", id), (later.Device.Preferences.GetInt("IsSoundsOff"), later.Device.Preferences.GetString("name"), later.Device.Facts.Id));

        // A file cut short reads as empty, so the default 7 comes back. The next Set must replace
        // it: a fresh reader then finds 0 rather than its default.
        File.WriteAllText(file, "{ half a fi");
        var anew = new Preferences(file);
        Assert.Equal(7, anew.GetInt("IsSoundsOff", 7));
        anew.Set("IsSoundsOff", 0);
        Assert.Equal(0, new Preferences(file).GetInt("IsSoundsOff", 7));
    }

    [Fact]
    public void A_log_that_cannot_be_written_harms_neither_who_logs_nor_who_listens()
    {
        var heard = new ConcurrentQueue<string>();
        Action<LogType, string, string> full = (_, _, _) => throw new IOException("No space left on device");
        Action<LogType, string, string> sound = (_, message, _) => heard.Enqueue(message);
        // The listener that throws stands first on purpose, as a plain invocation of the event
        // would stop there and leave the second unheard. The event is static, so other tests may
        // log meanwhile: hence the concurrent queue, and a search for "spin" rather than an exact
        // list.
        Log.Written += full + sound;
        Log.Info("spin");
        Log.Written -= full + sound;
        Assert.Contains("spin", heard);
    }

    [Fact]
    public async Task A_folder_serves_one_program_and_the_next_start_calls_it_forward()
    {
        SingleProgram.Patience = TimeSpan.FromMinutes(2);
        var folder = _stage.Device.DataFolder;
        var called = new TaskCompletionSource<string>();
        using (var first = SingleProgram.Take(folder)!)
        {
            first.OnCalled(called.SetResult);
            // While the first holds the folder, a second Take gets null and its link is handed to
            // the first one's callback. Disposing the first frees the folder, or the last line
            // would fail on null.
            Assert.Null(SingleProgram.Take(folder, "velmora://gift?uid=a"));
            Assert.Equal("velmora://gift?uid=a", await called.Task.WaitAsync(SingleProgram.Patience));
        }

        SingleProgram.Take(folder)!.Dispose();
    }

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("http://example.org", true)]
    [InlineData("mailto:help@example.org?subject=Hi%20there", true)]
    [InlineData("market://details?id=example.game", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("ssh://example.org", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("", false)]
    public void Only_known_kinds_of_addresses_open(string address, bool opens)
    {
        Assert.Equal(opens, _stage.Device.OpenLink(address));
        // A refused address must not be recorded as opened either.
        Assert.Equal(opens ? 1 : 0, _stage.Device.OpenedLinks.Count);
    }

    [Fact]
    public void Notifications_show_when_their_time_comes()
    {
        var time = new HandTime();
        var notifications = _stage.Device.Notifications;
        notifications.Time = time;
        var shown = new List<string>();
        notifications.Show = n => shown.Add(n.Title);
        notifications.Schedule(1, 60, "spins", "");
        notifications.Schedule(2, 30, "raid", "");
        // The same id replaces the earlier entry, so number 1 moves from 60 to 90 seconds. At 61
        // only "raid", due at 30, may show.
        notifications.Schedule(1, 90, "more spins", "");
        time.Now += TimeSpan.FromSeconds(61);
        _stage.Step();
        Assert.Equal(["raid"], shown);
        // At 122 seconds "more spins" is past its time, but notifications are off and it stays
        // unseen. "gone" is cancelled before its second is up, so the step at 183 shows nothing
        // new.
        notifications.Enabled = false;
        time.Now += TimeSpan.FromSeconds(61);
        _stage.Step();
        notifications.Enabled = true;
        notifications.Schedule(3, 1, "gone", "");
        notifications.CancelAll();
        time.Now += TimeSpan.FromSeconds(61);
        _stage.Step();
        Assert.Equal(["raid"], shown);
        Assert.Empty(notifications.Scheduled);
    }

    [Fact]
    public void The_push_service_gives_the_same_token_every_time()
    {
        var tokens = new List<string>();
        _stage.Device.Notifications.TokenReceived += tokens.Add;
        for (var i = 0; i < 2; i++)
        {
            Assert.True(_stage.Device.Notifications.Initialize());
            _stage.Step();
        }

        Assert.Equal(2, tokens.Count);
        Assert.Equal(tokens[0], tokens[1]);
        Assert.NotEqual("", tokens[0]);
    }

    [Theory]
    [InlineData(DeviceAnswer.Accept, SignInStatus.Success)]
    [InlineData(DeviceAnswer.Cancel, SignInStatus.Cancelled)]
    [InlineData(DeviceAnswer.Fail, SignInStatus.Failed)]
    public void Signing_in_ends_as_the_player_says(DeviceAnswer answer, SignInStatus status)
    {
        Screens.Answers.Enqueue(answer);
        var provider = _stage.Device.SignIn("facebook");
        var answers = new List<SignInAnswer>();
        provider.SignIn(answers.Add);
        // The callback must not run inside SignIn, only on the next step.
        Assert.Empty(answers);
        _stage.Step();
        Assert.Equal(status, answers[0].Status);
        Assert.Equal(status == SignInStatus.Success, provider.IsSignedIn);

        // The queue is empty by now, and scripted screens then accept, so this succeeds even after
        // a cancelled or failed try. After a success the same player must come back with the same
        // token.
        provider.SignIn(answers.Add);
        _stage.Step();
        Assert.Equal(SignInStatus.Success, answers[1].Status);
        Assert.Equal($"trial.facebook.{answers[1].UserId}", answers[1].Token);
        if (status == SignInStatus.Success)
        {
            Assert.Equal(answers[0], answers[1]);
        }
    }

    [Theory]
    [InlineData(DeviceAnswer.Accept, "opened rewarded closed")]
    [InlineData(DeviceAnswer.Cancel, "opened closed")]
    [InlineData(DeviceAnswer.Fail, "opened failed")]
    public void An_advert_always_comes_to_its_end(DeviceAnswer answer, string expected)
    {
        var videos = _stage.Device.Videos("IronSource");
        var happened = new List<string>();
        videos.Opened += _ => happened.Add("opened");
        videos.Rewarded += _ => happened.Add("rewarded");
        videos.Closed += _ => happened.Add("closed");
        videos.ShowFailed += (_, _, _) => happened.Add("failed");
        videos.Initialize("key");
        // Initialize alone doesn't make a video ready, so showing one at once must report a
        // failure instead of staying silent.
        Assert.False(videos.IsReady);
        videos.Show("too early");
        _stage.Step();
        Assert.Equal(["failed"], happened);
        happened.Clear();

        Screens.Answers.Enqueue(answer);
        videos.Show("place");
        // A video is used up by showing it, and the next becomes ready one step after the end. The
        // reward comes before the closing, and a failed one is never reported as closed.
        Assert.False(videos.IsReady);
        _stage.Step();
        Assert.Equal(expected, string.Join(' ', happened));
        _stage.Step();
        Assert.True(videos.IsReady);
    }

    [Fact]
    public void Sharing_takes_the_focus_and_gives_it_back()
    {
        var watcher = new FocusWatcher();
        new SceneObject(_stage, "watcher").Add(watcher);
        var shared = false;
        _stage.Device.Share("Join me", "https://example.org", taken => shared = taken);
        // The focus goes within the call itself and returns with the answer, one step later.
        Assert.Equal([false], watcher.Seen);
        _stage.Step();
        Assert.True(shared);
        Assert.Equal([false, true], watcher.Seen);
        Assert.Equal("https://example.org", _stage.Device.Clipboard.Text);
    }

    private sealed class FocusWatcher : Behaviour
    {
        public List<bool> Seen { get; } = [];

        protected override void OnFocus(bool focused) => Seen.Add(focused);
    }

    private sealed class HandTime : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2030, 1, 1, 0, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
