/*
 * Plays gift and reward popups on a running game: a gift box with its follow-up, the popup for
 * missing coins, and the gift of a team. The popups are opened by message, by the popup manager,
 * or by a gift put into the account. The tests then read the amounts shown and look at what the
 * account holds. Gift and Part build the contents of a box.
 */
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
        // The second box is opened by the callback of the first, so it can appear only when that
        // one is done.
        Open(Gift(Part(ERewardElementType.coins, 0, 5000), Part(ERewardElementType.helpers_food, 2, 3)), () =>
            Open(Gift(Part(ERewardElementType.helpers_food, 0, 1), Part(ERewardElementType.helpers_food, 1, 2), Part(ERewardElementType.collections_card, 2, 1)), null));
        game.WaitFor("GiftRewardPopup").Seconds(1);
        // Goods are still inside at this point, so Close must not shut the box; Complete has to
        // come all the same.
        game.Find("GiftRewardPopup")!.Get<GiftRewardPopup>()!.Close();
        game.WaitFor("Complete", 5);
        Assert.Equal(("5,000", "3"), (game.Read("CoinsAmount"), game.Read("PotionsAmount")));
        Assert.False(game.IsShown("SpinsIcon"));
        // Both boxes have a Complete button; waiting until the first is gone keeps the next wait
        // from finding the old one.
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

    [Fact]
    public void Missing_coins_are_counted_from_the_cheapest_work()
    {
        using var player = new SlotPlayer();
        var (account, popups) = (player.Account, player.Session.uiManager!);
        GameManager.gameSettings!.missing_resources_coins_amount = 100;
        // Without prices or damage the other buildings offer no work, so building 2 alone decides
        // the amount.
        account.buildings.ForEach(other => (other.price, other.broken_flag) = ([], false));
        var building = account.buildings[2];
        // The expected amount is the basic 100 plus what is missing for the work. At level 1 the
        // next step costs 400, so 300 coins give 100 + 100 = 200. The repair at level 3 lies
        // beyond these two entries and takes the last, 70, so 50 coins give 100 + 20 = 120.
        building.fixPrice = [60, 70];
        (ulong Coins, uint Level, bool IsBroken, string Expected)[] cases =
        [
            (0, 0, false, "100"), // nothing to build
            (400, 1, false, "100"), // the price is there
            (300, 1, false, "200"),
            (50, 3, true, "120"), // a repair beyond its list costs the last of it
        ];
        foreach (var (coins, level, isBroken, expected) in cases)
        {
            account.cheatsSetCoins(coins);
            player.Game.Step();
            (building.level, building.broken_flag, building.price) = (level, isBroken, level == 0 ? [] : [200, 400, 600]);
            popups.OpenPopup(GameUIEnum.MissingResourcesRewardPopup, autoOpen: true);
            // The coins are compared too, because opening the popup must only show the amount and
            // not pay it.
            Assert.Equal((coins, expected), (account.coins, player.Game.Read("MissingResourcesRewardPopup/Amount")));
            popups.DestroyPopup(GameUIEnum.MissingResourcesRewardPopup);
            player.Game.WaitForEnd("MissingResourcesRewardPopup");
        }
    }

    [Fact]
    public void A_gift_of_the_team_waits_for_a_quiet_moment_and_is_taken_once()
    {
        using var player = new SlotPlayer();
        var (game, coins) = (player.Game, player.Account.coins);
        player.Account.cheatAddSupportGift();
        game.WaitFor("SupportRewardPopup").Seconds(1);
        var claim = game.Find("SupportRewardPopup")!.Get<SupportRewardPopup>()!;
        // Claimed twice in a row, as by a double tap; the balances checked below must still agree.
        claim.Claim();
        claim.Claim();
        game.WaitFor("RewardPopup/Capsule").Seconds(1).Tap("RewardPopup/Capsule").WaitFor("Complete").Seconds(1).Tap("Complete").WaitForEnd("RewardPopup");
        player.WaitForMachine();
        player.CheckBalances();
        Assert.True(player.Account.coins > coins);
        Assert.Empty(player.Account.supportGifts);
        Assert.False(game.IsShown("SupportRewardPopup"));
    }

    [Fact]
    public void A_gift_of_the_team_that_was_left_is_offered_at_the_next_start()
    {
        using var player = new SlotPlayer(withStartPopups: true);
        player.Account.cheatAddSupportGift();
        player.Game.Step().RestartGame().WaitFor("SupportRewardPopup/Claim").Seconds(1).Tap("SupportRewardPopup/Claim").WaitFor("RewardPopup/Capsule");
        // The gift leaves the account when it is claimed, before the capsule is opened.
        Assert.Empty(player.Account.supportGifts);
    }

    private static TReward Gift(params TRewardElement[] goods)
    {
        var reward = new TReward { type = SettingRewardType.reward_calendar, subType = ERewardSubType.None };
        reward.elements.AddRange(goods);
        return reward;
    }

    private static TRewardElement Part(ERewardElementType type, int id, long amount) => new() { type = type, id1 = id, id2 = 3, amount = amount };
}
