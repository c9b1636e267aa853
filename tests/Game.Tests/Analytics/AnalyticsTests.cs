/*
 * Checks the text that reaches the outside services when the account reports something. The
 * constructor switches analytics on, hooks the calls to three native services and pushes a known
 * place, star count and level, which the expected texts then repeat. Reports wait in
 * AnalyticsMessages until process is called; Told clears the list, runs an action, processes the
 * queue and joins what arrived. Tests that need another state push it before they call Told.
 */
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>What the account's reports look like to those outside.</summary>
public sealed class AnalyticsTests : AccountTest
{
    private readonly List<string> _told = [];

    public AnalyticsTests()
    {
        var core = Core.Instance;
        // Must be set before anything is sent, as reports made without this flag are dropped.
        core.environmentSettings.debugMask = DebugMask.AnalyticsEnabled;
        core.CreateLocalStorage();
        core.AnalyticsController.Run();
        core.AnalyticsController.BackOffice!.AppOpen("", "", false);
        foreach (var service in new[] { "velmora.backoffice.Bridge", "AppsFlyer", "Facebook" })
        {
            // Text arguments alone are kept, with separators turned into spaces and empty ones
            // left out, so that one call becomes one readable line.
            core.Stage.Device.Native(service).Called += call =>
                _told.Add(string.Join(' ', call.Arguments.OfType<string>().Select(text => text.Replace("bo_sep\n", " ").Trim()).Where(text => text.Length > 0)));
        }

        Push("current_world_id", 1);
        Push("current_location_id", 2);
        Push("stars", 40u);
        Push("level", 7);
        Push("analytics_deposit_counter", 1u);
        // The setup above may have queued reports of its own. They are sent and forgotten here, so
        // that a test starts with an empty list.
        AnalyticsMessages.process();
        _told.Clear();
    }

    [Fact]
    public void Reports_name_the_place_and_leave_out_what_does_not_fit()
    {
        // World 0 and location 3 come from the arguments, not from the pushed place, and the stars
        // are one more than the 40 pushed.
        Assert.Equal("Location WorldID=0 LocationID=3 Stars=41 Repair=0 BuildingID=4 BuildingLevel=2 Complete=1 PuzzleComplete=0 IsDepositorClient=1",
            Told(() => Account.analyticsLocation(0, 3, 4, 2, isComplete: true, isPuzzleComplete: false, isRepair: false)));
        // A negative time to end is left out here, whereas the tournament below reports -1 once it
        // is over.
        Assert.Equal("StoreCouponPopup CouponAction=2 CouponID=5 LocationID=2 WorldID=1 Level=7 IsDepositorClient=1",
            Told(() => Account.analyticsStoreCouponPopup(CouponAction.Closed, 5, timeToEnd: -1)));
        Assert.Equal("TournamentShowUp IsAuto=1 Timetoend=-1 WorldID=1 LocationID=2 Stars=40 IsDepositorClient=1 TournamentID=0 TournamentType=0 PopupID=Won",
            Told(() => Account.analyticsTournamentShowUp(isAuto: true, "Won", isOver: true)));
        Assert.Equal("Gifts PackId=3 StatueId=4 SendBack=0 Request=1 LocationId=2 WorldId=1 Stars=40 IsDepositiorClient=1 GiftType=Statue_Request",
            Told(() => Account.analyticsGifts(Account.GiftType.Statue_Request, 3, 4, request: true)));
        Assert.Equal("SetABGroup AB_Group=0_V0", Told(() => Account.analyticsABGroup(0)));
        // Upgrade 1 has no tutorial report of its own, upgrade 2 has.
        Assert.Equal("", Told(() => Account.analyticsBuildingUpgrade(1)));
        Assert.Equal("Tutorial TutorialStepID=1600 TutorialStep=building_upgrade_2", Told(() => Account.analyticsBuildingUpgrade(2)));
    }

    /// <summary>
    /// 360 is the last id told as 0; from 361 on the id itself is given. 4294967296 is 2 to the
    /// power of 32, too large for 32 bits, and the report then goes from the event's name straight
    /// to CoinsCollect.
    /// </summary>
    [Theory]
    [InlineData(360, " OpponentUserId=0 ")]
    [InlineData(361, " OpponentUserId=361 ")]
    [InlineData(4_294_967_296, "PlayersInteract CoinsCollect=")]
    public void Opponents_are_named_when_they_are_people(ulong id, string expected)
    {
        Account.lastSpinResult = new() { enemy = new() { user_info = new() { dbid = id } } };
        Assert.Contains(expected, Told(() => Account.analyticsPlayersInteract(isRaid: false, 900, StrikeOutcome.Hit)), StringComparison.Ordinal);
    }

    [Fact]
    public void Offers_that_run_go_with_the_store()
    {
        // Two offers remain, open to the player's level, so three of the five places in the
        // reports stay empty.
        Settings.special_offers.RemoveRange(2, Settings.special_offers.Count - 2);
        Settings.special_offers.ForEach(offer => (offer.level_min, offer.level_max) = (0, 99));
        var offers = Settings.GetCurrentSegmentOffers();
        Assert.Equal(2, offers.Count);
        Assert.Contains(
            $"OfferName1={offers[0].key} OfferName2={offers[1].key} OfferName3= OfferName4= OfferName5=",
            Told(() => Account.analyticsBankOpen(isChosen: true, "mainscene", "store")),
            StringComparison.Ordinal);
        // A purchase names the offers by id instead of key, and an empty place is -1 instead of an
        // empty text.
        Assert.EndsWith(
            $"OfferName1={offers[0].id} OfferName2={offers[1].id} OfferName3=-1 OfferName4=-1 OfferName5=-1",
            Told(() => Account.analyticsBankPurchase("potion", 50)),
            StringComparison.Ordinal);
    }

    [Fact]
    public void Movements_say_what_caused_them_and_what_is_left()
    {
        Push("coins", 2000ul);
        Push("spins", 30u);
        Account.comboButton = 3;
        AnalyticsMessages.process();
        // The loss is told as 500 with Spend, the balance is 2000 - 500, and x3 comes from
        // comboButton.
        Assert.Equal(
            "EventsProductMovement ProductAmount=500 ProductBalance=1500 UserCost=1500 LevelID=7 SecondaryLevelID=30 BundleVer=0 IsDepositorClient=1 "
            + "ProductType=coins Action=Spend TriggerID=x3 TriggerSourceID=spin",
            Told(() => Account.SendAnalytics(new Account.Coins { oldValue = 2000, amount = -500, from = EFrom.spin }, EFromSubtype.chest, 0)));
        Assert.EndsWith("Action=Spend TriggerID=building2 TriggerSourceID=location2",
            Told(() => Account.SendAnalytics(new Account.Coins { amount = -5, from = EFrom.building_up }, EFromSubtype.building, 2)), StringComparison.Ordinal);
        // A loss through raidme gives no report, so sums of movements do not contain it.
        Assert.Equal("", Told(() => Account.SendAnalytics(new Account.Coins { amount = -5, from = EFrom.raidme }, EFromSubtype.chest, 0)));

        // A capsule is told by itself, then with all that is in it.
        var capsule = new TReward { type = SettingRewardType.tournament_place, subType = ERewardSubType.Epic };
        capsule.elements.Add(new() { type = ERewardElementType.coins, amount = 10 });
        capsule.elements.Add(new() { type = ERewardElementType.helpers_food, id1 = 1, amount = 2 });
        // The contents name the capsule, Chest2, as their trigger, while the capsule itself names
        // the place that earned it.
        Told(() => Account.SendRewardAnalytics(capsule, 1));
        // The lines are compared from ProductType on, which skips the number fields in front.
        Assert.Equal(
            ["ProductType=Chest2 Action=Recieved TriggerID=place_11 TriggerSourceID=tournament_0",
             "ProductType=coins Action=Recieved TriggerID=Chest2 TriggerSourceID=tournament_0",
             "ProductType=potion1 Action=Recieved TriggerID=Chest2 TriggerSourceID=tournament_0"],
            _told.Select(told => told[told.IndexOf("ProductType", StringComparison.Ordinal)..]));

        // Composed by the server, and one too short to be told.
        Assert.EndsWith("ProductType=shield Action=recieved TriggerID=x2 TriggerSourceID=spin",
            Told(() => Account.analyticsEventsProductMovement(ListOf(1ul, 1ul, 1ul, 2ul, 2ul, 1ul, 0ul, 0ul, 0ul))), StringComparison.Ordinal);
        Assert.Equal("", Told(() => Account.analyticsEventsProductMovement(ListOf(1ul, 1ul))));
    }

    /// <summary>
    /// The bands leave gaps: 4.99 still belongs to ltv1_4, but 4.995 lies above it and below 5, so
    /// no band is told. Nor is one told for 0.99, below the first band, and the last band is open
    /// at the top.
    /// </summary>
    [Theory]
    [InlineData(0.99f, "")]
    [InlineData(4.99f, "ltv1_4")]
    [InlineData(4.995f, "")]
    [InlineData(12, "ltv10_14")]
    [InlineData(300, "ltv30_")]
    public void A_purchase_counts_by_its_price(float price, string band)
    {
        Told(() => AnalyticsMessages.Send(AnalyticsEvents.EventsPurchase, new(price, "USD", "pack", "t1", price)));
        // A purchase sends other reports as well, so those that begin with ltv are picked out.
        Assert.Equal(band, string.Join(' ', _told.Where(told => told.StartsWith("ltv", StringComparison.Ordinal))));
    }

    [Fact]
    public void Milestones_are_told_once_and_frequent_events_each_time()
    {
        // Levels and worlds are counted from 0 here: 9 is told as location_lvl_10, and 3 further
        // down as w4.
        Assert.Equal("location_lvl_10 level_pass", Told(() => AnalyticsMessages.Send(AnalyticsEvents.LevelUp, (short)9)));
        // This property holds the milestones already told; with the bit set, level_pass alone is
        // sent.
        Push("analytics_apps_flyer_events", (ulong)AppsFlyerEvents.location_lvl_10);
        Assert.Equal("level_pass", Told(() => AnalyticsMessages.Send(AnalyticsEvents.LevelUp, (short)9)));
        Assert.Equal("w4_complete", Told(() => AnalyticsMessages.Send(AnalyticsEvents.CompleteWorld, 3)));
        // Worlds and days without a milestone of their own, such as world 4 and day 2, tell
        // nothing.
        Assert.Equal("", Told(() => AnalyticsMessages.Send(AnalyticsEvents.CompleteWorld, 4)));
        Assert.Equal("ret7", Told(() => AnalyticsMessages.Send(AnalyticsEvents.Retention, 7)));
        Assert.Equal("", Told(() => AnalyticsMessages.Send(AnalyticsEvents.Retention, 2)));
        Assert.Equal("deposit_1 fb_mobile_initiated_checkout", Told(() => AnalyticsMessages.Send(AnalyticsEvents.FirstDeposit)));
    }

    [Fact]
    public void Nothing_is_kept_while_the_services_want_none()
    {
        // What is sent while the mask is 0 is dropped, not queued, so after switching it on again
        // the friends report comes alone.
        Core.Instance.environmentSettings.debugMask = 0;
        AnalyticsMessages.Send(AnalyticsEvents.NotificationGet);
        Account.analyticsShare(Account.ShareTrigger.Raid);
        Core.Instance.environmentSettings.debugMask = DebugMask.AnalyticsEnabled;
        Assert.Equal("Friends ActionID=3 WorldID=1 LocationId=2 Stars=40 Friends=0 IsDepositorClient=1",
            Told(() => Account.analyticsFriends(FriendsActionIDParam.add_friend)));
    }

    /// <summary>What reaches those outside when something happens; the maps of numbers come before those of texts.</summary>
    private string Told(Action happens)
    {
        // Clearing first limits the result to this action. Without process the reports would stay
        // in the queue and the text would be empty.
        _told.Clear();
        happens();
        AnalyticsMessages.process();
        return string.Join(' ', _told);
    }
}
