/*
 * Moves the strip of pages in a running game by menu, swipe, direct call and portal, and checks
 * where it comes to rest. The constructor waits for login and for an open slot machine, so tests
 * begin on the Slot page. AssertShows is the common check: state, strip position, camera and menu
 * button must all name the same page, while IsAtRest tells whether a move is still under way.
 * Further tests cover blocked input, failed arrivals, screen shapes and the music that goes with a
 * page.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Tests;
using static Velmora.Game.WindowsManager;

namespace Velmora.Game.Tests;

/// <summary>The strip of pages as a player moves it: by the menu, by swipes, through the portal.</summary>
public sealed class StripTests : IDisposable
{
    private readonly GameDriver _game = GameDriver.Start();
    private readonly WindowsManager _strip;
    private readonly GameManager _session;

    public StripTests()
    {
        _game.WaitForLogin();
        _session = _game.Core.Tasks.OfType<GameManager>().Single();
        _strip = _session.windowsManager!;
        _game.WaitUntil(() => _strip.slotsWindow!.IsOpen && !_session.IsBlockInput, "the slot machine before the player");
        _game.Seconds(0.5);

        // Who leaves the store with an empty purse is offered a video, which would stand before the next page.
        var adverts = _game.Core.ADSController;
        // The flag is awaited before it is cleared; cleared sooner, it could still turn true when
        // the adverts become known.
        _game.WaitUntil(() => adverts.canShowAdsElements, "adverts known").Core.ADSController.canShowAdsElements = false;
    }

    /// <summary>
    /// A move counts as finished when nothing is moving, no scroll change is being handled and the
    /// previous state has caught up with the current one.
    /// </summary>
    private bool IsAtRest => !_strip.CheckMoveNow() && !_strip.isOnValueChange && _strip.prevState == _strip.currentState;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_menu_opens_each_page_and_closes_the_one_left()
    {
        (string Button, States Page, Window? Window)[] pages =
        [
            ("SHOP", States.Bank, _strip.store),
            ("FRIENDS", States.Friends, _strip.friendsWindow),
            ("COLLECTIONS", States.Collections, _strip.collectionsWindow),
            ("ISLAND", States.Village, null),
            ("SLOT", States.Slot, _strip.slotsWindow),
        ];
        foreach (var (button, page, window) in pages)
        {
            _game.Tap(button).Seconds(0.5);
            Assert.True(IsAtRest);
            AssertShows(page);
            // The island has no Window, so there the list must be empty and the village view is
            // active instead. On the other pages exactly the window just reached is open.
            Assert.Equal(window is null ? [] : [window], pages.Select(p => p.Window).Where(w => w is { IsOpen: true }));
            Assert.Equal(page == States.Village, _strip.villageView!.Object.IsActive);
        }
    }

    /// <summary>The counters and what stands below them give way to it together.</summary>
    [Fact]
    public void On_a_screen_with_a_notch_all_can_be_tapped_as_before()
    {
        const float Notch = 110;
        foreach (var button in new[] { "SHOP", "COLLECTIONS", "SLOT", "FRIENDS" })
        {
            // The notch is taken away before each page, so that the touchable objects are first
            // gathered on a full screen.
            _game.Stage.Device.Facts.SafeArea = null;
            _game.Tap(button).Seconds(1);
            var touched = _game.FindTouchable();
            // This rectangle is measured from the bottom, so 110 less height cuts off the top.
            // ToPixel below counts from the top, hence a free object lies at Y above 110.
            _game.Stage.Device.Facts.SafeArea = SKRect.Create(0, 0, _game.Stage.ScreenSize.X, _game.Stage.ScreenSize.Y - Notch);
            _game.Seconds(0.5);
            // Objects that become touchable in addition do no harm; none of the earlier ones may
            // be lost.
            Assert.Equal([], touched.Except(_game.FindTouchable()).Select(lost => lost.Path));
            Assert.All(touched, one => Assert.True(_game.Stage.Renderer.ToPixel(one.WorldPosition, one).Y > Notch, one.Path));
        }
    }

    [Fact]
    public void A_page_reaches_the_edges_of_a_wide_window()
    {
        _game.Stage.ScreenSize = new Vector2(1920, 1080);
        _game.Step(2);
        foreach (var (button, window) in new (string, Window)[] { ("COLLECTIONS", _strip.collectionsWindow!), ("FRIENDS", _strip.friendsWindow!), ("SLOT", _strip.slotsWindow!) })
        {
            _game.Tap(button).Seconds(0.5);
            // Five pixels from the left edge, the middle, and five pixels from the right edge of
            // the 1920 wide window.
            foreach (var x in new[] { 5, 960, 1915 })
            {
                Assert.Same(window, _game.Stage.Renderer.HitTest(new Vector2(x, 300))?.Object.GetInParents<Window>());
            }
        }
    }

    [Fact]
    public void A_refused_move_leaves_page_and_menu_as_they_are()
    {
        _session.SetBlockInteract(true, _strip);
        _strip.OpenTabByType(States.Village, ignorePopupOpened: false);
        // With the session blocked, a direct call, a menu tap and a swipe are tried in turn; none
        // may move the page or light another button.
        _game.Tap("SHOP").Drag("Reels", new Vector2(-0.5f, 0)).Seconds(0.5);
        AssertShows(States.Slot);
        Assert.True(IsAtRest);

        _session.SetBlockInteract(false, _strip);
        _strip.OpenTabByType(States.Friends, ignorePopupOpened: false);
        // Comes while the move to Friends is under way and is refused, not queued: the strip ends
        // on Friends.
        _strip.OpenTabByType(States.Bank, ignorePopupOpened: false);
        _game.Seconds(0.5);
        AssertShows(States.Friends);
    }

    /// <summary>
    /// X and Y are the drag's shares, and a drag to the left leads to the next page on the right.
    /// From Slot, -0.5 brings Village but -0.06 is too short, and 0.05 by 0.3 is mainly vertical.
    /// Friends and Bank are the ends of the strip, so a drag outwards snaps back.
    /// </summary>
    [Fact]
    public void A_swipe_brings_the_neighbour_or_snaps_back()
    {
        (States From, float X, float Y, States To)[] swipes =
        [
            (States.Slot, -0.5f, 0, States.Village),
            (States.Slot, 0.5f, 0, States.Collections),
            (States.Slot, -0.06f, 0, States.Slot),
            (States.Slot, 0.05f, 0.3f, States.Slot),
            (States.Village, 0.4f, 0, States.Slot),
            (States.Friends, -0.5f, 0, States.Friends),
            (States.Bank, 0.5f, 0, States.Bank),
        ];
        foreach (var (from, x, y, to) in swipes)
        {
            // Each row sets its own start, since the row before may have ended on another page.
            if (_strip.currentState != from)
            {
                _strip.OpenTabByType(from, ignorePopupOpened: false);
            }

            // From the village to the machine and back the way leads through the portal.
            _game.Seconds(4).Drag("Pages", new Vector2(x, y)).Seconds(0.5);
            AssertShows(to);
            Assert.True(IsAtRest, $"{from} by {x}, {y}");
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_blocks_a_swipe_on_its_way_puts_the_pages_back(bool bySession)
    {
        var input = _game.Stage.Input;
        input.Move(new Vector2(800, 900));
        input.Press();
        _game.Step();
        // Drags from 800 to 200 in 15 steps of 40 pixels, one frame each, and keeps the finger
        // down, so that the block arrives in the middle of the swipe.
        for (var x = 760; x >= 200; x -= 40)
        {
            input.Move(new Vector2(x, 900));
            _game.Step();
        }

        Assert.True(_strip.slotsRoot.LocalPosition.X < -300);
        Assert.True(_strip.villageView!.Object.IsActive);
        if (bySession)
        {
            _session.SetBlockInteract(true, _strip);
        }
        else
        {
            Messages.Send(MsgName.INPUT_MANAGER_BLOCK, true, _strip);
        }

        // The block gets two frames to work before the finger lifts; the release that follows must
        // not complete the swipe to the village.
        _game.Step(2);
        input.Release();
        _game.Seconds(0.5);
        AssertShows(States.Slot);
        Assert.False(_strip.villageView.Object.IsActive);
    }

    [Fact]
    public void A_page_that_fails_on_arrival_does_not_hold_the_strip()
    {
        // A missing list makes the completion of the move throw. The error is reported, yet the
        // strip must be free for the next tap.
        _strip.store!.scrolls = null!;
        _game.Tap("ISLAND").Seconds(0.5);
        Assert.Contains(_game.Errors, error => error.Contains("could not be completed", StringComparison.Ordinal));

        // Put back so that the next move is not broken by the same cause.
        _strip.store.scrolls = [];
        _game.Tap("FRIENDS").Seconds(0.5);
        AssertShows(States.Friends);
    }

    [Fact]
    public void The_portal_covers_the_change_between_slot_and_village()
    {
        var arrived = 0;
        _strip.SwitchState(States.Village, isNeedAnim: true, () => arrived++);
        _game.Seconds(0.45);
        // At 0.45 seconds the portal is still closing over the slot page: swapping is barred, the
        // callback has not run and the slots window is open. By 1.25 seconds the callback has run
        // once and the bar is lifted.
        Assert.True(_strip.CantSwapWindow);
        Assert.Equal((0, true), (arrived, _strip.slotsWindow!.IsOpen));
        _game.Seconds(0.8);
        Assert.Equal((1, false), (arrived, _strip.CantSwapWindow));
        AssertShows(States.Village);

        _strip.SwitchState(States.Slot, isNeedAnim: true, () => arrived++);
        _game.Seconds(1.2);
        Assert.Equal(2, arrived);
        Assert.True(_strip.slotsWindow.IsOpen);
        AssertShows(States.Slot);
    }

    [Fact]
    public void A_destination_that_never_arrives_sends_the_player_back()
    {
        _strip.SetState(isLeft: true);
        _strip.ShowTransitionAnimationGO();
        // The transition is started by hand with isBundleLoaded false, so nothing reports an
        // arrival. The strip stays barred for the first ten seconds, then the error popup comes,
        // the bar is lifted and the player is still on Slot.
        _strip.transitionAnimation!.PlayMoveUpAnimation(null, () => Assert.Fail("nothing has arrived"), isBundleLoaded: false);
        _game.Seconds(10);
        Assert.True(_strip.CantSwapWindow);
        _game.WaitFor("ErrorsPopup", 15).Seconds(1);
        Assert.False(_strip.CantSwapWindow);
        AssertShows(States.Slot);
    }

    [Fact]
    public void The_menu_window_leads_to_its_places()
    {
        _strip.OpenWindow<MenuWindow>(autoOpen: false);
        _game.Seconds(0.5).Tap("MenuWindow/Friends").Seconds(1);
        Assert.Null(_strip.activeWindow);
        AssertShows(States.Friends);

        _strip.OpenWindow<MenuWindow>(autoOpen: false);
        _game.Seconds(0.5).Tap("MenuWindow/Map").WaitFor("MapWindow/Back").Seconds(1).Tap("MapWindow/Back").Seconds(0.5);
        // Closing the map must leave neither an active window nor a block on input behind.
        Assert.Null(_strip.activeWindow);
        Assert.False(_session.IsBlockInput);
    }

    [Fact]
    public void Each_place_has_its_music_and_the_switches_hold()
    {
        var audio = AudioController.Instance!;
        Assert.Equal("slot_soundtrack", LastLongSound().Name);
        _game.Tap("ISLAND").Seconds(1);
        Assert.Contains("L_C_soundtrack_meta_w0_l0", LastLongSound().Name, StringComparison.Ordinal);
        // The island's music has not been heard before, so it starts at its beginning.
        Assert.Equal(0, LastLongSound().From);

        // Who comes back hears how it goes on, in the village as at the machine.
        _game.Seconds(3).Tap("SLOT").Seconds(1);
        Assert.Equal("slot_soundtrack", LastLongSound().Name);
        Assert.InRange(LastLongSound().From, 0.1f, 30);
        _game.Tap("ISLAND").Seconds(1);
        // The island was heard for about one second and then three more, so its music goes on near
        // second 4.
        Assert.InRange(LastLongSound().From, 3, 5);

        audio.SwitchMusic(false);
        audio.SwitchSound(false);
        // Marks the moment after both switches went off, since the slot soundtrack played earlier
        // is in the same list.
        var before = _game.Stage.Clock.Frame;
        _game.Tap("SLOT").Seconds(1);
        audio.PlayOneShot("sfx_swipe_windows");
        Assert.DoesNotContain(
            _game.Stage.Sound.Played,
            sound => sound.Frame > before && (sound.Name is "slot_soundtrack" or "sfx_swipe_windows"));

        audio.SwitchMusic(true);
        // Switching music on starts the track of the page the player is on, not the one that was
        // playing when it went off.
        Assert.Equal("slot_soundtrack", LastLongSound().Name);
        _game.Seconds(2);
        audio.PlayLoopSoundtrackByType(SoundtrackType.Attack);
        Assert.Equal(("attack_soundtrack", 0), (LastLongSound().Name, LastLongSound().From));
        _game.Seconds(4);
        audio.PlayLoopSoundtrackByType(SoundtrackType.Slot);
        // The slot track ran for two seconds before the attack track took over; the four seconds
        // of attack music do not count towards its position.
        Assert.InRange(LastLongSound().From, 1.9f, 2.1f);
        Assert.True(_game.Core.localStorage is { isMusicOn: true, isSoundsOn: false });
    }

    /// <summary>
    /// Clips longer than 20 are taken for music, which keeps short effects from hiding the latest
    /// soundtrack.
    /// </summary>
    private PlayedSound LastLongSound() => _game.Stage.Sound.Played.Last(sound => _game.Stage.Sound.Clip(sound.Name)!.Length > 20);

    private void AssertShows(States page)
    {
        Assert.Equal(page, _strip.currentState);
        // The strip moves against the page number: it stands at 0 for Slot and goes negative for
        // pages with higher values. The camera below has its zero at Village instead.
        Assert.Equal(PageWidth * ((int)States.Slot - (int)page), _strip.slotsRoot.LocalPosition.X, 0.5f);
        Assert.Equal(_strip.CamConst * ((int)page - (int)States.Village), _strip.UICamera.Object.LocalPosition.X, 0.01f);
        // Works because page states and menu button types share their numbers; renumbering one
        // enum alone would break this check.
        var selected = Enum.GetName((BottomMenuController.BottomMenuButtonTypes)page);
        // Single also fails when two buttons look selected at once, or none.
        Assert.Equal(selected, _strip.bottomMenu!._bottomMenuButtonsList.Single(button => button._selectedPanel.ActiveSelf).Name);
    }
}
