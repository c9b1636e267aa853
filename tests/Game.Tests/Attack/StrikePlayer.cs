/*
 * Builds a SlotPlayer whose game settings keep just the reel outcomes whose first test entry has
 * the asked kind, be it attack or loot.
 */
using Velmora.GameData;
using Velmora.Services;


namespace Velmora.Game.Tests;

/// <summary>A driven game whose reels deal nothing but attacks.</summary>
public static class StrikePlayer
{
    public static SlotPlayer Start(ESlot kind) => new(options => options with
    {
        Settings = day =>
        {
            var settings = GameDesign.Create(day);
            settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != kind);
            return settings.ToJson();
        },
    });
}
