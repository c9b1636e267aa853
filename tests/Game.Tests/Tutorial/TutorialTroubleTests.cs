/*
 * Disturbs the tutorial at its steps and checks that it still comes to an end and leaves the game
 * usable. The table Trouble names the disturbances. Play follows the tutorial to each step not met
 * before, applies one of them, waits until the session takes input again and goes on. The first
 * road suffers the same trouble throughout, the later tutorials a random one at each step, and two
 * further tests look closely at a restart and at the Back key.
 */
using System.Numerics;
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Whatever befalls the player at whichever step, the tutorial goes on or lets him go, and the game is his.</summary>
public sealed class TutorialTroubleTests
{
    /// <summary>
    /// The seed is fixed and xUnit makes a new instance for each case, so a case meets the same
    /// troubles in each run and a failure can be repeated.
    /// </summary>
    private readonly Random _chance = new(1);

    /// <summary>
    /// Only the names go into the theory. The actions are looked up again by name in Play.
    /// </summary>
    public static TheoryData<string> Troubles => [.. Trouble.Keys];

    /// <summary>
    /// The random choice goes by position, so an entry added or removed changes which troubles the
    /// later tutorials meet under the same seed.
    /// </summary>
    private static Dictionary<string, Action<GameDriver, Random>> Trouble { get; } = new()
    {
        ["killed"] = (game, _) => game.KillGame().StartGame(),
        ["cut off"] = (game, _) => game.CutConnection().Seconds(1),
        ["answers late"] = (game, _) => GoOn(game.HoldAnswers(), 6).LetAnswer(),
        ["answers lost"] = (game, _) => GoOn(game.HoldAnswers(), 3).CutConnection().LetAnswer(),
        ["resized"] = (game, chance) => game.Stage.ScreenSize = new Vector2(chance.Next(600, 1900), chance.Next(900, 1900)),
        ["another language"] = (game, _) => game.Stage.Texts.Language = game.Stage.Texts.Language == "EN" ? "RU" : "EN",
        ["wild tapping"] = Tap,
        ["Escape"] = (game, _) => PressBack(game),
    };

    [Theory]
    [MemberData(nameof(Troubles))]
    public void The_first_road_leads_on(string trouble)
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = uint.MaxValue });
        game.WaitForLogin().WaitUntil(() => FUEManager.Instance.IsPlaying(), "the first tutorial");
        Play(game, () => trouble);
        // Play ends when the client no longer plays. The bit may follow later, above all when
        // answers were held back, so it is waited for and not asserted at once.
        game.WaitUntil(() => GameManager.account!.isFueCompleted((int)fue_complete_masks.AUTOSPIN), "the road's end known to the server");
    }

    [Theory]
    [InlineData(FUETypes.Helper)]
    [InlineData(FUETypes.DailyBonus)]
    [InlineData(FUETypes.CollectionCards)]
    [InlineData(FUETypes.CompleteLocation)]
    [InlineData(FUETypes.FriendsWithoutFB)]
    [InlineData(FUETypes.FriendsWithFB)]
    [InlineData(FUETypes.ChangeTarget)]
    [InlineData(FUETypes.Fuelbar)]
    public void Later_ones_lead_on(FUETypes type)
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = (uint)type.Mask(), Services = options => options with { DebugMask = 0x2403 } });
        // The function is called anew at each step, so one tutorial can meet several kinds of
        // trouble.
        Play(game.Meet(type), () => Trouble.Keys.ElementAt(_chance.Next(Trouble.Count)));
    }

    /// <param name="step">Where the program dies.</param>
    /// <param name="shown">What the player sees when he is back.</param>
    [Theory]
    [InlineData(FUETypes.Attack, nameof(SlotTransitionActionNode), "SpinButton", false)]
    [InlineData(FUETypes.Raid, nameof(SlotTransitionActionNode), "SpinButton", false)]
    [InlineData(FUETypes.DailyBonus, nameof(WaitWindowClickNode), "DailyBonusWindow", true)]
    public void Whoever_comes_back_finds_the_lesson_where_it_was_and_none_that_he_has_learned(FUETypes type, string step, string shown, bool goesOn)
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = (uint)type.Mask() });
        game.Meet(type).FollowTutorial(() => FUEManager.Instance.Describe().EndsWith(step, StringComparison.Ordinal)).Step();
        game.KillGame().StartGame();
        game.WaitForLogin().WaitFor(shown).Seconds(2);
        // After the attack and the raid the player is back at the machine with no tutorial
        // running; the daily bonus opens its window again and its lesson goes on.
        Assert.Equal(goesOn, FUEManager.Instance.IsPlaying());
    }

    /// <summary>
    /// Back is pressed once as soon as the popup shows and once 2 s later, so that leaving is tried
    /// early as well as late.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Whoever_leaves_the_popup_of_a_lesson_can_open_it_again_at_once(double after)
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = (uint)FUETypes.ChangeTarget.Mask(), Services = options => options with { DebugMask = 0x2403 } });
        game.Meet(FUETypes.ChangeTarget).FollowTutorial(() => game.IsShown("ChangeTargetPopup")).Seconds(after);
        game.Stage.Input.Press(ShortcutKey.Back);
        game.Step(3);
        game.Stage.Input.Release(ShortcutKey.Back);
        game.WaitForEnd("ChangeTargetPopup").Seconds(0.5).Tap(game.Find("Change")!).WaitFor("ChangeTargetPopup", 2);
    }

    /// <summary>Has a trouble come at each step that the player meets.</summary>
    private void Play(GameDriver game, Func<string> trouble)
    {
        var met = new HashSet<string>();
        while (FUEManager.Instance.IsPlaying())
        {
            // Add is true only for a description not met before, so the condition also keeps the
            // record. For steps A, B, A trouble comes at A and at B, and the loop ends even if a
            // restart repeats steps. When the tutorial ends meanwhile, one last trouble strikes
            // the free game.
            game.FollowTutorial(() => !FUEManager.Instance.IsPlaying() || met.Add(FUEManager.Instance.Describe()));
            Trouble[trouble()](game, _chance);
            // A killed game has no session for a while. The pattern is then false and not an
            // error, so the wait simply continues.
            game.WaitForLogin().WaitUntil(() => Session(game)?.hudManager is { isBlockInput: false }, "the session open").Seconds(1);
        }

        Assert.DoesNotContain(game.Errors, error => error.Contains("Tutorial", StringComparison.Ordinal) || error.Contains("FUE", StringComparison.Ordinal));

        // What windows hold is theirs.
        var turns = Session(game)!.turns;
        // The right to change pages must be the same with and without the FUEManager named as the
        // one who asks, so the finished tutorial makes no difference to it.
        Assert.Equal(turns.May(Act.Page, FUEManager.Instance), turns.May(Act.Page));
    }

    private static GameManager? Session(GameDriver game) => game.Core.Tasks.OfType<GameManager>().SingleOrDefault();

    /// <summary>
    /// Follows the tutorial for a span of game time, so that the player acts while the answers are
    /// missing. Returning the driver lets the table entries chain on.
    /// </summary>
    private static GameDriver GoOn(GameDriver game, double seconds)
    {
        var end = game.Clock.GetUtcNow() + TimeSpan.FromSeconds(seconds);
        return game.FollowTutorial(() => game.Clock.GetUtcNow() >= end);
    }

    private static void PressBack(GameDriver game)
    {
        for (var i = 0; i < 3; i++)
        {
            // The key is held for three steps before it is let go, and the pause lets a closing
            // window make room, so the next press can meet what lay beneath.
            game.Stage.Input.Press(ShortcutKey.Back);
            game.Step(3);
            game.Stage.Input.Release(ShortcutKey.Back);
            game.Seconds(0.3);
        }
    }

    private static void Tap(GameDriver game, Random chance)
    {
        for (var i = 0; i < 30; i++)
        {
            // Two numbers from 0 up to 1 are scaled to the screen: 0.5 and 0.25 on 1080 x 1920
            // give the point 540, 480. The size is read for each tap, so a resized stage is
            // covered too.
            game.TapAt(new Vector2(chance.NextSingle(), chance.NextSingle()) * game.Stage.ScreenSize);
        }
    }
}
