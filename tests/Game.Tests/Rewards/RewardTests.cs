/*
 * Gives rewards to a player in a running game and checks that the expected popups come up, that
 * the counters end at the account's balances and that the machine can be used again. The common
 * path is to build a record with Part and Record, raise the balances with Grant, hand the record
 * to drawReward, tap through the popups with Collect and finish with CheckBalances. Where a test
 * walks through a table, one SlotPlayer serves all its rows, so each row starts from the balances
 * and screens that the row before has left.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>
/// Every reward finds its way to the player: shown by its popups, paid once, and the machine free afterwards.
/// </summary>
public sealed class RewardTests
{
    private const int Coins = 250_000;
    private const int Spins = 7;

    /// <summary>
    /// Grant recognises Pile and Pack by reference, so tests have to pass these very objects; an
    /// equal record made anew by Part would raise no balance.
    /// </summary>
    private static readonly object Pile = Part(ERewardElementType.coins, Coins);
    private static readonly object Pack = Part(ERewardElementType.spins, Spins);
    private static readonly object Statue = Part(ERewardElementType.collections_card, 1, 2, 9);
    private static readonly object Other = Part(ERewardElementType.collections_card, 1, 0, 3);
    private static readonly object Potion = Part(ERewardElementType.helpers_food, 1, 1);

    [Fact]
    public void Single_rewards_reach_their_popups_and_pay_once()
    {
        using var player = new SlotPlayer();
        // The popups are named in the order in which they appear, separated by spaces. An empty
        // text means that Collect waits for none and only the balances are checked. A popup left
        // open or a balance left wrong would disturb the rows after it.
        foreach (var (reason, capsule, popups, parts) in new (SettingRewardType, ERewardSubType, string, object[])[]
        {
            (SettingRewardType.from_gift, ERewardSubType.Common, "RewardPopup", [Pile, Pack, Statue, Potion]),
            (SettingRewardType.puzzle_complete, ERewardSubType.Mythic, "RewardPopup", [Pile]),
            (SettingRewardType.statues_pack_complete, ERewardSubType.Legendary, "RewardPopup", [Pile, Statue]),
            (SettingRewardType.reward_type_reward_link, ERewardSubType.None, "RewardPopup", [Pile, Pack]),
            (SettingRewardType.support_gift, ERewardSubType.Tembric, "RewardPopup", [Pile]),
            (SettingRewardType.reward_type_push_gifts, ERewardSubType.None, "RewardPopup", [Pile]),
            (SettingRewardType.store, ERewardSubType.Rare, "RewardPopup", [Pile, Pack]),
            (SettingRewardType.store, ERewardSubType.None, "RewardBaseElementsPopup", [Pile]),
            (SettingRewardType.store, ERewardSubType.None, "RewardBaseElementsPopup", [Pack]),

            // Fly to their counters without a popup.
            (SettingRewardType.missing_resources, ERewardSubType.None, "", [Pile]),
            (SettingRewardType.upgrade_bundles, ERewardSubType.None, "", [Pack]),
            (SettingRewardType.upgrade_bundles, ERewardSubType.None, "", [Pile]),

            // Wait for the end of a spin.
            (SettingRewardType.fuel_bar, ERewardSubType.None, "SlotFuelBarRewardPopup", [Pack]),
            (SettingRewardType.fuel_bar, ERewardSubType.None, "SlotFuelBarRewardPopup", [Pile]),
            (SettingRewardType.fuel_bar, ERewardSubType.None, "SlotFuelBarRewardPopup", [Potion]),

            (SettingRewardType.from_gift_statues, ERewardSubType.None, "RewardGiftStatuesPopup RewardGiftStatuesPopup", [Statue, Other]),
            (SettingRewardType.location_complete, ERewardSubType.Rare, "CompletePopup RewardPopup CompleteLocationPopup", [Pile, Pack]),
            (SettingRewardType.world_complete, ERewardSubType.Epic, "RewardPopup", [Pile]),
        })
        {
            if (reason == SettingRewardType.location_complete)
            {
                // The buildings are finished first, as the two popups about completion are
                // expected here; where nothing is built the same reason brings RewardPopup alone,
                // as the test of the lost connection shows.
                GameManager.account!.buildings.ForEach(building => building.level = 5);
            }

            Grant(player, parts);
            GameManager.account!.drawReward(Record(reason, capsule, parts), 1);
            Collect(player, popups);
            CheckBalances(player, $"{reason} {capsule}");
        }
    }

    [Fact]
    public void Lists_show_the_capsule_first_and_the_packs_after_it()
    {
        using var player = new SlotPlayer();
        // The second row hands over the capsule last and still expects it first, and the fourth
        // expects a single popup for two potions.
        foreach (var (popups, rate, rewards) in new (string, double, (SettingRewardType Reason, ERewardSubType Capsule, object[] Parts)[])[]
        {
            ("RewardPopup RewardBaseElementsPopup RewardBaseElementsPopup", 1,
                [(SettingRewardType.store, ERewardSubType.Epic, [Statue]), (SettingRewardType.store, ERewardSubType.None, [Pile]), (SettingRewardType.store, ERewardSubType.None, [Pack])]),
            ("RewardPopup RewardBaseElementsPopup", 1,
                [(SettingRewardType.support_gift, ERewardSubType.None, [Pack]), (SettingRewardType.support_gift, ERewardSubType.Tembric, [Pile])]),
            ("RewardBaseElementsPopup RewardBaseElementsPopup", 1,
                [(SettingRewardType.so_spins, ERewardSubType.None, [Pack]), (SettingRewardType.so_spins, ERewardSubType.None, [Pile])]),
            ("RewardPotionPopup", 1,
                [(SettingRewardType.store, ERewardSubType.None, [Potion]), (SettingRewardType.store, ERewardSubType.None, [Potion])]),

            // Nothing is left of these, or their own screens show them.
            ("", 0, [(SettingRewardType.store, ERewardSubType.None, [Potion])]),
            ("", 1, [(SettingRewardType.weeks_reward_calendar, ERewardSubType.None, [Potion])]),
        })
        {
            object[] parts = [.. rewards.SelectMany(reward => reward.Parts)];
            Grant(player, parts);
            GameManager.account!.drawRewardList([.. rewards.Select(reward => Record(reward.Reason, reward.Capsule, reward.Parts))], rate);
            Collect(player, popups);
            CheckBalances(player, popups);
        }
    }

    [Fact]
    public void The_fuel_bars_capsule_holds_the_reels_until_it_is_taken_whatever_its_kind()
    {
        using var player = new SlotPlayer(withNews: true);
        var rewards = player.Session.rewardsManager!;
        foreach (var (capsule, popup, parts) in new (ERewardSubType, string, object[])[]
        {
            (ERewardSubType.Epic, "RewardPopup", [Pack, Statue]),
            (ERewardSubType.None, "RewardPopup", [Pile, Pack]),
            (ERewardSubType.None, "SlotFuelBarRewardPopup", [Pack]),
        })
        {
            Grant(player, parts);
            GameManager.account!.drawReward(Record(SettingRewardType.fuel_bar_end, capsule, parts), 1);
            player.Game.WaitFor("Capsule");
            // The flag is read while the capsule is on the screen and again after Collect, so it
            // has to rise with the bar's reward and fall once that is taken.
            Assert.True(rewards.IsFuelReward);
            Collect(player, popup);
            Assert.False(rewards.IsFuelReward);
            // The request for a rating has to be dismissed before CheckBalances, which waits for
            // the machine. Waiting for it in the later rows would fail, as it does not come again.
            if (capsule == ERewardSubType.Epic)
            {
                // Only the first one asks for a rating.
                player.Game.Tap("RateTheGamePopup/NoThanks").WaitForEnd("RateTheGamePopup");
            }

            CheckBalances(player, $"{capsule} {popup}");
        }
    }

    /// <summary>Each has its popup, one after another, and is counted once.</summary>
    [Fact]
    public void Rewards_that_come_together_leave_true_balances_and_a_free_machine()
    {
        using var player = new SlotPlayer(withNews: true);
        // Four rounds raise the balances by 4 × 250,000 coins and 4 × 7 spins before any popup is
        // tapped, so a reward lost or counted twice would leave the counters off by 250,000 or 7.
        foreach (var reason in new[] { SettingRewardType.from_gift, SettingRewardType.from_gift, SettingRewardType.fuel_bar, SettingRewardType.fuel_bar_end })
        {
            Grant(player, Pile, Pack);
            GameManager.account!.drawReward(Record(reason, ERewardSubType.Common, Pile, Pack), 1);
        }

        // The gifts, the bar's stretch after them, and last the bar's end.
        Collect(player, "RewardPopup RewardPopup RewardPopup RewardPopup");
        player.Game.Tap("RateTheGamePopup/NoThanks").WaitForEnd("RateTheGamePopup");
        CheckBalances(player, "all at once");
    }

    [Fact]
    public void Several_wins_roll_through_the_counter_as_their_sum()
    {
        using var player = new SlotPlayer();
        var account = player.Account;
        // The arguments start with the balance before and the amount won, so the two calls
        // announce 300,000 and 600,000. There is no Push here, so only the announcements can move
        // the counter towards their sum.
        account.setCoins(0, 300_000, EFrom.reward, 0, 0);
        account.setCoins(300_000, 600_000, EFrom.reward, 0, 0);
        account.drawReward(Record(SettingRewardType.upgrade_bundles, ERewardSubType.None, Pile), 1);
        // The counter is read after each of 300 single steps, because the sum may stand there only
        // for a moment on the way. A peak close to 900,000 shows 300,000 + 600,000 rolled
        // together; the second win alone would reach no more than 600,000.
        var highest = Enumerable.Range(0, 300).Max(_ => long.Parse(player.Game.Step(1).Read("Coins/Amount"), NumberStyles.AllowThousands, CultureInfo.InvariantCulture));
        Assert.InRange(highest, 800_000, 900_000);
    }

    [Fact]
    public void A_lost_connection_loses_no_reward_and_leaves_the_machine_free()
    {
        using var player = new SlotPlayer(withNews: true);
        var game = player.Game;
        foreach (var (reason, popups) in new[]
        {
            (SettingRewardType.fuel_bar_end, "RewardPopup"),
            // By now the player lives where nothing is built.
            (SettingRewardType.location_complete, "RewardPopup"),
            (SettingRewardType.from_gift, "RewardPopup"),
        })
        {
            GameManager.account!.drawReward(Record(reason, ERewardSubType.Rare, Pile, Pack), 1);
            // The second before the cut lets the reward begin. The five steps after it come before
            // the question about the login, since a flag that still held from the old connection
            // would end the wait at once.
            game.Seconds(1).CutConnection();
            game.Step(5).WaitUntil(() => game.Core.IsLogedInToGameServer(), "connected again", 120);
            Collect(player, popups);
            if (reason == SettingRewardType.fuel_bar_end)
            {
                game.Tap("RateTheGamePopup/NoThanks").WaitForEnd("RateTheGamePopup");
            }

            player.WaitForMachine();
            Assert.False(player.Session.rewardsManager!.IsFuelReward);
            player.Spin();
            player.CheckBalances();
        }
    }

    [Fact]
    public void What_the_services_give_on_request_reaches_the_player()
    {
        using var player = new SlotPlayer();
        var game = player.Game;

        // Two friends have left something, and there is a gift for coming back after some days.
        var friends = player.Account.inGameFriends.ConvertAll(friend => friend.user_dbID);
        // The gifts are written into the state and nine days pass before the restart, so the new
        // session finds both the entries and the long absence when it begins.
        player.Rewrite(state => state["Inbox"]!["Entries"] = new JsonArray(
            Present(1001, EEventType.gift, friends[0]),
            Present(1002, EEventType.gift_statues, friends[1])));
        game.Away(TimeSpan.FromDays(9)).RestartGame();
        player.WaitForMachine();

        static JsonObject Present(ulong id, EEventType type, ulong from) =>
            new() { ["Id"] = id, ["Type"] = (int)type, ["From"] = from, ["Time"] = 0, ["Amount"] = 1, ["IsUsed"] = false };
        var account = player.Account;
        void Use(EEventType kind) => account.reqUseEvent(account.events.Find(e => e.event_type == kind)!.event_id, true);
        void Buy(string asset)
        {
            var settings = GameManager.gameSettings!;
            // The ordinary offers are searched first, and only an asset name missing there is
            // looked up among the special ones. A name in neither list ends the test here with a
            // null reference.
            var key = settings.store_offers.Find(offer => offer.asset_name == asset)?.key ?? settings.special_offers.Find(offer => offer.asset_name == asset)!.key;
            Assert.True(account.buyStoreOffer(key, "paid for " + asset, 1, 0, 1));
        }

        foreach (var (what, popups, ask) in new (string, string, Action)[]
        {
            ("capsule", "RewardPopup", () => Use(EEventType.gift)),
            ("statue", "RewardGiftStatuesPopup", () => Use(EEventType.gift_statues)),
            ("welcome back", "RewardPopup", account.usePushGifts),
            ("support", "RewardPopup", () =>
            {
                account.cheatAddSupportGift();
                account.useSupportGifts();
            }),
            ("missing coins", "", () => account.reqMissingResourcesReward(1)),
            ("video", "", () => player.Window.rewardsController!.ExtraSpinWatchComplete(ClickSender.ExtraSpin)),
            ("coins", "RewardBaseElementsPopup", () => Buy("XSmall-Package")),
            ("offer", "RewardPopup RewardBaseElementsPopup RewardBaseElementsPopup", () => Buy("Offer_FirstTime")),
            ("potion", "RewardPotionPopup", () => Buy("Potion_Common")),
        })
        {
            var before = (account.coins, account.spins);
            ask();
            // With popups expected the condition holds at once, and Collect does the waiting. With
            // none, a change of coins or spins against the values taken before the request is the
            // only sign that the reward has come.
            game.WaitUntil(() => popups.Length > 0 || before != (account.coins, account.spins), what);
            Collect(player, popups);
            player.CheckBalances();
        }
    }

    /// <summary>The magician says so late which card was won that his table has been laid anew.</summary>
    [Fact]
    public void Coins_that_no_screen_shows_any_more_reach_the_counter_all_the_same()
    {
        using var player = new SlotPlayer(options => options with
        {
            Settings = day =>
            {
                var settings = Services.GameDesign.Create(day);
                settings.level_daily_bonus = 1;
                // Each regular card pays 25 coins, so the test need not know which one wins.
                settings.regular_daily_bonus.ForEach(card => card.ureward = new UReward { coins = 25 });
                return settings.ToJson();
            },
        }, withNews: true);
        var (game, before) = (player.Game, player.Account.coins);
        game.Tap("DailyBonus").WaitFor("FreePick").Seconds(1).Tap("FreePick");
        var card = player.Session.windowsManager!.GetWindow<DailyBonusWindow>().freePanel.cardsList[0];
        // The order makes the case: the answers are held, the card is opened, and only when its
        // table has been replaced is the answer let through. The card that asked is gone by the
        // time the coins arrive.
        game.WaitUntil(() => card.isCanTap, "dealt").HoldAnswers();
        card.OpenCard();
        game.WaitUntil(() => card.IsDestroyed, "a new table", 20).LetAnswer().WaitUntil(() => player.Account.coins > before, "paid");
        player.Session.windowsManager.GetWindow<DailyBonusWindow>().ClickOnBackButton();
        player.CheckBalances();
    }

    /// <summary>He has left the machine before the box was there.</summary>
    [Theory]
    [InlineData(SettingRewardType.Tournament_progress, "GiftRewardPopup")]
    [InlineData(SettingRewardType.fuel_bar, "SlotFuelBarRewardPopup")]
    public void Coins_that_wait_for_the_player_at_the_machine_are_not_counted_before(SettingRewardType reason, string popup)
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        game.Tap("COLLECTIONS").Seconds(1);
        var before = game.Read("Coins/Amount");
        Grant(player, Pile);
        player.Account.drawReward(Record(reason, ERewardSubType.None, Pile), 1);
        // Eight seconds are twice what CheckBalances gives the counter to settle. The account
        // already holds 250,000 more through Grant, yet the text has to be the one read before.
        game.Seconds(8);
        Assert.Equal(before, game.Read("Coins/Amount"));
        game.Tap("SLOT").WaitFor(popup);
    }

    /// <summary>A notice that no screen takes would hold back the counter for the rest of the session.</summary>
    [Fact]
    public void Coins_set_for_a_test_show_at_once_and_leave_no_notice()
    {
        using var player = new SlotPlayer();
        player.Account.cheatsSetCoins(777);
        player.Game.WaitUntil(() => player.Game.Read("Coins/Amount") == "777", "the counter shows them");
        Assert.Empty(player.Account.incomingValues);
    }

    [Fact]
    public void A_wild_amount_does_not_hold_up_the_game()
    {
        using var player = new SlotPlayer();
        // The amount is the largest a long can hold, so adding even 1 to it leaves the range. An
        // animation that took a step or made an object for each unit would never end, which is why
        // every row has to get back to a machine that is ready.
        object Wild(ERewardElementType type) => Part(type, long.MaxValue, 1, 3);
        var statue = Wild(ERewardElementType.collections_card);
        foreach (var (reason, popup, part) in new[]
        {
            (SettingRewardType.from_gift, "RewardPopup", statue),
            (SettingRewardType.from_gift_statues, "RewardGiftStatuesPopup", statue),
            (SettingRewardType.fuel_bar, "SlotFuelBarRewardPopup", Wild(ERewardElementType.helpers_food)),
            (SettingRewardType.store, "RewardBaseElementsPopup", Wild(ERewardElementType.spins)),
            (SettingRewardType.upgrade_bundles, "", Wild(ERewardElementType.spins)),
        })
        {
            GameManager.account!.drawReward(Record(reason, ERewardSubType.None, part), 1);
            Collect(player, popup);
            player.WaitForMachine();
        }

        Assert.DoesNotContain(player.Game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    [Fact]
    public void A_capsule_opens_only_once_it_has_landed_and_lays_out_its_cards()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        GameManager.account!.drawReward(Record(SettingRewardType.from_gift, ERewardSubType.Epic, Pile, Pack, Part(ERewardElementType.collections_card, 2, 2, 9), Potion, Potion), 1);
        game.WaitFor("RewardPopup");
        var popup = game.Find("RewardPopup")!.Get<RewardPopup>()!;
        // A click on the capsule before it has landed must do nothing: the sign Tap, which invites
        // the player to open it, is still there afterwards.
        popup.ClickOnChest();
        Assert.True(game.IsShown("Tap"));
        game.Tap("Capsule").WaitFor("Complete");
        game.Seconds(1);
        // Five parts give five cards: the two equal potions are not merged, while the statue with
        // amount 2 stays one card and carries the number in its caption.
        Assert.Equal(5, game.Find("Cards/Content")!.Children.Count);
        Assert.EndsWith(" ×2", game.Read("StatueCard/Caption"), StringComparison.Ordinal);
        // At the first cards only On leads further. Two taps on it reach the end, where only Back
        // remains, and dragging to the right goes back far enough for On to return.
        Assert.Equal((false, true), (game.IsShown("Cards/Back"), game.IsShown("Cards/On")));
        game.Tap("Cards/On").Seconds(0.3).Tap("Cards/On").Seconds(0.3);
        Assert.Equal((true, false), (game.IsShown("Cards/Back"), game.IsShown("Cards/On")));
        game.Drag("Cards/Middle3", new(0.3f, 0)).Seconds(0.3);
        Assert.True(game.IsShown("Cards/On"));
    }

    [Theory]
    [InlineData(999, "999")]
    [InlineData(15_400, "15K")]
    [InlineData(2_500_000, "2.5M")]
    public void Boxes_shorten_their_amounts(long amount, string text) => Assert.Equal(text, BoxRewardElement.ConvertToString(amount));

    /// <summary>
    /// C# unboxes a number only to its exact type, so the casts to sbyte and short and the long
    /// amount belong to the form of the record. The ids stay 0 for coins and spins, which need
    /// none.
    /// </summary>
    private static object Part(ERewardElementType type, long amount, short id1 = 0, short id2 = 0) =>
        new Dictionary<string, object?> { ["type"] = (sbyte)type, ["id1"] = id1, ["id2"] = id2, ["amount"] = amount };

    private static Dictionary<string, object?> Record(SettingRewardType reason, ERewardSubType capsule, params object[] parts) =>
        new() { ["type"] = (short)reason, ["sub_type"] = (sbyte)capsule, ["elements"] = parts.ToList<object?>() };

    /// <summary>The balances come before the reward, as from the server.</summary>
    private static void Grant(SlotPlayer player, params object[] parts)
    {
        var account = player.Account;
        foreach (var part in parts)
        {
            // Statues and potions match neither branch, as the counters checked here show only
            // coins and spins.
            if (part == Pile)
            {
                // The announcement takes the balance before the reward, so it comes before Push,
                // which raises account.coins. In the other order a player with 1,000 coins would
                // be announced as starting from 251,000.
                account.setCoins(account.coins, Coins, EFrom.reward, 0, 0);
                Push(account, "coins", account.coins, account.coins + Coins);
            }
            else if (part == Pack)
            {
                account.setSpins(account.spins, Spins, EFrom.reward);
                Push(account, "spins", account.spins, account.spins + Spins);
            }
        }
    }

    /// <summary>
    /// Plays a property update: the new value is stored first, then the public method named set_
    /// plus the property is called with the old value, so it can compare the two. The method is
    /// found by name at run time, and a property without one ends in a null reference.
    /// </summary>
    private static void Push<T>(Account account, string property, T old, T value)
    {
        account.addDefinedProperty(property, value);
        typeof(Account).GetMethod("set_" + property)!.Invoke(account, [old]);
    }

    private static void Collect(SlotPlayer player, string popups)
    {
        var game = player.Game;
        foreach (var popup in popups.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            game.WaitFor(popup);
            // Two popups of one name can follow each other without a gap, as in "RewardPopup
            // RewardPopup", so a wait for the name to vanish might never end. The sign Tap on a
            // fresh popup therefore counts as the end of the one before.
            if (popup == "RewardPopup")
            {
                // The next one may follow at once.
                game.Tap("Capsule").Tap("Complete").WaitUntil(() => !game.IsShown(popup) || game.IsShown(popup + "/Tap"), "the capsule is emptied");
            }
            else if (popup == "CompletePopup")
            {
                game.Seconds(0.5).Tap("CompletePopup/Next").WaitForEnd(popup);
            }
            else if (popup == "CompleteLocationPopup")
            {
                game.Seconds(0.5).Tap(popup + "/CloseButton").WaitForEnd(popup);
            }
            else
            {
                game.WaitFor(popup + "/Tap").Tap(popup).Seconds(1);
                game.WaitUntil(() => !game.IsShown(popup) || game.IsShown(popup + "/Tap"), "the pack has flown");
            }
        }
    }

    private static void CheckBalances(SlotPlayer player, string reward)
    {
        var (game, account) = (player.Game, player.Account);
        game.Seconds(4);
        player.WaitForMachine();
        // The spin counter reads as count and limit, and a balance above the limit is shown as the
        // limit: if that were 50, then 57 spins would read 50/50.
        var most = (uint)GameManager.gameSettings!.spins_max_amount;
        var shown = $"{game.Read("Coins/Amount")} {game.Read("Counter/Count")}";
        // The label stands on both sides, so it cannot cause a failure itself but names the row in
        // the message of one.
        Assert.Equal((reward, $"{account.coins.ToString("n0", CultureInfo.InvariantCulture)} {Math.Min(account.spins, most)}/{most}"), (reward, shown));
        Assert.Empty(account.GetAllIncomingValuesByType<Account.Coins>());
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }
}
