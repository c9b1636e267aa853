/*
 * Checks the popups that belong to the tutorial: the gift after the first spins, the comic, and
 * two popups that a step waits for. The tests share a SlotPlayer, whose saved state they rewrite
 * so that a tutorial bit counts as not yet seen. They then wait for the popup, tap it, and compare
 * what the account holds with what the screen shows.
 */
using System.Text.Json.Nodes;

namespace Velmora.Game.Tests;

/// <summary>The gift that ends the first steps, the comic, and the popups that steps wait for.</summary>
public sealed class TutorialPopupTests : IDisposable
{
    private readonly SlotPlayer _player = new(withNews: true);

    private Velmora.Tests.GameDriver Game => _player.Game;

    private Account Account => _player.Account;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_first_spins_end_with_a_gift_and_the_whole_game_opens()
    {
        ComeBackWithoutGift();
        Assert.False(Game.IsShown("HUD/Menu"));
        Game.WaitFor("GiftPopup");
        // The account has its 50 spins before the counter tells of them: three steps later it
        // still reads 0. The payment thus does not hang on the tap on Claim.
        Game.WaitUntil(() => Account.spins == 50, "paid").Step(3);
        Assert.StartsWith("0/", Game.Read("Counter/Count"), StringComparison.Ordinal);

        // Too early: it is still opening.
        Game.Tap("GiftPopup/Claim");
        Assert.False(Account.isFueCompleted(Account.GiftOutOfSpins));
        Game.Seconds(1).Tap("GiftPopup/Claim").WaitForEnd("GiftPopup");
        // The popup is gone but input stays blocked until the counter has reached 50, and only
        // later is it found free again.
        Assert.True(_player.Session.isBlockInteract);
        Game.WaitUntil(() => Game.Read("Counter/Count").StartsWith("50/", StringComparison.Ordinal), "the spins are on the counter", 5);

        // The player has the game to himself, and asks come later than the race.
        _player.Session.uiManager!.AskAtLeisure(GameUIEnum.RateTheGamePopup);
        Game.WaitFor("IslandPointer", 5).Seconds(7);
        Assert.False(Game.IsShown("IslandPointer"));
        Assert.False(_player.Session.isBlockInteract);
        Assert.True(Game.IsShown("HUD/Menu"));
        Game.Tap("BottomMenu/ISLAND").Seconds(1);
        Assert.Equal(WindowsManager.States.Village, _player.Session.windowsManager!.currentState);
        Game.Tap("BottomMenu/SLOT").Seconds(180);
        Assert.False(_player.Session.uiManager.IsPopupOpened());
        Game.WaitFor("TournamentsEventPopup", 90).Seconds(1).Tap("TournamentsEventPopup/CloseButton").Seconds(600);
        Assert.False(Game.IsShown("RateTheGamePopup"));
        Game.WaitFor("RateTheGamePopup", 600);
    }

    /// <summary>The power fails while the gift shows.</summary>
    [Fact]
    public void A_gift_that_was_paid_but_not_claimed_comes_no_second_time()
    {
        ComeBackWithoutGift();
        Game.WaitFor("GiftPopup").WaitUntil(() => Account.spins == 50, "paid");
        Game.KillGame().StartGame();
        Game.WaitForLogin();
        // A second gift would make it 100. The bit, which the test above finds unset while the
        // popup is open, is set after the restart although nobody tapped Claim.
        Assert.Equal(50u, Account.spins);
        Assert.True(Account.isFueCompleted(Account.GiftOutOfSpins));
    }

    [Fact]
    public void The_comic_reads_itself_and_skipping_only_hurries_it()
    {
        // ComicsCondition is ready only while this bit is missing, so it is cleared first. Once
        // the comic has run to its end the condition must be false again.
        _player.Rewrite(state => Forget(state, Account.CalendarComicShowed));
        Assert.True(new ComicsCondition().IsReady());
        Open();
        Assert.Equal(0, Frames());
        // Nothing is tapped before Skip: the cover gives way to the frames by itself. Skip then
        // brings all six within 0.8 s, but the popup stays at least 5 s more, so that they can be
        // looked at.
        Game.WaitFor("CalendarComicPopup/Frame1", 10).WaitFor("CalendarComicPopup/Frame2", 1).Tap("CalendarComicPopup/Skip").Seconds(0.8);
        Assert.Equal(6, Frames());
        Assert.False(Game.IsShown("CalendarComicPopup/Skip"));
        Game.Seconds(5);
        Assert.True(Game.IsShown("CalendarComicPopup"));
        Game.WaitForEnd("CalendarComicPopup", 4);
        Assert.False(new ComicsCondition().IsReady());

        // By taps: the cover, then the button.
        Open();
        Game.Seconds(1).Tap("CalendarComicPopup/Cover").WaitFor("CalendarComicPopup/Frame1", 2).WaitFor("CalendarComicPopup/Frame6", 6).WaitFor("CalendarComicPopup/Next", 2).Seconds(0.3);
        Game.Tap("CalendarComicPopup/Next").WaitForEnd("CalendarComicPopup", 2);

        // The condition itself sends the request to open, so each further check while the popup
        // has no CalendarComicPopup yet sends it again.
        void Open() => Game.WaitUntil(() => OpenPopup(GameUIEnum.CalendarComicPopup).Get<CalendarComicPopup>() is not null, "the comic");

        int Frames() => Enumerable.Range(1, 6).Count(frame => Game.IsShown($"CalendarComicPopup/Frame{frame}"));
    }

    [Theory]
    [InlineData(GameUIEnum.AutospinTutorialPopup)]
    [InlineData(GameUIEnum.FuelbarFUEPopup)]
    public void A_step_goes_on_once_when_its_popup_is_closed(GameUIEnum type)
    {
        var popup = OpenPopup(type).Get<Popup>()!;
        var finished = 0;
        void Finish() => finished++;
        // Each of the two types has a closeAction of its own, hence the two branches. A further
        // type in the InlineData needs a branch here, or the cast below throws.
        if (popup is AutospinTutorialPopup autospin)
        {
            autospin.closeAction = Finish;
        }
        else
        {
            ((FuelbarFUEPopup)popup).closeAction = Finish;
        }

        Game.Seconds(1).Tap($"{type}/Ok");
        Assert.Equal(1, finished);
        // The second close arrives while the first is still under way. The count must stay at 1,
        // or the tutorial would go on by two steps.
        Game.Stage.SendMessage(type.ToString(), "ClosePopupByClick");
        Game.WaitForEnd(type.ToString(), 1);
        Assert.Equal(1, finished);
    }

    /// <summary>
    /// The object is looked up by the name of the enum value, so popup and value must be named
    /// alike.
    /// </summary>
    private Engine.SceneObject OpenPopup(GameUIEnum type)
    {
        Messages.Send(MsgName.OPEN_GAME_POPUP, type, true);
        return Game.WaitFor(type.ToString()).Find(type.ToString())!;
    }

    /// <summary>The player has yet to see something of the tutorials.</summary>
    private static void Forget(JsonNode state, int mask) => state["Tutorial"]!["Mask"] = (uint)state["Tutorial"]!["Mask"]! & ~(uint)mask;

    /// <summary>
    /// The gift needs both: its bit unset and no spins left. The state is rewritten before the game
    /// starts, so the player finds it so at login.
    /// </summary>
    private void ComeBackWithoutGift()
    {
        _player.RewriteAndStart(state =>
        {
            Forget(state, Account.GiftOutOfSpins);
            state["Spins"] = 0;
        });
        Game.WaitForLogin();
    }
}
