/*
 * Checks the balances of Account, the notices of change that wait in incomingValues to be shown,
 * and the handling of rewards and store offers. A pushed property sets the balance and raises an
 * event with the old and new value, whereas setCoins adds a notice and leaves the balance as it
 * is. Events are read through Deliver, notices straight from the account.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class BalanceTests : AccountTest
{
    [Fact]
    public void A_balance_tells_its_old_and_new_value()
    {
        Listen(Events.SERVER_ACCOUNT_COINS);
        Listen(Events.SERVER_ACCOUNT_SHIELDS);
        Push("coins", 100ul);
        Push("coins", 70ul);
        Push("shields", (byte)2);
        Assert.Equal(["0 100", "100 70", "0 2"], Deliver());
        Assert.Equal(70ul, Account.coins);
    }

    /// <summary>
    /// A gain waits to be shown and a zero is dropped. A loss waits as well and also raises the
    /// event, except when it comes from raidme.
    /// </summary>
    [Theory]
    [InlineData(50, EFrom.spin, 1, 0)]
    [InlineData(0, EFrom.spin, 0, 0)]
    [InlineData(-50, EFrom.building_up, 1, 1)]
    [InlineData(-50, EFrom.raidme, 1, 0)]
    public void A_change_of_coins_waits_to_be_shown_and_a_loss_is_told_at_once(long amount, EFrom from, int waiting, int told)
    {
        Listen(Events.SERVER_ACCOUNT_COINS_CHANGED);
        Account.setCoins(100, amount, from, 0, 0);
        Assert.Equal(waiting, Account.GetAllIncomingValuesByType<Account.Coins>().Count);
        Assert.Equal(told, Deliver().Count);
        Assert.Equal(0ul, Account.coins);
    }

    [Fact]
    public void Notices_of_spins_do_not_pile_up()
    {
        Account.setStars(1, 1, EFrom.building_up);
        for (var i = 0; i < 1000; i++)
        {
            Account.setSpins(0, i, EFrom.spin);
        }

        // Older spin notices are dropped to keep the list short, while the star notice from before
        // them and the newest spin notice, 999, stay.
        Assert.InRange(Account.incomingValues.Count, 2, 100);
        Assert.Equal(999, Account.incomingValues[^1].amount);
        Assert.Single(Account.GetAllIncomingValuesByFromType(EFrom.building_up));
    }

    [Fact]
    public void Tournament_symbols_count_only_after_the_primary_tutorial()
    {
        Account.setTournamentSymbols(0, 5, EFrom.spin);
        // Before this mask is pushed the 5 is dropped; after it the 6 is kept, but the loss of 1
        // is not.
        Push("fue_mask_complete", 0x10000u);
        Account.setTournamentSymbols(0, 6, EFrom.spin);
        Account.setTournamentSymbols(6, -1, EFrom.spin);
        Assert.Equal([6], Account.incomingValues.Select(value => value.amount));
    }

    [Fact]
    public void A_reward_is_multiplied_and_parts_without_amount_are_dropped()
    {
        Account.addSupportGiftsItem(Record(("key", 1ul), ("reward", Reward(3, 0))));
        Assert.Equal([3], Account.supportGifts[0].reward.elements.Select(element => element.amount));
        Listen(Events.SERVER_ACCOUNT_DRAWREWARDLIST);
        // The multiplier 2.9 is heard as 2: it is cut, not rounded.
        Account.drawRewardList(ListOf(Reward(3)), 2.9);
        Assert.EndsWith(" 2", Assert.Single(Deliver()));
    }

    [Fact]
    public void An_offer_that_cannot_be_bought_is_not_reported_as_asked_for()
    {
        var special = Settings.special_offers.First(offer => offer.complete_mask != 0);
        Assert.False(Account.buyStoreOffer("nonsense", "id", 1, 0, 1));
        Assert.True(Account.buyStoreOffer(special.key, "id", 1, 0, 1));
        Assert.Equal(special, Account.lastBuyedItem);
        // With all bits set the offer counts as bought, whichever bit stands for it, and asking
        // with an empty id is refused.
        Push("bit_storage", ListOf([.. Enumerable.Repeat((object?)ulong.MaxValue, 5)]));
        Assert.False(Account.buyStoreOffer(special.key, "", 1, 0, 1));

        // What was paid is claimed again: the server knows whether it was given.
        Assert.True(Account.buyStoreOffer(special.key, "id", 1, 0, 1));
    }

    private static Dictionary<string, object?> Reward(params long[] amounts) => Record(
        ("type", (short)SettingRewardType.store),
        ("sub_type", (sbyte)100),
        ("elements", ListOf([.. amounts.Select(amount => Record(("type", (sbyte)0), ("id1", (short)0), ("id2", (short)0), ("amount", amount)))])));
}
