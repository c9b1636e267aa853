/*
 * Runs the game against services whose save can be made to fail, and checks what the player is
 * told and that the request still counts once. UnsavedGame passes calls on to the real GameRules,
 * and throws in TakeChanges while the shared Disk is full.
 */
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Answers wait until they are saved, so a player whose disk is full must hear why nothing moves.</summary>
public sealed class SavingTests
{
    [Theory]
    [InlineData(0, "no room left")]
    [InlineData(1 << 30, "gear has slipped")]
    public void A_save_that_fails_is_told_and_costs_nothing(long freeBytes, string text)
    {
        var disk = new Disk();
        using var game = GameDriver.Start(new DriverOptions { Services = o => o with { Game = setup => new UnsavedGame(new GameRules(setup), disk) } });
        game.WaitForLogin().Seconds(1);
        // The free space decides the outcome: at 0 bytes the popup speaks of room and its button
        // closes the game, while at 1 << 30 it has the other text and the game stays open.
        game.Stage.Device.Facts.FixedFreeBytes = freeBytes;

        disk.IsFull = true;
        var launches = GameManager.account!.launch_counter;
        GameManager.account.reqIncrementLaunchCounter();
        game.WaitFor("ErrorsPopup");
        Assert.Contains(text, game.Read("ErrorsPopup/Text"));

        disk.IsFull = false;
        game.Tap("ErrorsPopup/Button").WaitUntil(() => GameManager.account!.launch_counter == launches + 1, "saved and answered");
        Assert.Equal(freeBytes == 0, game.Stage.IsCloseRequested);
    }

    private sealed class Disk
    {
        public volatile bool IsFull;
    }

    private sealed class UnsavedGame(IGame rules, Disk disk) : IGame
    {
        public IPlayer Open(ulong dbid) => rules.Open(dbid);

        public void SettingsChanged(string settingsJson) => rules.SettingsChanged(settingsJson);

        /// <summary>
        /// Throws before the rules are asked, so their changes are not taken by the failed save.
        /// </summary>
        public IReadOnlyCollection<PlayerState> TakeChanges() =>
            disk.IsFull ? throw new IOException("No space left on device") : rules.TakeChanges();

        public void Undo() => rules.Undo();
    }
}
