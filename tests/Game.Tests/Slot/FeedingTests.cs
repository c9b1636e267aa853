/*
 * Plays whole sessions against running services to check how a helper joins, is chosen, is fed and
 * is left for the store. Two tests use a SlotPlayer and watch for the introduction popup across
 * restarts and travel. The others open a GameSessionTests game and first call Have, which merges a
 * JSON patch into the saved player and waits until a new session shows the machine. From then on a
 * test works the screen by element name and compares what it reads there with the static account.
 * Have must run before a test takes hold of a session, since it replaces the one that was there.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Helpers played by hand with the real services.</summary>
public sealed class FeedingTests
{
    /// <summary>
    /// Looked up afresh at each use, so that after Have the tests see the account of the new
    /// session and hold on to no old one.
    /// </summary>
    private static Account Account => GameManager.account!;

    [Fact]
    public void Who_has_joined_as_the_program_died_introduces_himself_once_at_the_next_start()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        // Levels are gained until two helpers have status 1; the pause gives each cheat 0.2
        // seconds to take effect before the helpers are counted again.
        while (player.Account.helpers.Count(helper => helper.status == 1) < 2)
        {
            player.Account.cheatsLevelUp();
            game.Seconds(0.2);
        }

        // The kill follows the count with no frame between, so the popup is still owed. The first
        // start must pay that debt; after the second, 20 seconds at the machine leave time for a
        // wrong repeat to turn up.
        game.KillGame().StartGame();
        game.WaitForLogin().WaitFor("NewHelperPopup").Seconds(1);
        game.RestartGame().WaitForLogin().WaitFor("SpinButton").Seconds(20);
        Assert.False(game.IsShown("NewHelperPopup"));
    }

    [Fact]
    public void Who_joins_as_the_player_travels_on_at_the_start_introduces_himself_once()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        // Sets the scene in one go: a finished village at location 2, level 7 and one helper with
        // status 1. Travelling on from there is what brings the next helper in.
        player.RewriteAndStart(state =>
        {
            (state["Village"]!["Buildings"], state["Village"]!["IsDone"], state["Village"]!["Location"], state["Level"]) = (0x55555, true, 2, 7);
            (state["Helpers"]!["Status"], state["Profile"]!["Launches"]) = (new JsonArray(1, 0, 0, 0), 5);
        });
        game.WaitFor("CompleteLocationPopup").Seconds(1).Tap("CompleteLocationPopup/Travel").WaitFor("NewHelperPopup").Seconds(1);
        player.Session.uiManager!.DestroyPopup(GameUIEnum.NewHelperPopup);
        game.Seconds(20);
        Assert.False(game.IsShown("NewHelperPopup"));
    }

    [Fact]
    public void A_chosen_helper_drinks_potions_and_helps_beside_the_machine()
    {
        using var game = GameSessionTests.Open();
        // One helper has joined but none travels along, and two potions of the first kind are on
        // the shelf. The coins pay for the rare potion bought further down.
        Have(game, """{"Helpers":{"Status":[1,0,0,0],"Foods":[2,0,0]},"Coins":1000000}""");
        Assert.Equal("Choose a helper!", game.Read("Helper/Description"));
        game.Tap("Helper").WaitFor("HelpersWindow").Tap("Choose").Seconds(0.5);
        // Nobody travels along yet, so there is no charge to lose and the question must not speak
        // of one.
        Assert.DoesNotContain("charge", game.Read("ChangeText"));
        game.Tap("Yes");
        game.WaitUntil(() => Account.currentHelperID == 1, "the helper comes along");

        // Let go beside the helper, the potion is lost from the hand but not from the shelf.
        game.Drag("common", new Vector2(0, -0.02f));
        // Two seconds leave time for a feeding to be answered, so the unchanged count and end time
        // show that none took place.
        game.Seconds(2);
        Assert.Equal((2, 0ul), (Account.helpers_food[0], Account.helpers_end_time));
        game.Drag("common", new Vector2(0.25f, -0.3f));
        game.WaitUntil(() => Account.helpers_food[0] == 1, "a potion is drunk").Seconds(1);
        Assert.Equal("1", game.Read("common/Count"));
        // A common potion is worth a quarter of helper_time: with 14,400 seconds that is 3,600, so
        // the clock may read from 59:55 to 01:00:00. The five seconds cover what has run off since
        // the drinking.
        var quarter = GameManager.gameSettings!.helper_time / 4;
        Assert.InRange(Seconds(game.Read("Time")), quarter - 5, quarter);

        game.Tap("rare").WaitFor("BuyPotion").Seconds(1);
        game.Tap("Buy").WaitUntil(() => Account.helpers_food[1] == 1, "a potion is bought");
        Assert.True(Account.coins < 1_000_000);
        game.Tap("RewardPotionPopup").WaitForEnd("RewardPotionPopup");

        game.Tap("BackButton").WaitUntil(() => game.IsShown("SpinButton") && !game.IsShown("HelpersWindow"), "back at the machine").Seconds(1);
        var button = game.Stage.Root.GetInChildren<HelperButton>()!;
        Assert.Equal((1, HelperAnimationController.HelperAnimationStates.MIDDLE), (button.CurrentHelperId, button.CurrentHelper!.currentAnimationState));

        // Extra spins are counted when the trick is done.
        button.CurrentHelper.PlayTomvaleAction(5);
        Assert.StartsWith($"{Account.spins - 5}/", game.Read("Counter/Count"));
        game.Seconds(3);
        Assert.StartsWith($"{Account.spins}/", game.Read("Counter/Count"));
    }

    [Fact]
    public void The_keyboard_feeds_a_helper_whom_a_mere_tap_does_not()
    {
        using var game = GameSessionTests.Open();
        Have(game, """{"Helpers":{"Status":[1,0,0,0],"Foods":[1,0,0]},"Coins":1000000}""");
        game.Tap("Helper").WaitFor("HelpersWindow").Tap("Choose").Seconds(0.5).Tap("Yes");
        game.WaitUntil(() => Account.currentHelperID == 1, "the helper comes along").Seconds(1).Tap("common").Seconds(2);
        Assert.Equal(1, Account.helpers_food[0]);

        // The first press goes to the potion, the next gives it.
        PressMainKey();
        PressMainKey();
        game.WaitUntil(() => Account.helpers_food[0] == 0, "a potion is drunk", 5).Seconds(1);

        // An empty place can still be come to, and sells more.
        game.Stage.Input.PressTab();
        game.Stage.Input.PressTab(backwards: true);
        game.Seconds(0.5);
        PressMainKey();
        game.WaitFor("BuyPotion", 5);

        // Holds the key for three frames, so that press and release are seen apart, then gives
        // what it has set going half a second.
        void PressMainKey()
        {
            game.Stage.Input.Press(ShortcutKey.Main);
            game.Step(3);
            game.Stage.Input.Release(ShortcutKey.Main);
            game.Seconds(0.5);
        }
    }

    /// <param name="isHeld">Something holds the strip: then he is back at the machine.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_is_asked_to_buy_a_potion_can_look_at_the_store_instead(bool isHeld)
    {
        using var game = GameSessionTests.Open();
        Have(game, """{"Helpers":{"Status":[1,0,0,0],"Foods":[2,0,0]},"Coins":1000000}""");
        game.Tap("Helper").WaitFor("HelpersWindow").Tap("Choose").Seconds(0.5).Tap("Yes");
        game.WaitUntil(() => Account.currentHelperID == 1, "the helper comes along").Tap("rare").WaitFor("BuyPotion").Seconds(1);
        var session = GameSessionTests.Session(game);
        // Must be set on the session that Have has left in place, and before the tap on Store,
        // because the way out of the window depends on it.
        session.turns.Set(Act.Strip, isHeld, session);
        game.Tap("BuyPotion/Store").WaitForEnd("HelpersWindow").Seconds(2);
        Assert.Equal(1_000_000ul, Account.coins);
        Assert.Equal(isHeld, game.IsShown("SpinButton"));
    }

    /// <summary>
    /// Folds from the left, multiplying by 60 at each colon, so one line reads both forms: 02:05
    /// gives 2 * 60 + 5 = 125 and 01:00:00 gives 3,600. A part that is no number makes int.Parse
    /// throw.
    /// </summary>
    private static int Seconds(string time) =>
        time.Split(':').Aggregate(0, (sum, part) => sum * 60 + int.Parse(part, CultureInfo.InvariantCulture));

    /// <summary>Changes what the services have saved of the player, who comes back to it.</summary>
    private static void Have(GameDriver game, string state)
    {
        // The services stop first, so that they neither hold the database nor write their own
        // state over the change.
        game.StopServices();
        var file = Path.Combine(Path.GetDirectoryName(game.PlayerFolder)!, "services", "players.db");
        // Without pooling the file is let go together with the connection, before the services
        // open it again.
        using (var database = new SqliteConnection($"Data Source={file};Pooling=False"))
        {
            database.Open();
            using var change = database.CreateCommand();
            // json_patch merges objects key by key and leaves unnamed members alone, but replaces
            // arrays whole, which is why Status and Foods are given in full. There is no WHERE, so
            // the change reaches each player in the table.
            change.CommandText = "UPDATE players SET state = json_patch(state, $change)";
            change.Parameters.AddWithValue("$change", state);
            change.ExecuteNonQuery();
        }

        // Remembered before the services return, because the wait below knows the new session by
        // its being another GameManager than this one.
        var session = GameSessionTests.Session(game);
        game.StartServices().WaitUntil(
            () => game.Core.Tasks.OfType<GameManager>().Any(task => task != session && task.state == State.inProgress) && game.IsShown("SpinButton"),
            "back in the game",
            120).Seconds(1);
    }
}
