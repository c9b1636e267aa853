/*
 * Checks who may act while others hold parts of the input, first on Turns alone and then in a
 * played session. A hold belongs to a Lifetime and ends when that owner lets go or is disposed,
 * whichever comes first. The session tests send their blocks as messages and watch taps, swipes
 * and a waiting popup to see what gets through.
 */
using Velmora.Engine;

namespace Velmora.Game.Tests;

public sealed class TurnsTests
{
    [Fact]
    public void Only_the_owner_or_its_end_lets_go()
    {
        var turns = new Turns(null!);
        using var gift = new Lifetime();
        using var overlay = new Lifetime();
        turns.Set(Act.Play, isHeld: true, gift);
        // Setting the same hold twice does not count up: the single release further down frees it.
        turns.Set(Act.Play, isHeld: true, gift);
        var step = turns.Hold(Act.Press | Act.Swipe, overlay);
        // Another owner cannot release gift's hold, so Spin, which Play covers, stays barred.
        turns.Set(Act.Play, isHeld: false, overlay);
        Assert.False(turns.May(Act.Spin));

        turns.Set(Act.Play, isHeld: false, gift);
        Assert.True(turns.May(Act.Spin | Act.Touch));
        Assert.False(turns.May(Act.Swipe));
        // An owner is not stopped by its own hold, while the same question without an owner is
        // refused.
        Assert.True(turns.May(Act.Swipe, overlay));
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
        // The reels coming to rest lifts the spin's own block; the overlay's, set in mid-spin, has
        // to survive that.
        player.WaitForMachine();
        game.Tap("MenuButton").Seconds(1);
        Assert.False(game.IsShown("MenuWindow"));

        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, overlay);
        game.Step(2).Tap("MenuButton").WaitFor("MenuWindow");
    }

    [Fact]
    public void A_tutorial_holds_what_its_step_does_not_leave_free()
    {
        using var player = new SlotPlayer();
        using var tutorial = new Lifetime();
        var (game, session) = (player.Game, player.Session);
        var shown = 0;
        session.turns.Set(Act.Tutorial, isHeld: true, tutorial);
        // The routine waits in the background and counts shown up once a popup is permitted.
        session.uiManager!.StartRoutine(session.uiManager.WaitForPopupCanShow(isSlot: false, () => shown++));
        game.Tap("Coins").Drag("Pages", new(0.5f, 0)).Seconds(1);
        Assert.Equal((WindowsManager.States.Slot, 0), (session.windowsManager!.currentState, shown));

        // Frees swiping alone: the page changes to Collections, but the waiting popup is still
        // held back.
        Messages.Send(MsgName.INPUT_SET_CAN_SWIPE_IN_FUE, true, tutorial);
        game.Step(2).Drag("Pages", new(0.5f, 0)).Seconds(1);
        Assert.Equal((WindowsManager.States.Collections, 0), (session.windowsManager.currentState, shown));

        // Ending the lifetime frees the rest without further messages: the popup comes and the
        // Coins tap reaches the bank.
        tutorial.Dispose();
        game.Tap("SLOT").WaitUntil(() => shown == 1, "the popup", 5).Tap("Coins").Seconds(1);
        Assert.Equal(WindowsManager.States.Bank, session.windowsManager.currentState);
    }
}
