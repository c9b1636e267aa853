/*
 * Checks how a player learns of changed content, using a SlotPlayer that lets the start popups
 * through. A changed number in the saved state leads to a reward popup after a restart, while a
 * newer bundle version announced in play leads to an error popup whose button brings the player
 * back to a working machine.
 */
namespace Velmora.Game.Tests;

/// <summary>New content is told, and thanked for.</summary>
public sealed class NewContentTests : IDisposable
{
    private readonly SlotPlayer _player = new(withStartPopups: true);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Whoever_comes_back_to_it_gets_spins_once()
    {
        var game = _player.Game;
        game.Away(TimeSpan.FromDays(1)).RestartGame().WaitFor("RewardsCalendarPopup");
        Assert.False(game.Core.localStorage!.isBudleUpgrade);

        // Other content than he knows.
        _player.RewriteAndStart(state => state["Gifts"]!["UpdateContent"] = 0);
        game.WaitFor("UpdateRewardPopup/Claim").Seconds(1);
        var spins = _player.Account.spins;
        game.Tap("UpdateRewardPopup/Claim").WaitForEnd("UpdateRewardPopup").WaitUntil(() => _player.Account.spins == spins + 15, "more spins");
        // The second return lands on the calendar with the upgrade flag down, so the 15 spins are
        // not offered again.
        game.Away(TimeSpan.FromDays(1)).RestartGame().WaitFor("RewardsCalendarPopup");
        Assert.False(game.Core.localStorage!.isBudleUpgrade);
    }

    [Fact]
    public void Announced_in_play_it_waits_for_a_moment_and_starts_the_session_anew()
    {
        var game = _player.Game;
        _player.Account.setClientBundleVersion(99);
        game.WaitFor("ErrorsPopup/Button").Seconds(1).Tap("ErrorsPopup/Button");
        _player.WaitForMachine();
        _player.Spin();
    }
}
