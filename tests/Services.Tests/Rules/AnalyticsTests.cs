using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>Reports that the rules have the client send.</summary>
public class AnalyticsTests
{
    [Fact]
    public void DepositsAreMilestonesAndBonusesAreCountedByDay()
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
}
