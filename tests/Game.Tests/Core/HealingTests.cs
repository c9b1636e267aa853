/*
 * Plays the whole game through GameDriver, breaks something and waits until the player is back in.
 * What breaks is the servers, the connection, the bundles, the settings or the session. Calls on
 * the driver are chained, and their order matters: a test first waits until the trouble has been
 * noticed and only then for the login, since the old login could otherwise pass for the new one.
 * Account and settings are read from static members of GameManager, so a test that compares them
 * takes the old object before the break. HealingSteps adds two small steps to the driver.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json.Nodes;
using Velmora.Engine;
using Velmora.Game.Net;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Whatever goes wrong, the player sees a notice that leads back into the game, or nothing at all.</summary>
public sealed class HealingTests
{
    [Theory]
    [InlineData(PreLoginStatus.Offline, "mechanics")]
    [InlineData(PreLoginStatus.InternalError, "gear has slipped")]
    public void Servers_that_are_not_ready_are_asked_again(PreLoginStatus status, string text)
    {
        using var game = GameDriver.Start(new DriverOptions { Services = o => o with { Status = status } });
        game.WaitFor("ErrorsPopup");
        Assert.Contains(text, game.Read("ErrorsPopup/Text"));

        // The next notice has the same name, so only a different object proves that the tap led to
        // another attempt.
        var first = game.Find("ErrorsPopup");
        game.Tap("ErrorsPopup/Button").WaitUntil(() => game.Find("ErrorsPopup") is { } next && next != first, "told again");
        // The servers are ready only from here on, so the second tap is the one that leads to the
        // login.
        game.Services!.Status = PreLoginStatus.Online;
        game.Tap("ErrorsPopup/Button").WaitForLogin();
    }

    [Fact]
    public void An_old_build_is_led_to_the_store_and_no_further()
    {
        using var game = GameDriver.Start(new DriverOptions { Services = o => o with { OldestBuild = 9 } });
        // The second tap works only if the notice outlives the first. The further five seconds
        // give the game time to go on, which it must not do.
        game.Tap("ErrorsPopup/Button").Tap("ErrorsPopup/Button").Seconds(5);

        // One link for each tap, both to the store.
        Assert.Equal([game.Core.gs.updatePlayMarketURL, game.Core.gs.updatePlayMarketURL], game.Stage.Device.OpenedLinks);
        Assert.True(game.IsShown("ErrorsPopup"));
    }

    [Fact]
    public void Without_room_for_the_content_the_program_ends()
    {
        using var game = GameDriver.Start();
        // One free byte is too little for any content. It has to be set before the program comes
        // to check its room.
        game.Stage.Device.Facts.FixedFreeBytes = 1;
        game.Tap("ErrorsPopup/Button").WaitUntil(() => game.Stage.IsCloseRequested, "asked to close");
    }

    [Fact]
    public void The_game_waits_for_servers_that_come_later()
    {
        using var game = GameDriver.Start(new DriverOptions { WithServices = false });
        // After twelve more seconds the notice has to be there again or still, so the game has not
        // given up while nobody answers.
        game.WaitFor("ConnectionLostPopup").Seconds(12).WaitFor("ConnectionLostPopup");
        game.StartServices().WaitForLogin();
    }

    [Fact]
    public void A_server_that_accepts_and_says_nothing_is_given_up()
    {
        using var game = GameDriver.Start(new DriverOptions { WithServices = false });
        // Takes the address at which the services would listen, which is free because they were
        // not started. The system completes connections to a listening socket by itself, so the
        // game gets a line on which nothing is ever said. The block ends before StartServices,
        // which needs the address back.
        using (var mute = new TcpListener(IPEndPoint.Parse(game.Core.gs.preloginAddress)))
        {
            mute.Start();
            game.WaitFor("ConnectionLostPopup");
        }

        game.StartServices().WaitForLogin();
    }

    [Fact]
    public void A_lost_signal_costs_nothing()
    {
        using var game = GameDriver.Start();
        var account = game.WaitForLogin().Seconds(1).CutAndAccount();

        // The first wait makes sure the loss was noticed. The six seconds at the end leave time
        // for a notice that comes late.
        game.WaitUntil(game.Core.IsReconnectToBaseServer, "looking for the connection").WaitForLogin().Seconds(6);

        // The same object, not just the same player: the session went on and no new one was built.
        Assert.Same(account, GameManager.account);
        Assert.False(game.IsShown("ConnectionLostPopup"));
    }

    /// <summary>The news of its return may come after those of its end.</summary>
    [Fact]
    public void A_line_that_breaks_as_it_comes_back_is_looked_for_again()
    {
        using var game = GameDriver.Start();
        game.WaitForLogin().Seconds(1);
        // The line is closed first, and then the success is announced by hand, as if the news had
        // been overtaken. The game must not settle for the announcement.
        EntityNetApp.app!.networkInterface().close(true);
        Event.fireOut(Events.ENTITYNET_onReloginBaseappSuccessfully);
        // Two frames pass before the first look, so the game can take in the news. Both conditions
        // are needed: a valid line alone may still be in the middle of the return.
        game.Step(2).WaitUntil(() => EntityNetApp.app.networkInterface().valid() && !game.Core.IsReconnectToBaseServer(), "back again", 30);
    }

    /// <summary>The same at the login.</summary>
    [Fact]
    public void A_line_that_breaks_with_the_login_leaves_no_game_without_a_server()
    {
        using var game = GameDriver.Start();
        game.WaitForLogin();
        // Kept from the first login, because the event fired below needs an account to hand over.
        var account = GameManager.account!;
        // Stops at the moment when there is a line but no login yet; the assertion after it
        // confirms that the moment was not missed.
        game.RestartGame().WaitUntil(() => EntityNetApp.app?.networkInterface().valid() == true, "the login is on its way");
        Assert.False(game.Core.IsLogedInToGameServer());
        EntityNetApp.app!.networkInterface().close(true);
        Event.fireOut(Events.ENTITYNET_onLoginSuccessfully, 1UL, 1, account, false);
        // A login flag alone would also hold for a game that believed the false news and has no
        // server, so the line is checked with it.
        game.Step(2).WaitUntil(() => game.Core.IsLogedInToGameServer() && EntityNetApp.app?.networkInterface().valid() == true, "in the game", 30);
    }

    /// <summary>What the server told while the connection broke has reached nobody.</summary>
    [Fact]
    public void A_return_brings_lists_and_raid_target_anew_and_only_once()
    {
        using var game = GameDriver.Start(new DriverOptions { Services = options => options with { Settings = WithQuests } });
        // Quests and a raid target must be there first, or the comparison below would have nothing
        // to show for them.
        game.WaitForLogin().WaitUntil(() => GameManager.account is { daily_quests.Count: > 0, timeLord: not null }, "told about quests and the raid");
        var account = game.Seconds(2).CutAndAccount();
        var target = account.timeLord;
        // Writes quests, collections, events, friends and gifts into one text. It is called before
        // and after the return, so a missing entry, a changed amount or a doubled entry makes the
        // two differ.
        string Lists() => string.Join('\n', account.daily_quests.Select(quest => $"{quest.quest_id} {quest.amount}")
            .Concat(account.collections.Select(pack => $"{pack.id} {string.Join(' ', pack.cards.Select(card => card.amount))}"))
            .Concat(account.events.Concat<object>(account.inGameFriends).Concat(account.supportGifts).Concat(account.pushGifts.Cast<object>()).Select(entry => $"{entry}")));
        var before = Lists();
        // Emptying two lists stands for news that was lost. They must be filled again, while the
        // lists left alone must not grow to twice their length.
        account.daily_quests.Clear();
        account.collections.Clear();

        game.WaitUntil(game.Core.IsReconnectToBaseServer, "looking for the connection").WaitForLogin().Seconds(1);

        Assert.Equal(before, Lists());
        // A new object with the same dbid: the target was sent again, but it is still the same
        // opponent.
        Assert.NotSame(target, account.timeLord);
        Assert.Equal(target!.user_info.dbid, account.timeLord!.user_info.dbid);
        Assert.Empty(game.Stage.Root.GetAllInChildren<Popup>(includeInactive: false));

        static string WithQuests(DateTimeOffset day)
        {
            // The usual settings with daily quests switched on from level 0, so that a new player
            // has some at once.
            var settings = GameDesign.Create(day);
            (settings.daily_quest_enabled, settings.daily_quest_start_level_trigger) = (true, 0);
            return settings.ToJson();
        }
    }

    [Fact]
    public void The_player_comes_back_when_the_services_do()
    {
        using var game = GameDriver.Start();
        var dbid = game.WaitForLogin().Dbid();

        // The services stay away for eight seconds after the notice, so the return has to work
        // after a longer gap too.
        game.StopServices().WaitFor("ConnectionLostPopup").Seconds(8);
        game.StartServices().WaitForLogin();

        Assert.Equal(dbid, game.Dbid());
    }

    /// <summary>As when a document fails late: the retry finds settings and main screen in memory, and loads the bundles again.</summary>
    [Fact]
    public void The_start_waits_for_bundles_that_are_loaded_again()
    {
        using var game = GameDriver.Start();
        // False while no task of this type exists yet, so it can be asked from the first frame on.
        bool IsDone<T>()
            where T : AppTaskBase => game.Core.Tasks.OfType<T>().Any(task => task.state == State.ended);
        game.WaitUntil(() => IsDone<InstantiateMainPrefabTask>() && IsDone<DownloadGameSettingsJSONTask>() && IsDone<IAPController>(), "all there");

        // Puts both bundle tasks back to their beginning while settings and main screen stay
        // loaded. The message after that lets the start go on, which must now wait for the bundles
        // instead of trusting what is in memory.
        game.Core.Tasks.OfType<DowndloadBundlesTask>().Single().state = State.init;
        game.Core.DownloadRuntimeBundlesTask.state = State.init;
        Messages.Send(MsgName.LOGO_ENDED);

        game.WaitForLogin();
        // The task was put back to init above, so being in progress shows that it was started
        // again.
        Assert.Equal(State.inProgress, game.Core.DownloadRuntimeBundlesTask.state);
    }

    [Fact]
    public void A_location_that_nobody_brings_is_told_and_tried_again()
    {
        using var game = GameDriver.Start();
        game.WaitUntil(() => game.Core.CurrentPhase is GamePhase, "logging in");
        // Set back when the login has already begun, so nobody is loading the location that the
        // game will ask for. The notice has to come first, and its retry has to bring the player
        // in.
        game.Core.DownloadRuntimeBundlesTask.state = State.init;

        game.WaitFor("ConnectionLostPopup").WaitForLogin();
    }

    /// <summary>The list of bundles is in memory by then, which must not pass for the bundles themselves.</summary>
    [Fact]
    public void New_content_is_loaded_however_often_its_download_fails()
    {
        var content = Directory.CreateTempSubdirectory("velmora-content-").FullName;
        var served = PackedContent.Folder();
        // The function reads the variable when it is called, not when it is made. Changing served
        // below therefore changes the folder for the services that are started later.
        using var game = GameDriver.Start(new DriverOptions { Services = o => o with { ContentFolder = served } });
        game.WaitForLogin().StopServices();
        served = content;
        var version = Renew("ui", content);
        var bundle = Path.Combine(content, "bundles", "hd", "ui");
        // The new list already promises the next version of ui, but its file is out of reach, so
        // each download of it fails.
        File.Move(bundle, bundle + ".later");

        // More than two errors, so the download has failed, been tried again and failed again
        // before the file returns.
        game.StartServices().WaitUntil(() => game.Errors.Count(e => e.Contains("download ui had an error")) > 2, "failed again");
        File.Move(bundle + ".later", bundle);
        game.WaitForLogin();

        // Bundles are looked up by a number made of both versions: list version 7 in build 3 would
        // be 7 + 100 * 3 = 307.
        Assert.NotNull(game.Core.resourceManager.FindBundle("ui", (uint)(version + (100 * game.Core.gs.buildVersion))));
        Directory.Delete(content, recursive: true);
    }

    /// <summary>Publishes the packed content from a folder of its own, one bundle in a new version.</summary>
    private static int Renew(string name, string folder)
    {
        var from = PackedContent.Folder();
        foreach (var file in Directory.EnumerateFiles(Path.Combine(from, "bundles"), "*", SearchOption.AllDirectories))
        {
            // The path below the source folder is kept, so bundles/hd/ui lies in the same place in
            // the copy.
            var copy = Path.Combine(folder, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // Throws when the file already exists, so the target has to be a fresh folder.
            File.Copy(file, copy);
        }

        var list = Path.Combine(folder, "bundles", "bundles.json");
        var json = JsonNode.Parse(File.ReadAllText(list))!;
        // Single throws when the name is missing or listed twice, so a wrong name cannot go
        // unnoticed.
        var entry = json["bundles"]!.AsArray().Single(bundle => (string)bundle!["name"]! == name)!;
        var version = (int)entry["version"]! + 1;
        // Only the number in the list goes up; the bundle itself is copied unchanged. The caller
        // gets the new number to look the bundle up with.
        entry["version"] = version;
        File.WriteAllText(list, json.ToJsonString());
        return version;
    }

    [Fact]
    public void Playing_on_another_device_is_told_and_can_be_ended()
    {
        using var game = GameDriver.Start();
        game.WaitForLogin();
        var me = VuvoVivovaRIR.TembricId.CurrentAccount!;
        // A login with the id and token of the account in use here, but with a different
        // device_id, so the server sees the same player on a second device.
        var document = $$"""
            {"command":"login","client_type":"0","new_type":"qx","new":{"id":"{{me.Id}}","token":"{{me.Token}}","reg":false},"old_type":"","old":{},"device_id":"y"}
            """;
        using var other = game.Meanwhile(() => PlayerClient.Login(game.Services!.Addresses, document));

        game.Tap("PlayingOnAnotherDevicePopup/Reconnect").WaitForLogin();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void New_settings_are_taken_up(bool isReloadNeeded)
    {
        using var game = GameDriver.Start();
        game.WaitForLogin();
        var settings = GameDesign.Create(game.Clock.GetUtcNow());
        // The value 77 marks the published document, so the test can tell when the game uses it.
        settings.spins_max_amount = 77;

        game.Meanwhile(async () =>
        {
            await game.Services!.PublishSettings(settings.ToJson(), isReloadNeeded);
            return true;
        });
        // Only a forced reload shows a notice that has to be answered. Without it the new settings
        // must arrive with no tap at all.
        if (isReloadNeeded)
        {
            game.Tap("ErrorsPopup/Button");
        }

        game.WaitUntil(() => GameManager.gameSettings?.spins_max_amount == 77, "using the new settings").WaitForLogin();
    }

    /// <summary>The game waits for the answer to the second.</summary>
    [Fact]
    public void A_notice_that_comes_while_others_are_open_has_its_turn()
    {
        using var game = GameDriver.Start();
        game.WaitForLogin();
        // Four notices but only two kinds. The loop below meets each kind once and then the notice
        // about the settings, so the repeated ones must not be shown a second time.
        ErrorState[] notices = [new WrongeCodeState(), new BundlesLoadFailState(), new WrongeCodeState(), new BundlesLoadFailState()];
        foreach (var notice in notices)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = notice });
        }

        game.WaitFor("ErrorsPopup");
        var settings = GameDesign.Create(game.Clock.GetUtcNow());
        settings.spins_max_amount = 77;
        game.Meanwhile(async () =>
        {
            await game.Services!.PublishSettings(settings.ToJson(), isReloadNeeded: true);
            return true;
        });
        // Gives the news about the settings time to arrive while the first notice is still open.
        game.Seconds(3);
        foreach (var text in new[] { "ErrorsPopup.WrongCode", "ErrorsPopup.BundlesLoadFailed", "ErrorsPopup.UpdateGameSettings" })
        {
            // The notices share one name, so the text decides which of them is showing. Asking for
            // the texts in turn also checks their order.
            game.WaitUntil(() => game.Find("ErrorsPopup")?.Get<ErrorsPopup>() is { currentState: not null } popup && popup.description.Value == game.Stage.Texts.Get(text), text);
            game.Seconds(0.5).Tap("ErrorsPopup/Button");
        }

        game.WaitUntil(() => GameManager.gameSettings?.spins_max_amount == 77, "using the new settings").WaitForLogin();
        Assert.False(game.IsShown("ErrorsPopup"));
    }

    [Fact]
    public void Settings_that_change_while_the_last_ones_are_on_their_way_are_taken_up_too()
    {
        using var game = GameDriver.Start();
        game.WaitForLogin();
        var settings = GameDesign.Create(game.Clock.GetUtcNow());
        foreach (var most in new[] { 77, 78, 79 })
        {
            settings.spins_max_amount = most;
            // Taken before publishing, so the change cannot slip by between the publishing and the
            // wait.
            var version = game.Core.environmentSettings.gameSettingsJSONVersion;
            game.Meanwhile(async () =>
            {
                await game.Services!.PublishSettings(settings.ToJson(), isReloadNeeded: false);
                return true;
            });
            // Waits only for the announcement, not for the document, so the next settings can come
            // while the last ones are still being loaded.
            game.WaitUntil(() => game.Core.environmentSettings.gameSettingsJSONVersion != version, "announced");
        }

        // Ending with 77 or 78 would mean that a later announcement was lost.
        game.WaitUntil(() => GameManager.gameSettings?.spins_max_amount == 79, "using the newest settings");
    }

    /// <summary>
    /// The limit lies at 300 seconds: 299 keep the account, 300 bring another one. The launch
    /// counter does not rise with that yet; in these cases it reaches 2 only after 1800 seconds.
    /// </summary>
    [Theory]
    [InlineData(299, true, 1)]
    [InlineData(300, false, 1)]
    [InlineData(1800, false, 2)]
    public void A_pause_keeps_the_session_or_starts_another(int seconds, bool isKept, int launches)
    {
        using var game = GameDriver.Start();
        game.WaitForLogin();
        var account = GameManager.account;

        // A few frames pass before the wait for the login, so the game can react to its return and
        // the old login is not taken for the new one.
        game.Pause(true).Away(TimeSpan.FromSeconds(seconds)).Pause(false).Step(3).WaitForLogin();

        Assert.Equal(isKept, account == GameManager.account);
        Assert.Equal((ulong)launches, GameManager.account!.launch_counter);
    }
}

internal static class HealingSteps
{
    /// <summary>
    /// Needs a player who is logged in. The account is returned so that a test can compare it with
    /// the one it finds after the return.
    /// </summary>
    public static Account CutAndAccount(this GameDriver game)
    {
        game.CutConnection();
        return GameManager.account!;
    }

    /// <summary>
    /// Gives 0 while nobody is logged in, so a comparison with an earlier dbid fails instead of
    /// throwing.
    /// </summary>
    public static ulong Dbid(this GameDriver game) => game.Core.IsLogedInToGameServer() ? GameManager.account!.dbid : 0;
}
