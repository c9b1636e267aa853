/*
 * Checks which coupon a player gets, how its periods follow one another, and that the controller
 * notices an event that starts late. The constructor puts one event and three coupons into the
 * Settings of the base class, tied by the key "c". xUnit builds a new instance for each case, so a
 * test may change the event or clear the list without touching the others.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Whose coupon it is, and how long it runs.</summary>
public sealed class CouponTests : AccountTest
{
    private const int Period = 1000;
    private const int End = 100_000;

    private readonly GameEvent _event = new() { id = 7, type = GameEventType.Coupon, event_key = "c", end_time = long.MaxValue };

    public CouponTests()
    {
        Settings.events = [_event];
        Settings.coupons = [Coupon(1, DepositorType.Depositor), Coupon(2, DepositorType.NONDepositor), Coupon(3, DepositorType.Both)];
    }

    [Theory]
    [InlineData(4, false, null)]
    [InlineData(5, false, 2)]
    [InlineData(5, true, 1)]
    [InlineData(9, true, 1)]
    [InlineData(10, true, null)]
    public void A_coupon_fits_the_level_and_whether_the_player_has_paid(int level, bool hasPaid, int? expected)
    {
        // Levels 5 to 9 fit, both ends included. Coupon 3 suits everybody, but the one for the
        // player's own kind comes earlier in the list and is expected instead.
        Assert.Equal(expected, Settings.GetActiveCoupon(level, hasPaid)?.id);
        // 7 is the id of the event, not of a coupon: once it is noted as the last one, none of its
        // coupons is offered.
        Push("last_coupon_id", (short)7);
        Assert.Null(Settings.GetActiveCoupon(level, hasPaid));
    }

    /// <param name="begun">When the last period began; 0 when none has.</param>
    /// <param name="left">Seconds that the player sees; below 0 the coupon is spent.</param>
    [Theory]
    [InlineData(0, 50_000, 50_000, Period, true)]
    [InlineData(0, End - 10, End - 10, 10, true)]
    [InlineData(50_000, 50_600, 50_000, 400, true)]
    [InlineData(50_000, 51_001, 51_001, Period, false)]
    [InlineData(End - 1500, End - 400, 400, 0, false)]
    public void A_period_follows_the_other_while_a_whole_one_fits_into_the_event(int begun, int now, int expected, int left, bool staysActivated)
    {
        _event.end_time = End;
        var coupon = Coupon(1, DepositorType.Both);
        var state = new CouponData { lastSeenDate = begun, isActivated = true };
        state.Update(coupon, _event, now);
        // A first period may be cut short: begun at 99,990 it has 10 seconds. A later one needs
        // all 1000: at 51,001 it begins anew and loses its activation, but at 99,600 just 400
        // remain. That remainder is what lastSeenDate then holds, a time so long past that the
        // coupon counts as spent.
        Assert.Equal((expected, staysActivated), (state.lastSeenDate, state.isActivated));
        Assert.Equal(left, Math.Max(0, state.SecondsLeft(coupon, _event, now)));
        Assert.Equal(left == 0, state.IsSpent(coupon, _event, now));

        // Asked again, nothing changes: a coupon that is spent does not come back.
        state.Update(coupon, _event, now + 1);
        Assert.Equal(left == 0, state.IsSpent(coupon, _event, now + 1));
    }

    [Fact]
    public void A_coupon_whose_event_began_during_the_session_counts_as_soon_as_it_is_taken()
    {
        Core.Instance.CreateLocalStorage();
        Core.Instance.localStorage!.SetUser(1);
        Push("level", (ushort)6);
        Settings.events.Clear();
        var controller = new CouponsController();
        controller.UpdateCouponData();
        // The controller has already looked and found no event, so Activate itself has to look
        // again.
        Settings.events.Add(_event);
        controller.Activate();
        Assert.True(controller.IsUsable);
        controller.Deregister();
    }

    private static Coupon Coupon(int id, DepositorType payer) => new()
    {
        id = id,
        event_key = "c",
        depositor_type = payer,
        level_min = 5,
        level_max = 9,
        active_period = Period,
    };
}
