/*
 * Brings the store and its purchases to the states worth a picture. Most entries go through
 * OpenStore, which opens the bank and turns to a page, or through Buy, which starts a purchase and
 * leaves the device's own screen in view. Limits, events and settings are changed before the store
 * is opened, so that it is drawn with them. These changes are made to the running game and are not
 * undone here, so views that follow in the same game meet them.
 */
using Velmora.Engine;
using Velmora.Game;
using Velmora.GameData;

namespace Velmora.Look;

/// <summary>Views of the store.</summary>
internal static partial class Screens
{
    private const string DearestPack = "velmora.xxlarge_spins_packet";

    private static Dictionary<string, Action<Player>> Store { get; } = new()
    {
        ["Bank.Coins"] = player => OpenStore(player, StorePageTypes.COINS_PAGE),
        ["Bank.Capsules"] = player => OpenStore(player, StorePageTypes.CAPSULES_PAGE),
        ["Bank.Potions"] = player => OpenStore(player, StorePageTypes.POTIONS_PAGE),
        ["Bank.Coupon"] = player =>
        {
            // The event has to run before its data is updated and the coupon activated, and the
            // store is opened last so that it shows the result.
            player.Begin(GameEventType.Coupon);
            GameManager.couponController!.UpdateCouponData();
            GameManager.couponController.Activate();
            OpenStore(player, StorePageTypes.COINS_PAGE);
        },
        ["Bank.LastIsland"] = player =>
        {
            // The longest amounts.
            var settings = GameManager.gameSettings!;
            // The first row value takes the last one's place in every row, the first regular offer
            // gets the reward of the last regular offer of priority 3, and the first level gets
            // the last level's multiplier. The amounts then appear without the account having to
            // get that far.
            settings.reward_coins.ForEach(row => row.data[0] = row.data[^1]);
            var offer = settings.special_offers.FindLast(offer => offer.so_type == SpecialOfferType.Regular && offer.priority == 3)!;
            settings.special_offers.Find(offer => offer.so_type == SpecialOfferType.Regular)!.ureward = offer.ureward;
            settings.levels[0].coin_rewards_multiplier = settings.levels[^1].coin_rewards_multiplier;
            player.Begin(GameEventType.Coupon);
            GameManager.couponController!.Activate();
            // The store is set up again after the settings have changed and before the page is
            // opened.
            player.Windows.store!.Init();
            OpenStore(player, StorePageTypes.COINS_PAGE);
        },
        ["Bank.Bought"] = player =>
        {
            OpenStore(player, StorePageTypes.SPINS_PAGE);
            player.Game.Tap("SpinPack").WaitFor("RewardBaseElementsPopup").Seconds(1.5);
        },
        ["Bank.Purchase"] = player =>
        {
            // The limit must stand before Buy asks. Bank.Declined buys the same pack with 20 in
            // place of 60.
            player.Game.Stage.Device.Store.WeeklyLimit = 60;
            Buy(player, DearestPack);
        },
        ["Bank.PurchaseOffer"] = player =>
        {
            player.Game.Stage.Device.Store.WeeklyLimit = 60;
            Buy(player, GameManager.gameSettings!.special_offers[0].key);
        },
        ["Bank.Declined"] = player =>
        {
            player.Game.Stage.Device.Store.WeeklyLimit = 20;
            Buy(player, DearestPack);
        },
        ["Bank.HowMany"] = player =>
        {
            OpenStore(player, StorePageTypes.POTIONS_PAGE);
            player.Game.Tap("PotionPack").Seconds(1);
        },
        ["Bank.Inside"] = player =>
        {
            OpenStore(player, StorePageTypes.CAPSULES_PAGE);
            player.Game.Tap("CapsulePack/Info").Seconds(1);
        },
        ["Bank.Missing"] = player =>
        {
            OpenStore(player, StorePageTypes.CAPSULES_PAGE);
            // Counting from the present balance keeps the sum out of reach whatever the account
            // holds: with 5000 coins, 6000 are asked for.
            player.Windows.store!.OfferMissingCoins(GameManager.account!.coins + 1000);
            player.Game.Seconds(1);
        },
        ["OutOfCoinsPopup"] = player => player.Open(GameUIEnum.OutOfCoinsPopup, new OutOfCoinsData(player.Windows.store?.FirstSpinsOffer, isCoins: false, FromWhwre.Slots)),
        ["OutOfCoinsPopup.Coins"] = player =>
        {
            GameManager.account!.cheatsSetCoins(1200);
            // The new balance is awaited, not assumed, as the popup below must open on an account
            // that holds 1200 coins.
            player.Game.WaitUntil(() => GameManager.account.coins == 1200, "poor");
            player.Open(WindowsManager.States.Village);
            // The village is opened first because its location controller is needed here. The
            // popup then looks for 1900 coins against the 1200 held, a gap of 700.
            player.Windows.villageView!.locationController!.CantUpgradeBuildingID = 0;
            player.Open(GameUIEnum.OutOfCoinsPopup, new OutOfCoinsData(player.Windows.store?.FindCoins(1900), isCoins: true, FromWhwre.IslandUp));
        },
    };

    private static void OpenStore(Player player, StorePageTypes page)
    {
        player.Open(WindowsManager.States.Bank);
        // A popup may come up over the bank. It is closed first, so that the page's tabs are free.
        if (player.Game.IsShown("StorePopup/CloseButton"))
        {
            player.Game.Tap("StorePopup/CloseButton").Seconds(1);
        }

        player.Windows.store!.ClickOnTabButton(page);
        player.Game.Seconds(1);
    }

    private static void Buy(Player player, string key)
    {
        player.Open(WindowsManager.States.Bank);
        // Replaces the device's screens before the purchase, so that its question is put on the
        // stage and can be pictured. They are left in place afterwards.
        player.Game.Stage.Device.Screens = new SceneScreens(player.Game.Stage);
        player.Game.Core.IAPController.Buy(key);
        player.Game.Seconds(1);
    }
}
