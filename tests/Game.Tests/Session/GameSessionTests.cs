/*
 * Runs the whole game through GameDriver and follows a session from login to its end, with its
 * toasts, notices, travels and times away. Open starts a driver and returns once a GameManager is
 * in progress; Session then picks that manager out of the core's tasks. The tests act through
 * messages, account requests or server events fired by hand, let the game step, and read the state
 * or the HUD. The account is static on GameManager, so it must be read only after Open. Other test
 * classes start from Open and Session too.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>The session with the real services: it opens with the player's true state, and closes without a trace.</summary>
public sealed class GameSessionTests
{
    private static readonly Account.TUserInfo Ada = new() { dbid = 8, name = "Ada", icon = "%faq%3" };

    [Fact]
    public void The_session_opens_and_closes_again_and_again()
    {
        using var game = Open();
        var player = GameManager.account!.dbid;
        for (var run = 0; run < 2; run++)
        {
            // Kept by reference, because Session finds the new manager once the game has reopened.
            var old = Session(game);
            // Leaves a toast standing, so that closing the session has something to clear away.
            old.SpawnEventNotification(EEventType.attack, Ada, 0);
            Messages.Send(MsgName.CHEAT_SUICIDE_END);
            // The old session must be gone before WaitOpen is called, which would otherwise be
            // content with the old one still in progress.
            game.WaitUntil(() => !game.Core.Tasks.Contains(old), "the session closed");
            Assert.Empty(old.notificationElements);
            WaitOpen(game);
            Assert.Equal(player, GameManager.account!.dbid);
        }

        // One listener must be left of three sessions.
        Game.Net.Event.fireOut(Events.SERVER_ACCOUNT_ISMEACHTUNG, EEventType.attack, Ada, 0ul);
        game.Step(3);
        // Both closed sessions had listened to the same event, and a listener left behind would
        // show here as a further toast or an exception in the errors.
        Assert.Single(Session(game).notificationElements);
        // The first letter is left out so that an ordinal search finds the word with a capital or
        // a small letter.
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    /// <summary>What the player has just asked for comes in the frame in which the session closes.</summary>
    [Fact]
    public void No_popup_opens_for_a_session_that_is_over()
    {
        using var game = Open();
        // The errors are counted here so that only those logged from now on are judged.
        var (old, errors) = (Session(game), game.Errors.Count);
        old.uiManager!.OpenPopup(GameUIEnum.SettingsPopup, autoOpen: false);
        old.uiManager.OpenPopup(GameUIEnum.AttackRewardPopup, autoOpen: false);
        // The handler is subscribed in the name of the core, which outlives the session, so it is
        // still called while the session ends.
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, game.Core, AskForAll);
        Messages.Send(MsgName.CHEAT_SUICIDE_END);
        game.WaitUntil(() => !game.Core.Tasks.Contains(old), "the session closed").Step();
        // Taken off again so that later status changes do not call into this test.
        Messages.Unsubscribe(MsgName.CHANGE_TASK_STATUS, AskForAll);
        Assert.DoesNotContain(game.Errors.Skip(errors), error => error.Contains("xception", StringComparison.Ordinal));

        void AskForAll()
        {
            // A status change can come from any task, so the requests are sent only in the phase
            // that has failed. They cover closing a popup, the chain of start popups and every
            // sample popup.
            if (game.Core.CurrentPhase?.state == State.fail)
            {
                Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.SettingsPopup);
                Messages.Send(MsgName.SHOW_START_POPUPS);
                foreach (var popup in SamplePopups.All(game.Stage))
                {
                    Messages.Send(MsgName.OPEN_GAME_POPUP, popup, false);
                }
            }
        }
    }

    [Fact]
    public void Crowns_that_nothing_brings_are_counted_when_all_is_quiet()
    {
        using var game = Open();
        var account = GameManager.account!;
        account.reqAddFUEStatue();
        // First the account gets its crown, then the counter has up to ten seconds to show it,
        // though no crown flies to bring it.
        game.WaitUntil(() => account.stars > 0, "a statue's crown").WaitUntil(() => game.Read("Stars/Amount") == $"{account.stars}", "counted", 10);
        // The change must be used up as well, or a later crown would count it again.
        Assert.DoesNotContain(account.incomingValues, change => change is Account.Stars);
    }

    [Fact]
    public void After_login_the_account_holds_the_state_of_a_new_player()
    {
        using var game = Open();
        var account = GameManager.account!;
        var settings = GameManager.gameSettings!;
        Assert.True(account is { spins: > 0, coins: > 0, level: 0, viewWorldId: -1, launch_counter: 1 });
        Assert.Equal(settings.worlds.Count, account.worlds.Count);
        Assert.Equal(settings.collections.Count, account.collections.Count);
        Assert.Equal(5, account.buildings.Count);
        Assert.Equal(4, account.helpers.Count);
        Assert.Equal(3, account.helpers_food.Count);
        Assert.NotNull(account.timeLord);
        // Both clocks are compared in seconds, with two seconds allowed for the login and the
        // steps since.
        Assert.Equal(game.Clock.GetUtcNow().ToUnixTimeSeconds(), (long)account.getServerTime(), 2.0);

        account.cheatsSetCoins(10_000_000);
        game.Step();
        account.TakeCoins();
        account.reqBuildingUp(0);
        // The level rises only when the answer to the request has come, so the test waits for it
        // instead of counting steps.
        game.WaitUntil(() => account.buildings[0].level == 1, "the first building stands");
        Assert.Equal(1u, account.stars);
        // Gives the coin counter time to finish rolling, as the HUD is compared with the final
        // balance below.
        game.Seconds(1.5);
        // Ten million less the first price of the first building. Any other gain or cost on the
        // way would show here.
        Assert.Equal(10_000_000 - (ulong)settings.levels[0].building_prices[0][0], account.coins);
        Assert.Equal(account.coins.ToString("n0", System.Globalization.CultureInfo.InvariantCulture), game.Read("HUD/Coins"));
    }

    [Fact]
    public void Toasts_stack_and_leave()
    {
        using var game = Open();
        var session = Session(game);
        session.SpawnEventNotification(EEventType.attack, Ada, 0);
        session.SpawnEventNotification(EEventType.loot, Ada, 1_250_000);
        var quest = GameManager.gameSettings!.daily_quests[0].id;
        session.SpawnQuestNotification(quest);
        GameManager.account!.addDailyQuest(new Dictionary<string, object?> { ["quest_id"] = (byte)quest, ["amount"] = 1L, ["status"] = (byte)4 });
        // The same quest is announced once before and once after the account knows of it. With the
        // attack and the raid that makes four calls, yet three toasts are expected.
        session.SpawnQuestNotification(quest);
        // A copy, because the session's own list is empty by the time the toasts are checked for
        // being destroyed.
        var toasts = session.notificationElements.ToList();
        game.Seconds(1);
        // Toasts stand 171 apart, from the oldest down: 315, 144, -27.
        Assert.Equal([315f, 144f, -27f], toasts.Select(toast => toast.Object.LocalPosition.Y));
        Assert.Equal("1,250,000", toasts[1].GetNotificationBody<RaidNotificationBody>()!.stolenCoins!.Value);
        game.Seconds(4);
        Assert.Empty(session.notificationElements);
        Assert.All(toasts, toast => Assert.True(toast.IsDestroyed));
    }

    [Fact]
    public void An_attack_that_a_helper_caught_is_told_as_repelled_and_costs_no_shield()
    {
        using var game = Open();
        // Goes straight to the session's handler, so no real attack or shield is needed.
        Session(game).IsMeAchtung(EEventType.attack_failed, Ada, 0);
        game.Seconds(1);
        Assert.Equal("attacked and was beaten off!", game.Read("NotificationElement/Attack/Line"));
        Assert.False(game.IsShown("ShieldLossIndicator"));
    }

    [Fact]
    public void Leaving_schedules_reminders_and_coming_back_cancels_them()
    {
        using var game = Open();
        // Read once and used throughout: the same collection fills on pausing and is empty after
        // coming back.
        var scheduled = game.Stage.Device.Notifications.Scheduled;
        game.Pause(true);
        Assert.True(scheduled.Count >= 4);
        // A placeholder left in the text would mean that its value was never filled in.
        Assert.All(scheduled, notification => Assert.DoesNotContain("{0}", notification.Text));
        game.Pause(false).Step(2);
        Assert.Empty(scheduled);
        Assert.Equal((int)GameManager.account!.spins, game.Core.localStorage!.user!.lastSpinsValue);
    }

    /// <summary>Live events have begun and ended meanwhile, and the line is gone.</summary>
    [Fact]
    public void Who_comes_back_after_a_day_finds_the_game_going_on()
    {
        using var game = Open();
        // Three absences of 20 hours make 60, so at least two midnights pass and a second and
        // third return are tried as well.
        for (var day = 0; day < 3; day++)
        {
            game.Pause(true).Away(TimeSpan.FromHours(20)).Pause(false).Seconds(5).WaitForLogin().Seconds(2);
        }

        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    [Fact]
    public void A_notice_tells_who_was_there_and_only_while_the_player_is_away()
    {
        using var game = Open();
        var told = new List<string>();
        // Takes the place of the device's own display and collects what would have been shown.
        game.Stage.Device.Notifications.Show = notice => told.Add($"{notice.Title} {notice.Text}");
        var visitor = new Dictionary<string, object?> { ["dbid"] = 7UL, ["name"] = "Ada", ["icon"] = "", ["level"] = 1U, ["coins"] = 9UL };
        GameManager.account!.isMeAchtung(EEventType.loot, visitor, 500);
        game.Step();
        Assert.Empty(told);
        game.Pause(true);
        // The same raid as before, now with the game paused. The single line expected below proves
        // that the first one was neither told nor saved up for later.
        GameManager.account.isMeAchtung(EEventType.loot, visitor, 500);
        game.Step();
        Assert.Equal(["Ada has taken your coins: 500"], told);
    }

    /// <summary>By the switch for attacks and raids in the settings. Nobody makes steps then, and islanders take their time.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_minimised_game_tells_of_visitors(bool isOn)
    {
        using var game = Open();
        var account = GameManager.account!;
        account.cheatsLevelUp();
        account.cheatsLevelUp();
        account.cheatsSetCoins(1_000_000);
        account.reqBuildingUp(0);
        game.Step();
        game.Core.localStorage!.isAttakNotificationOn = isOn;
        var told = new List<string>();
        game.Stage.Device.Notifications.Show = notice => told.Add(notice.Text);
        bool HadVisitors() => account.events.Exists(entry => entry.event_type is EEventType.attack or EEventType.attack_failed or EEventType.loot);

        game.Pause(true);
        // Without this, a reminder falling due during the wait would land in the list and look
        // like a visitor's notice, even with the switch off.
        game.Core.PushNotificationTask.CancelAll();
        // At most 140 times five minutes, which is 11 hours and 40 minutes, and it ends with the
        // first visitor.
        for (var left = 140; left > 0 && !HadVisitors(); left--)
        {
            // Time passes by Rest and not by Step, as a minimised game draws no frames.
            game.Away(TimeSpan.FromMinutes(5)).Stage.Rest();
        }

        // One more rest lets the notice of the last visitor come out before the list is judged.
        game.Stage.Rest();
        // Visitors must have come in both cases. Otherwise silence with the switch off would prove
        // nothing.
        Assert.Equal((true, isOn), (HadVisitors(), told.Count > 0));

        game.Pause(false).Seconds(2).WaitForLogin().Seconds(2);
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    [Fact]
    public void Popups_of_their_own_accord_wait_for_a_quiet_moment()
    {
        using var game = Open();
        var session = Session(game);
        var popups = session.uiManager!;
        var shown = 0;
        // Both waits begin while interaction is blocked. The same owner must lift the block, so
        // the session is passed both times.
        session.SetBlockInteract(true, session);
        popups.StartRoutine(popups.WaitForPopupCanShow(isSlot: true, () => shown++));
        popups.StartRoutine(popups.WaitForPopupCanShow(isSlot: false, () => shown++));
        game.Seconds(3);
        Assert.Equal(0, shown);
        session.SetBlockInteract(false, session);
        game.WaitUntil(() => shown == 2, "both waits ended", 5);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Travelling_on_leads_over_the_map_and_holds_nothing_up(bool success)
    {
        using var game = Open();
        var session = Session(game);
        var line = GameManager.account!.baseEntityCall;
        // With no line, TravelOn cannot reach the server, so the answer fired below is the only
        // one and the test decides how it turns out. The line is put back at once for everything
        // after.
        GameManager.account.baseEntityCall = null;
        session.TravelOn();
        GameManager.account.baseEntityCall = line;
        // While the answer is awaited, neither the popup chain nor the turns may count the moment
        // as quiet.
        Assert.False(session.isNeedToShowPopupsChain || session.turns.IsQuiet);
        Game.Net.Event.fireOut(Events.SERVER_ACCOUNT_ONREQLEVELUP, success);
        game.Seconds(1);
        Assert.Equal(success, game.IsShown("MapWindow/Back"));
        if (success)
        {
            // A successful journey shows the map and must leave it by itself within 20 seconds.
            game.WaitForEnd("MapWindow/Back", 20).Seconds(1);
        }

        // Both outcomes must end alike, as a flag left over from a refusal would keep popups or
        // input blocked.
        Assert.True(session is { isMapWilBeOpen: false, isNeedToShowPopupsChain: true, IsBlockInput: false });
    }

    [Fact]
    public void A_refused_invitation_says_why_and_names_the_player()
    {
        using var game = Open();
        var account = GameManager.account!;
        // The player enters their own code: the id is written as a code and read back, as typing
        // it would do.
        account.friendInviteAccept((ulong)Account.StrToInt(Account.IntToStr((long)account.dbid)));
        game.WaitFor("ErrorsPopup");
        Assert.Equal(game.Stage.Texts.Get("ErrorsPopup.WrongCode"), game.Find("ErrorsPopup")!.Get<ErrorsPopup>()!.description.Value);
        // The first popup must be gone before the next refusal, or the wait below would find the
        // old one.
        game.Tap("ErrorsPopup/Button").WaitForEnd("ErrorsPopup");

        Game.Net.Event.fireOut(Events.SERVER_ACCOUNT_ACCEPTCODE, (InviteFLAceptCodes)3, 8ul);
        game.WaitFor("ErrorsPopup");
        Assert.Contains(account.users.First(user => user.dbid == 8).name, game.Find("ErrorsPopup")!.Get<ErrorsPopup>()!.description.Value);
    }

    /// <param name="prepare">What the game meets on its device from the first step on.</param>
    internal static GameDriver Open(Action<Stage>? prepare = null, bool withNews = false)
    {
        var game = GameDriver.Start(new() { WithNews = withNews, Services = options => options with { DebugMask = 0x401 } });
        // Runs before the driver's first wait, so the login already meets the changed device.
        prepare?.Invoke(game.Stage);
        WaitOpen(game);
        return game;
    }

    /// <summary>
    /// Single throws when there is no session or more than one, so call this after WaitOpen and not
    /// while one session gives way to the next.
    /// </summary>
    internal static GameManager Session(GameDriver game) => game.Core.Tasks.OfType<GameManager>().Single();

    /// <summary>
    /// A session may be listed before it is in progress, so its state is checked too. Three more
    /// steps let it settle.
    /// </summary>
    private static void WaitOpen(GameDriver game) =>
        game.WaitUntil(() => game.Core.Tasks.OfType<GameManager>().Any(session => session.state == State.inProgress), "the session open").Step(3);
}
