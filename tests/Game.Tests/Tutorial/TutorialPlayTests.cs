/*
 * Plays the tutorial through a simulated game and checks what a new player meets, in which order
 * and how soon. Each test starts its own GameDriver or SlotPlayer with a mask of tutorials still
 * to come, lets FollowTutorial carry out the steps until a condition holds, and then looks at the
 * screen and the account. GameManager.account and FUEManager.Instance are static, so a test must
 * have logged in before it reads them.
 */
using System.Globalization;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

public sealed class TutorialPlayTests
{
    [Fact]
    public void A_newcomer_meets_the_whole_game_within_minutes()
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = uint.MaxValue });
        // A set, since the same line is met on many steps. While no words are shown an empty
        // string goes in, which does not disturb the Contains checks below.
        var said = new HashSet<string>();
        var hadChoice = false;

        // The clock is the game's own and starts at login. The limits given to Reach all count
        // from here, not from the goal before: the attack and the raid must be done 300 s after
        // login, not 300 s after the house.
        var start = game.WaitForLogin().Clock.GetUtcNow();
        Reach("a spin", 20, () => GameManager.account!.analytics_spin_counter > 0);
        Reach("a house", 120, () => GameManager.account!.stars > 0);
        Reach("an attack and a raid", 300, () => GameManager.account!.isFueCompleted((int)fue_complete_masks.ATTACK) && GameManager.account.isFueCompleted((int)fue_complete_masks.RAID));
        Reach("freedom", 480, () => !FUEManager.Instance.IsPlaying());

        // Without this the check inside Reach could pass by never running, if the arrow over the
        // bags did not appear at all.
        Assert.True(hadChoice, "bags are marked while he chooses");

        // Whom he has struck, and what he has carried off.
        Assert.Contains(said, line => line.Contains("Grimble", StringComparison.Ordinal));
        // The amount must be spoken with grouped digits, as 1500000 becomes 1,500,000. The
        // invariant culture keeps the machine's own settings out of the comparison.
        Assert.Contains(said, line => line.Contains(FUEManager.Instance.FUESettings.RaidRewardAmount.ToString("n0", CultureInfo.InvariantCulture), StringComparison.Ordinal));
        Assert.True(game.Core.Tasks.OfType<GameManager>().Single().turns.May(Act.Play | Act.Press | Act.Leave));

        // Nothing of it comes twice.
        game.RestartGame().WaitForLogin().Seconds(5);
        Assert.False(FUEManager.Instance.IsPlaying());

        void Reach(string what, double seconds, Func<bool> isThere)
        {
            // The second delegate looks on while the tutorial is followed, so words and arrows
            // that are gone again by the time the goal is reached are still noticed.
            game.FollowTutorial(isThere, () =>
            {
                said.Add(game.IsShown("TutorialCharacter/Words") ? game.Read("TutorialCharacter/Words") : "");
                if (game.IsShown("BagArrow"))
                {
                    hadChoice = true;
                    Assert.True(game.Stage.Root.GetInChildren<RaidView>()!.IsChoosing, "no mark outlasts the choice");
                }
            });
            Assert.True((game.Clock.GetUtcNow() - start).TotalSeconds < seconds, $"{what} took longer than {seconds} s");
        }
    }

    /// <summary>It moves at once, and the player sees where he will live.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_way_to_the_village_is_a_flight_over_the_map_which_a_tap_ends(bool isSkipped)
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = uint.MaxValue });
        game.WaitForLogin().WaitUntil(() => FUEManager.Instance.IsPlaying(), "the first tutorial")
            .FollowTutorial(() => FUEManager.Instance.Describe().EndsWith(nameof(MapCutsceneNode), StringComparison.Ordinal));
        var session = game.Core.Tasks.OfType<GameManager>().Single();
        var map = session.mapWindow!;
        game.Seconds(2);
        // The position is read twice, half a second apart, and must have grown by more than 100. A
        // map that stands still or creeps fails here, before any tap on Skip.
        var place = map.contentRect.AnchoredPosition.Y;
        game.Seconds(0.5);
        Assert.True(map.contentRect.AnchoredPosition.Y > place + 100, "the map moves");
        if (isSkipped)
        {
            game.Tap("Skip");
        }

        // What he is told there waits for the portal to open.
        game.Stepped = () => Assert.False(game.IsShown("TutorialCharacter/Words") && session.windowsManager!.transitionAnimation!.IsPlaying);
        // The limit proves the tap: skipped, the flight must be over in 3 s, otherwise in 6.
        game.WaitUntil(() => FUEManager.Instance.Describe().EndsWith(nameof(LocationInteractNode), StringComparison.Ordinal), "in the village", isSkipped ? 3 : 6);
        Assert.False(map.IsOpen);
    }

    [Fact]
    public void The_main_key_presses_where_the_hand_points()
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = uint.MaxValue });
        // Set before login, so that the whole way to the end of the raid goes by keys.
        game.HasOnlyKeys = true;
        game.WaitForLogin().FollowTutorial(() => GameManager.account!.isFueCompleted((int)fue_complete_masks.RAID), seconds: 150);
    }

    /// <summary>The way back to the machine is open to a finger and to a mouse.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_swipe_or_a_tap_on_the_tab_leads_back_to_the_machine(bool isSwipe)
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = uint.MaxValue });
        game.WaitForLogin().WaitUntil(() => FUEManager.Instance.IsPlaying(), "the first tutorial");
        game.FollowTutorial(() => FUEManager.Instance.ElementsManager.PointerSwipeAnim.IsActive);

        // Another tab is no way.
        game.Tap("FRIENDS").Seconds(1);
        Assert.True(FUEManager.Instance.ElementsManager.PointerSwipeAnim.IsActive);
        (isSwipe ? game.Drag("Pages", new(0.5f, 0)) : game.Tap("SLOT"))
            .WaitUntil(() => GameManager.account!.isFueCompleted((int)fue_complete_masks.BASE), "the first tutorial's end", 4);
    }

    [Fact]
    public void The_first_attack_offers_no_other_target_not_even_for_a_moment()
    {
        using var game = GameDriver.Start(new DriverOptions { TutorialsToCome = uint.MaxValue });
        game.WaitForLogin().WaitUntil(() => FUEManager.Instance.IsPlaying(), "the first tutorial");
        // The flags are only ever set, through |=, so a button that shows for a single step is
        // remembered to the end.
        var (isThere, isOffered, isOver) = (false, false, false);
        game.Stepped = () =>
        {
            isThere |= game.IsShown("AttackWindow/Target");
            isOffered |= game.IsShown("AttackWindow/Change");
            isOver |= game.IsShown("AttackRewardPopup");
        };
        game.FollowTutorial(() => isOver);
        // That the target was seen is part of the check: if the window had not opened, the missing
        // Change button would prove nothing.
        Assert.Equal((true, false), (isThere, isOffered));
    }

    [Fact]
    public void After_the_lesson_about_the_fuel_bar_comes_an_attack()
    {
        // Only the bit of this one lesson is still to come, so the attack after the spin is not
        // part of another tutorial.
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.FUELBAR });
        player.Game.Meet(FUETypes.Fuelbar).FollowTutorial().Tap("SpinButton")
            .WaitUntil(() => player.Session.windowsManager!.currentState == WindowsManager.States.Attack, "the attack");
    }
}
