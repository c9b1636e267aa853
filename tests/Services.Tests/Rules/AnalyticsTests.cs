using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>Reports that the rules have the client send.</summary>
public class AnalyticsTests
{
    [Fact]
    public void Deposits_are_milestones_and_bonuses_are_counted_by_day()
    {
        var game = new TestGame();
        var client = game.Login();
        var pick = game.Settings.store_offers.First(offer => offer.location == StoreOfferLocation.DailyBonusButton);

        Assert.Equal([0, 0, 1, 0, 1, 0], Bonus(0));
        Assert.Equal(["analiticsFirstDepositor", "analiticsThreeDaysDepositor"], Buy());
        Assert.Equal([1, 1, 1, 1, 1, 1], Bonus(1));
        game.Pass(TimeSpan.FromDays(1));
        Assert.Equal(["analiticsSeconDepositor"], Buy());
        Assert.Equal([1, 0, 0, 1, 1, 2], Bonus(1));
        Assert.Empty(Buy());

        IEnumerable<string> Buy() => client.Ask("buyStoreOffer", pick.id, Guid.NewGuid().ToString(), 1, 0, 1f).Pushed.Where(name => name.StartsWith("analitics", StringComparison.Ordinal));

        // Kind, first-time payer, picks today and in all, free and paid.
        IEnumerable<int> Bonus(int type)
        {
            var told = client.Ask("reqUseDailyBonus", type).Called("analyticsDailyBonus").Cast<int>().ToArray();
            return [told[1], .. told[3..]];
        }
    }

    [Fact]
    public void What_comes_unseen_is_reported_and_a_group_once()
    {
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != ESlot.attack));
        var client = game.Login();
        Assert.Equal((byte)client["ab_group"], client.Ask("reqOnClientEnabled").Called("analyticsABGroup")[0]);

        // An attack that the player left open is paid when he comes back, before his client can hear of it.
        var coins = client.Spin(2)["coins"];
        client.Logout();
        game.Restart();
        client.Login();
        var movement = client.Ask("reqOnClientEnabled").Called("analyticsEventsProductMovement")[0];
        Assert.True(client["coins"] > coins);
        Assert.Equal([1ul, 1ul, 2ul, 2ul, 3ul, (ulong)(client["coins"] - coins), 0ul, 0ul, 0ul], ((System.Collections.IEnumerable)movement).Cast<ulong>());
        Assert.DoesNotContain("analyticsABGroup", client.Pushed);
        Assert.DoesNotContain("analyticsEventsProductMovement", client.Ask("reqOnClientEnabled").Pushed);

        // So is the reward of an island that is left before the popup.
        client.Ask("cheatsSetCoins", 1_000_000_000);
        for (var step = 0; step < 5 * BuildingsWord.Count; step++)
        {
            client.Ask("reqBuildingUp", step % BuildingsWord.Count, client["buildings"]);
        }

        client.Ask("reqLevelUp");
        Assert.Equal((short)SettingRewardType.location_complete, client.Record("analyticsReward")["type"]);
    }
}
