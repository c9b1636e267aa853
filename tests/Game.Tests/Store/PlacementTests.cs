/*
 * Checks the rules for offering a video at one placement by calling the adverts controller and its
 * placement manager directly, without playing the game. The constructor sets up the shared Core in
 * a needed order and puts the server's time at day 1000. The tests then move Now, record videos as
 * shown, and ask CanShow or the controller which network would serve. Limits come from the
 * settings' rows, so the expectations follow their values; some tests rewrite those rows first.
 */
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>When and through whom a place may offer a video.</summary>
public sealed class PlacementTests : AccountTest
{
    private const PlacementType Place = PlacementType.location_placement;
    private const int Day = 24 * 3600;

    public PlacementTests()
    {
        // The storage has to exist before a user can be set in it, and User reads that user from
        // there.
        Core.Instance.CreateLocalStorage();
        Core.Instance.localStorage!.SetUser(1);
        Core.Instance.AnalyticsController.RunFromInitState();
        Adverts.RunFromInitState();
        Adverts.canShowAdsElements = true;
        Stage.Current.Step();
        // Far enough from zero that a date 999 days back is still positive. The times are
        // unsigned, and a smaller start would wrap round to a huge number.
        Now = 1000 * Day;
    }

    private static ADSController Adverts => Core.Instance.ADSController;

    private static ADSPlacementsManager Placements => Adverts.placementsManager;

    private static CurrentUserStorage User => Core.Instance.localStorage!.user!;

    private static AdPlacement Row => Settings.ad_placement.First(row => row.placement == Place);

    /// <summary>
    /// Reading asks the account and writing pushes a new server time, so "Now += 10" moves the time
    /// on from wherever it stands.
    /// </summary>
    private ulong Now
    {
        get => Account.getServerTime();
        set => Push("server_time", value);
    }

    /// <summary>
    /// Two conditions: some network has to serve the place, and the place itself has to be free of
    /// its waiting time and daily limit.
    /// </summary>
    private static bool CanShow => Placements.GetPlacementSource(Place) is not null && Placements.CheckCanShowPlacement(Place);

    /// <summary>
    /// Without rich traffic one purchase counts however old it is. With it, a purchase counts for
    /// 13 days and no longer on the 14th; without purchases the first 29 days count and the 30th
    /// does not.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 0, 999, UserPayerType.not_payer)]
    [InlineData(false, 1, 999, 999, UserPayerType.payer)]
    [InlineData(true, 1, 13, 999, UserPayerType.payer)]
    [InlineData(true, 1, 14, 999, UserPayerType.not_payer)]
    [InlineData(true, 0, 0, 29, UserPayerType.payer)]
    [InlineData(true, 0, 0, 30, UserPayerType.not_payer)]
    public void Valuable_players_count_as_payers_only_for_a_while(bool isRich, uint purchases, int daysSincePurchase, int daysHere, UserPayerType expected)
    {
        User.isRichTraffic = isRich;
        Push("analytics_deposit_counter", purchases);
        // Pushed even when there are no purchases. The last case has a purchase time of this very
        // moment and still gives not_payer, so the counter decides whether the time matters.
        Push("last_purchase_time", Now - (ulong)(daysSincePurchase * Day));
        Push("time_of_registration", Now - (ulong)(daysHere * Day));
        Assert.Equal(expected, Placements.GetUserPayerType(Placements.GetUserTrafficType()));
    }

    [Fact]
    public void Each_video_has_to_be_waited_for_and_the_day_has_an_end_of_them()
    {
        // Also when the game chooses the network anew, as it does after each login.
        var seen = 0;
        // The loop has no limit of its own: it ends when the place refuses although its waiting
        // time is over, which is the day's limit.
        for (; CanShow; seen++)
        {
            Placements.SetPlacementShowADSData(Place);
            Adverts.UpdateADSData();
            Placements.SetPlacementToCompleteShow(Place);
            Assert.False(CanShow);
            // Five seconds before the end of the waiting time the answer is still no, and five
            // seconds after it yes. With a cooldown of 60 that is 55 and 65. The subtraction is
            // unsigned, so the cooldown must be at least 5.
            Now += (ulong)Row.cooldown - 5;
            Assert.False(CanShow);
            Now += 10;
        }

        // Both networks have shown what they may.
        Assert.Equal(2 * Row.ads_per_day, seen);
        // Clearing the counts opens the place again.
        Adverts.ResetPlacementsImpressionsNumber(false);
        Assert.True(CanShow);
        Placements.SetPlacementShowADSData(Place);
        Now += (ulong)Row.cooldown + 5;
        // Clearing the counts does not make the day new: a video was recorded just before, so the
        // next one is not the day's first.
        Adverts.ResetPlacementsImpressionsNumber(false);
        Assert.False(Placements.CheckFirstShowInDayForPlacement(Place));
    }

    [Fact]
    public void A_clock_that_was_years_ahead_holds_back_no_videos()
    {
        // The reset and the video are both recorded 3,000 days ahead, before the time returns.
        Now += 3000 * Day;
        Adverts.ResetPlacementsImpressionsNumber(false);
        Placements.SetPlacementShowADSData(Place);
        Now -= 3000 * Day;
        // Without this the last video would lie 3,000 days in the future, and no waiting time
        // counted from it would end soon.
        User.ForgetTheFuture((int)Now, Account.getServerDay());
        Assert.True(CanShow);
        Now += Day;
        Adverts.ResetPlacementsImpressionsNumber(false);
        Assert.True(Placements.CheckFirstShowInDayForPlacement(Place));
    }

    [Theory]
    [InlineData(AdvertisingNetworkType.guru, "GuruTraff", AdvertisingNetworkType.iron_source)]
    [InlineData(AdvertisingNetworkType.iron_source, "IronSource", AdvertisingNetworkType.guru)]
    public void The_other_network_steps_in_for_one_without_videos(AdvertisingNetworkType first, string name, AdvertisingNetworkType other)
    {
        // All rows get the same first network, so the choice does not depend on which row applies
        // to the player.
        Settings.ad_placement_network_priority.ForEach(row => row.first_network = first);
        Assert.Same(Adverts.GetAdsSourceByType(first), Adverts.GetCurrentAvailableSource(Place));
        Stage.Current.Device.Videos(name).HasVideos = false;
        Assert.Same(Adverts.GetAdsSourceByType(other), Adverts.GetCurrentAvailableSource(Place));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(100, true)]
    public void After_the_first_video_of_the_day_chance_decides(int chance, bool isGuru)
    {
        Settings.ad_placement_network_priority.ForEach(row =>
        {
            // The first network is set to the one that is not expected. A choice by priority alone
            // would therefore fail in both cases.
            row.first_network = isGuru ? AdvertisingNetworkType.iron_source : AdvertisingNetworkType.guru;
            row.ad_placement_network_chance.ForEach(each => each.chance = chance);
        });
        // Chance comes into play only after a video has been recorded for the day, so one is
        // recorded first.
        Placements.SetPlacementShowADSData(Place);
        // Chances of 0 and 100 leave nothing to luck, so 200 draws must all agree.
        Assert.All(Enumerable.Range(0, 200), _ => Assert.Equal(isGuru, Adverts.GetCurrentAvailableSource(Place) is GuruTraffWrapper));
    }

    [Fact]
    public void The_bridge_tells_why_there_is_no_video()
    {
        var heard = new List<string>();
        GuruTraff.VideoDidFailToLoad += Hear;
        GuruTraff.GetInstance().videoDidFailToLoadEvent("default\n1");
        // Neither a message without a second line nor one whose second line is no number may reach
        // the listener: of three messages, one is heard.
        GuruTraff.GetInstance().videoDidFailToLoadEvent("default");
        GuruTraff.GetInstance().videoDidFailToLoadEvent("default\nmany");
        // The event is static and would keep calling this listener after the test, so it is taken
        // off before the check that may fail.
        GuruTraff.VideoDidFailToLoad -= Hear;
        Assert.Equal(["default ErrorNoAds"], heard);

        void Hear(string placement, AdError error) => heard.Add($"{placement} {error}");
    }
}
