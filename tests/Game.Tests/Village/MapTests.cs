/*
 * Checks journeys over the map: to the next island, back to an old one, on to a new world, and
 * what happens when content, answers or the connection fail on the way. Each test starts from a
 * logged-in session, sets a journey off with a cheat, a request or a tap, and waits for the map to
 * open and close. Most end in AssertPlayable, which compares account, page and loaded village and
 * then tries the way to the machine. Popups are cleared away between the steps, since they would
 * catch the taps.
 */
using System.Numerics;
using Velmora.GameData;
using Velmora.Tests;
using static Velmora.Game.WindowsManager;

namespace Velmora.Game.Tests;

/// <summary>The map leads on, to a new world and back to old places, and always lets the player go on playing.</summary>
public sealed class MapTests : IDisposable
{
    private readonly GameDriver _game = GameSessionTests.Open();
    private readonly GameManager _session;

    /// <summary>
    /// The two seconds let the session settle before a test touches it.
    /// </summary>
    public MapTests()
    {
        _session = GameSessionTests.Session(_game);
        _game.Seconds(2);
    }

    private static Account Account => GameManager.account!;

    private MapWindow Map => _session.mapWindow!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_next_island_opens_and_its_village_follows()
    {
        Account.cheatsLevelUp();
        _game.WaitUntil(() => Map.IsOpen, "the map open").WaitUntil(() => !Map.IsOpen, "the map left", 20).Seconds(2);
        AssertPlayable(0, 1);

        // An earlier place and home again.
        _session.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);
        _game.Seconds(1).Tap("World/Island1/Picture").WaitFor("BackToOldWorldsPopup/TravelOn").Seconds(0.5).Tap("BackToOldWorldsPopup/TravelOn");
        _game.WaitUntil(() => !Map.IsOpen, "on a visit", 20).Seconds(2);
        // ShownLocation follows the visit, while the player's own island stays the second one.
        // That is why isCurrentLocation must be true again after the way home.
        Assert.Equal((0, 0), Account.ShownLocation);
        _game.WaitFor("LocationReturnReminderPopup").Seconds(1).Tap("LocationReturnReminderPopup/CloseButton").WaitForEnd("LocationReturnReminderPopup");
        _game.Tap("TravelHomeButton").WaitFor("WaitPopup/Yes").Seconds(0.5).Tap("WaitPopup/Yes");

        // A swipe under the portal would leave the strip on its way for good.
        _game.WaitUntil(() => _session.windowsManager.transitionAnimation!.IsPlaying, "the portal").Step(14).Drag("ISLAND", new Vector2(-0.5f, 0)).Seconds(4);
        Assert.True(Account.isCurrentLocation());
        AssertPlayable(0, 1);
    }

    [Fact]
    public void The_sky_between_the_islands_moves_the_map_too()
    {
        _session.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);
        _game.Seconds(2);
        var worlds = _game.Find("MapWindow/Scroll/Worlds")!;
        // A point near the left edge, at 2 % of the width, where the pointer is over the sky and
        // not over an island.
        var sky = _game.Stage.ScreenSize * new Vector2(0.02f, 0.6f);
        var before = worlds.AnchoredPosition.Y;
        _game.Stage.Input.Move(sky);
        _game.Stage.Input.Wheel(new Vector2(0, 3));
        _game.Seconds(1);
        // The third number is a tolerance: the map must have moved by more than 50, so a slight
        // drift is not enough.
        Assert.NotEqual(before, worlds.AnchoredPosition.Y, 50f);

        before = worlds.AnchoredPosition.Y;
        _game.Stage.Input.Press();
        // Seven moves from 0 to 300, with a step after each, so that the game sees a finger being
        // drawn and not one leap.
        for (var way = 0; way <= 300; way += 50)
        {
            _game.Stage.Input.Move(sky - new Vector2(0, way));
            _game.Step();
        }

        _game.Stage.Input.Release();
        _game.Step();
        Assert.NotEqual(before, worlds.AnchoredPosition.Y, 50f);
    }

    [Fact]
    public void A_tap_on_a_locked_helper_tells_which_island_brings_him()
    {
        _session.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);
        _game.Seconds(1).Tap("Island2/Locked").Seconds(0.5);
        Assert.Equal("QUORVIN joins you after COPPERKETTLE COVE", _game.Read("HelperInfo/Text"));

        // The map does not hide it.
        using var shown = _game.Picture();
        _game.Find("HelperInfo/Text")!.Parent!.SetActive(false);
        using var hidden = _game.Picture();
        Assert.False(shown.PeekPixels().GetPixelSpan().SequenceEqual(hidden.PeekPixels().GetPixelSpan()));
    }

    [Fact]
    public void A_village_that_does_not_arrive_keeps_nobody_on_the_map()
    {
        // With the task ended, the next village does not arrive. The map must then give up and
        // close behind the error popup, with the machine as the page the player is left on.
        _game.Core.DownloadRuntimeBundlesTask.state = State.ended;
        Account.cheatsLevelUp();
        _game.WaitUntil(() => Map.IsOpen, "the map open").WaitFor("ErrorsPopup", 40).Seconds(1);
        Assert.False(Map.IsOpen);
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ErrorsPopup);
        _game.Seconds(1);
        Assert.Equal(States.Slot, _session.windowsManager!.currentState);
        AssertFree();

        // It comes by itself as soon as it can.
        _game.Core.DownloadRuntimeBundlesTask.Run();
        _game.Tap("ISLAND").WaitUntil(() => _session.windowsManager.villageView!.Location is not null, "the village there");
        AssertPlayable(0, 1);
    }

    [Fact]
    public void A_travel_lost_with_the_connection_can_be_asked_for_again()
    {
        var line = Account.baseEntityCall;
        // With no entity to call, the request is lost, yet isReqSended is set as if it were under
        // way. The call is put back at once, so that only this one request is affected.
        Account.baseEntityCall = null;
        _session.TravelOn();
        Account.baseEntityCall = line;
        Assert.True(_session.isReqSended);
        // The flag would otherwise wait for an answer that cannot come. Losing the connection has
        // to clear it, and the next journey shows that travelling works again.
        _game.CutConnection().WaitUntil(() => !_session.isReqSended, "free to travel");
        Account.cheatsLevelUp();
        _game.WaitUntil(() => Map.IsOpen, "the map open").WaitUntil(() => !Map.IsOpen, "the map left", 20);
        Assert.Equal((0, 1), Account.ShownLocation);
    }

    /// <summary>He is on his way from the menu to the map when the answer to an earlier journey comes.</summary>
    [Fact]
    public void Whom_a_journey_leads_past_the_map_can_still_change_the_page()
    {
        _game.Tap("MenuButton").Seconds(0.5).Tap("MenuWindow/Map").Seconds(0.2);
        // Sent 0.2 s after the tap, while the map is still opening. In this state -1, -1 leads to
        // the player's present island, 0, 0.
        Account.reqChangeViewWorld(-1, -1);
        _game.Seconds(3);
        AssertPlayable(0, 0);
    }

    /// <summary>The answer to a journey comes late: the player's finger is moving the pages by then.</summary>
    [Fact]
    public void Whom_a_journey_leads_off_in_the_middle_of_a_swipe_can_use_the_village()
    {
        var frames = 0;
        _game.Stepped = () =>
        {
            // True exactly once, at the tenth step. The drag takes 30, so the request goes out
            // while the finger is still down.
            if (++frames == 10)
            {
                Account.reqChangeViewWorld(-1, -1);
            }
        };
        _game.Drag("Pages", new Vector2(-0.5f, 0), frames: 30).Seconds(3);
        AssertPlayable(0, 0);
    }

    [Fact]
    public void A_new_world_that_is_granted_late_is_not_offered_again()
    {
        FinishWorld();
        // The world is finished, so the map offers the next one. Answers are held from just before
        // the choice until 15 s after it, which leaves the map time to make a second offer.
        _session.OpenMap(isNewWorld: true, autoOpen: false);
        _game.WaitFor("CompleteWorldPopup/Take", 10).Seconds(1).Tap("CompleteWorldPopup/Take").WaitFor("RewardPopup", 10);
        _session.uiManager!.DestroyPopup(GameUIEnum.RewardPopup);
        _game.Seconds(1).HoldAnswers().Tap("Selector/World/Face").Seconds(15).LetAnswer();
        _game.WaitUntil(() => !Map.IsOpen, "the map left").Seconds(2);
        _session.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);
        // The four seconds give the choice time to appear, so that its absence means something.
        Assert.False(_game.Seconds(4).IsShown("Selector"));
    }

    [Fact]
    public void After_a_world_the_player_chooses_the_next_and_is_rewarded_once()
    {
        FinishWorld();
        // The offer of a new world is switched on by hand, as this test opens the map through the
        // windows manager and not through OpenMap.
        Map.IsNewWorldOpen = true;
        _session.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);

        _game.WaitFor("CompleteWorldPopup/Take", 10).Seconds(1).Tap("CompleteWorldPopup/Share").Seconds(1);
        Assert.StartsWith("I have built all of ", _game.Stage.Device.Clipboard.Text);
        _game.Tap("CompleteWorldPopup/Take");
        _game.WaitFor("RewardPopup", 10);
        Assert.True(Account.worlds[0].flags.HasFlag(WorldsFlags.WorldComplete));
        _session.uiManager!.DestroyPopup(GameUIEnum.RewardPopup);

        // The last island has won a bonus. It is paid at the first of the next world.
        var bonus = _game.Core.localStorage!.user!.islandEvent;
        (bonus.id, bonus.isActivated, bonus.lastSeenDate, bonus.isReward) = (1, true, (int)Account.getServerTime(), true);
        _game.Seconds(1).Tap("Selector/World/Face");

        // He had tapped an island before, and the answer comes only now.
        Account.reqChangeViewWorld(0, 1);
        _game.WaitUntil(() => Account.currentWorldId != 0, "in the next world", 10);
        _game.WaitUntil(() => !Map.IsOpen, "the map left", 20).WaitFor("NewHelperPopup", 10);
        _session.uiManager.DestroyPopup(GameUIEnum.NewHelperPopup);
        _game.WaitFor("CompleteIslandEventRewardPopup", 10).Seconds(1);
        _game.Tap("CompleteIslandEventRewardPopup/Collect").WaitForEnd("CompleteIslandEventRewardPopup", 10).Seconds(2);
        // Which world the tap chose is left open; it must only be a new one, with the player at
        // its first island.
        AssertPlayable(Account.currentWorldId, 0);
        Assert.Equal(2, Map.GetTemplatesList().Count);
        Assert.Equal("Highgear Crown", MapWindow.GetLocationNameByLevel(14));

        // The new world lies under a sky of its own.
        _session.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);
        _game.Seconds(1);
        // Exactly one sky hangs behind the map, and its lower edge must meet that of the second
        // world, within 2 units.
        var sky = Assert.Single(Map._mapBackground.skiesRoot.Children);
        var world = Map.GetTemplatesList()[1].Object;
        Assert.Equal(world.WorldPosition.Y + world.RectMin.Y, sky.WorldPosition.Y + sky.RectMin.Y, 2f);
    }

    /// <summary>All that was celebrated has been seen: the map may offer the next world.</summary>
    private void FinishWorld()
    {
        Account.cheatsWorldComlete();
        _game.WaitUntil(() => Account.IsLastLocation, "at the last location").WaitFor("CompletePopup/Next", 20);
        _session.uiManager!.DestroyPopup(GameUIEnum.CompletePopup);
        _game.Seconds(1);
    }

    /// <summary>
    /// Account, page and loaded village must all agree on the place, because each can lag behind
    /// the others. Trying the tab at the end proves that pages still change, and it leaves the game
    /// at the machine: whoever calls this must go back to the village himself.
    /// </summary>
    private void AssertPlayable(int world, int location)
    {
        Assert.Equal((world, location), Account.ShownLocation);
        Assert.Equal(States.Village, _session.windowsManager!.currentState);
        Assert.Equal((world, location), (_session.windowsManager.villageView!.locationController!.worldID, _session.windowsManager.villageView.locationController.locID));
        AssertFree();
        _game.Tap("SLOT").Seconds(1);
        Assert.Equal(States.Slot, _session.windowsManager.currentState);
    }

    /// <summary>
    /// Clears popups away until none has come for a while, then asks whether input is free. With
    /// none at all it looks six times, a second apart. A popup sets the count back, after which
    /// five clear looks in a row are needed, so the loop runs on as long as popups keep coming.
    /// </summary>
    private void AssertFree()
    {
        // A new place may bring a helper, once the player has seen it.
        for (var calm = 0; calm < 6; calm++)
        {
            if (_session.uiManager!.IsPopupOpened())
            {
                _session.uiManager.DestroyAllPopups();
                calm = 0;
            }

            _game.Seconds(1);
        }

        Assert.False(_session.IsBlockInput);
    }
}
