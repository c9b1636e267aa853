/*
 * Checks how Account unpacks the state of a village and its raids from the compact values the
 * server sends. Push sets a property and runs its setter, after which buildings, worlds or bit
 * storage are read back; enemies come in as records through setTimeLord and setAttackEnemy. Some
 * results join two sources, such as prices, which depend on the pushed level and the table in the
 * settings.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class VillageStateTests : AccountTest
{
    /// <summary>
    /// Each hex digit is a building, the lowest first: its low three bits are the level and 8 is
    /// the broken flag. So 9 is level 1 and broken, F is level 7 and broken, and the three digits
    /// above the fifth are ignored.
    /// </summary>
    [Theory]
    [InlineData(0x00000009u, "1b 0 0 0 0")]
    [InlineData(0xFFFFFFFFu, "7b 7b 7b 7b 7b")]
    [InlineData(0x00054321u, "1 2 3 4 5")]
    public void The_packed_word_becomes_five_buildings(uint word, string expected)
    {
        Push("buildings", word);
        Assert.Equal(expected, string.Join(' ', Account.buildings.Select(building => building.level + (building.broken_flag ? "b" : ""))));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(1000)]
    public void Buildings_cost_what_the_players_level_says_and_beyond_the_table_what_its_last_row_says(int level)
    {
        Push("buildings", 0x11111u);
        // The level arrives after the buildings, so their prices must follow it.
        Push("level", (ushort)level);
        var row = Settings.levels[Math.Min(level, Settings.levels.Count - 1)];
        Assert.Equal(row.building_prices, Account.buildings.Select(building => building.price));
        Assert.All(Account.buildings, building => Assert.Equal(Settings.GetFixBuildingPrices(building.price), building.fixPrice));
    }

    [Fact]
    public void Worlds_know_their_puzzle_pieces_and_more_worlds_than_the_settings_have_are_left_out()
    {
        // Puzzle pieces are bits: 5 is binary 101, which gives pieces 0 and 2. short.MinValue has
        // just its top bit set, and that is no piece.
        Push("worlds", ListOf([.. Enumerable.Range(0, Settings.worlds.Count + 1).Select(i => Record(
            ("index_number", (sbyte)1), ("flags", (byte)1), ("puzzles", i == 0 ? (short)5 : short.MinValue)))]));
        Assert.Equal(Settings.worlds.Count, Account.worlds.Count);
        Assert.Equal([0, 2], Account.worlds[0].puzzles);
        Assert.True(Account.IsPuzzleComplete(0, 2));
        Assert.False(Account.IsPuzzleComplete(0, 1));
        Assert.False(Account.IsPuzzleComplete(99, 0));
        Assert.All(Account.worlds.Skip(1), world => Assert.Empty(world.puzzles));
    }

    /// <summary>Nor is he told to hurry.</summary>
    [Fact]
    public void Who_has_built_the_whole_game_is_offered_nothing_to_build_with()
    {
        Core.Instance.CreateLocalStorage();
        Core.Instance.localStorage!.SetUser(1);
        // The event applies to each island and its end lies far off, so the state of the buildings
        // is what decides.
        Settings.islands.ForEach(island => island.event_key = "bonus");
        Settings.events = [new GameEvent { type = GameEventType.Island, event_key = "bonus", end_time = int.MaxValue }];
        Push("worlds", ListOf([.. Settings.worlds.Select(_ => Record(("index_number", (sbyte)1), ("flags", (byte)WorldsFlags.Passed), ("puzzles", (short)0)))]));
        Push("current_world_id", Settings.worlds.Count - 1);
        Push("current_location_id", Settings.worlds[^1].location.Count - 1);
        // In 0x45555 the fifth building is at level 4 and can still grow. In 0xD5555 it is at
        // level 5 but broken, as D is 8 + 5, and still nothing is offered.
        foreach (var (buildings, isOffered) in new[] { (0x45555u, true), (0x55555u, false), (0xD5555u, false) })
        {
            Push("buildings", buildings);
            Assert.Equal((isOffered, isOffered), (new MissingResourceTimer().IsReady(), Settings.GetActivatedIslandBonusEvent() is not null));
        }
    }

    [Fact]
    public void Bits_beyond_the_storage_count_as_not_set()
    {
        // The one bit set is bit 2 of the second word. Slots that lead past these two words give
        // false and do not throw.
        Push("bit_storage", ListOf(0ul, 4ul));
        Assert.True(Account.CheckBitStorageComplete(BitStorageSlot.complete_slot_type_island, 6));
        Assert.False(Account.CheckBitStorageComplete(BitStorageSlot.complete_slot_type_so, 1));
        Assert.False(Account.CheckBitStorageComplete(BitStorageSlot.complete_slot_world, 1));
    }

    [Fact]
    public void A_raid_shows_no_more_coins_than_the_players_level_allows()
    {
        // Without a raid target the update is ignored.
        Account.updateTimeZorquil(5);
        Assert.Null(Account.timeLord);
        Account.setTimeLord(Enemy(coins: 1000));
        Assert.Equal((ulong)(Settings.multiplier_raid * 1000), Account.timeLord!.timeLordViewCoins);
        // No level was pushed, so row 0 of the table sets the limit.
        Account.updateTimeZorquil(ulong.MaxValue / 2);
        Assert.Equal((ulong)Settings.levels[0].max_raid, Account.timeLord.timeLordViewCoins);
    }

    /// <summary>
    /// Kinds 3 and 4 appear on all three reels as they are, while 5 appears as cell 0.
    /// </summary>
    [Theory]
    [InlineData(3, 3)]
    [InlineData(4, 4)]
    [InlineData(5, 0)]
    public void A_target_stops_the_reels_on_its_kind(sbyte kind, sbyte cell)
    {
        var enemy = Enemy(coins: 1);
        enemy["reward_type"] = kind;
        Account.setAttackEnemy(enemy);
        Assert.Equal((cell, cell, cell), (Account.lastSpinResult.slot1, Account.lastSpinResult.slot2, Account.lastSpinResult.slot3));
        Assert.Equal("Ada", Account.lastSpinResult.enemy!.user_info.name);
    }

    private static Dictionary<string, object?> Enemy(ulong coins) => Record(
        ("user_info", Record(("dbid", 8ul), ("name", "Ada"), ("icon", ""), ("level", 1u), ("coins", coins))),
        ("current_buildings", 1u),
        ("current_location_id", (ushort)0),
        ("current_world_id", (ushort)0));
}
