/*
 * Plays special offers, the inbox and the coupon through a whole game by tapping named elements
 * and waiting for others to appear or end. A test first raises the account's level by cheats, then
 * uses ComeBackFor or ComeBackAfter to move the time and restart the game, since offers and
 * coupons hang on dated events. Expected values come from GameManager's settings and from the
 * player's account, which are read after that restart. Purchases go either through a Buy button or
 * straight to the IAPController, and both end in the same checks on coins or on the chain of
 * current offers.
 */
using Velmora.Engine;

namespace Velmora.Game.Tests;

/// <summary>Special offers, the inbox and the coupon as a player meets them.</summary>
public sealed class OfferPlayTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so no test sees the purchases or the
    /// clock of another.
    /// </summary>
    private readonly SlotPlayer _player = new(withNews: true);

    public void Dispose() => _player.Dispose();

    /// <summary>At the weekend two offers run; the machine's button opens one, which leads to the other, and each purchase brings its goods once.</summary>
    [Fact]
    public void A_tap_on_the_offers_button_leads_to_a_purchase()
    {
        var game = _player.Game;
        _player.Account.cheatsLevelUp();
        // After this week only Feast and Weekend are left to leaf through. The store's test below
        // skips the week and still finds FirstTime among its offers.
        ComeBackAfter(TimeSpan.FromDays(7));
        ComeBackFor("offer_feast");
        game.WaitFor("SpecialOffers/Feast").Tap("SpecialOffers/Feast");
        // With two offers the way is a ring: NextOffer leads from Feast to Weekend, and from
        // Weekend back to Feast.
        game.WaitFor("Offer_FeastPopup").Seconds(1).Tap("Offer_FeastPopup/NextOffer").WaitForEnd("Offer_FeastPopup");
        game.WaitFor("Offer_WeekendPopup").Seconds(1).Tap("Offer_WeekendPopup/NextOffer").WaitForEnd("Offer_WeekendPopup");
        game.WaitFor("Offer_FeastPopup").Seconds(1);
        // The hours may have any number of digits, so 47:05:09 and 120:00:00 both match.
        Assert.Matches("^[0-9]+:[0-9]{2}:[0-9]{2}$", game.Read("Offer_FeastPopup/Time"));

        ((ScriptedScreens)game.Stage.Device.Screens).Answers.Enqueue(DeviceAnswer.Cancel);
        // This purchase meets the Cancel queued above. The popup has to outlive it, so that the
        // player can try again.
        game.Tap("Offer_FeastPopup/Buy").Seconds(2);
        Assert.True(game.IsShown("Offer_FeastPopup"));
        // Noted only after the cancelled attempt, so the rise below can come from the second
        // purchase alone.
        var coins = _player.Account.coins;
        game.Tap("Offer_FeastPopup/Buy").WaitForEnd("Offer_FeastPopup").WaitUntil(() => _player.Account.coins > coins, "the goods");
        game.WaitUntil(() => GameManager.gameSettings!.GetCurrentOffer()!.asset_name == "Offer_Weekend", "the next offer");
    }

    [Fact]
    public void The_stores_offers_take_turns_and_one_that_is_bought_leaves()
    {
        var game = _player.Game;
        _player.Account.cheatsLevelUp();
        ComeBackFor("offer_feast");
        _player.Session.windowsManager!.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        // Names all that are visible, in a fixed order. Two visible offers give "Feast Weekend",
        // so a wait for "Feast" alone also waits until the others are hidden.
        string Shown() => string.Join(' ', new[] { "FirstTime", "Feast", "Weekend" }.Where(name => game.IsShown("Carousel/Offer_" + name)));
        // Nobody has tapped yet: the carousel itself has to move on from FirstTime to Feast within
        // ten seconds.
        game.WaitFor("Carousel/Previous").WaitUntil(() => Shown() == "Feast", "the next by itself", 10).Seconds(1);
        game.Tap("Carousel/Previous").WaitUntil(() => Shown() == "FirstTime", "the one before", 1);
        // A step back from the first offer goes round to the last one.
        game.Tap("Carousel/Previous").WaitUntil(() => Shown() == "Weekend", "the last", 1);
        // Before the taps the carousel moved by itself; eight seconds after them it must still
        // show what the player chose.
        game.Seconds(8);
        Assert.Equal("Weekend", Shown());

        // Three offers were in the chain, so a count of two means that the bought one has left.
        game.Tap("Carousel/Offer_Weekend/Buy").WaitUntil(() => GameManager.gameSettings!.GetCurrentChainOffers().Count == 2, "bought");
        game.WaitUntil(() => Shown() == "FirstTime", "the others from the start", 5);
    }

    [Fact]
    public void An_offer_that_was_bought_in_the_store_does_not_open_afterwards()
    {
        var game = _player.Game;
        _player.Account.cheatsLevelUp();
        ComeBackFor("offer_feast");
        _player.Account.fueComplete(Account.GiftOutOfSpins);
        var windows = _player.Session.windowsManager!;
        windows.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        game.WaitFor("Carousel/Previous").Seconds(1);
        // The popup is asked for while the store is open, and Feast is bought before the player
        // returns to the machine. What was asked for must not bring up the bought offer later.
        _player.Session.uiManager!.OpenPopupByType(PopupType.SpecialOffer);
        // Looked up before the purchase, because the chain no longer holds it afterwards; the same
        // object then serves to see it leave.
        var feast = GameManager.gameSettings!.GetCurrentChainOffers().Find(offer => offer.asset_name == "Offer_Feast")!;
        game.Core.IAPController.Buy(feast.key);
        game.WaitUntil(() => !GameManager.gameSettings.GetCurrentChainOffers().Contains(feast), "bought");
        game.Tap("Capsule").Tap("Complete").WaitForEnd("RewardPopup");
        // Two reward popups follow each other under the same name. Waiting for the end of Tap
        // keeps the second round from tapping the first popup again.
        for (var pack = 0; pack < 2; pack++)
        {
            game.WaitFor("RewardBaseElementsPopup/Tap").Tap("RewardBaseElementsPopup").WaitForEnd("RewardBaseElementsPopup/Tap");
        }

        windows.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        game.WaitFor("Offer_FirstTimePopup").Seconds(1).Tap("Offer_FirstTimePopup/CloseButton").WaitForEnd("Offer_FirstTimePopup");

        // The next leaves the player time to play.
        var closed = game.Stage.Clock.Now;
        // Either offer ends the wait, so a wrongly opened Feast fails at the next check instead of
        // running into the time limit.
        game.WaitUntil(() => game.IsShown("Offer_FeastPopup") || game.IsShown("Offer_WeekendPopup"), "the next offer", GameUIManager.PauseBetweenOffers + 60);
        Assert.False(game.IsShown("Offer_FeastPopup"));
        // The pause is measured on the stage's clock from the moment the first popup had closed.
        Assert.InRange(game.Stage.Clock.Now - closed, 200, 300);
    }

    /// <summary>From the inbox to the store, and what is bought there is doubled.</summary>
    [Fact]
    public void A_coupon_is_taken_from_the_inbox_and_raises_one_purchase()
    {
        var game = _player.Game;
        _player.Account.cheatsLevelUp();
        _player.Account.cheatsLevelUp();
        game.WaitUntil(() => _player.Account.level == 2, "at the coupon's level");
        ComeBackFor("coupon_weekend");
        // The coupon's event has begun, yet the coupon counts for nothing until the player
        // activates it in the inbox.
        Assert.False(GameManager.couponController!.IsUsable);
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.InboxPopup, false);
        game.WaitFor("InboxPopup").Seconds(1).Tap("InboxPopup/Activate").WaitForEnd("InboxPopup");
        game.WaitUntil(() => _player.Session.windowsManager!.currentState == WindowsManager.States.Bank, "in the store");
        Assert.True(GameManager.couponController.IsUsable);

        // It is no news from now on.
        Assert.Equal(_player.Account.events.Exists(entry => !entry.status && InboxPopup.IsShown(entry)), new Inbox().IsReady());

        var offer = GameManager.gameSettings!.store_offers.Find(row => row.asset_name == "XSmall-Package")!;
        // The amounts are listed by level, counted from zero: at level 2 the third one applies.
        var pack = GameManager.gameSettings.reward_coins.Find(row => row.id == offer.entity_id)!.data[_player.Account.level];
        var before = _player.Account.coins;
        // Bought while the coupon is usable; this moment decides about the doubling, not the one
        // in which the payment is confirmed.
        game.Core.IAPController.Buy(offer.key);

        // The question for the payment is open, and the coupon's time runs out.
        CouponData.Current!.isActivated = false;
        GameManager.couponController.UpdateCouponData();
        Assert.False(GameManager.couponController.IsUsable);
        game.WaitFor("CouponAfterPourchase").WaitForEnd("CouponAfterPourchase");
        // A pack of 1,000 has to add 2,000, although the coupon ran out before the payment was
        // done.
        Assert.Equal(before + 2 * pack, _player.Account.coins);
        Assert.False(GameManager.couponController.IsUsable);
    }

    [Fact]
    public void News_are_read_once_and_a_friend_is_answered()
    {
        var game = _player.Game;
        var account = _player.Account;
        account.cheatsLevelUp();
        game.WaitUntil(() => account.level > 0, "at the next location");
        account.cheatsSetCoins(1_000_000);
        // One step between the cheat and the request lets the game take in the new coins before
        // the house is paid for.
        game.Step();
        account.reqBuildingUp(0);
        game.WaitUntil(() => account.buildings[0].level > 0, "a house for others to strike");
        ComeBackAfter(TimeSpan.FromDays(2));
        // Taken anew because the game was restarted; the checks must not look at the account from
        // before.
        account = _player.Account;
        var unread = account.events.Count(entry => !entry.status && InboxPopup.IsShown(entry));
        Assert.InRange(unread, 1, 60);
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.InboxPopup, false);
        // Only hostile entries have to be read here. Others that are still unread do not hold up
        // the test.
        game.WaitFor("InboxPopup").WaitUntil(() => account.events.TrueForAll(entry => entry.status || !ChangeTargetPopup.IsHostile(entry)), "all read");
        game.WaitUntil(() => game.Read("InboxPopup/List/Name").Length > 0, "told who it was").Seconds(1);
        game.Tap("InboxPopup/CloseButton").WaitForEnd("InboxPopup");
    }

    /// <summary>Lets time pass until the next event of a kind has begun.</summary>
    private void ComeBackFor(string key)
    {
        // An event that is already running is passed over for the next start. With now at 1,000
        // and starts at 400, 5,000 and 9,000, the player stays away for 4,060 seconds and returns
        // a minute into the second. Without a later start, Min throws.
        var now = (long)_player.Account.getServerTime();
        var next = GameManager.gameSettings!.events.Where(entry => entry.event_key == key && entry.start_time > now).Min(entry => entry.start_time);
        ComeBackAfter(TimeSpan.FromSeconds(next - now + 60));
    }

    private void ComeBackAfter(TimeSpan time)
    {
        // The time passes before the restart, so the new login already finds the later date and
        // its events.
        _player.Game.Away(time).RestartGame().WaitForLogin();
        _player.WaitForMachine();
    }
}
