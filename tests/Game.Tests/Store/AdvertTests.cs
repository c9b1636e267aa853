/*
 * Follows rewarded videos through the whole game, from the offer to the balance, including
 * cancelled, failed and interrupted ones. Most tests read the promised reward from Placements, tap
 * an offer and wait until the balance has grown by just that much. The device's answer comes from
 * Videos, which hands out queued answers and otherwise lets the video count as watched, or from
 * PendingVideo, which keeps it back until the test calls End. A PendingVideo has to be in place
 * before the tap.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Videos pay what they promise, once, and never leave the game shut.</summary>
public sealed class AdvertTests : IDisposable
{
    /// <summary>
    /// Seconds. Short enough to be waited out, yet longer than the few seconds a test spends on
    /// pages and animations; otherwise an offer could be back before its absence is checked.
    /// </summary>
    private const int Cooldown = 40;

    /// <summary>
    /// The settings are made anew for the day asked for, so the short cooldown also holds once a
    /// test has moved on to the next day.
    /// </summary>
    private readonly SlotPlayer _player = new(options => options with
    {
        Settings = day =>
        {
            var settings = GameDesign.Create(day);
            settings.ad_placement.ForEach(row => row.cooldown = Cooldown);
            return settings.ToJson();
        },
    }, withNews: true);

    private GameDriver Game => _player.Game;

    /// <summary>
    /// The cast works as long as the scripted screens are in place; after a test has put a
    /// PendingVideo there, it throws.
    /// </summary>
    private ScriptedScreens Videos => (ScriptedScreens)Game.Stage.Device.Screens;

    private ADSPlacementsManager Placements => Game.Core.ADSController.placementsManager;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_player_without_spins_earns_some_by_a_video()
    {
        // Whether videos may be offered is known a little later than that the spins are gone.
        Game.WaitUntil(() => Game.Core.ADSController.canShowAdsElements, "the player's segment known");
        // Switched off by hand to show that a lack of spins alone brings no offer. UpdateADSData
        // below makes the game look at the flag again.
        Game.Core.ADSController.canShowAdsElements = false;
        _player.Account.fueComplete(Account.GiftOutOfSpins);
        _player.WithSpins(0);
        Game.Seconds(1);
        Assert.False(Game.IsShown("SpinsForVideo"));
        Game.Core.ADSController.canShowAdsElements = true;
        Game.Core.ADSController.UpdateADSData();
        var promised = Placements.GetADSReward(PlacementType.out_of_spins_on_slot_placement).spins;
        Assert.Equal($"+{promised}", Game.Read("SpinsForVideo/Reward"));
        // The balance was 0, so the reward alone makes up the new one. The four seconds let the
        // counter arrive before it is checked.
        Game.Tap("SpinsForVideo").WaitUntil(() => _player.Account.spins == promised, "the spins paid").WaitForEnd("SpinsForVideo").Seconds(4);
        _player.CheckBalances();

        // Closed before its end, the next one pays nothing, and the counter stays right.
        _player.WithSpins(0);
        // The cooldown of the paid video has to pass first: 40 seconds, and 2 to spare.
        Game.Seconds(Cooldown + 2).WaitFor("SpinsForVideo");
        _player.WithSpins(0);
        Videos.Answers.Enqueue(DeviceAnswer.Cancel);
        Game.Tap("SpinsForVideo").WaitForEnd("SpinsForVideo").Seconds(2);
        // A counter that still waited for the cancelled video's spins would not follow this change
        // to 7.
        _player.WithSpins(7);
        _player.CheckBalances();
    }

    [Fact]
    public void The_village_pays_coins_for_a_video_and_offers_the_next_one_later()
    {
        GoTo(WindowsManager.States.Village);
        var before = _player.Account.coins;
        var promised = Placements.GetADSReward(PlacementType.location_placement).CoinsAmount;
        Game.Tap("VideoButton").WaitUntil(() => _player.Account.coins == before + promised, "the coins paid").Seconds(2);
        Assert.False(Game.IsShown("VideoButton"));
        Assert.False(_player.Session.IsBlockInput);

        // Neither a visit elsewhere nor a new login brings it back before its time.
        GoTo(WindowsManager.States.Slot);
        GoTo(WindowsManager.States.Village);
        _player.Session.hudManager!.ShowAll();
        // About 5 of the 40 seconds are gone by now, 2 after the payment and 1.5 for each page, so
        // the button must still be away. Waiting a full cooldown below then reaches past its end.
        Game.Step(2);
        Assert.False(Game.IsShown("VideoButton"));
        Game.Seconds(Cooldown).WaitFor("VideoButton");
    }

    [Fact]
    public void A_new_day_has_new_videos_also_for_who_stays_in_the_game()
    {
        GoTo(WindowsManager.States.Village);
        Game.WaitFor("VideoButton");
        // So many views use up the day's allowance, as the missing button shows. The loop changes
        // just the records that exist, which is why the button is awaited first.
        Game.Core.localStorage!.user!.placements.ForEach(record => record.impressionsNumber = 99);
        Game.Core.ADSController.UpdateADSData();
        Assert.False(Game.IsShown("VideoButton"));
        // The time away is what the server's clock, not the device's, has left of the day, so the
        // game crosses into the next one without being restarted.
        Game.Away(TimeSpan.FromSeconds(DateTimeUtils.GetSecondsToEndOfDay(_player.Account.getServerTime()))).WaitFor("VideoButton", 10);
    }

    [Fact]
    public void A_video_that_cannot_be_shown_gives_the_game_back()
    {
        GoTo(WindowsManager.States.Village);
        Videos.Answers.Enqueue(DeviceAnswer.Fail);
        Game.Tap("VideoButton").WaitFor("ErrorsPopup/Button").Seconds(1).Tap("ErrorsPopup/Button").WaitForEnd("ErrorsPopup");
        Assert.False(Game.IsShown("ConnectPopup"));
        Assert.False(Game.Stage.Sound.Paused);
        // No answer is queued now, so this video is watched to its end. That the button is still
        // there to be tapped shows that the failed one began no cooldown.
        Game.Tap("VideoButton").WaitForEnd("VideoButton");

        // Nobody has a video, and an offer asks all the same.
        Game.Core.ADSController.ShowVideo(null, ClickSender.Helper, "helper_placement");
        // Reaching the menu proves that input is free again after the error.
        Game.WaitFor("ErrorsPopup/Button").Seconds(1).Tap("ErrorsPopup/Button").WaitForEnd("ErrorsPopup").Tap("MenuButton").WaitFor("MenuWindow");
    }

    [Fact]
    public void A_video_watched_while_the_line_breaks_is_paid_after_the_next_login()
    {
        GoTo(WindowsManager.States.Village);
        var before = _player.Account.coins;
        var promised = Placements.GetADSReward(PlacementType.location_placement).CoinsAmount;
        var video = new PendingVideo();
        Game.Stage.Device.Screens = video;
        Game.Tap("VideoButton");
        Game.StopServices();
        Game.WaitUntil(() => !Game.Core.IsLogedInToGameServer(), "offline");
        // The video ends while there is no server to report it to, so the view has to be kept
        // until the next login.
        video.End!(DeviceAnswer.Accept);
        Game.StartServices();
        Game.WaitForLogin().WaitUntil(() => _player.Account.coins == before + promised, "the coins paid", 90).Seconds(3);
        // The wait above ends as soon as the sum is right; three seconds later a second payment
        // would show here.
        Assert.Equal(before + promised, _player.Account.coins);
    }

    /// <summary>The session goes on, so the reward comes to the button that offered the video.</summary>
    [Fact]
    public void A_video_that_ends_while_the_line_is_cut_for_a_moment_is_paid_once()
    {
        GoTo(WindowsManager.States.Village);
        var before = _player.Account.coins;
        var promised = Placements.GetADSReward(PlacementType.location_placement).CoinsAmount;
        var video = new PendingVideo();
        Game.Stage.Device.Screens = video;
        Game.Tap("VideoButton").CutConnection();
        // The game must have noticed the break before the video ends, or the report would not fall
        // into the gap.
        Game.WaitUntil(Game.Core.IsReconnectToBaseServer, "looking for the connection");
        video.End!(DeviceAnswer.Accept);
        Game.WaitForLogin().WaitUntil(() => _player.Account.coins == before + promised, "the coins paid").Seconds(3);
        Assert.Equal(before + promised, _player.Account.coins);
        Assert.False(_player.Session.IsBlockInput);
    }

    /// <summary>Who was away for long, or had lost the line, is in a new session, where nobody waits for the old one's video.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_video_that_outlives_its_session_is_paid(bool isLineLost)
    {
        GoTo(WindowsManager.States.Village);
        // The old Account object serves as the mark of the session: after a new login GameManager
        // holds another one, which the wait below tells from this.
        var (before, session) = (_player.Account.coins, _player.Account);
        var promised = Placements.GetADSReward(PlacementType.location_placement).CoinsAmount;
        var video = new PendingVideo();
        Game.Stage.Device.Screens = video;
        Game.Tap("VideoButton");
        // Two ways to a new session: the services are gone until the account is dropped, or the
        // game spends 20 minutes in the background.
        if (isLineLost)
        {
            Game.StopServices().WaitUntil(() => GameManager.account is null, "the session over").StartServices();
        }
        else
        {
            Game.Pause(true).Away(TimeSpan.FromMinutes(20)).Pause(false);
        }

        Game.WaitUntil(() => GameManager.account is { } account && account != session, "a new session").WaitForLogin().Seconds(3);
        // Called after the new login has settled, so the answer goes to a callback that belongs to
        // the old session.
        video.End!(DeviceAnswer.Accept);
        Game.WaitUntil(() => _player.Account.coins == before + promised, "the coins paid", 20).Seconds(3);
        Assert.Equal(before + promised, _player.Account.coins);
    }

    /// <summary>It stands still until the video's spins have landed. Others came meanwhile; and a new session waits for no old video.</summary>
    [Theory]
    [InlineData(DeviceAnswer.Accept, false)]
    [InlineData(DeviceAnswer.Cancel, false)]
    [InlineData(DeviceAnswer.Accept, true)]
    public void The_counter_is_right_after_a_video_for_spins(DeviceAnswer answer, bool isSessionOver)
    {
        Game.WaitUntil(() => Game.Core.ADSController.canShowAdsElements, "the player's segment known");
        _player.Account.fueComplete(Account.GiftOutOfSpins);
        _player.WithSpins(0);
        var (video, session) = (new PendingVideo(), _player.Account);
        Game.Stage.Device.Screens = video;
        // End is null until the game has asked the device, so the test waits for it; calling it
        // sooner would throw.
        Game.WaitFor("SpinsForVideo").Tap("SpinsForVideo").WaitUntil(() => video.End is not null, "the video");
        // The balance changes under the running video. The reward must come on top of these 3, not
        // of the 0 from which the video began.
        _player.WithSpins(3);
        if (isSessionOver)
        {
            Game.StopServices().WaitUntil(() => GameManager.account is null, "the session over").StartServices();
            Game.WaitUntil(() => GameManager.account is { } account && account != session, "a new session").WaitForLogin().Seconds(3);
        }

        video.End!(answer);
        if (answer == DeviceAnswer.Accept)
        {
            var promised = Placements.GetADSReward(PlacementType.out_of_spins_on_slot_placement).spins;
            Game.WaitUntil(() => _player.Account.spins == 3 + promised, "the spins paid");
            // If 10 spins are promised, the balance is 13. In the same session the counter still
            // begins with 0/, because the spins have not landed; after a new login it begins with
            // 13/.
            Assert.StartsWith(isSessionOver ? $"{3 + promised}/" : "0/", Game.Read("Counter/Count"), StringComparison.Ordinal);
        }

        _player.CheckBalances();
    }

    [Fact]
    public void Whoever_leaves_the_store_short_of_everything_is_offered_a_video_once()
    {
        _player.WithSpins(4);
        GoTo(WindowsManager.States.Bank);
        // Coming back from the bank with 4 spins is what brings up the popup.
        GoTo(WindowsManager.States.Slot);

        // It opens where the player spins: a tap that was meant for the machine starts no film.
        Game.WaitFor("FreeCoinsPopup/Watch").Tap("FreeCoinsPopup/Watch").Seconds(1);
        Assert.True(Game.IsShown("FreeCoinsPopup/Watch"));
        var promised = Placements.GetADSReward(PlacementType.exit_from_the_shop_placement).spins;
        Game.Tap("FreeCoinsPopup/Watch").WaitForEnd("FreeCoinsPopup").WaitUntil(() => _player.Account.spins == 4 + promised, "the spins paid");
        // The same shortage and the same way through the bank as before, so a missing popup can be
        // due to nothing but the first offer.
        _player.WithSpins(4);
        GoTo(WindowsManager.States.Bank);
        GoTo(WindowsManager.States.Slot);
        Game.Seconds(2);
        Assert.False(Game.IsShown("FreeCoinsPopup"));
    }

    /// <summary>Closed too soon; and watched, but not paid, because the server counted another one just before.</summary>
    [Theory]
    [InlineData(DeviceAnswer.Cancel, "The film was not over yet")]
    [InlineData(DeviceAnswer.Accept, "This one paid nothing")]
    public void A_popup_whose_video_brings_nothing_says_why(DeviceAnswer answer, string words)
    {
        _player.WithSpins(4);
        GoTo(WindowsManager.States.Bank);
        GoTo(WindowsManager.States.Slot);
        Game.WaitFor("FreeCoinsPopup/Watch").Seconds(1);
        // Reports a view for the same placement without going through the popup. The popup is open
        // by then, so its offer stands although the server will not pay for it.
        _player.Account.reqVideoViewCompleted(Placements.GetPlacementID(PlacementType.exit_from_the_shop_placement), 1);
        Game.Step();
        Videos.Answers.Enqueue(answer);
        Game.Tap("FreeCoinsPopup/Watch").WaitFor("FreeCoinsPopup/Leave");
        Assert.StartsWith(words, Game.Read("FreeCoinsPopup/Words"), StringComparison.Ordinal);
        Assert.Equal("", Game.Read("FreeCoinsPopup/Amount"));
        Game.Tap("FreeCoinsPopup/Leave").WaitForEnd("FreeCoinsPopup");
    }

    [Fact]
    public void One_of_the_cards_after_a_film_holds_the_reward_and_the_machine_comes_back()
    {
        var windows = _player.Session.windowsManager!;
        windows.OpenWindow<ADSWindow>(autoOpen: true);
        Game.WaitFor("Card2").Tap("Card2").Seconds(2);
        // No reward is set yet, so a tap on a card must not end the window.
        Assert.NotNull(windows.activeWindow);

        var reward = new TReward { type = SettingRewardType.video_ads };
        reward.elements.Add(new TRewardElement { type = ERewardElementType.spins, amount = 1200 });
        windows.GetWindow<ADSWindow>().SetReward(reward);
        // The second tap meets a card that is already chosen; the caption and the hidden neighbour
        // are checked after both.
        Game.Tap("Card2").Tap("Card2").Seconds(2);
        Assert.Equal("+1,200 SPINS", Game.Read("Card2/Caption"));
        Assert.False(Game.IsShown("Card1"));
        Game.WaitUntil(() => _player.IsFree && windows.activeWindow is null, "the machine free", 5);
    }

    private void GoTo(WindowsManager.States page)
    {
        _player.Session.windowsManager!.OpenTabByType(page, ignorePopupOpened: true);
        // Lets the change of page finish. This time counts towards a running cooldown.
        Game.Seconds(1.5);
    }

    /// <summary>A video that goes on until the test ends it.</summary>
    private sealed class PendingVideo : IDeviceScreens
    {
        /// <summary>
        /// Null until the device is asked; another question would replace the callback of the one
        /// before.
        /// </summary>
        public Action<DeviceAnswer>? End { get; private set; }

        public void Ask(DeviceQuestion question, Action<DeviceAnswer> answered) => End = answered;
    }
}
