/*
 * Tests what rewards bring and the order in which the client hears of it: potions for coins,
 * statues from gifts, and coins scaled by level. The tests put a player into position with cheat
 * requests, then compare balances and pushed notices with the settings.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class RewardTests
{
    [Fact]
    public void Potions_cost_coins_and_come_one_by_one()
    {
        var game = new TestGame();
        var client = game.Login();
        var offer = game.Settings.store_offers.First(row => row.entity_type == SettingRewardEntityType.potion);
        // Without coins the purchase is refused silently. Later a count of -3 must be refused as
        // well, since price times count would otherwise pay coins out.
        Assert.Empty(client.Ask("buyStoreOffer", offer.id, "", 3, 0, 1f).Pushed);
        client.Ask("cheatsSetCoins", 1_000_000).Ask("buyStoreOffer", offer.id, "", 3, 0, 1f);
        Assert.Equal(1_000_000 - (3 * (long)offer.price), client["coins"]);
        Assert.Equal(3, ((List<object>)client.Called("drawRewardList")[0]).Count);
        client.Ask("buyStoreOffer", offer.id, "", -3, 0, 1f);
        Assert.Empty(client.Pushed);
    }

    [Fact]
    public void New_statues_bring_a_notice_of_stars_each_and_are_known_before_the_cards_show()
    {
        var game = new TestGame();
        var client = game.Login();
        client.Ask("cheatsLevelUp").Ask("cheatAddSupportGift").Ask("useSupportGifts");
        Assert.Equal((sbyte)ERewardSubType.Tembric, client.Record("drawReward")["sub_type"]);

        // A friend's gift reaches the first client as an addEvent notice, whose event_id is needed
        // to open it. The client must be befriended before the gift is sent.
        game.Login(GameSetup.FirstPlayerId + 1).Ask("cheatsLevelUp").Befriend(client).Ask("reqSendGift", client["dbid"]);
        client.Ask("reqUseEvent", client.Record("addEvent")["event_id"], true);
        var firsts = (List<object>)client.Called("setNewStatuesList")[0];
        Assert.Equal(firsts.Count, client.Calls.Count(call => call.Method == "setStars"));
        Assert.True(client.Pushed.IndexOf("initializeColletion") < client.Pushed.IndexOf("setNewStatuesList"));
        Assert.True(client.Pushed.IndexOf("setNewStatuesList") < client.Pushed.IndexOf("drawReward"));
        Assert.Contains("delEvent", client.Pushed);
    }

    [Fact]
    public void Coins_granted_are_the_coins_the_screens_promise()
    {
        // The reward is fixed so that the sum below can be foretold: 387,000 for 60 coins means a
        // factor of 6,450.
        var game = new TestGame(settings => settings.reward_end_of_spins.ureward = new() { coins = 60, spins = 3 }, withTutorials: true);
        var client = game.Login();
        client.Ask("cheatsLevelUp");
        var coins = client["coins"];
        client.Ask("reqEndOfSpinsReward");

        // 60 times the level's factor is 387,000; such amounts come in full hundred thousands.
        Assert.Equal(400_000, client["coins"] - coins);
        Assert.False(client.Ask("reqEndOfSpinsReward").IsRewarded);
    }
}
