/*
 * Maps the names of views to actions that drive a running game into them. AtStart holds the views
 * of the launch; InGame joins the pages, the tables Special, Store and Overlay, and plain openings
 * for popups and windows that have a template. The private helpers below serve the table's
 * entries: they prepare the account, switch state, wait until the game is ready and then let it
 * run to the moment to be pictured. Most of them work on the shared GameManager and the player's
 * session, and much of what they change stays changed for the next view.
 */
using Velmora.Engine;
using Velmora.Game;
using Velmora.GameData;
using static Velmora.Game.SamplePopups;

namespace Velmora.Look;

/// <summary>
/// Every screen by its name, and the way there. Pages, windows and popups are found by themselves; a popup that opens with data, or
/// a further view of a screen, has a line here.
/// </summary>
internal static partial class Screens
{
    /// <summary>In the order in which the start shows them.</summary>
    public static IReadOnlyDictionary<string, Action<Player>> AtStart { get; } = new OrderedDictionary<string, Action<Player>>
    {
        ["MakerLogo"] = player => player.Game.Seconds(1.2),
        ["PrivacyPolicyPopup"] = player => player.Game.WaitFor("PrivacyPolicyPopup").Seconds(2),
        ["Loading"] = player => player.Game.Tap("PrivacyPolicyPopup/Accept").Seconds(0.5),
    };

    /// <summary>
    /// A key equal to a popup's or window's name takes the place of its plain opening in InGame,
    /// while a key with a suffix adds a further view. Keys must differ from those in Store, or
    /// joining the two tables throws.
    /// </summary>
    private static Dictionary<string, Action<Player>> Special { get; } = new()
    {
        ["Village.Building"] = player =>
        {
            var account = GameManager.account!;
            account.worlds[0] = account.worlds[0] with { puzzles = [] };
            account.cheatsSetCoins(1_000_000);
            // One request for each entry: building 0 is raised four times, 1 once, 2 twice and 3
            // once, which leaves the buildings at different stages.
            int[] steps = [0, 0, 0, 0, 1, 2, 2, 3];
            foreach (var id in steps)
            {
                // The level is noted before the request, since the building counts as done only
                // when its level has risen above that. The next request waits for it.
                var level = account.buildings[id].level;
                account.reqBuildingUp(id);
                player.Game.WaitUntil(() => account.buildings[id].level > level, "built").Seconds(4);
            }

            // Building 2 is struck after it has been built. Both the new balance and the broken
            // flag must have arrived before the village is opened.
            account.cheatBoomBuilding(2);
            account.cheatsSetCoins(30_000);
            player.Game.WaitUntil(() => account.coins == 30_000 && account.buildings[2].broken_flag, "struck");
            player.Open(WindowsManager.States.Village);
        },
        ["VillageShopPopup.Poor"] = player =>
        {
            // The balance must read 3900 before the shop opens, so that prices are shown against
            // it.
            GameManager.account!.cheatsSetCoins(3900);
            player.Game.WaitUntil(() => GameManager.account.coins == 3900, "poor");
            player.Open(GameUIEnum.VillageShopPopup);
        },
        ["RaidWindow"] = Raid,
        ["RaidBigRewardPopup"] = player => Robbed(player, GameUIEnum.RaidBigRewardPopup),
        ["RaidRegularRewardPopup"] = player => Robbed(player, GameUIEnum.RaidRegularRewardPopup),
        ["PetAnimationWindow"] = player =>
        {
            // The window is opened first, then told to show a pet, and the two seconds let that
            // play.
            player.Open(typeof(PetAnimationWindow));
            player.Windows.GetWindow<PetAnimationWindow>().ShowRandomPet(lastPetID: -1);
            player.Game.Seconds(2);
        },
        ["Collections.OpenedPack"] = player => player.OpenCollections(window => window.Object.GetInChildren<CollectionPackCard>()!.OnClick()),
        ["Collections.Statue"] = player => player.OpenCollections(window =>
        {
            // The pack must be opened before its cards can be reached; the card clicked is the
            // third.
            window.Object.GetInChildren<CollectionPackCard>()!.OnClick();
            window.Object.GetAllInChildren<CollectionCard>()[2].OnClickCard();
        }),
        ["Collections.Puzzles"] = player => player.OpenCollections(window => window.ClickOnPuzzlesButton()),
        ["Collections.NewPiece"] = player => player.OpenCollections(
            window =>
            {
                // The flag is set before the click, so the puzzles page finds it set as it opens.
                // The wait of 0.9 seconds sets the moment of the animation that is seen.
                window.isNeedAnim = true;
                window.ClickOnPuzzlesButton();
            },
            seconds: 0.9),
        ["Bank.Event"] = player =>
        {
            // Both events run and the coupon is active before the bank opens; the offers in it are
            // then refreshed by hand.
            player.Begin(GameEventType.SpecialOffer);
            player.Begin(GameEventType.Coupon);
            GameManager.couponController!.Activate();
            player.Open(WindowsManager.States.Bank);
            player.Windows.store!.Object.GetInChildren<SpecialOffersController>()!.UpdateOffer();
            player.Game.Seconds(1);
        },
        ["CouponAfterPourchase"] = player => player.Open(GameUIEnum.CouponAfterPourchase, seconds: 1.4),
        ["InboxPopup.Coupon"] = player =>
        {
            // The coupon has to be running before the news is received, and the news must be there
            // before the inbox opens.
            player.Begin(GameEventType.Coupon);
            player.ReceiveNews();
            player.Open(GameUIEnum.InboxPopup);
            // The sender's name is filled in after the popup opens, so an empty text means that it
            // is still on its way.
            player.Game.WaitUntil(() => player.Game.Read("InboxPopup/List/Name").Length > 0, "told who it was");
        },
        ["Offer.Regular_3"] = player => player.OpenOffer("Offer_Regular_3"),
        ["Offer.Regular_2"] = player => player.OpenOffer("Offer_Regular_2"),
        ["Offer.Regular_1"] = player => player.OpenOffer("Offer_Regular_1"),
        ["Offer.FirstTime"] = player => player.OpenOffer("Offer_FirstTime"),
        ["Offer.Weekend"] = player => player.OpenOffer("Offer_Weekend"),
        ["Offer.Feast"] = player => player.OpenOffer("Offer_Feast"),
        ["CompletePopup.Piece"] = player => player.Open(GameUIEnum.CompletePopup, new CompletePopupData(CompleteState.PUZZLE_PIECE, null)),
        ["CompletePopup.Puzzle"] = player => player.Open(GameUIEnum.CompletePopup, new CompletePopupData(CompleteState.PUZZLE_FULL, null)),
        ["Friends.Busy"] = player => player.OpenFriends(_ => { }),
        ["Friends.Statues"] = player => player.OpenFriends(page => page.SwitchToStatues()),
        ["Friends.Farewell"] = player => player.OpenFriends(page => page.OpenAttentionPopup(GameManager.account!.inGameFriends[^1].user_dbID)),
        ["AddFriendsPopup.Entry"] = player =>
        {
            player.Open(GameUIEnum.AddFriendsPopup);
            player.Game.Tap("Insert").Type("83GW7BHP16FL").Seconds(1);
        },
        ["FriendsStatueSendPopup"] = player =>
        {
            player.Open(GameUIEnum.FriendsStatueSendPopup, new FriendsStatueSendData(0, 3));
            player.Game.Tap("ChoiceRow").Seconds(1);
        },
        ["InviteFriendsListPopup"] = player =>
        {
            // Whatever the list held is replaced by twelve ids, 15 to 26. The 25 toggled below
            // lies among them.
            GameManager.account!.friends_out_account.Clear();
            GameManager.account.friends_out_account.AddRange(Enumerable.Range(15, 12).Select(id => (ulong)id));
            player.Open(GameUIEnum.InviteFriendsListPopup);
            player.Game.Find("InviteFriendsListPopup")!.Get<InviteFriendsPopup>()!.Toggle(25);
            player.Game.Seconds(1);
        },
        ["DailyBonusSharePopup"] = player =>
        {
            // The popup needs a card to share, so one worth 50 spins is set before it opens.
            player.Session.cardToShare = new DailyBonusData { ureward = new UReward { spins = 50 } };
            player.Open(GameUIEnum.DailyBonusSharePopup);

            // Else the daily cards would offer it again.
            player.Session.cardToShare = null;
        },
        ["Friends.Nobody"] = player =>
        {
            var friends = GameManager.account!.inGameFriends;
            // The friends are copied before the list is cleared, because clearing empties the very
            // list that friends refers to. They are put back once the page is drawn, as other
            // views need them: Attack takes the first friend and would throw on an empty list.
            Account.TFriend[] gone = [.. friends];
            friends.Clear();
            player.OpenFriends(_ => { });
            friends.AddRange(gone);
        },
        ["Advert"] = Advert,
        ["Advert.Warning"] = player =>
        {
            // The advert must already be on the stage for its Close to be tapped; the tap brings
            // up the warning.
            Advert(player);
            player.Game.Tap("DeviceScreen/Close").Seconds(0.5);
        },
        ["ADSWindow.Chosen"] = player =>
        {
            player.Open(typeof(ADSWindow));
            // The reward is set before the card is tapped, so that turning it over has something
            // to show.
            player.Windows.GetWindow<ADSWindow>().SetReward(Goods(Coins));
            player.Game.Tap("Card1").Seconds(2.6);
        },
        ["FreeCoinsPopup"] = player => Film(player, PlacementType.out_of_coins_placement),
        ["FreeCoinsPopup.Unpaid"] = player =>
        {
            Film(player, PlacementType.exit_from_the_shop_placement);
            // An empty reward stands for a film that earned nothing. The popup has to be open
            // already, since it is looked up by name.
            player.Game.Find("FreeCoinsPopup")!.Get<FreeCoinsPopup>()!.ShowReward(new TReward());
            player.Game.Seconds(0.5);
        },
        ["FreeCoinsPopup.Spins"] = player => Film(player, PlacementType.exit_from_the_shop_placement),
        ["Slot.NoSpins"] = player =>
        {
            // GiftOutOfSpins is marked complete before the spins are taken away. The view is ready
            // when SpinsForVideo appears.
            GameManager.account!.fueComplete(Account.GiftOutOfSpins);
            GameManager.account.cheatsSetSpins(0);
            player.Game.WaitFor("SpinsForVideo").Seconds(1);
        },
        ["Slot.NewBet"] = player =>
        {
            player.Open(WindowsManager.States.Slot);
            // The tooltip hangs on a button of the slot page, so the page is opened first.
            player.Windows.slotsWindow!.comboBtn!.ShowTooltip(new XBetData { bets_multiplier = 10 });
            player.Game.Seconds(1);
        },
        ["Slot.Events"] = player =>
        {
            // The events are begun and the fuel bar's level lowered to 1 before the page opens.
            // The bar, the buttons and the icon are then shown by hand, so the view doesn't depend
            // on the page doing so.
            player.Begin(GameEventType.FuelBar);
            player.Begin(GameEventType.Island);
            GameManager.gameSettings!.level_main_fuel_bar = 1;
            player.Open(WindowsManager.States.Slot);
            var page = player.Windows.slotsWindow!;
            page.fuelBar!.Init(player.Session, player.Windows, player.Session.hudManager);
            page.islandBonusButton!.Show();
            page.questButton!.Show(true);
            page.Object.GetInChildren<FuelBarEventButton>()!.ShowIcon();
            player.Game.Seconds(1);
        },
        ["RewardPopup.Opened"] = player =>
        {
            player.Open(GameUIEnum.RewardPopup);
            // Opening the capsule takes its time; Complete marks its end, and two more seconds let
            // the rest settle.
            player.Game.Tap("Capsule").WaitFor("Complete").Seconds(2);
        },
        ["DailyQuestPopup"] = player =>
        {
            Quests();
            player.Open(GameUIEnum.DailyQuestPopup);
        },
        ["DailyQuestPopup.AllDone"] = player =>
        {
            // With a status given, the five quests all get it, here completed and claimed, in
            // place of the mixture that DailyQuestPopup shows.
            Quests(StatusMask.Completed | StatusMask.Claimed);
            player.Open(GameUIEnum.DailyQuestPopup);
        },
        ["DailyQuestButton"] = player =>
        {
            // The quests are laid out first, so that the button has something to report when it is
            // shown.
            Quests();
            player.Windows.slotsWindow!.questButton!.Show(true);
            player.Open(WindowsManager.States.Slot);
        },
        ["GiftRewardPopup"] = player => player.Open(GameUIEnum.GiftRewardPopup, seconds: 5),
        ["GiftRewardPopup.Statues"] = player => player.Open(GameUIEnum.GiftRewardPopup, new GiftRewardData(Goods(Coins, Spins, Statue, Statue with { id2 = 4 }), 0), seconds: 7),
        ["SuccessfulSendPopup"] = player => player.Open(GameUIEnum.SuccessfulSendPopup, new SuccessfullSendData(SendType.TransactionSuccessful), seconds: 0.8),
        ["WelcomeBackPopup.Link"] = player => player.Open(GameUIEnum.WelcomeBackPopup, new WelcomeBackPopupData(1, new UReward { coins = 250_000 }, isPushGift: false)),
        ["ErrorsPopup"] = player => player.Open(CoreUIEnum.ErrorsPopup, new ErrorsData { state = new TechnicalWorksState() }),
        ["ErrorsPopup.Update"] = player => player.Open(CoreUIEnum.ErrorsPopup, new ErrorsData { state = new HardUpdateState() }),
        ["NotificationElement"] = player =>
        {
            player.Session.SpawnSupportGiftNotification();
            player.Game.Seconds(1.5);
        },
        ["Hint.Build"] = player => Hint(player, 1_000_000, 3, WindowsManager.States.Village),
        ["Hint.Spin"] = player => Hint(player, 0, 5, WindowsManager.States.Village),
        ["Hint.Village"] = player => Hint(player, 1_000_000, 3, WindowsManager.States.Slot, seconds: 7),
        ["Hint.Everything"] = player =>
        {
            player.Open(WindowsManager.States.Slot);
            player.Windows.gameHintsManager.ShowIslandButtonPointerHint();
            // The short wait adds only 0.4 seconds after the pointer is asked for, to picture it
            // while it is up.
            player.Game.Seconds(0.4);
        },
        ["CalendarComicPopup.Page"] = player =>
        {
            player.Open(GameUIEnum.CalendarComicPopup);
            // Next is awaited after the sixth frame as well, so the page has been dealt out in
            // full before the picture.
            player.Game.Tap("CalendarComicPopup/Next").WaitFor("CalendarComicPopup/Frame6").WaitFor("CalendarComicPopup/Next").Seconds(1);
        },
        ["AttackWindow"] = player => Attack(player, world: 0, location: 1),
        ["AttackRewardPopup"] = player => Struck(player, GameUIEnum.AttackRewardPopup),
        ["AttackRewardBlockPopup"] = player => Struck(player, GameUIEnum.AttackRewardBlockPopup),
        ["Reading.HowToPlay"] = player => Read(player, "HowToPlay"),
        ["Reading.Privacy"] = player => Read(player, "Privacy"),
        ["Reading.Help"] = player => Read(player, "Help"),
        ["Reading.News"] = player => Read(player, "News"),
        ["Reading.Tips"] = player => Read(player, "Tips"),
        ["Reading.Tales"] = player => Read(player, "Tales"),
        ["Reading.Crew"] = player => Read(player, "Crew"),
        ["Device.SignIn"] = player => Ask(player, new DeviceQuestion(DeviceQuestionKind.SignIn, "google")),
        ["Device.Share"] = player => Ask(player, new DeviceQuestion(DeviceQuestionKind.Share, "Velmora", player.Game.Stage.Texts.Get("DeepLinks.Body", "Sharing"))),
        ["Device.Mail"] = player => Ask(player, new DeviceQuestion(DeviceQuestionKind.Mail, "skipper@example.org", "407 112")),
        ["MapWindow.NewWorld"] = player =>
        {
            // The flag has to be set before the window opens, as it picks the showing of a new
            // world. MapOf clears it again for its own views.
            player.Windows.GetWindow<MapWindow>().IsNewWorldOpen = true;
            player.Windows.OpenWindow<MapWindow>(autoOpen: false);
            player.Game.Seconds(4);
        },
        ["MapWindow.World2"] = player => MapOf(player, world: 1, location: 4),
        ["MapWindow.World3"] = player => MapOf(player, world: 2, location: 4),
        ["MapWindow.World4"] = player => MapOf(player, world: 3, location: 4),
        ["LeaderboardPopup"] = player =>
        {
            player.Open(GameUIEnum.LeaderboardPopup);
            // The global list is filled after the tap, so the bronze place is awaited before the
            // time is counted.
            player.Game.Tap("GlobalTab").WaitFor("LeaderboardPopup/Bronze").Seconds(1.5);
        },
        ["Tournament.Event"] = player => Tournament(player, GameUIEnum.TournamentEventPopup, TournamentPopupType.Event, "TournamentsEventPopup"),
        ["Tournament.Event.Comet"] = player => Tournament(player, GameUIEnum.TournamentEventPopup, TournamentPopupType.Event, "TournamentsEventPopup", type: 2),
        ["Tournament.Join"] = player => Tournament(player, GameUIEnum.TournamentJoinPopup, TournamentPopupType.JoinEvent, "TournamentsJoinEventPopup"),
        ["Tournament.PlayNow"] = player => Tournament(player, GameUIEnum.TournamentPlayNowPopup, TournamentPopupType.PlayNow, "TournamentsPlayNowPopup"),
        ["Tournament.Rules"] = player => Tournament(player, GameUIEnum.TournamentInfoPopup, TournamentPopupType.LeaderBoardInfo, "TournamentsLeaderboardInfoPopup"),
        ["Tournament.Leaderboard"] = player => Tournament(player, GameUIEnum.TournamentLeaderboardPopup, TournamentPopupType.LeaderBoard, "TournamentsLeaderboardPopup/Mine"),
        ["Tournament.Podium"] = player => Podium(player, place: 1, type: 1),
        ["Tournament.Podium.Comet"] = player => Podium(player, place: 2, type: 2),
        ["Tournament.TopTen"] = player => Podium(player, place: 7, type: 1),
        ["Tournament.Landed"] = player => Podium(player, place: 23, type: 2),
        ["DailyBonusWindow.Dealt"] = player =>
        {
            player.Open(typeof(DailyBonusWindow));
            player.Game.Tap("FreePick").Seconds(4.5);
        },
        ["DailyBonusWindow.Won"] = player =>
        {
            player.Open(typeof(DailyBonusWindow));
            var table = player.Windows.GetWindow<DailyBonusWindow>();
            // The pick may be used up, for instance by DailyBonusWindow.Dealt in the same game.
            // The window is then left as it opened.
            if (table.isFree)
            {
                player.Game.Tap("FreePick").Seconds(4);
                table.freePanel.cardsList[4].OpenCard();
                // The card waits for an answer after it is opened, and the 2.6 seconds are counted
                // from that answer, not from the click.
                player.Game.WaitUntil(() => table.freePanel.cardsList[4].IsAnswered, "an answer").Seconds(2.6);
            }
        },
        ["SettingsPopup.Community"] = player => Settings(player, "Tab2"),
        ["DebugPanel"] = player => Debug(player, panel => panel.onButtonClick()),
        ["DebugPanel.Info"] = player => Debug(player, _ => { }),
        ["DebugPanel.Places"] = player => Debug(player, panel => panel.onButtonClick(), tab: 1),
        ["DebugPanel.Events"] = player => Debug(player, panel => panel.onButtonClick(), tab: 2),
        ["DebugPanel.Popups"] = player => Debug(player, panel => panel.onButtonClick(), tab: 3),
        ["DebugPanel.Player"] = player => Debug(player, panel => panel.onButtonClick(), tab: 4),
        ["DebugPanel.Log"] = player => Debug(player, panel => panel.onButtonClick(), tab: 5),
        ["DebugPanel.Socket"] = player => Debug(player, panel => panel.onButtonClick(), tab: 6),
        ["DebugPanel.Quick"] = player => Debug(player, panel => panel.OpenQuick()),
        ["SettingsPopup.Games"] = player => Settings(player, "Tab3"),
    };

    /// <summary>
    /// Yields the names and actions in the order in which they are to run. The player given here
    /// serves to look up templates; each action works on the player it is called with.
    /// </summary>
    public static IEnumerable<KeyValuePair<string, Action<Player>>> InGame(Player player)
    {
        // The handwritten entries go in first. TryAdd then leaves them alone, so
        // RaidRegularRewardPopup keeps its raid and is not merely opened. Ordinal sorting makes
        // the order the same under each language of the system.
        var found = new SortedDictionary<string, Action<Player>>(Special.Concat(Store).ToDictionary(), StringComparer.Ordinal);
        // A value without a template has nothing to draw and is passed over.
        foreach (var popup in Enum.GetValues<GameUIEnum>().Where(popup => Has($"GameUIPrefabs/{popup}")))
        {
            found.TryAdd(popup.ToString(), p => p.Open(popup));
        }

        // Names that AtStart already covers are left out, since they belong to the launch.
        foreach (var popup in Enum.GetValues<CoreUIEnum>().Where(popup => Has($"CoreUIPrefabs/{popup}") && !AtStart.ContainsKey(popup.ToString())))
        {
            found.TryAdd(popup.ToString(), p => p.Open(popup));
        }

        // Windows are found by reflection: a new subclass of Window with a template named after
        // its type appears here without a line in the table.
        foreach (var type in typeof(Window).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Window)) && Has($"windows/{type.Name}")))
        {
            found.TryAdd(type.Name, p => p.Open(type));
        }

        // The comparison goes by the enum's numeric values. A state placed after Friends is left
        // out, and needs an entry of its own, as Attack and Raid have.
        var pages = Enum.GetValues<WindowsManager.States>().Where(page => page <= WindowsManager.States.Friends);
        // The pages come first, the sorted views next and the overlay last, because it changes the
        // account. A dictionary of the whole would lose this order.
        return pages.Select(page => KeyValuePair.Create<string, Action<Player>>(page.ToString(), p => p.Open(page))).Concat(found).Concat(Overlay);

        bool Has(string template) => player.Game.Stage.Assets.FindTemplate(template) is not null;
    }

    /// <summary>The map when all worlds are open, at one of its islands.</summary>
    public static void MapOf(Player player, int world, int location)
    {
        // Both world and location count from zero, so MapWindow.World2 passes world 1, and
        // location 4 is the fifth island.
        var account = GameManager.account!;
        for (var i = 0; i < account.worlds.Count; i++)
        {
            // The number is one above the index: world 0 gets 1, world 1 gets 2. The changed copy
            // has to be written back into the list.
            account.worlds[i] = account.worlds[i] with { index_number = (sbyte)(i + 1) };
        }

        var map = player.Windows.GetWindow<MapWindow>();
        // Undoes what MapWindow.NewWorld sets, so that the map opens plainly. A world selector
        // left in the window is removed as well, before the opening; there may be none.
        map.IsNewWorldOpen = false;
        map.Object.GetInChildren<WorldSelector>()?.Object.Destroy();
        player.Open(typeof(MapWindow));
        var island = map.GetTemplatesList().Find(shown => shown.worldId == world)!.IslandsElementsList[location];
        // Moves the content by the island's height within the window. With the content at 100 and
        // the island at 300 the result is 100 - 300 = -200, which Inside then fits to the
        // background. The island's position is read only now, since it is known once the map is
        // open.
        map.contentRect.AnchoredPosition = map.contentRect.AnchoredPosition with { Y = map._mapBackground.Inside(map.contentRect.AnchoredPosition.Y - map.Object.ToLocal(island.Object.WorldPosition).Y) };
        player.Game.Seconds(0.5);
    }

    /// <summary>Somebody's half-built village is to be struck.</summary>
    private static void Attack(Player player, int world, int location)
    {
        uint buildings = 0;
        for (var id = 0; id < BuildingsWord.Count; id++)
        {
            // Packs the buildings into one number: id 0 gets 5, id 1 gets 4, and id 3 gets 2 and
            // is the one that is broken.
            buildings = BuildingsWord.With(buildings, id, 5 - id, isBroken: id == 3);
        }

        var account = GameManager.account!;
        // Needs at least one friend, whose id lends the target its account. The name and level
        // shown are those written below.
        var friend = account.inGameFriends[0];
        // The casts settle the type of each boxed value. Unboxing accepts the exact type alone, so
        // a plain int in place of a ushort could make the reader throw.
        account.setAttackEnemy(new Dictionary<string, object?>
        {
            ["reward_type"] = (sbyte)ESlot.attack,
            ["user_info"] = new Dictionary<string, object?> { ["dbid"] = friend.user_dbID, ["name"] = "Aldous", ["icon"] = "4", ["level"] = 3u, ["coins"] = 5ul },
            ["current_world_id"] = (ushort)world,
            ["current_location_id"] = (ushort)location,
            ["current_buildings"] = buildings,
        });
        // The target is set before the state changes, so the attack view finds somebody to show.
        player.Windows.SwitchState(WindowsManager.States.Attack, isNeedAnim: true, null);
        // The pattern is false while there is no view yet, so the wait covers both its creation
        // and the moment when a strike is allowed.
        player.Game.WaitUntil(() => player.Windows.attakView is { CanAttack: true }, "the target's village").Seconds(4.5);
    }

    /// <summary>What a new player is told when he comes to a page.</summary>
    private static void Hint(Player player, ulong coins, int spins, WindowsManager.States page, double seconds = 1.4)
    {
        // Leaves for another page first, so that opening the wanted page is a real arrival even if
        // it was already shown. Coins and spins are set in between, and one step lets the game
        // take them in.
        player.Open(WindowsManager.States.Collections);
        GameManager.account!.cheatsSetCoins(coins);
        GameManager.account.cheatsSetSpins(spins);
        player.Game.Step();
        player.Open(page);
        // One second is taken off what the caller asks: the usual 1.4 leaves 0.4 and the 7 of
        // Hint.Village leaves 6. A value below 1 would give a negative wait.
        player.Game.Seconds(seconds - 1);
    }

    private static void Advert(Player player)
    {
        var device = player.Game.Stage.Device;
        device.Screens = new SceneScreens(player.Game.Stage);
        // The callback runs when the advert is answered, and puts scripted screens back so that
        // later questions are answered by script again. Until then the advert stays on the stage,
        // which is what the picture needs.
        device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Advert, "IronSource"), _ => device.Screens = new ScriptedScreens(player.Game.Stage));
        player.Game.Seconds(5);
    }

    /// <summary>A page to read.</summary>
    private static void Read(Player player, string page) => Ask(player, new DeviceQuestion(DeviceQuestionKind.Page, page));

    /// <summary>A question of the device's own.</summary>
    private static void Ask(Player player, DeviceQuestion question)
    {
        var device = player.Game.Stage.Device;
        // The screens are swapped before the question is asked, so it is drawn on the stage. As in
        // Advert, the answer brings the scripted ones back; the difference is a wait of one second
        // in place of five.
        device.Screens = new SceneScreens(player.Game.Stage);
        device.Screens.Ask(question, _ => device.Screens = new ScriptedScreens(player.Game.Stage));
        player.Game.Seconds(1);
    }

    /// <summary>The end of an attack on somebody with a name.</summary>
    private static void Struck(Player player, GameUIEnum popup)
    {
        // The attack is played up to the target's village first, so the reward popup opens over it
        // and with its enemy set.
        Attack(player, world: 0, location: 1);
        player.Open(popup, new AttackRewardData(1_240_000));
    }

    /// <summary>Bags lie in somebody's village.</summary>
    private static void Raid(Player player)
    {
        player.Windows.SwitchState(WindowsManager.States.Raid, isNeedAnim: true, null);
        // The bags come some time after the switch. No RaidInteract at all and one not yet enabled
        // both keep the wait going.
        player.Game.WaitUntil(() => player.Windows.raidView!.Object.GetInChildren<RaidInteract>() is { Enabled: true }, "the bags").Seconds(1);
    }

    /// <summary>The end of a raid on somebody with a name.</summary>
    private static void Robbed(Player player, GameUIEnum popup)
    {
        // The popup is opened without data, so the raid must have been entered before it.
        Raid(player);
        player.Open(popup);
    }

    /// <summary>
    /// The place must have a source in the placements manager, since the popup's data is built from
    /// it.
    /// </summary>
    private static void Film(Player player, PlacementType place) => player.Open(
        GameUIEnum.FreeCoinsPopup, new FreeCoinsPopupData(player.Game.Core.ADSController.placementsManager.GetPlacementSource(place)!, place));

    /// <summary>Quests in all their states, or all in one.</summary>
    private static void Quests(StatusMask? status = null)
    {
        var account = GameManager.account!;
        // Quests from before are dropped first, so exactly these five remain, even when the view
        // is drawn again.
        account.clearDailyQuest();
        // States and ids are matched by index: quest 1 has no flag, 3 is to be refreshed, 9 is
        // completed and 14 is completed and claimed. Both arrays must keep the same length.
        StatusMask[] states = [0, StatusMask.Refresh, StatusMask.Completed, 0, StatusMask.Completed | StatusMask.Claimed];
        int[] ids = [1, 3, 9, 13, 14];
        for (var i = 0; i < ids.Length; i++)
        {
            // The amounts run from 1 to 5. A status given by the caller overrides the one from the
            // table, even if it is 0, because only null falls through.
            account.addDailyQuest(new Dictionary<string, object?> { ["quest_id"] = (byte)ids[i], ["amount"] = 1L + i, ["status"] = (byte)(status ?? states[i]) });
        }
    }

    /// <param name="type">Whose look; -1 is that of the tournament that runs.</param>
    private static void Tournament(Player player, GameUIEnum popup, TournamentPopupType kind, string shown, int type = -1)
    {
        // Opened through the session's manager and not by player.Open, so the popup's own template
        // name has to be awaited before the three seconds are counted.
        player.Session.uiManager!.OpenTournamentPopup(popup, kind, type);
        player.Game.WaitFor(shown, 5).Seconds(3);
    }

    private static void Podium(Player player, ulong place, int type)
    {
        // The place is requested before the popup opens, as the winner's view depends on it: 1 and
        // 2 are used for the podium, 7 for the top ten and 23 for a place below.
        GameManager.account!.onReqOldTournamentPlaceByID(place);
        Tournament(player, GameUIEnum.TournamentRewardPopup, TournamentPopupType.Winner, "TournamentsWinnerPopup", type);
    }

    private static void Settings(Player player, string tab)
    {
        player.Open(GameUIEnum.SettingsPopup);
        // The tab can be tapped only when the popup is open.
        player.Game.Tap(tab).Seconds(1);
    }

    private static void Debug(Player player, Action<DebugPanel> go, int tab = 0)
    {
        DebugPanel.Create(player.Game.Core);
        var panel = player.Game.Core.debugPanel!;
        // The caller's action comes first and the tab after it. Tab 0 asks for no switch, so the
        // panel stays on the one it opens with.
        go(panel);
        if (tab > 0)
        {
            panel.SwichTab(tab);
        }

        player.Game.Seconds(1);
    }
}
