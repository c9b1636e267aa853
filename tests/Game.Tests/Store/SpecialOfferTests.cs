/*
 * Tests which offer is current and which offers form the chain, on a small set of made-up offers
 * in place of the real ones. Each test pushes purchase times into the account, begins one-hour
 * events where needed, and moves the time. Current and Chain then read the result as asset names.
 * Dates are counted from _start, the server's time when the test was set up, so a case can hit the
 * exact second of a change.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Which offers the player sees at a moment.</summary>
public sealed class SpecialOfferTests : AccountTest
{
    private const int Day = 86_400;

    private readonly ulong _start;

    public SpecialOfferTests()
    {
        _start = Account.getServerTime();
        // No event of the real calendar may run, or its offers would mix with those that Begin
        // brings.
        Settings.events.Clear();
        // Tests reach into this list by position: 0 is A, 5 is Sale, and 7, the last, is Voyage.
        // Keep the order when adding offers. Spins hangs on the sale event too, but the expected
        // chains leave it out.
        Settings.special_offers =
        [
            Offer("A", SpecialOfferType.Regular, 3),
            Offer("D", SpecialOfferType.Regular, 2),
            Offer("F", SpecialOfferType.Regular, 1),
            Offer("First", SpecialOfferType.FirstTime, 10),
            Offer("Spins", SpecialOfferType.Spins, 0, "sale"),
            Offer("Sale", SpecialOfferType.Dynamic, 5, "sale"),
            Offer("Feast", SpecialOfferType.MothersDay, 6, "feast"),
            Offer("Voyage", SpecialOfferType.GreatVacation, 1, "sale"),
        ];
    }

    private string? Current => Settings.GetCurrentOffer()?.asset_name;

    /// <summary>
    /// The order of the names counts: the tests expect higher priorities first.
    /// </summary>
    private string Chain => string.Join(' ', Settings.GetCurrentChainOffers().Select(offer => offer.asset_name));

    /// <summary>A was bought. Each offer comes two seconds before the end of the one before it; the last one stays.</summary>
    [Theory]
    [InlineData(0, "D", 0)]
    [InlineData(Day - 2, "D", 0)]
    [InlineData(Day - 1, "F", Day)]
    [InlineData(50 * Day, "F", Day)]
    public void Regular_offers_take_turns_from_the_last_purchase(int passed, string expected, long begin)
    {
        Push("so_regular_buy_time", _start);
        // Priority 3 is that of A, so the turn goes on with D at 2 and then F at 1.
        Push("so_last_regular_priority", (byte)3);
        Time.Advance(TimeSpan.FromSeconds(passed));
        Assert.Equal(expected, Current);
        // Seconds from the purchase to the offer's regular beginning. At Day - 1 F already shows,
        // but its beginning is still given as a full Day.
        Assert.Equal(begin, Settings.hjbzsfgvbki);
        // For F this is two days after the purchase, and it stays so on day 50, when that end is
        // long past.
        Assert.Equal((long)_start + begin + Day, Settings.GetEnd(Settings.GetCurrentOffer()!));
    }

    [Fact]
    public void Without_a_purchase_the_first_regular_offer_for_the_level_shows()
    {
        Assert.Equal("A", Current);
        // The player's level is below 5, so A drops out and the next priority, D, moves up.
        Settings.special_offers[0].level_min = 5;
        Assert.Equal("D", Current);
        Settings.special_offers.Clear();
        Assert.Null(Current);
        Assert.Empty(Settings.GetCurrentChainOffers());
    }

    [Fact]
    public void A_newcomer_has_his_offer_until_he_buys_it_or_its_time_is_over()
    {
        Push("so_first_time_last_time", _start);
        Assert.Equal("First", Current);
        // The offer lasts for its time_delay of one day, and is gone when exactly that day has
        // passed.
        Time.Advance(TimeSpan.FromDays(1));
        Assert.Equal("A", Current);
        // A new date brings the offer back for another day; only the purchase pushed below ends it
        // early.
        Push("so_first_time_last_time", _start + Day);
        Assert.Equal("First", Current);
        Push("so_first_time_buy_time", _start + Day);
        Assert.Equal("A", Current);
    }

    [Fact]
    public void Events_bring_a_chain_of_offers_without_those_bought_or_shown_twice()
    {
        Begin("sale");
        // Dates just after the beginning of 1970 count as long over, which keeps the newcomer's
        // offer out of this chain.
        Push("so_first_time_buy_time", 1ul);
        Push("so_first_time_last_time", 1ul);
        Assert.Equal(("Sale", "Sale Voyage"), (Current, Chain));
        Begin("feast");
        Assert.Equal(("Feast", "Feast Sale Voyage"), (Current, Chain));
        Assert.True(Settings.IsChainOfSpacialOffers());
        // Voyage now bears the name of an offer already in the chain, and a name may appear only
        // once.
        Settings.special_offers[^1].asset_name = "Sale";
        // Bit 6 is Feast's complete_mask. Once it is set in the account, Feast counts as bought
        // and leaves, although its event still runs. One offer is left, which is no longer a
        // chain.
        Push("bit_storage", ListOf(1ul << 6));
        Assert.Equal(("Sale", "Sale"), (Current, Chain));
        Assert.False(Settings.IsChainOfSpacialOffers());
        // Both events last an hour from the start, so the regular offer takes over.
        Time.Advance(TimeSpan.FromHours(1));
        Assert.Equal(("A", "A"), (Current, Chain));
    }

    /// <summary>Or the countdown that finds it there at its end would begin again at once.</summary>
    [Fact]
    public void The_newcomers_offer_leaves_the_chain_in_the_second_in_which_it_ends()
    {
        // Set so that the offer's day ends 1,800 seconds from now: with a start of 1,000,000 it
        // begins at 915,400 and ends at 1,001,800. The sale runs for 3,600 seconds and outlasts
        // it.
        Push("so_first_time_last_time", _start + 1800 - Day);
        Begin("sale");
        Assert.Equal("First Sale Voyage", Chain);
        Time.Advance(TimeSpan.FromSeconds(1800));
        Assert.Equal("Sale Voyage", Chain);
    }

    [Fact]
    public void New_settings_know_when_the_newcomers_offer_ends()
    {
        // Pushed before the new settings exist, so they have to take the date from the account and
        // not from a message that follows.
        Push("so_first_time_last_time", _start);
        var settings = new GameSettings { special_offers = [Offer("First", SpecialOfferType.FirstTime, 10)] };
        settings.Install();
        Assert.Equal((long)_start + Day, settings.GetEnd(settings.special_offers[0]));
    }

    /// <summary>A level that the player has passed ends the current offer, but not its place in the chain.</summary>
    [Fact]
    public void The_chain_keeps_what_the_level_has_outgrown()
    {
        Begin("sale");
        Push("so_first_time_last_time", 1ul);
        Settings.special_offers[5].level_max = 1;
        Push("level", (ushort)3);
        // At level 3 Sale is past its level_max of 1. The current offer falls back to the regular
        // A, not to the next in the chain, while the chain keeps Sale.
        Assert.Equal(("A", "Sale Voyage"), (Current, Chain));
        // The lower limit does count in the chain: Voyage needs level 5 and goes.
        Settings.special_offers[7].level_min = 5;
        Assert.Equal("Sale", Chain);
    }

    /// <summary>
    /// The defaults let an offer pass unless a test narrows it: a level_max of 99, no lower limit,
    /// and one day of running. Only Feast gets a bit that can mark it as bought.
    /// </summary>
    private static SpecialOffer Offer(string name, SpecialOfferType type, int priority, string eventKey = "") => new()
    {
        asset_name = name,
        so_type = type,
        priority = priority,
        event_key = eventKey,
        level_max = 99,
        time_delay = Day,
        complete_mask = name == "Feast" ? 1ul << 6 : 0,
    };

    /// <summary>
    /// Begins at _start even when it is called later, so all events of a test end at the same
    /// second.
    /// </summary>
    private void Begin(string key) => Settings.events.Add(new GameEvent
    {
        type = GameEventType.SpecialOffer,
        event_key = key,
        start_time = (long)_start,
        end_time = (long)_start + 3600,
    });
}
