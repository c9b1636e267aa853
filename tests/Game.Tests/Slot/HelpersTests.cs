/*
 * Drives the helpers' window on a bare stage and checks its display of the charge, browsing,
 * choosing and feeding. The constructor builds the window from the built-in content and gives the
 * account four unlocked helpers and 3, 2 and 0 potions. Open then pushes the charge and the
 * current helper and calls Init, so a test that wants other helpers sets them before it. Answers
 * are played with Push, followed by Event.processOutEvents where the window has to react, while
 * Remember gathers the requests from the log into _requests.
 */
using Velmora.Engine;
using Velmora.Game.Net;
using Look = Velmora.Game.HelperAnimationController.HelperAnimationStates;

namespace Velmora.Game.Tests;

/// <summary>The helpers' window without a server: the account is told what the server would say.</summary>
public sealed class HelpersTests : AccountTest
{
    private readonly Stage _stage;
    private readonly HelpersController _helpers;
    /// <summary>
    /// Names of the requests in the order they were made. Comparing the whole list also catches a
    /// request that should not have gone out.
    /// </summary>
    private readonly List<string> _requests = [];

    public HelpersTests()
    {
        _stage = Stage.Current;
        _stage.Assets.Add(PackedContent.OpenBuiltin());
        var canvas = new SceneObject(_stage, "Canvas");
        canvas.Add<Canvas>();
        _helpers = _stage.Assets.Template("windows/HelpersWindow")!.Instantiate(canvas).GetInChildren<HelpersController>()!;
        Log.Written += Remember;
        SetHelpers(1, 1, 1, 1);
        Push("helper_foods", ListOf((ushort)3, (ushort)2, (ushort)0));
    }

    /// <summary>
    /// Gathered anew on each access; the index matches the place in helper_foods, so Potions[1]
    /// starts with 2.
    /// </summary>
    private Potion[] Potions => [.. _helpers.Object.GetAllInChildren<Potion>()];

    private PotionInteractGoal Goal => _helpers.Object.GetInChildren<PotionInteractGoal>()!;

    /// <summary>
    /// The window shows one second less than is left: 126 gives 125, or 02:05. A charge that ended
    /// 50 seconds ago is held at 0. Half of 14,400 is still MIDDLE and one second more is FULL.
    /// Hours run on past a day and the charge past helper_time: 93,784 reads 26:03:04.
    /// </summary>
    [Theory]
    [InlineData(-50, "00:00", 0, Look.EXHAUSTION)]
    [InlineData(126, "02:05", 125, Look.MIDDLE)]
    [InlineData(7201, "02:00:00", 7200, Look.MIDDLE)]
    [InlineData(7202, "02:00:01", 7201, Look.FULL)]
    [InlineData(93_785, "26:03:04", 93_784, Look.FULL)]
    public void The_charge_shows_in_time_gauge_and_looks(int left, string time, int charge, Look look)
    {
        Open(current: 4, charge: left);
        Assert.Equal(14_400, Settings.helper_time);
        Assert.Equal((time, charge), (Text("Time"), _helpers.ChargeValue));
        var helper = _helpers.currentViewedHelper!.animationController!;
        Assert.Equal((look, look == Look.EXHAUSTION), (helper.currentAnimationState, helper.IsPotionCloudShown));
        // Helpers stand 650 apart, so the fourth is at 3 * -650 = -1950. The window opens on the
        // one who travels along; here he is the last, and no arrow points right.
        Assert.Equal(-1950, _helpers.HelpersGroup.LocalPosition.X);
        Assert.Equal((true, false), (IsShown("LeftArrow"), IsShown("RightArrow")));
    }

    [Fact]
    public void The_countdown_follows_real_seconds_to_the_end()
    {
        Open(current: 1, charge: 4);
        // Stops scaled time, so a countdown tied to it would stand still. A charge of 4 shows as 3
        // at first and must read 00:02 after 1.1 seconds.
        _stage.Clock.TimeScale = 0;
        Seconds(1.1);
        Assert.Equal("00:02", Text("Time"));
        Seconds(3);
        Assert.Equal("00:00", Text("Time"));
        Assert.Equal(Look.EXHAUSTION, _helpers.currentViewedHelper!.animationController!.currentAnimationState);
    }

    [Fact]
    public void A_locked_helper_says_when_it_comes_and_can_neither_be_chosen_nor_fed()
    {
        // Helpers 3 and 4 are locked, and with current at 0 nobody travels along, so the window
        // opens on the first.
        SetHelpers(1, 1, 0, 0);
        Open(current: 0, charge: 0);
        Assert.True(_helpers.isInFirstHelper);
        Assert.Equal((false, true), (IsShown("LeftArrow"), IsShown("RightArrow")));
        _helpers.ClickOnRightButton();
        _helpers.ClickOnRightButton();
        var locked = _helpers.currentViewedHelper!;
        Assert.Equal((3, -1300f, false), (locked.ID, _helpers.HelpersGroup.LocalPosition.X, locked.IsUnlock));
        // The space in front keeps a longer number that merely ends in the same digits from
        // passing.
        Assert.Contains($" {Settings.GetUnlockLevelHelperByID(3) - 1}", Text("UnlockText"));
        Assert.False(IsShown("Gauge"));
        var steps = 0;
        // Counts how often the tutorial moves on: not at all beside the locked helper, and once
        // for the two calls beside the unlocked one, so the first call uses the action up.
        Goal.SetFUEAction(() => steps++);
        locked.ClickOnHelperButton();
        _helpers.ClickOnYesButtonChangeHelperPopup();
        Goal.BotAction();
        Assert.Empty(_requests);
        Assert.Equal(0, steps);

        // An unlocked helper that does not travel along takes no potion either, but the tutorial goes on.
        _helpers.ClickOnLeftButton();
        Assert.Equal((false, false), (IsShown("Gauge"), IsShown("Time")));
        Goal.BotAction();
        Goal.BotAction();
        Assert.Empty(_requests);
        Assert.Equal(1, steps);
    }

    [Fact]
    public void Another_helper_starts_without_charge()
    {
        Open(current: 1, charge: 5000);
        var old = _helpers.currentViewedHelper!;
        _helpers.ClickOnRightButton();
        _helpers.currentViewedHelper!.ClickOnHelperButton();
        Seconds(1);
        // Back withdraws the question, so the Yes that follows has nothing to confirm and the old
        // helper stays. The question must be asked again before setHelper goes out.
        _stage.PressBack();
        Seconds(0.1);
        _helpers.ClickOnYesButtonChangeHelperPopup();
        Assert.True(old.IsCurrent);
        _helpers.currentViewedHelper.ClickOnHelperButton();
        _helpers.ClickOnYesButtonChangeHelperPopup();
        Assert.Equal(["setHelper"], _requests);
        // No answer has been pushed yet: the window changes over on the request alone.
        Assert.Equal((false, Look.EXHAUSTION), (old.IsCurrent, old.animationController!.currentAnimationState));
        Seconds(1.5);
        Assert.Equal("00:00", Text("Time"));
        Assert.Equal(Look.EXHAUSTION, _helpers.currentViewedHelper.animationController!.currentAnimationState);
    }

    /// <summary>A charge is known when both its times are, in whichever order they come.</summary>
    [Theory]
    [InlineData("helper_end_time", "helpers_start_time")]
    [InlineData("helpers_start_time", "helper_end_time")]
    public void A_feeding_counts_when_both_times_are_in(string first, string second)
    {
        Open(current: 2, charge: 0);
        var now = Account.getServerTime();
        Potions[1].ClickOnPotionButton(null);
        Assert.Equal(["reqEatFood"], _requests);
        Push("helper_foods", ListOf((ushort)3, (ushort)1, (ushort)0));
        // An end two hours after the start makes 7,200 seconds, the worth of the second potion.
        // After the first push the charge must still be 0, whichever time it was.
        Push(first, first == "helper_end_time" ? now + 7200 : now);
        Event.processOutEvents();
        Assert.Equal((0, true), (_helpers.ChargeValue, Potions[1].IsAwaited));
        Push(second, second == "helper_end_time" ? now + 7200 : now);
        Event.processOutEvents();
        Assert.Equal((7200, false, 1), (Potions[1].PotionValue, Potions[1].IsAwaited, Potions[1].PotionCount));
        // One second less than the 7,200 is shown, and up to two more may have run off meanwhile.
        Assert.InRange(_helpers.ChargeValue, 7197, 7199);
    }

    [Fact]
    public void Two_potions_given_before_the_first_answer_both_count()
    {
        Open(current: 1, charge: 0);
        var now = Account.getServerTime();
        // Both clicks come before any answer. The loop then answers them one by one, with 2 and
        // then 1 potion left and ends 3,600 and 7,200 seconds after the same start, so the second
        // hour must add to the first.
        Potions[0].ClickOnPotionButton(null);
        Potions[0].ClickOnPotionButton(null);
        for (var fed = 1; fed <= 2; fed++)
        {
            Push("helper_foods", ListOf((ushort)(3 - fed), (ushort)2, (ushort)0));
            Push("helper_end_time", now + (ulong)(3600 * fed));
            Push("helpers_start_time", now);
            Event.processOutEvents();
        }

        Assert.Equal(1, Potions[0].PotionCount);
        Assert.InRange(_helpers.ChargeValue, 7197, 7199);
    }

    [Fact]
    public void A_refused_potion_shows_the_true_count_and_charges_nothing()
    {
        Open(current: 1, charge: 0);
        Potions[1].ClickOnPotionButton(null);
        // A count of 0 without any times is how a refusal looks. The next click finds an empty
        // shelf and must send nothing, which leaves one request in all.
        Push("helper_foods", ListOf((ushort)3, (ushort)0, (ushort)0));
        Event.processOutEvents();
        Assert.Equal((0, 0), (Potions[1].PotionCount, _helpers.ChargeValue));
        Potions[1].ClickOnPotionButton(null);
        Assert.Single(_requests);
    }

    public override void Dispose()
    {
        // Log.Written is static: left in place, the handler would keep this instance alive and go
        // on collecting lines of later tests.
        Log.Written -= Remember;
        base.Dispose();
    }

    private void Open(int current, int charge)
    {
        // Server time is unsigned, so the sum is made in long; a charge of -50 then gives an end
        // 50 seconds ago.
        Push("helper_end_time", (ulong)((long)Account.getServerTime() + charge));
        Push("helper_current", (ushort)current);
        _helpers.Init(new GameManager());
    }

    /// <summary>
    /// The place in the list gives the ID, counted from 1: (1, 1, 0, 0) unlocks helpers 1 and 2 and
    /// locks 3 and 4.
    /// </summary>
    private void SetHelpers(params int[] status) => Push(
        "helpers", ListOf([.. status.Select((value, i) => (object?)Record(("id", (sbyte)(i + 1)), ("status", (sbyte)value)))]));

    private string Text(string name) => _helpers.Object.Find(name)!.GetInChildren<Text>()!.Value;

    private bool IsShown(string name) => _helpers.Object.Find(name)!.IsActive;

    /// <summary>
    /// Takes sixty steps for a second, so 1.5 makes 90; a fraction of a step still costs a whole
    /// one.
    /// </summary>
    private void Seconds(double seconds)
    {
        for (var i = 0; i < seconds * 60; i++)
        {
            _stage.Step();
        }
    }

    /// <summary>Without a server every request ends as a line in the log.</summary>
    private void Remember(LogType type, string message, string stack)
    {
        const string Call = "baseCall(";
        // IndexOf gives -1 for lines without a call, and these are passed over. From a line with
        // baseCall(setHelper) the text up to the closing bracket, setHelper, is kept.
        if (message.IndexOf(Call, StringComparison.Ordinal) is >= 0 and var at)
        {
            _requests.Add(message[(at + Call.Length)..].Split(')')[0]);
        }
    }
}
