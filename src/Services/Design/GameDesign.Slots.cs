/*
 * Fills the slot machine's part of the settings: two groups of outcomes, the row that ties the
 * second to raid days, the bet tables and the friction of matching cells. AddSlots is one step of
 * Create and only appends to the document's lists. CreateBalance yields a group as outcomes with a
 * chance, each holding rows with a chance of their own. The event keys here must match those in
 * WeekPlan, which sets the hours of raid day and high stakes.
 */
using Velmora.GameData;
using static Velmora.GameData.ESlot;

namespace Velmora.Services;

public static partial class GameDesign
{
    /// <summary>The balance of ordinary days, and the one of raid days: rows of sm_balance_multiplier name them by position.</summary>
    private const int OrdinaryBalance = 0;

    private const int RaidBalance = 1;

    /// <summary>
    /// Shared with WeekPlan, where it runs in hours 48 to 72, which is Wednesday in UTC.
    /// </summary>
    private const string RaidDayKey = "raid_day";
    private const string HighStakesKey = "high_stakes";

    private static void AddSlots(SettingsDocument settings)
    {
        settings.slots_balances_array.AddRange(CreateBalance(OrdinaryBalance, attacks: 10, raids: 7));
        // Only attacks and raids differ from the ordinary group. Without the tournament's 14, the
        // chances add up to 94 there and 101 here, so a raid goes from 7 in 94 to 12 in 101.
        settings.slots_balances_array.AddRange(CreateBalance(RaidBalance, attacks: 12, raids: 12));
        settings.sm_balance_multiplier.Add(new Balance { id = RaidBalance, event_key = RaidDayKey, level_min = 1, level_max = Never });

        settings.slot_xbets.Add(new XBet
        {
            id = 1,
            title = "regular",
            data =
            [
                Bet(0, 1, 1), Bet(10, 2, 1), Bet(30, 3, 2), Bet(100, 5, 3), Bet(300, 10, 5),
            ],
        });
        // Kept apart from the regular table because its event key binds it to the plan's Sunday
        // event.
        settings.slot_xbets.Add(new XBet { id = 2, title = "high stakes", event_key = HighStakesKey, data = [Bet(500, 12, 5)] });

        // A row also serves every result that begins with its first two cells, so a near miss holds its breath too.
        settings.slots_friction.AddRange(new[] { attack, loot, coin_pack, spin, shield, tournament }.Select((cell, i) => new Friction
        {
            id = i + 1,
            slot1 = (int)cell,
            slot2 = (int)cell,
            slot3 = (int)cell,
            chance = cell is attack or loot or coin_pack ? 100 : 60,
            speed = cell is attack or loot ? FrictionType.High : FrictionType.Medium,
        }));
    }

    private static XBetData Bet(int spins, int multiplier, int level) =>
        new() { spins = spins, bets_multiplier = multiplier, level = level };

    /// <summary>
    /// Chances are relative weights, not per cent: the outcomes of a group need not add up to 100.
    /// The group number is stamped on each outcome, as both groups end up in one list.
    /// </summary>
    private static IEnumerable<SlotsBalance> CreateBalance(int group, int attacks, int raids)
    {
        // Coins are in per cent of the level's column. Pairs of other symbols are the near misses.
        yield return Outcome(
            group,
            52,
            Row(14, coin, 10, 0, coin, attack, shield),
            Row(12, coin, 10, 0, loot, coin, spin),
            Row(12, coin, 10, 0, spin, attack, coin),
            Row(8, coin, 12, 0, attack, attack, coin),
            Row(7, coin, 12, 0, loot, loot, coin),
            Row(5, coin, 12, 0, spin, spin, coin),
            Row(4, coin, 12, 0, shield, shield, coin),
            Row(12, coin, 25, 0, coin, coin, shield),
            Row(10, coin, 25, 0, coin, loot, coin),
            Row(8, coin, 25, 0, attack, coin, coin),
            Row(8, coin, 100, 0, coin, coin, coin));
        // The amount follows the number of packs in the row: one gives 15, two give 35, three give
        // 100. Keep cells and amount in step when adding a row.
        yield return Outcome(
            group,
            10,
            Row(25, coin_pack, 15, 1, coin_pack, attack, coin),
            Row(25, coin_pack, 15, 1, spin, coin_pack, loot),
            Row(18, coin_pack, 35, 2, coin_pack, coin_pack, coin),
            Row(14, coin_pack, 35, 2, coin_pack, loot, coin_pack),
            Row(18, coin_pack, 100, 5, coin_pack, coin_pack, coin_pack));
        // With a single row its own chance decides nothing; the outcome's 2 does.
        yield return Outcome(group, 2, Row(1, shield, 1, 5, shield, shield, shield));
        yield return Outcome(group, attacks, Row(1, attack, 0, 5, attack, attack, attack));
        yield return Outcome(group, raids, Row(1, loot, 0, 5, loot, loot, loot));
        yield return Outcome(group, 5, Row(1, spin, 10, 5, spin, spin, spin));
        // These rows pay nothing, so none may show three equal cells or a coin.
        yield return Outcome(
            group,
            8,
            Row(30, nothing, 0, 0, attack, loot, shield),
            Row(25, nothing, 0, 0, spin, shield, loot),
            Row(15, nothing, 0, 0, attack, attack, loot),
            Row(15, nothing, 0, 0, loot, loot, spin),
            Row(15, nothing, 0, 0, spin, spin, attack));

        // Dealt only while a tournament runs.
        yield return Outcome(
            group,
            14,
            Row(55, tournament, 1, 0, tournament, coin, attack),
            Row(30, tournament, 3, 0, tournament, tournament, loot),
            Row(15, tournament, 10, 0, tournament, tournament, tournament));
    }

    private static SlotsBalance Outcome(int group, int chance, params Slots[] rows) =>
        new() { group = group, chance = chance, testData = [.. rows] };

    private static Slots Row(int chance, ESlot kind, int amount, int units, params ESlot[] cells) =>
        new() { chance = chance, kind = kind, amount = amount, targetIconAmount = units, data = [.. cells] };
}
