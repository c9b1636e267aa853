/*
 * Opens popups in a running game and presses them while they are still coming into place. The
 * first test opens a popup with a cross twice: once to learn where the cross comes to rest, and
 * once to press that spot in the first frames, with Clear emptying the screen in between. The
 * second test taps a button that leads out of the game too early, then again in time. xUnit builds
 * a new instance for each case, so no case sees another's game.
 */
using System.Numerics;
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Somebody who is faster than the popups.</summary>
public sealed class EarlyPressTests : IDisposable
{
    private readonly GameDriver _game = GameSessionTests.Open();

    private GameManager Session => GameSessionTests.Session(_game);

    public void Dispose() => _game.Dispose();

    /// <summary>The cross is still on its way to where the player presses.</summary>
    [Fact]
    public void A_press_on_the_cross_while_a_popup_opens_closes_it_and_takes_no_gift()
    {
        List<GameUIEnum> closed = [], stay = [];
        var account = GameManager.account!;
        // Read before the loop, so that one comparison after it covers whatever any of the popups
        // gave.
        var purse = (account.coins, account.spins, account.rewards_calendar_last_day);
        foreach (var type in SamplePopups.All(_game.Stage).Where(popup => popup != GameUIEnum.NotificationElement))
        {
            if (Open(type)?.Object.Find("CloseButton") is { } cross)
            {
                // A second lets the cross settle. Its centre is kept in pixels because the next
                // popup is pressed by place, not by object.
                var place = _game.Seconds(1).Stage.Renderer.ToPixel(cross.ToWorld(cross.RectMin + (cross.Size / 2)), cross);
                Clear();

                // A friend's request shows only once.
                if (Open(type) is { } popup)
                {
                    // Open has already stepped twice, so the press falls after five frames of the
                    // opening.
                    PressAt(_game.Step(3), place);
                    _game.Seconds(0.6);
                    (popup.IsOpen ? stay : closed).Add(type);
                }
            }

            Clear();
        }

        // The order matters: it is that of SamplePopups.All, in which the loop fills the list.
        Assert.Equal(
            [GameUIEnum.AddFriendsRewardPopup, GameUIEnum.FacebookConnectedPopup, GameUIEnum.MissingResourcesRewardPopup, GameUIEnum.RewardsCalendarPopup, GameUIEnum.CompleteIslandEventRewardPopup],
            stay);
        _game.Step();
        Assert.Equal(purse, (account.coins, account.spins, account.rewards_calendar_last_day));
        // Keeps the test from passing when hardly any popup was pressed.
        Assert.True(closed.Count > 40, $"Only {closed.Count} have a cross.");
    }

    [Theory]
    [InlineData(GameUIEnum.RateTheGamePopup, "Rate")]
    [InlineData(GameUIEnum.FollowFacebookPopup, "Follow")]
    [InlineData(GameUIEnum.FollowInstagramPopup, "Follow")]
    public void A_press_that_was_meant_for_the_machine_leads_nobody_out_of_the_game(GameUIEnum type, string button)
    {
        SamplePopups.Open(Session, type);
        _game.Tap($"{type}/{button}").Seconds(1);
        Assert.True(_game.IsShown($"{type}/{button}"));
        _game.Tap($"{type}/{button}").WaitForEnd(type.ToString());
    }

    private static void PressAt(GameDriver game, Vector2 place)
    {
        game.Stage.Input.Move(place);
        game.Stage.Input.Press();
        game.Step(3).Stage.Input.Release();
    }

    private Popup? Open(GameUIEnum type)
    {
        SamplePopups.Open(Session, type);
        _game.Step(2);
        return Session.uiManager!.GetRoot().GetInChildren<Popup>(includeInactive: false);
    }

    private void Clear()
    {
        Session.uiManager!.DestroyAllPopups();
        Session.hudManager!.ActivateInputBlocker(false);
        _game.Seconds(0.4);
    }
}
