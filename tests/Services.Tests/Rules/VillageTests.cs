/*
 * Checks the rules for building, repairing and moving through the worlds by asking as a client
 * would and reading what comes back. Each test makes its own TestGame and logs in one client,
 * whose indexer gives the present value of a property. Ask starts a new record of pushes, so
 * Pushed and Called tell of the latest request. What the game does later has to be brought on with
 * Pass, after Forget has cleared the record.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class VillageTests
{
    [Fact]
    public void A_step_is_paid_before_it_shows_and_the_answer_comes_last()
    {
        var game = new TestGame();
        var client = game.Login();
        // The last number is the buildings word as the client knows it; nothing stands yet, so it
        // is 0.
        client.Ask("cheatsSetCoins", 100_000).Ask("reqBuildingUp", 2, 0);
        Assert.Equal(["setCoins", "coins", "setStars", "stars", "buildings", "analyticsBuildingUpgrade", "onReqBuildingUp"], client.Pushed);
        Assert.Equal(100_000 - game.Settings.levels[0].building_prices[2][0], client["coins"]);
        // Each building has four bits of the word, so the first step of building 2 is 1 << 8,
        // which is 0x100.
        Assert.Equal(0x100, client["buildings"]);
    }

    [Fact]
    public void Without_the_coins_nothing_is_built()
    {
        var client = new TestGame().Login().Ask("cheatsSetCoins", 100);
        Assert.Equal(["onReqBuildingUp"], client.Ask("reqBuildingUp", 0, 0).Pushed);
        Assert.False((bool)client.Called("onReqBuildingUp")[0]);
    }

    [Fact]
    public void A_repair_is_cheap_earns_no_star_and_is_never_followed_by_an_unwanted_step()
    {
        var game = new TestGame();
        var client = game.Login();
        client.Ask("cheatsSetCoins", 1_000_000).Ask("reqBuildingUp", 0, 0).Ask("cheatBoomBuilding", 0);
        var repair = game.Settings.levels[0].building_prices[0][0] / 4;
        var (coins, broken) = (client["coins"], client["buildings"]);
        // Step 1 and the damage bit 8 make 9; the repair clears that bit and leaves 1.
        Assert.Equal(9, broken);

        client.Ask("reqBuildingUp", 0, broken);
        Assert.Equal(coins - repair, client["coins"]);
        Assert.Equal(1, client["buildings"]);
        Assert.DoesNotContain("setStars", client.Pushed);

        // The second tap of a double tap still meant the repair.
        Assert.Equal(["buildings", "onReqBuildingUp"], client.Ask("reqBuildingUp", 0, broken).Pushed);
        Assert.Equal(coins - repair, client["coins"]);
    }

    [Fact]
    public void A_finished_location_pays_once_and_a_little_later()
    {
        var game = new TestGame();
        var client = game.Login();
        client.Ask("cheatsSetCoins", 100_000_000);
        Build(client, game.Settings.worlds[0].location[0].building_level_count);
        Assert.DoesNotContain("drawReward", client.Pushed);
        // Clears the pushes of the last step, so that a reward found below must have come while
        // the three seconds passed.
        client.Forget();
        game.Pass(TimeSpan.FromSeconds(3));
        Assert.Equal((short)SettingRewardType.location_complete, client.Record("drawReward")["type"]);

        // Breaking and repairing a building completes the location a second time, and this must
        // not pay again.
        client.Ask("cheatBoomBuilding", 1).Ask("reqBuildingUp", 1, client["buildings"]);
        client.Forget();
        game.Pass(TimeSpan.FromSeconds(3));
        Assert.Empty(client.Calls);
    }

    [Fact]
    public void Nobody_is_sent_to_a_location_that_cannot_be_downloaded()
    {
        // World 0 has just its location 1 here, so the first move succeeds and the second is
        // refused, leaving the client at 1.
        var game = new TestGame { HasLocation = (world, location) => (world, location) == (0, 1) };
        var client = game.Login();
        Assert.True((bool)client.Ask("cheatsLevelUp").Called("onReqLevelUp")[0]);
        Assert.False((bool)client.Ask("cheatsLevelUp").Called("onReqLevelUp")[0]);
        Assert.Equal(1, client["current_location_id"]);
    }

    [Fact]
    public void The_road_leads_through_all_worlds_and_no_further()
    {
        var game = new TestGame();
        var client = game.Login();
        Assert.False((bool)client.Ask("reqLevelUp").Called("onReqLevelUp")[0]);
        client.Ask("reqChangeWorld", 1);
        Assert.Equal(0, client["current_world_id"]);

        client.Ask("cheatsLevelUp");
        // Sorting takes the order of arrival out of the comparison: level and buildings must both
        // be pushed, whichever is first.
        Assert.Equal(["level", "buildings"], client.Pushed.Where(name => name is "level" or "buildings").Distinct().OrderByDescending(name => name));
        Assert.True(client.Pushed.IndexOf("changeHelperStatus") < client.Pushed.IndexOf("onReqLevelUp"));

        // The last round asks for a world one past the end, which must leave the client where it
        // is.
        for (var world = 0; world < game.Settings.worlds.Count; world++)
        {
            client.Ask("cheatsWorldComlete").Ask("reqWorldComplete");
            Assert.Equal((short)SettingRewardType.world_complete, client.Record("drawReward")["type"]);
            Assert.DoesNotContain("drawReward", client.Ask("reqWorldComplete").Pushed);
            client.Ask("reqChangeWorld", world + 1);
        }

        Assert.Equal(game.Settings.worlds.Count - 1, client["current_world_id"]);
        Assert.Equal(game.Settings.levels.Count - 1, client["level"]);
        client.Ask("reqChangeWorld", 0);
        Assert.Equal(game.Settings.worlds.Count - 1, client["current_world_id"]);
    }

    [Fact]
    public void An_old_location_can_be_visited_for_its_missing_piece()
    {
        var client = new TestGame().Login();
        client.Ask("cheatsLevelUp").Ask("cheatsSetCoins", 1_000_000);
        // Location 5 has not been reached, so the view stays at -1, the value for no visit.
        client.Ask("reqChangeViewWorld", 0, 5, 0);
        Assert.Equal(-1, client["view_world_id"]);
        client.Ask("reqChangeViewWorld", 0, 0, 0);
        Assert.Equal(0, client["view_location_id"]);

        client.Ask("reqExtraBuildingUp");
        Assert.True(client.Pushed.IndexOf("worlds") < client.Pushed.IndexOf("onReqExtraBuildingUp"));
        Assert.True((bool)client.Called("onReqExtraBuildingUp")[0]);
        Assert.False((bool)client.Ask("reqExtraBuildingUp").Called("onReqExtraBuildingUp")[0]);
    }

    private static void Build(TestClient client, int top)
    {
        // Goes round the buildings one step at a time, sending the current word with each request,
        // because a stale one is not built upon. Answers are not checked, so the caller must have
        // provided enough coins.
        for (var step = 0; step < top * BuildingsWord.Count; step++)
        {
            client.Ask("reqBuildingUp", step % BuildingsWord.Count, client["buildings"]);
        }
    }
}
