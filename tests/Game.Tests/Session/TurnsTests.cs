using Velmora.Engine;

namespace Velmora.Game.Tests;

public sealed class TurnsTests
{
    [Fact]
    public void Only_the_owner_or_its_end_lets_go()
    {
        var turns = new Turns();
        using var gift = new Lifetime();
        using var overlay = new Lifetime();
        turns.Set(Act.Play, isHeld: true, gift);
        turns.Set(Act.Play, isHeld: true, gift);
        var step = turns.Hold(Act.Tutorial & ~Act.Spin, overlay);
        turns.Set(Act.Play, isHeld: false, overlay);
        Assert.False(turns.May(Act.Spin));

        turns.Set(Act.Play, isHeld: false, gift);
        Assert.True(turns.May(Act.Spin | Act.Touch));
        Assert.False(turns.May(Act.Upgrade));
        step.Dispose();
        Assert.True(turns.May(Act.Play | Act.Press));

        turns.Hold(Act.Swipe, overlay);
        overlay.Dispose();
        Assert.True(turns.May(Act.Play | Act.Press));

        // A message may arrive after its sender's end.
        turns.Set(Act.Press, isHeld: true, overlay);
        Assert.True(turns.May(Act.Play | Act.Press));
    }

    [Fact]
    public void What_is_blocked_during_a_spin_stays_so_when_the_reels_stand()
    {
        using var player = new SlotPlayer();
        var (game, overlay) = (player.Game, player.Game.Core.BackOfficeTembricIDTask);
        game.Tap("SpinButton").Step(5);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, overlay);
        player.WaitForMachine();
        game.Tap("MenuButton").Seconds(1);
        Assert.False(game.IsShown("MenuWindow"));

        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, overlay);
        game.Step(2).Tap("MenuButton").WaitFor("MenuWindow");
    }
}
