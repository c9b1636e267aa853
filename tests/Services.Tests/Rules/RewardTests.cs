using Velmora.GameData;

namespace Velmora.Services.Tests;

public class RewardTests
{
    [Fact]
    public void A_payment_is_delivered_once()
    {
        var game = new TestGame();
        var client = game.Login();
        var offer = game.Settings.store_offers.First(row => row.entity_type == SettingRewardEntityType.spins);
        client.Ask("buyStoreOffer", offer.id, "", 1, 0, 9f);
        Assert.Empty(client.Pushed);
        var spins = client["spins"];
        client.Ask("buyStoreOffer", offer.id, "pay-1", 100, 0, 9f).Ask("buyStoreOffer", offer.id, "pay-1", 1, 0, 9f);
        Assert.Equal(game.Settings.reward_spins.Find(row => row.id == offer.entity_id)!.data[0], client["spins"] - spins);
    }

    [Fact]
    public void Potions_cost_coins_and_come_one_by_one()
    {
        var game = new TestGame();
        var client = game.Login();
        var offer = game.Settings.store_offers.First(row => row.entity_type == SettingRewardEntityType.potion);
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

        // Gifts of friends arrive with the new day.
        game.Pass(TimeSpan.FromDays(1));
        var gift = client.Calls.Select(call => call.Args).First(args => args is [Dictionary<string, object> entry] && entry.GetValueOrDefault("event_type") is (byte)EEventType.gift);
        client.Ask("reqUseEvent", ((Dictionary<string, object>)gift[0])["event_id"], true);
        var firsts = (List<object>)client.Called("setNewStatuesList")[0];
        Assert.Equal(firsts.Count, client.Calls.Count(call => call.Method == "setStars"));
        Assert.True(client.Pushed.IndexOf("initializeColletion") < client.Pushed.IndexOf("setNewStatuesList"));
        Assert.True(client.Pushed.IndexOf("setNewStatuesList") < client.Pushed.IndexOf("drawReward"));
        Assert.Contains("delEvent", client.Pushed);
    }

    [Fact]
    public void Coins_granted_are_the_coins_the_screens_promise()
    {
        var game = new TestGame(settings => settings.reward_end_of_spins.ureward = new() { coins = 60, spins = 3 });
        var client = game.Login();
        client.Ask("cheatsLevelUp");
        var coins = client["coins"];
        client.Ask("reqEndOfSpinsReward");
        Assert.Equal(100_000, client["coins"] - coins);
        Assert.Empty(client.Ask("reqEndOfSpinsReward").Pushed);
    }

    [Fact]
    public void Two_players_can_be_friends_and_send_each_other_gifts()
    {
        var game = new TestGame();
        var (one, two) = (game.Login(), game.Login(GameSetup.FirstPlayerId + 1));
        one.Ask("friendInviteAccept", two["dbid"]);
        Assert.Equal((byte)0, one.Called("onReqFriendInviteAccept")[0]);
        Assert.Contains("addFriend", two.Pushed);
        one.Ask("friendInviteAccept", two["dbid"]);
        Assert.Equal((byte)3, one.Called("onReqFriendInviteAccept")[0]);
        one.Ask("friendInviteAccept", one["dbid"]);
        Assert.Equal((byte)5, one.Called("onReqFriendInviteAccept")[0]);

        two.Forget();
        one.Ask("reqSendGift", two["dbid"]).Ask("reqSendGift", two["dbid"]);
        Assert.Single(two.Calls, call => call.Method == "addEvent");
    }
}
