/*
 * Plays the rewards calendar through its popup and checks that a day is paid once, whatever other
 * rewards arrive meanwhile. Gate tells whether a claim is due, Open sends the popup message and
 * waits for the Claim button, and the tests then tap buttons or fire reward events by hand. xUnit
 * creates the class anew for each test, so each has a SlotPlayer of its own, which Dispose ends.
 * Its settings put gifts at a progress of 2, 5 and 10, and the expected views follow from these
 * numbers.
 */
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class RewardCalendarTests : IDisposable
{
    private static readonly RewardCalendar Gate = new();

    private readonly SlotPlayer _player = new(options => options with
    {
        Settings = day =>
        {
            var settings = Services.GameDesign.Create(day);
            settings.level_rewards_calendar = 1;
            settings.rewards_calendar_main_progress.Clear();
            settings.rewards_calendar_main_progress.AddRange(new[] { 2, 5, 10 }.Select(at => new RewardCalendarProgress { day = at, ureward = new UReward { spins = at } }));
            return settings.ToJson();
        },
    });

    public void Dispose() => _player.Dispose();

    /// <summary>Single goods, a gift beside them, and a capsule: every way ends with the calendar closed and all paid once.</summary>
    [Fact]
    public void Each_day_pays_once_and_the_gift_comes_on_its_day()
    {
        var game = _player.Game;
        for (var day = 1; day <= 4; day++)
        {
            Assert.True(Gate.IsReady());
            Open();
            game.Tap("Claim").WaitFor("DayReward/Complete", 30).Tap("DayReward/Complete");
            // The loop ends at day 4 and the gifts lie at 2, 5 and 10, so day 2 is the one day
            // with a second popup to complete.
            if (day == 2)
            {
                game.WaitFor("GiftRewardPopup/Complete", 30).Tap("GiftRewardPopup/Complete");
            }

            if (day == 1)
            {
                // The professor's farewell holds up nobody who has seen enough.
                game.Seconds(1.5).Tap("RewardsCalendarPopup/CloseButton").Seconds(0.5);
                Assert.False(game.IsShown("RewardsCalendarPopup"));
            }

            // From day 2 on nobody taps the close button; the calendar has to go by itself.
            game.WaitForEnd("RewardsCalendarPopup", 30);
            Assert.False(game.IsShown("GiftRewardPopup"));
            game.WaitUntil(() => _player.Account.rewards_calendar_progress == day, "the day is counted");
            Assert.False(Gate.IsReady());
            // Moves the account on to the next calendar day, without which the gate would stay
            // shut and the next round could not claim.
            _player.Account.cheatNewRewardCalendarDay();
            game.WaitUntil(Gate.IsReady, "the next day");
        }

        _player.CheckBalances();
    }

    [Fact]
    public void Gifts_are_opened_next_or_still_closed()
    {
        _player.Rewrite(state => (state["Daily"]!["CalendarProgress"], state["Daily"]!["CalendarWeek"]) = (4, 4));
        Open();
        // With a progress of 4 the gift at 2 is behind the player, 5 is next and 10 is still
        // closed. All nine names are asked for, so a gift that shows two states at once fails as
        // well.
        Assert.Equal(["Opened0", "Next1", "Closed2"], new[] { "Opened0", "Closed0", "Next0", "Opened1", "Closed1", "Next1", "Opened2", "Closed2", "Next2" }.Where(_player.Game.IsShown));
        Assert.True(_player.Game.IsShown("Day5/Rays"));
        Assert.False(_player.Game.IsShown("Day4/Rays"));
    }

    /// <summary>The day was claimed elsewhere meanwhile. Rewards of others are not the answer, and the player is not locked in.</summary>
    [Fact]
    public void A_lost_claim_gives_the_buttons_back()
    {
        var game = _player.Game;
        Open();
        var other = new TReward { type = SettingRewardType.weeks_reward_calendar, subType = ERewardSubType.None };
        other.elements.Add(new TRewardElement { type = ERewardElementType.spins, amount = 5 });
        Velmora.Game.Net.Event.fireOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, [other], 1L);
        game.Seconds(2);
        Assert.True(game.IsShown("Claim"));

        // Claims past the popup, which therefore still offers a button for a day that is already
        // taken.
        _player.Account.reqIncRewardsCalendarProgress();
        game.WaitUntil(() => !Gate.IsReady(), "claimed elsewhere");
        game.Tap("Claim").Seconds(2);
        Assert.False(game.IsShown("Claim"));
        // The button went away with the tap and no reward will follow, so it has to come back by
        // itself within 20 seconds.
        game.WaitFor("Claim", 20).Seconds(1).Tap("RewardsCalendarPopup/CloseButton").WaitForEnd("RewardsCalendarPopup");
        Assert.False(_player.Session.IsBlockInput);
    }

    [Fact]
    public void A_purchase_that_arrives_meanwhile_is_not_the_days_reward()
    {
        var game = _player.Game;
        Open();
        // The answer to the claim is held back, so the purchase below arrives exactly while the
        // popup is waiting for a reward.
        game.HoldAnswers().Tap("Claim").Step(3);
        var bought = new TReward { type = SettingRewardType.store, subType = ERewardSubType.None };
        bought.elements.Add(new TRewardElement { type = ERewardElementType.spins, amount = 777 });
        Velmora.Game.Net.Event.fireOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, [bought], 1L);
        game.Seconds(3);
        Assert.False(game.IsShown("DayReward/Complete"));
        game.LetAnswer().WaitFor("DayReward/Complete", 30);
    }

    private void Open()
    {
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.RewardsCalendarPopup, true);
        _player.Game.WaitFor("Claim").Seconds(2);
    }
}
