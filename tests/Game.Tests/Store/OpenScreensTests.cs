using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Nobody closes a screen because a live event begins or ends.</summary>
public sealed class OpenScreensTests : IDisposable
{
    private readonly SlotPlayer _player = new();

    /// <summary>Somebody whose first days, with an offer of their own, are over.</summary>
    public OpenScreensTests() => _player.Rewrite(data => (data["Level"], data["Spins"], data["Offers"]!["FirstStart"], data["Offers"]!["FirstBought"]) = (10, 500, 1, 1));

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Offers_and_coupons_come_to_open_screens_and_leave_them()
    {
        var game = _player.Game;
        WaitFor("offer_feast");
        Open(GameUIEnum.InboxPopup);
        Assert.False(game.IsShown("InboxPopup/Activate") || game.IsShown("SpecialOffers/Feast"));
        game.WaitFor("InboxPopup/Activate", 30).WaitFor("SpecialOffers/Feast", 1).Tap("InboxPopup/CloseButton").WaitForEnd("InboxPopup");
        _player.Session.windowsManager!.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        game.WaitFor("Carousel/Offer_Feast", 5);

        // The last period of the coupon has begun, and ends with its event.
        _player.Session.windowsManager.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        var end = GameManager.couponController!.coupon!.couponEvent!.end_time;
        game.Away(TimeSpan.FromSeconds(end - (long)_player.Account.getServerTime() - 3600)).Seconds(5);
        _player.WaitForMachine();
        CouponData.Current!.lastSeenDate = 0;
        GameManager.couponController.UpdateCouponData();
        game.Away(TimeSpan.FromSeconds(end - (long)_player.Account.getServerTime() - 15)).Seconds(1);
        Open(GameUIEnum.StoreCouponPopup);
        game.Seconds(1);
        Assert.True(game.IsShown("StoreCouponPopup"));
        game.WaitForEnd("StoreCouponPopup", 30);
        game.WaitUntil(() => !game.IsShown("SpecialOffers/Feast"), "the offer gone, too", 5);
    }

    /// <summary>One ends in the second in which the other begins.</summary>
    [Fact]
    public void Of_two_fuel_events_in_a_row_the_second_shows_at_once()
    {
        var game = _player.Game;
        WaitFor("fuel_2");
        game.WaitFor("FuelBarEventButton").Seconds(30);
        var running = GameManager.gameSettings!.GetActiveEventsByType(GameEventType.FuelBar)![0];
        Assert.Equal(("fuel_2", running.id), (running.event_key, (int)_player.Account.mfb_cur));
        Assert.StartsWith("59:59:", game.Read("FuelBarEventButton/Time"), StringComparison.Ordinal);
        Assert.True(game.IsShown("FuelBar"));
    }

    /// <summary>Lets time pass until some seconds before the next event of a kind.</summary>
    private void WaitFor(string key)
    {
        var now = (long)_player.Account.getServerTime();
        var next = GameManager.gameSettings!.events.Where(entry => entry.event_key == key && entry.start_time > now).Min(entry => entry.start_time);
        _player.Game.Away(TimeSpan.FromSeconds(next - now - 15)).Seconds(3);
        _player.WaitForMachine();
    }

    private void Open(GameUIEnum popup)
    {
        Messages.Send(MsgName.OPEN_GAME_POPUP, popup, false);
        _player.Game.WaitFor(popup.ToString());
    }
}
