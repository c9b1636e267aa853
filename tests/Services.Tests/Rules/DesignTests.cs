/*
 * Checks the generated game settings and the small conversions that go with them.
 * GameDesign.Create makes a document for a moment, SettingsDocument.Parse reads its text back, and
 * the table tests look for limits that hold across many rows. The later tests feed fixed inputs to
 * the parser, to CoinRounding and to FriendCode. The tests share nothing but the constant Now.
 */
using System.Text.Json;
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class DesignTests
{
    private static readonly DateTimeOffset Now = new(2026, 6, 1, 0, 0, 0, TimeSpan.Zero);

    [Fact]
    public void The_document_comes_back_from_its_text_and_lasts_a_week()
    {
        var text = GameDesign.Create(Now).ToJson();
        Assert.Equal(text, SettingsDocument.Parse(text).ToJson());
        // Now falls on a Monday, so six days later is still the same week and the seventh day
        // begins the next.
        Assert.Equal(text, GameDesign.Create(Now.AddDays(6)).ToJson());
        Assert.NotEqual(text, GameDesign.Create(Now.AddDays(7)).ToJson());
    }

    [Fact]
    public void The_tables_keep_what_the_client_relies_on()
    {
        var settings = GameDesign.Create(Now);
        Assert.Equal(settings.worlds.Sum(world => world.location.Count), settings.levels.Count);
        Assert.All(settings.worlds, world => Assert.True(world.location.Count is 10 or 13, "maps and puzzles are made for 10 or 13 islands"));
        Assert.All(settings.worlds.GroupBy(world => world.pack_id), pack => Assert.InRange(pack.Count(), 1, 3));
        Assert.Single(settings.worlds, world => world.pack_id == 0);
        Assert.Equal(settings.events.Count, settings.events.Select(entry => entry.id).Distinct().Count());
        Assert.All(settings.events, entry => Assert.InRange(entry.id, 1, short.MaxValue));
        Assert.All(settings.collections, pack => Assert.Equal(12, pack.cards.Count));
        Assert.True(settings.regular_daily_bonus.Count >= 5 && settings.payed_daily_bonus.Count >= 5);
        // Zipping the list with itself less its first entry pairs neighbours, so spins must fall
        // strictly from place to place.
        Assert.All(settings.tournaments, tournament => Assert.All(
            tournament.reward_id_by_place.Zip(tournament.reward_id_by_place.Skip(1)),
            pair => Assert.True(pair.First.ureward.spins > pair.Second.ureward.spins, $"place {pair.Second.place} wins as many spins as the one before")));
        Assert.Equal(OfferCategory.StorePack_coins, settings.store_offers[0].category_id);
        Assert.Equal(settings.store_offers.Count, settings.store_offers.Select(offer => offer.key).Distinct().Count());

        // The client reads single amounts as 32-bit numbers, the bet included.
        var highest = settings.slot_xbets.SelectMany(list => list.data).Max(row => row.bets_multiplier);
        // The cast to long comes before the product; in 32 bits an excess could wrap round and
        // pass as a valid amount.
        Assert.All(settings.levels, row => Assert.All(
            new[] { row.coins_package_big, row.attack, row.max_raid },
            amount => Assert.InRange((long)amount * highest, 1, int.MaxValue)));
    }

    [Fact]
    public void A_slot_row_is_cells_and_three_numbers_in_arrays_or_objects()
    {
        // The last three numbers of a row are no cells: [2,2,2,2,1,7] leaves three cells of 2 and
        // ends in the amount 7, and [0,0,9] leaves none.
        const string text = """{"slots_balances_array":[{"a":{"chance":3,"data":{"x":{"chance":5,"data":[2,2,2,2,1,7]}}}},[{"chance":1,"data":[{"chance":1,"data":[0,0,9]}]}]],"unknown":1}""";
        var balances = SettingsDocument.Parse(text).slots_balances_array;
        Assert.Equal([ESlot.shield, ESlot.shield, ESlot.shield], balances[0].testData[0].data);
        Assert.Equal(7, balances[0].testData[0].targetIconAmount);
        Assert.Empty(balances[1].testData[0].data);
        Assert.Equal(1, balances[1].group);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("""{"levels":null}""")]
    [InlineData("""{"levels":[{"building_prices":5}]}""")]
    [InlineData("""{"slots_balances_array":[[{"chance":1}]]}""")]
    public void A_text_that_is_no_document_is_refused(string text) =>
        Assert.ThrowsAny<JsonException>(() => SettingsDocument.Parse(text));

    /// <summary>
    /// The product is rounded up: 50 × 1.5 = 75 becomes 100, and 51 × 1000 = 51,000 becomes
    /// 100,000.
    /// </summary>
    [Theory]
    [InlineData(0, 1000, 0)]
    [InlineData(10, 1000, 10_000)]
    [InlineData(50, 1.5, 100)]
    [InlineData(51, 1000, 100_000)]
    [InlineData(200, 1000, 500_000)]
    [InlineData(1000, 1000, 1_000_000)]
    [InlineData(5000, 1000, 10_000_000)]
    public void Coins_are_rounded_up_to_the_step_of_their_raw_amount(ulong raw, float factor, ulong coins) =>
        Assert.Equal(coins, CoinRounding.GetRoundedValue(raw, factor));

    /// <summary>
    /// The last id is 36 to the twelfth power less one, the highest that twelve base-36 digits can
    /// hold.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(361)]
    [InlineData(4738381338321616895)]
    public void A_friend_code_leads_back_to_its_player(long id)
    {
        var code = FriendCode.IntToStr(id);
        Assert.Equal(12, code.Length);
        Assert.Equal(id, FriendCode.StrToInt(code));
        // Small letters count as capitals, and what follows the twelfth character is ignored.
        Assert.Equal(id, FriendCode.StrToInt(code.ToLowerInvariant() + "tail"));
        Assert.Equal(-1, FriendCode.StrToInt("!" + code[1..]));
    }
}
