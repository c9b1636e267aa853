/*
 * Plays the village from the first tap on a building to the journey onward, through a driven game
 * with its own services. A test starts from a VillagePlayer, who already stands in the village, or
 * from a SlotPlayer whose saved state is rewritten to begin somewhere awkward. It then taps, waits
 * for a condition and compares what the screen shows with what the account holds. Many tests
 * disturb the celebration of a finished location with strikes, other rewards, lost connections or
 * early taps, and then check that nothing stays blocked. AssertFree makes that last check for
 * several of them, and BuildWonderBesideTheLast prepares the case of two buildings rising
 * together.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Game.Net;
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class VillageTests
{
    /// <summary>
    /// The second tap goes in before the first is answered. It must add nothing to
    /// buildingsToUpgrade and take no coins, so one level and one price are expected at the end.
    /// </summary>
    [Fact]
    public void A_building_rises_once_however_often_it_is_tapped_and_can_be_tapped_again_at_the_end()
    {
        using var player = new VillagePlayer();
        var game = player.Game;
        // Read before the taps, because price is indexed by the current level: price[0] is what
        // the step from level 0 to 1 costs.
        var price = player.Account.buildings[1].price[0];
        var coins = player.Account.coins;
        game.Tap("Building1/Touch").Tap("Building1/Touch").WaitUntil(() => player.Account.buildings[1].level == 1, "built");
        // The account has the new level as soon as the server answers, while the show still runs.
        // These checks hold only in between.
        Assert.True(player.Session.IsUpgradeAnimation);
        Assert.Equal([1], player.Session.buildingsToUpgrade);
        Assert.False(player.Building(1).isCanUpgrade);

        // Pages do not change, and the shop stays shut, while somebody builds.
        player.Session.windowsManager!.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        game.Tap("ShopButton").Seconds(0.5);
        Assert.Equal(WindowsManager.States.Village, player.Session.windowsManager.currentState);
        Assert.False(game.IsShown("VillageShopPopup"));

        game.WaitFor("Price", 5);
        // The price floats up as a deduction, hence the minus sign.
        Assert.Equal((-price).ToString("n0"), game.Read("Price"));
        game.WaitUntil(() => !player.Session.IsUpgradeAnimation, "finished", 5);
        Assert.True(player.Building(1) is { isCanUpgrade: true, buildingLevel: 1 });
        Assert.Equal("w0l0/building_1_1", game.Find("Building1/House")!.Get<Picture>()!.Sprite!.Name);
        // Had both taps been charged, the balance would be lower than this by a second price.
        Assert.Equal(coins - (ulong)price, player.Account.coins);
        Assert.Equal(player.Account.coins.ToString("n0"), game.Read("Coins/Amount"));
        Assert.Equal("1", game.Read("Stars/Amount"));
        // No coins may be left waiting to be counted in, or the number on the screen would drift
        // from the account.
        Assert.Empty(player.Account.GetAllIncomingValuesByType<Account.Coins>());
    }

    /// <summary>
    /// Raises each building through all its levels, aiming at a point on the price tag rather than
    /// at the touch area by name.
    /// </summary>
    [Fact]
    public void A_tap_on_its_price_raises_a_building_like_one_on_its_walls()
    {
        using var player = new VillagePlayer();
        var game = player.Game;
        for (var id = 0; id < player.Location.myBuildings.Count; id++)
        {
            for (var level = 0; level < player.Top; level++)
            {
                // In the first round this returns at once; later it keeps the tap from falling
                // into the show of the level before.
                game.WaitUntil(() => !player.Session.IsUpgradeAnimation, "the last works done").Seconds(1);
                // The tag is looked up anew in each round, since an upgrade destroys the old one.
                var price = game.Find($"Building{id}/PriceTag")!;
                // The point lies 20 units below the origin of the tag, in the tag's own space, and
                // is turned into world space and then into pixels.
                game.TapAt(game.Stage.Renderer.ToPixel(price.ToWorld(new Vector2(0, -20)), price));
                game.WaitUntil(() => player.Building(id).buildingLevel == level + 1, $"building {id} raised from level {level} by its price");
            }
        }
    }

    [Fact]
    public void A_plot_says_what_was_paid_for_it_until_it_is_covered()
    {
        using var player = new VillagePlayer();
        var game = player.Game;
        var (tag, paid) = (game.Find("Building0/PriceTag")!, game.Read("Building0/PriceTag"));
        // The check hangs on the steps of the game and so also sees the moments inside Upgrade.
        // Once the tag is destroyed its text can't be read, so the old value stands in and the
        // check passes.
        game.Stepped = () => Assert.Equal(paid, tag.IsDestroyed ? paid : tag.GetInChildren<Text>()!.Value);
        player.Upgrade(0);
        Assert.True(tag.IsDestroyed);
    }

    /// <summary>
    /// With 1000 coins the first building is out of reach. The popup must name the gap, which is
    /// its price less 1000, and closing it must leave the building ready for another try.
    /// </summary>
    [Fact]
    public void Who_cannot_pay_learns_what_is_missing_and_may_try_again()
    {
        using var player = new VillagePlayer(coins: 1000, withNews: true);
        var game = player.Game;
        game.Tap("Building0/Touch").WaitFor("OutOfCoinsPopup").Seconds(1);
        Assert.Equal((player.Account.buildings[0].price[0] - 1000).ToString("n0"), game.Read("OutOfCoinsPopup/Missing"));
        Assert.Equal(game.Stage.Texts.Get("StorePackages.XSmall-Package", "UI"), game.Read("OutOfCoinsPopup/PackName"));
        game.Tap("OutOfCoinsPopup/CloseButton").WaitForEnd("OutOfCoinsPopup");
        Assert.True(player.Building(0).isCanUpgrade);
        Assert.False(player.Session.IsBlockInput);

        // A film for coins is offered, but not on the heels of the bad news.
        game.Seconds(20);
        // After twenty seconds the offer is still absent, and the next line waits until it does
        // come: it is put off, not dropped.
        Assert.False(game.IsShown("FreeCoinsPopup"));
        game.WaitFor("FreeCoinsPopup").Seconds(1).Tap("FreeCoinsPopup/CloseButton").WaitForEnd("FreeCoinsPopup");

        player.Account.cheatsSetCoins(1_000_000);
        game.Step();
        player.Upgrade(0);
    }

    /// <summary>The player meant the next level, and the server found a ruin.</summary>
    [Fact]
    public void A_building_struck_just_before_the_tap_is_shown_as_it_stands()
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.Upgrade(0);
        // At level 1 the tag shows price[1], the step to level 2. Once the building is struck it
        // shows fixPrice[0] instead, so the repair list starts one level later than the price
        // list.
        Assert.Equal(account.buildings[0].price[1].ToString("n0"), game.Read("Building0/PriceTag"));
        var coins = account.coins;
        // With the answers held back the game does not learn of the strike, and the tap asks for
        // an upgrade of a building that is whole only on the screen.
        game.HoldAnswers();
        account.cheatBoomBuilding(0);
        game.Tap("Building0/Touch");
        // The show begins before the server has agreed, so a refusal has to end it again.
        Assert.True(player.Session.IsUpgradeAnimation);
        game.LetAnswer().WaitUntil(() => !player.Session.IsUpgradeAnimation, "refused").Seconds(1);
        Assert.False(game.IsShown("OutOfCoinsPopup"));
        Assert.True(player.Building(0) is { isBroken: true, isCanUpgrade: true });
        Assert.Equal(account.buildings[0].fixPrice[0].ToString("n0"), game.Read("Building0/PriceTag"));
        Assert.False(player.Session.IsBlockInput);
        // A refused upgrade costs nothing, not even the price of the repair.
        Assert.Equal(coins, account.coins);
    }

    /// <summary>
    /// Follows one strike from the ruin and its smoke to the repair bought from the shop card.
    /// </summary>
    [Fact]
    public void An_attack_shows_at_once_and_is_repaired_for_the_price_of_a_repair()
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.Upgrade(2);
        account.cheatBoomBuilding(2);
        game.WaitUntil(() => account.buildings[2].broken_flag, "struck").Step(3);
        Assert.EndsWith("_crash", game.Find("Building2/House")!.Get<Picture>()!.Sprite!.Name);
        Assert.True(game.IsShown("Building2/Smoke"));

        // Taken after the strike, so that only the repair can account for a difference at the end.
        var (coins, stars) = (account.coins, account.stars);
        game.Tap("ShopButton").WaitFor("VillageShopPopup").Seconds(1);
        Assert.Equal(account.buildings[2].fixPrice[0].ToString("n0"), game.Read("Card2/Amount"));

        // What can't be paid shows at once.
        var (tint, coinsNow) = (game.Find("Card2/Amount")!.Get<Text>()!, account.coins);
        Assert.Equal(SKColors.White, tint.Color);
        account.cheatsSetCoins(0);
        game.WaitUntil(() => tint.Color != SKColors.White, "too dear", 10);
        account.cheatsSetCoins(coinsNow);
        game.WaitUntil(() => tint.Color == SKColors.White, "affordable again", 10);
        game.Tap("Card2/Buy").WaitUntil(() => !account.buildings[2].broken_flag && !player.Session.IsUpgradeAnimation, "repaired");
        // A repair keeps level and stars as they were and takes fixPrice[0], not the price of a
        // new level.
        Assert.Equal((1u, stars, coins - (ulong)account.buildings[2].fixPrice[0]), (account.buildings[2].level, account.stars, account.coins));
        Assert.False(game.IsShown("Building2/Smoke"));
        Assert.True(game.IsShown("ShopButton"));
    }

    [Fact]
    public void A_request_that_is_never_answered_holds_nothing_up()
    {
        using var player = new VillagePlayer();
        var game = player.Game;
        // A tap acts on release. The line is cut between press and release, so the request is made
        // when there is nothing left to carry it.
        game.Press("Building3/Touch").CutConnection();
        game.Release();
        // The five steps come first because the wait could otherwise succeed before the game has
        // noticed the loss. Logging in again may take long, hence the limit of 120.
        game.Step(5).WaitUntil(() => game.Core.IsLogedInToGameServer() && !player.Session.IsUpgradeAnimation && player.Building(3).isCanUpgrade, "free again", 120);
        // Flags alone could be reset while something still blocks, so a real upgrade of the same
        // building has to go through.
        player.Upgrade(3);
    }

    /// <summary>Nobody is left to end its show.</summary>
    [Fact]
    public void A_building_that_goes_while_it_rises_lets_go_of_everything()
    {
        using var player = new VillagePlayer();
        var (game, view) = (player.Game, player.Session.windowsManager!.villageView!);
        // IsUnderWorks makes sure that the show has really begun when its building is taken away.
        game.Tap("ShopButton").WaitFor("VillageShopPopup").Seconds(1).Tap("Card1/Buy").WaitUntil(() => player.Building(1).IsUnderWorks, "rising");
        view.LoadLocation(0, 1);
        // Five seconds leave time for whatever the vanished show would still have done, before
        // AssertFree looks.
        game.WaitUntil(() => view.locationController is { locID: 1 }, "elsewhere").Seconds(5);
        AssertFree(player);
    }

    /// <summary>
    /// Three loads are started with no step between them. The first and the last want the same
    /// place, so the ids alone would not reveal a location left over from the first. Assert.Single
    /// does.
    /// </summary>
    [Fact]
    public void Only_the_location_wanted_last_is_shown()
    {
        using var player = new VillagePlayer();
        var (game, view) = (player.Game, player.Session.windowsManager!.villageView!);
        view.LoadLocation(0, 1);
        view.LoadLocation(1, 0);
        view.LoadLocation(0, 1);
        game.WaitUntil(() => view.locationController is not null, "a location").Seconds(2);
        var shown = Assert.Single(view.Object.GetAllInChildren<LocationController>());
        Assert.Equal((0, 1), (shown.worldID, shown.locID));
    }

    /// <summary>The game is closed while the last building still grows.</summary>
    [Fact]
    public void A_reward_that_the_start_brings_comes_before_the_way_on()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        // Taken from the clock of the game, not of the machine, so that the reward is due just
        // when the game starts.
        var now = game.Clock.GetUtcNow().ToUnixTimeSeconds();
        player.RewriteAndStart(state =>
        {
            (state["Village"]!["Buildings"], state["Village"]!["IsDone"], state["Village"]!["RewardAt"]) = (0x55555, true, now);
            state["Profile"]!["Launches"] = 5;
        });
        // The way on does open first. It must then give place to the celebration and come back
        // only after the reward is taken.
        game.WaitFor("CompleteLocationPopup", 30);
        game.WaitFor("CompletePopup", 30).Seconds(1);
        Assert.False(game.IsShown("CompleteLocationPopup"));
        game.Tap("CompletePopup/Next").WaitFor("RewardPopup").Seconds(1).Tap("Capsule").Tap("Complete");
        game.WaitFor("CompleteLocationPopup").Seconds(1).Tap("CompleteLocationPopup/Travel");
        game.WaitUntil(() => player.Account.currentLocationId == 1, "travelled on").Seconds(8);
        // Eight seconds in the next location are enough to show that neither popup follows the
        // player there.
        Assert.False(game.IsShown("CompletePopup") || game.IsShown("CompleteLocationPopup"));
    }

    /// <summary>The game opens in a place where nothing is left to do, so it travels on by itself.</summary>
    [Fact]
    public void A_start_whose_journey_is_lost_with_the_line_keeps_nothing_back()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        player.RewriteAndStart(state =>
        {
            (state["Village"]!["Buildings"], state["Village"]!["IsDone"], state["Map"]!["Worlds"]![0]!["Puzzles"]) = (0x55555, true, 1);
            state["Profile"]!["Launches"] = 5;
        });
        game.WaitUntil(() => GameManager.account?.baseEntityCall is not null, "logged in");
        // The call object is taken away after the login and before the game sets out, so the
        // request for the journey goes nowhere. It is put back before the connection is cut, and
        // the new login finds things in order.
        var line = GameManager.account!.baseEntityCall;
        GameManager.account.baseEntityCall = null;
        // During the start there may be no GameManager yet. It is therefore sought among the
        // tasks, and null simply means to wait on.
        game.WaitUntil(() => game.Core.Tasks.OfType<GameManager>().SingleOrDefault() is { isMapWilBeOpen: true }, "on the way");
        GameManager.account.baseEntityCall = line;
        game.CutConnection().Step(5).WaitUntil(game.Core.IsLogedInToGameServer, "connected again", 120);
        game.WaitUntil(() => player.Session.turns.IsQuiet, "a quiet moment", 60);
    }

    /// <summary>Other rewards have their turn amid the celebration, and take none of it away.</summary>
    [Fact]
    public void Whatever_comes_amid_the_celebration_the_village_is_free_after_it()
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        // BuildAlmostAll leaves the building with the last id one level short, and Upgrade(4)
        // makes that step. This holds for locations whose last id is 4.
        player.BuildAlmostAll();
        player.Upgrade(4);
        game.WaitFor("CompletePopup").Seconds(1);
        // A second reward, made by hand and fired as if the server had sent it, arrives while the
        // celebration is open.
        var link = new TReward { type = SettingRewardType.reward_type_reward_link, subType = ERewardSubType.Common };
        link.elements.Add(new TRewardElement { type = ERewardElementType.spins, amount = 5 });
        Event.fireOut(Events.SERVER_ACCOUNT_DRAWREWARD, link);
        game.Seconds(1).Tap("CompletePopup/Next");
        for (var capsule = 0; capsule < 2; capsule++)
        {
            game.WaitFor("RewardPopup/Tap").Seconds(1);
            // Both rewards are shown, one after the other. Only the second capsule has the line
            // with the place.
            Assert.Equal(capsule == 1, game.IsShown("RewardPopup/Place"));
            // Waits for the button to go, not for the whole popup, because the next capsule may
            // follow in it.
            game.Tap("Capsule").WaitFor("Complete").Seconds(0.5).Tap("Complete").WaitForEnd("RewardPopup/Complete");
        }

        game.WaitFor("CompleteLocationPopup").Seconds(1).Tap("CompleteLocationPopup/CloseButton").Seconds(1);
        AssertFree(player);
    }

    /// <summary>The reward comes a moment after the building stands: a tap that was kept until then must not lead past it.</summary>
    [Fact]
    public void Who_taps_on_while_the_last_building_rises_is_there_when_the_island_is_celebrated()
    {
        using var player = new VillagePlayer();
        var (game, pages) = (player.Game, player.Session.windowsManager!);
        player.BuildAlmostAll();

        // The services count whole seconds, so this is when the reward takes longest.
        game.WaitUntil(() => game.Clock.GetUtcNow().Millisecond < 20, "a second has begun");
        // After 2.5 seconds the building still rises. The tap on SLOT must neither change the page
        // now nor be carried out later, when it would lead away from the celebration.
        game.Tap("Building4/Touch").Seconds(2.5).Tap("SLOT").WaitFor("CompletePopup");
        Assert.Equal(WindowsManager.States.Village, pages.currentState);
        game.Seconds(1).Tap("CompletePopup/Next").WaitFor("RewardPopup").Seconds(1).Tap("Capsule").Tap("Complete").WaitFor("CompleteLocationPopup").Seconds(1);

        // Wherever he is by now: the wonder is bought where it stands.
        pages.OpenTabByType(WindowsManager.States.Friends, ignorePopupOpened: true);
        // Which building is the wonder differs between locations, so its id is asked for. Single
        // fails if there is none or more than one.
        var wonder = player.Location.myBuildings.Single(building => building.isExtra).BuildingID;
        game.Seconds(1).Tap("UpgradeExtra").WaitFor("VillageShopPopup").Seconds(1).Tap($"Card{wonder}/Buy").WaitUntil(() => player.Account.IsPuzzleComplete(0, 0), "the piece won", 5);
    }

    /// <summary>Its piece leads to the page of the puzzles, and the celebration finds the player there.</summary>
    [Fact]
    public void Who_builds_the_wonder_while_the_last_building_rises_goes_on_after_the_celebration()
    {
        // The helper returns with both shows under way, so the rest of the test begins in the
        // middle of them.
        using var player = BuildWonderBesideTheLast();
        var game = player.Game;
        game.WaitFor("CompletePopup").Seconds(3).Tap("CompletePopup/Next").WaitFor("RewardPopup").Seconds(1).Tap("Capsule").Tap("Complete");
        game.WaitFor("CompleteLocationPopup").Seconds(1).Tap("UpgradeExtra").WaitForEnd("CompleteLocationPopup").WaitFor("CollectionsWindow/Next", 20).Seconds(1);
        // This CompletePopup is a second one, for the piece of the puzzle. Its Next is what starts
        // the journey, seen by the account's level going from 0 to 1.
        game.Tap("CollectionsWindow/Next").WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next").WaitUntil(() => player.Account.level == 1, "travelled on");
        game.WaitUntil(() => player.Session.turns.MayChoosePage, "free at the next island", 20);
    }

    /// <summary>"Next" below the statues would celebrate a piece of the island that he has just come to, and try to travel on from there.</summary>
    [Fact]
    public void Who_travels_on_before_he_has_seen_the_new_piece_finds_the_statues_as_always()
    {
        using var player = BuildWonderBesideTheLast();
        var game = player.Game;
        game.WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next").WaitFor("RewardPopup").Seconds(1).Tap("Capsule").Tap("Complete");
        game.WaitFor("CompleteLocationPopup").Seconds(1).Tap("CompleteLocationPopup/Travel").WaitFor("NewHelperPopup", 20).Seconds(1);
        // The popup of the new helper would lie over the page buttons, so it is removed directly.
        player.Session.uiManager!.DestroyPopup(GameUIEnum.NewHelperPopup);
        game.Seconds(1).Tap("COLLECTIONS").Seconds(5);
        // The piece was won on the island before. "Next" must not turn up here even after five
        // seconds on the page.
        Assert.False(game.IsShown("CollectionsWindow/Next"));
    }

    /// <summary>After a lost line the reward may find the player at the machine again.</summary>
    [Fact]
    public void Who_travels_on_from_a_machine_that_spins_by_itself_is_free_at_the_next_island()
    {
        using var player = new VillagePlayer();
        var game = player.Game;
        player.BuildAlmostAll();
        player.Session.windowsManager!.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        game.Seconds(1);
        // Asked of the server directly, since there is no building to tap on the slot page.
        player.Account.reqBuildingUp(4);
        // Left on through the whole celebration and journey. If the machine kept the turn,
        // MayChoosePage would be false at the end.
        player.Session.isAutoSpin = true;
        game.WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next").WaitFor("RewardPopup").Seconds(1).Tap("Capsule").Tap("Complete");
        game.WaitFor("CompleteLocationPopup").Seconds(1).Tap("CompleteLocationPopup/Travel").WaitUntil(() => player.Account.level == 1, "travelled on");
        game.WaitForEnd("MapWindow").Seconds(1);
        Assert.True(player.Session.turns.MayChoosePage);
    }

    /// <summary>The press is kept for as long as a win is shown, and its strike would begin below the celebration.</summary>
    [Fact]
    public void Who_presses_to_spin_just_before_the_celebration_spins_after_it()
    {
        using var player = new VillagePlayer();
        var (game, pages) = (player.Game, player.Session.windowsManager!);
        player.BuildAlmostAll();
        pages.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        game.Seconds(1);
        player.Account.reqBuildingUp(4);
        // Spinning is forbidden from the moment the reward arrives, yet the popup takes longer to
        // open. The press 1.5 seconds later falls into that gap.
        game.WaitUntil(() => !player.Session.turns.May(Act.Spin), "the reward", 5).Seconds(1.5).Tap("SpinButton").WaitFor("CompletePopup");
        // The press must not be remembered, or the machine would start beneath the popup.
        Assert.False(pages.slotsWindow!.slotMachine.isSpinClicked);
    }

    /// <summary>Leaving that window later would lead away from the new piece of the puzzle, which holds the pages.</summary>
    [Fact]
    public void Whatever_window_lay_below_the_celebration_the_wonder_leads_on()
    {
        using var player = new VillagePlayer();
        var (game, pages) = (player.Game, player.Session.windowsManager!);
        player.FinishLocation();
        pages.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        game.Seconds(1);
        // Puts a window over the slot page, while the buttons of the finished location remain in
        // reach.
        pages.OpenWindow<HelpersWindow>(autoOpen: false);
        game.Seconds(1).Tap("UpgradeExtra").WaitFor("VillageShopPopup").Seconds(1);
        game.Tap($"Card{player.Location.myBuildings.Single(building => building.isExtra).BuildingID}/Buy").WaitFor("CollectionsWindow/Next", 20);
        // The window has to be closed on the way to the puzzle, not merely covered by it.
        Assert.Null(pages.activeWindow);
        game.Tap("CollectionsWindow/Next").WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next").WaitUntil(() => player.Account.level == 1, "travelled on");
    }

    /// <summary>The program ended before the reward came, and opens with the choice of a world. The wonder can't be built below the map.</summary>
    [Fact]
    public void The_last_island_of_a_world_is_celebrated_before_the_next_is_chosen()
    {
        using var player = new SlotPlayer();
        var last = GameManager.gameSettings!.worlds[0].location.Count - 1;
        // A RewardAt of 1 lies far in the past on any Unix clock, so the reward is due as soon as
        // the game starts.
        player.RewriteAndStart(state =>
        {
            var village = state["Village"]!;
            (village["Location"], village["Buildings"], village["IsDone"], village["RewardAt"]) = (last, 0x55555, true, 1);
        });
        // The map closes without a tap while the world's reward stays open. Only when that is
        // taken may the location be celebrated.
        var game = player.Game.WaitFor("MapWindow").WaitFor("CompleteWorldPopup/Take").WaitForEnd("MapWindow", 10);
        game.Tap("CompleteWorldPopup/Take").WaitFor("CompletePopup");
    }

    /// <summary>What was finished is a ruin again before its reward is shown.</summary>
    [Fact]
    public void A_building_struck_down_amid_the_celebration_can_be_raised_again()
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.BuildAlmostAll();
        player.Upgrade(4);
        game.WaitFor("CompletePopup").Seconds(1);
        // One blow breaks a building but, as the repair test shows, leaves its level. The Upgrade
        // at the end needs a level below the top, so the ruin is struck once more.
        for (var blow = 0; blow < 2; blow++)
        {
            account.cheatBoomBuilding(0);
            game.Step();
        }

        // The location counts as unfinished again although its celebration is still open, so the
        // way on may not follow the reward.
        Assert.False(account.IsLocationBuilt);
        game.Tap("CompletePopup/Next").WaitFor("RewardPopup/Tap").Seconds(1).Tap("Capsule").WaitFor("Complete").Seconds(0.5).Tap("Complete");
        game.WaitForEnd("RewardPopup").Seconds(1);
        AssertFree(player);
        game.Tap("Building0/Touch").WaitUntil(() => !account.buildings[0].broken_flag && !player.Session.IsUpgradeAnimation, "repaired");
        player.Upgrade(0);
        // The first tap only repairs. The way on returns when the lost level is built again as
        // well.
        game.WaitFor("TravelButton", 5);
    }

    /// <summary>Nothing comes after the very last place but the reward of its world, and that waits for whoever stays there.</summary>
    [Fact]
    public void From_the_very_last_place_the_way_on_leads_to_the_reward_of_its_world()
    {
        using var player = new VillagePlayer(coins: 1_000_000_000_000);
        var (game, account) = (player.Game, player.Account);
        var last = GameManager.gameSettings!.worlds.Count - 1;
        // Location ids start from 0 in each world, so the last one is the count less 1.
        account.cheatTravel(last, GameManager.gameSettings.worlds[last].location.Count - 1);
        game.WaitUntil(() => account.currentWorldId == last, "there").Seconds(3);
        // The journey may end on another page, and FinishLocation needs the village.
        player.Session.windowsManager!.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        game.Seconds(2);
        player.FinishLocation();
        Assert.True(player.Session.rewardsManager!.isCompleteAllLocations);
        // With no place left, the travel button leads to the reward of the world instead of a
        // journey.
        game.Tap("CompleteLocationPopup/CloseButton").Seconds(1).Tap("TravelButton").WaitFor("CompleteWorldPopup/Take").Seconds(1).Tap("CompleteWorldPopup/Take");
        game.WaitFor("RewardPopup/Tap").Seconds(1).Tap("Capsule").WaitFor("Complete").Seconds(0.5).Tap("Complete").WaitFor("EndOfContentPopup").Seconds(1);
        player.Session.uiManager!.DestroyPopup(GameUIEnum.EndOfContentPopup);
        game.Seconds(1).Tap("MapWindow/Back").WaitForEnd("MapWindow").Seconds(3);
        // Once that reward is taken there is nothing to lead to, so the button must stay away even
        // back in the village.
        Assert.False(game.IsShown("TravelButton"));
    }

    /// <summary>
    /// The whole path without a disturbance: last stone, wonder, piece of the puzzle, journey and
    /// the news that follows. The order of the popups is part of what is tested.
    /// </summary>
    [Fact]
    public void From_the_last_stone_the_way_leads_over_the_puzzle_to_the_next_location()
    {
        using var player = new VillagePlayer(withNews: true);
        var (game, account) = (player.Game, player.Account);
        game.Core.gs.updatePlayMarketURL = "https://example.org/velmora";
        player.FinishLocation();
        Assert.True(player.Location.IsAllBuildingsComplete());

        game.Tap("UpgradeExtra").WaitFor("VillageShopPopup").Seconds(1);
        var extra = player.Location.myBuildings.Single(building => building.isExtra);
        Assert.NotNull(extra.Puzzle);

        // It costs coins like any other building.
        var coins = account.coins;
        // The balance is emptied for one refused purchase and then put back, so the amount kept
        // above can still be compared after the real one.
        account.cheatsSetCoins(0);
        game.Step().Tap($"Card{extra.BuildingID}/Buy").WaitFor("OutOfCoinsPopup").Seconds(1);
        Assert.Equal(game.Stage.Texts.Get("OutOfCoinsPopup.Title.Coins", "UI"), game.Read("OutOfCoinsPopup/Title"));
        game.Tap("OutOfCoinsPopup/CloseButton").WaitFor("FreeCoinsPopup").Seconds(1).Tap("FreeCoinsPopup/CloseButton").WaitForEnd("FreeCoinsPopup");
        account.cheatsSetCoins(coins);
        game.Step().Tap("ShopButton").WaitFor("VillageShopPopup").Seconds(1);
        game.Tap($"Card{extra.BuildingID}/Buy").WaitUntil(() => account.IsPuzzleComplete(0, 0), "the piece won");
        // The wonder's price comes from the settings of the level, not from a price list of the
        // building.
        Assert.Equal(coins - (ulong)GameManager.gameSettings!.levels[0].extra_building_price, account.coins);
        // The piece is won when the server answers. The building on the screen is done only later,
        // so its picture can't be checked before this.
        game.WaitUntil(() => extra.isExtraDone && !player.Session.IsUpgradeAnimation, "the wonder stands");
        Assert.EndsWith("_extra", game.Find($"Building{extra.BuildingID}/House")!.Get<Picture>()!.Sprite!.Name);

        game.WaitFor("CollectionsWindow/Next", 20).Seconds(0.5).Tap("CollectionsWindow/Next");
        game.WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next").WaitUntil(() => account.currentLocationId == 1, "travelled on");
        game.WaitFor("NewHelperPopup").Seconds(2);
        Assert.False(game.IsShown("RateTheGamePopup"));
        player.Session.uiManager!.DestroyPopup(GameUIEnum.NewHelperPopup);
        // Two pieces of news must keep their distance. Counted from the tap on NoThanks, the
        // invitation may not be there after the pause less 30 seconds, and must come before the
        // pause plus 60, because the wait below allows 90 more.
        game.WaitFor("RateTheGamePopup", GameUIManager.PauseBetweenNews + 60).Seconds(1).Tap("RateTheGamePopup/NoThanks").Seconds(GameUIManager.PauseBetweenNews - 30);
        Assert.False(game.IsShown("InviteFriendPopup"));
        game.WaitFor("InviteFriendPopup", 90).Seconds(1).Tap("InviteFriendPopup/CloseButton").Seconds(1);
        var view = player.Session.windowsManager!.villageView!;
        game.WaitUntil(() => !player.Session.IsBlockInput && view.locationController is { worldID: 0, locID: 1 }, "the next village free");

        // Nothing that the wonder held is held any longer.
        game.Tap("MenuButton").WaitFor("MenuWindow").Seconds(1).Tap("MenuButton").WaitForEnd("MenuWindow").Seconds(0.5);
        player.Upgrade(0);
        // The missing first letter lets the search, which minds upper and lower case, find both
        // "Exception" and "exception".
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    [Fact]
    public void A_repair_amid_the_show_of_the_wonder_only_delays_the_way_on()
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.FinishLocation();
        game.Tap("UpgradeExtra").WaitFor("VillageShopPopup").Seconds(1);
        var wonder = player.Location.myBuildings.Single(building => building.isExtra).BuildingID;
        // Any building but the wonder will do: 1, or 2 if the wonder itself is 1.
        var other = wonder == 1 ? 2 : 1;
        game.Tap($"Card{wonder}/Buy").WaitUntil(() => account.IsPuzzleComplete(0, 0), "the piece won").Seconds(1.5);
        // The strike falls 1.5 seconds into the show of the wonder, so the repair and the way to
        // the puzzle compete for the same moment.
        account.cheatBoomBuilding(other);
        game.Step().Tap($"Building{other}/Touch").WaitFor("CollectionsWindow/Next", 20);
        Assert.False(account.buildings[other].broken_flag);
    }

    [Fact]
    public void A_struck_wonder_is_a_ruin_and_holds_the_player_until_it_is_repaired()
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.BuildAlmostAll();
        player.Upgrade(4);
        // Bought by request while the celebration is open, which skips the shop and its popups.
        account.reqExtraBuildingUp();
        game.WaitUntil(() => account.IsPuzzleComplete(0, 0), "the piece won").Seconds(10);
        // Goes through all values of the enum, because which popups are open by now does not
        // matter here.
        foreach (var popup in Enum.GetValues<GameUIEnum>())
        {
            player.Session.uiManager!.DestroyPopup(popup);
        }

        // Leaving the map frees the pages that the puzzle's piece has held.
        player.Session.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);
        game.Seconds(2).Tap("MapWindow/Back").Seconds(2);
        player.Session.windowsManager.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        game.Seconds(2);
        Assert.True(game.IsShown("TravelButton"));

        var wonder = player.Location.myBuildings.Single(building => building.isExtra).BuildingID;
        account.cheatBoomBuilding(wonder);
        game.WaitUntil(() => account.buildings[wonder].broken_flag, "struck").Step(3);
        Assert.EndsWith("_crash", game.Find($"Building{wonder}/House")!.Get<Picture>()!.Sprite!.Name);
        // A broken wonder takes the way on back, although its piece of the puzzle has been won.
        Assert.False(game.IsShown("TravelButton"));

        game.Tap($"Building{wonder}/Touch").WaitUntil(() => !account.buildings[wonder].broken_flag && !player.Session.IsUpgradeAnimation, "repaired").Seconds(1);
        // The repaired wonder returns to its "_extra" picture and not to that of an ordinary
        // level.
        Assert.EndsWith("_extra", game.Find($"Building{wonder}/House")!.Get<Picture>()!.Sprite!.Name);
        Assert.True(game.IsShown("TravelButton"));
    }

    /// <summary>
    /// The request for the journey never reaches the server. In one case a refusal is fired by
    /// hand, in the other nothing comes at all and the game has to give up by itself within 15
    /// seconds.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_journey_that_comes_to_nothing_leaves_the_village_as_it_was(bool isRefused)
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.FinishLocation();
        var line = account.baseEntityCall;
        // Removed only once the location is finished, since building needs the line. It is put
        // back before the last tap, which has to succeed.
        account.baseEntityCall = null;
        game.Tap("CompleteLocationPopup/Travel").Step(2);
        if (isRefused)
        {
            Event.fireOut(Events.SERVER_ACCOUNT_ONREQLEVELUP, false);
        }

        game.WaitUntil(() => game.IsShown("TravelButton") && !player.Session.IsBlockInput, "the village free", 15);
        account.baseEntityCall = line;
        Assert.All(["Coins", "MenuButton", "ShopButton"], part => Assert.True(game.IsShown(part), part));
        game.Tap("TravelButton").WaitUntil(() => account.currentLocationId == 1, "travelled on");
    }

    /// <summary>The program dies with a world's last step: at the next start the map offers another world before that one is celebrated.</summary>
    [Fact]
    public void A_wonder_that_is_offered_over_the_map_rises_in_the_village_and_leads_back_to_it()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        var last = GameManager.gameSettings!.worlds[0].location.Count - 1;
        player.Rewrite(state =>
            (state["Level"], state["Coins"], state["Village"]!["Location"], state["Village"]!["Buildings"]) = (last, 5_000_000_000, last, 0x45555));
        // The rewritten state lacks one step. It is made here, and the game is killed as soon as
        // the account counts the location as built, before the celebration can begin.
        player.Account.reqBuildingUp(4);
        game.WaitUntil(() => player.Account.IsLocationBuilt, "the last step is made").KillGame().StartGame();
        game.WaitFor("CompleteWorldPopup");
        // Several popups may lie in between. The main key answers whichever is on top until the
        // wonder is offered; it is held for three steps so that the game notices the press.
        while (!game.IsShown("CompleteLocationPopup"))
        {
            game.Stage.Input.Press(ShortcutKey.Main);
            game.Step(3);
            game.Stage.Input.Release(ShortcutKey.Main);
            game.Seconds(1);
        }

        game.Seconds(1).Tap("UpgradeExtra").WaitFor("VillageShopPopup").Seconds(1).Tap("VillageShopPopup/Buy");
        game.WaitFor("CollectionsWindow/Next", 20).Tap("CollectionsWindow/Next").WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next");
        // An open map is not enough: Swipe must be allowed too, or the player could see the worlds
        // but not choose one.
        game.WaitUntil(() => player.Session.mapWindow!.IsOpen && player.Session.turns.May(Act.Swipe), "on the way", 10);
    }

    /// <summary>He would be taken to the map and to the other's village at once.</summary>
    [Fact]
    public void Nobody_travels_on_while_the_reels_lead_to_a_strike()
    {
        // The next spin is dealt an attack, so the reels already lead to another village while
        // they still run.
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var game = player.Game;
        player.Rewrite(state => (state["Village"]!["Buildings"], state["Village"]!["IsDone"], state["Profile"]!["Launches"]) = (0x55555, true, 0));
        // Shown by hand, because the rewritten state is already finished and no celebration brings
        // the button.
        player.Session.hudManager!.ShowTravelButton();
        game.Seconds(1).Tap("SpinButton").WaitUntil(() => player.Machine.spinnersAreSpinning, "the reels run");
        game.Tap("TravelButton").WaitUntil(() => player.Session.windowsManager!.currentState == WindowsManager.States.Attack, "on the way", 5);
        // The tap on the travel button came to nothing: the strike went ahead and the level is
        // still 0.
        Assert.Equal(0, player.Account.level);
    }

    [Fact]
    public void Who_travels_on_from_the_machine_starts_no_spin_that_would_stay_behind()
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.FinishLocation();
        player.Session.windowsManager!.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: true);
        // The answers are held so that the journey stays open as long as the presses below last.
        game.Seconds(1).HoldAnswers().Tap("CompleteLocationPopup/Travel");
        // Twenty presses over a hundred steps, so that one falls into any short gap in which a
        // spin might be accepted.
        for (var presses = 0; presses < 20; presses++)
        {
            game.Stage.Input.Press(ShortcutKey.Main);
            game.Stage.Input.Release(ShortcutKey.Main);
            game.Step(5);
        }

        Assert.False(player.Session.windowsManager.slotsWindow!.slotMachine.isSpinClicked);
        // Read before the answer is let through. A spin that started only afterwards would show as
        // a missing one.
        var spins = account.spins;
        game.LetAnswer().WaitUntil(() => account.currentLocationId == 1, "travelled on").WaitFor("NewHelperPopup");
        Assert.Equal(spins, account.spins);
    }

    /// <summary>
    /// The three times end the session early, in the middle and late in the show, where different
    /// steps of it are still to come.
    /// </summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(2.5)]
    [InlineData(4)]
    public void The_show_of_the_wonder_ends_with_its_session(double seconds)
    {
        using var player = new VillagePlayer();
        var (game, account) = (player.Game, player.Account);
        player.BuildAlmostAll();
        player.Upgrade(4);
        account.reqExtraBuildingUp();
        game.WaitUntil(() => account.IsPuzzleComplete(0, 0), "the piece won").Seconds(seconds).StopServices();
        // The account is gone while the show may have steps left. Eight more seconds let them run,
        // and one that still reached for the account would leave an exception among the errors.
        game.WaitUntil(() => GameManager.account is null, "the session over").Seconds(8);
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    /// <summary>Somebody who has bought the wonder while the last building still rises.</summary>
    private static VillagePlayer BuildWonderBesideTheLast()
    {
        // Not disposed here: the player passes to the caller, which holds it in a using.
        var player = new VillagePlayer(coins: 500_000_000_000);
        var game = player.Game;
        player.BuildAlmostAll();
        // Starting right after a full second gives the reward its longest delay, which leaves room
        // for the wonder.
        game.WaitUntil(() => game.Clock.GetUtcNow().Millisecond < 20, "a second has begun").Tap("Building4/Touch").Seconds(1);
        var wonder = player.Location.myBuildings.Single(building => building.isExtra).BuildingID;
        // The limit of 1 keeps the purchase inside the time the last building needs. If it took
        // longer, the case would no longer be the one promised.
        game.Tap($"Building{wonder}/Touch").WaitUntil(() => player.Account.IsPuzzleComplete(0, 0), "the piece won", 1);
        return player;
    }

    /// <summary>
    /// Proves by use that input is free: without a popup in the way, the menu has to open within 3
    /// seconds and close again. Only then is MayUpgrade asked, since the menu itself could hold the
    /// turn while it is open.
    /// </summary>
    private static void AssertFree(VillagePlayer player)
    {
        var game = player.Game;
        Assert.False(player.Session.uiManager!.IsPopupOpened());
        game.Tap("MenuButton").WaitFor("MenuWindow", 3).Seconds(1).Tap("MenuButton").WaitForEnd("MenuWindow").Seconds(0.5);
        Assert.True(player.Session.turns.MayUpgrade);
    }
}
