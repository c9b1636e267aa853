using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class GiftTests
{
    [Fact]
    public void A_gift_box_closes_only_when_it_is_empty_and_the_next_one_may_follow()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        Open(Gift(Part(ERewardElementType.coins, 0, 5000), Part(ERewardElementType.helpers_food, 2, 3)), () =>
            Open(Gift(Part(ERewardElementType.helpers_food, 0, 1), Part(ERewardElementType.helpers_food, 1, 2), Part(ERewardElementType.collections_card, 2, 1)), null));
        game.WaitFor("GiftRewardPopup").Seconds(1);
        game.Find("GiftRewardPopup")!.Get<GiftRewardPopup>()!.Close();
        game.WaitFor("Complete", 5);
        Assert.Equal(("5,000", "3"), (game.Read("CoinsAmount"), game.Read("PotionsAmount")));
        Assert.False(game.IsShown("SpinsIcon"));
        game.Seconds(0.5).Tap("Complete").WaitUntil(() => !game.IsShown("Complete"), "the first is closed");

        // Potions of two kinds come as one heap.
        game.WaitFor("Complete", 10);
        Assert.Equal("3", game.Read("PotionsAmount"));
        game.Seconds(0.5);
        Assert.True(game.IsShown("StatueCard"));
        game.Tap("Complete").WaitForEnd("GiftRewardPopup");
        player.WaitForMachine();

        static void Open(TReward reward, Action? then) =>
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.GiftRewardPopup, new GiftRewardData(reward, 0, then), true);
    }

    [Theory]
    [InlineData(0, "0 0 0", 100, 100)] // nothing to build
    [InlineData(400, "1 0 0", 100, 100)] // the price is there
    [InlineData(300, "1 0 0", 100, 200)]
    [InlineData(50, "3 1 2", 100, 120)] // a repair beyond its list costs the last of it
    public void Missing_coins_are_counted_from_the_cheapest_work(ulong coins, string building, int extra, uint expected)
    {
        using var player = new SlotPlayer();
        var account = player.Account;
        account.cheatsSetCoins(coins);
        player.Game.WaitUntil(() => account.coins == coins, "the coins are set");
        var state = building.Split(' ').Select(int.Parse).ToArray();
        account.buildings.ForEach(other => (other.price, other.broken_flag) = ([], false));
        account.buildings[2].level = (uint)state[0];
        account.buildings[2].broken_flag = state[1] == 1;
        account.buildings[2].price = state[0] == 0 ? [] : [200, 400, 600];
        account.buildings[2].fixPrice = [60, 70];
        GameManager.gameSettings!.missing_resources_coins_amount = extra;
        player.Session.uiManager!.OpenPopup(GameUIEnum.MissingResourcesRewardPopup, autoOpen: true);
        Assert.Equal(expected.ToString(System.Globalization.CultureInfo.InvariantCulture), player.Game.Read("MissingResourcesRewardPopup/Amount"));
    }

    [Fact]
    public void A_gift_of_the_team_waits_for_a_quiet_moment_and_is_taken_once()
    {
        using var player = new SlotPlayer();
        var (game, coins) = (player.Game, player.Account.coins);
        player.Account.cheatAddSupportGift();
        game.WaitFor("SupportRewardPopup").Seconds(1);
        var claim = game.Find("SupportRewardPopup")!.Get<SupportRewardPopup>()!;
        claim.Claim();
        claim.Claim();
        game.WaitFor("RewardPopup/Capsule").Seconds(1).Tap("RewardPopup/Capsule").WaitFor("Complete").Seconds(1).Tap("Complete").WaitForEnd("RewardPopup");
        player.WaitForMachine();
        player.CheckBalances();
        Assert.True(player.Account.coins > coins);
        Assert.Empty(player.Account.supportGifts);
        Assert.False(game.IsShown("SupportRewardPopup"));
    }

    private static TReward Gift(params TRewardElement[] goods)
    {
        var reward = new TReward { type = SettingRewardType.reward_calendar, subType = ERewardSubType.None };
        reward.elements.AddRange(goods);
        return reward;
    }

    private static TRewardElement Part(ERewardElementType type, int id, long amount) => new() { type = type, id1 = id, id2 = 3, amount = amount };
}
