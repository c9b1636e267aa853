/*
 * Works the store's shelves in a running game: what they hold, what they cost, and which panels
 * open on them. The constructor logs in, opens the store and waits for the first spin pack, so
 * each test starts with filled shelves. Tests tap by element name, then compare what is shown with
 * the settings, or the account before and after. Store gives access to the shelves themselves,
 * where the tests use index 0 for coins and 3 for potions.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>The shelves of the store.</summary>
public sealed class StoreTests : IDisposable
{
    private readonly GameDriver _game = GameSessionTests.Open();
    private readonly GameManager _session;

    public StoreTests()
    {
        _session = GameSessionTests.Session(_game);
        // The store is opened only after the game has stopped blocking input, so that the tests'
        // taps are heard.
        _game.WaitUntil(() => !_session.IsBlockInput, "the game free");
        _session.windowsManager!.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        _game.WaitFor("SpinPack").Seconds(1);
    }

    private static Account Account => GameManager.account!;

    private StorePopup Store => _session.windowsManager!.store!;

    public void Dispose() => _game.Dispose();

    /// <summary>Prices, amounts and pictures of every level, in every language.</summary>
    [Fact]
    public void All_that_is_shown_can_be_bought()
    {
        var settings = GameManager.gameSettings!;
        var sales = _game.Core.IAPController;
        // Only products for real money pass through the payment, so only they need a price from
        // the store and a title in its question.
        foreach (var product in sales.GetProducts().Where(product => product.store_type == EIAPProductDataType.in_real_currency))
        {
            Assert.True(product.IsProductInitialized(), product.store_key);
            // A price above the card's weekly limit could not be paid even with a fresh card.
            Assert.True(product.GetPrice() <= (float)_game.Stage.Device.Store.WeeklyLimit, product.store_key);
            var (sheet, key) = Texts.Split(product.title);
            Assert.All(["EN", "RU"], language => Assert.True(_game.Stage.Texts.Has(key, sheet, language), $"{language} {product.title}"));
        }

        // Levels count from 0 here, but an offer's limits count from 1: an offer for 3 to 5 covers
        // the indexes 2, 3 and 4. A level_min of 0 means every level, whatever level_max says.
        // Each category needs at least one offer at each level.
        for (var level = 0; level < settings.levels.Count; level++)
        {
            Assert.All(Enum.GetValues<OfferCategory>(), category => Assert.Contains(
                settings.store_offers,
                offer => offer.category_id == category && (offer.level_min == 0 || (offer.level_min <= level + 1 && level + 1 <= offer.level_max))));
        }

        Assert.Equal([0, 1, 2, 3], Store.storePacks.Select(pack => pack.ID));
        // The elements on each shelf, in the order of the IDs above. New offers for the starting
        // level change these numbers.
        Assert.Equal([6, 6, 3, 3], Store.storePacks.Select(pack => pack.root.Children.Count));
        Assert.All(
            Store.storePacks.SelectMany(pack => pack.OffersList),
            offer => Assert.NotNull(_game.Core.resourceManager.PacksData!.GetRewardSprite(offer.asset_name)));
    }

    [Fact]
    public void Whoever_leaves_over_the_menu_leaves_no_open_panel_behind()
    {
        SetCoins(100_000_000);
        _game.Tap("Potions/Button").Seconds(1).Tap("PotionPack").WaitFor("HowMany").Seconds(1);
        // The menu opens while the HowMany panel is still up, and nobody closes that panel: the
        // taps that follow have to get past it.
        _session.windowsManager!.OpenWindow<MenuWindow>(autoOpen: false);
        _game.Seconds(1).Tap("MenuWindow/Friends").Seconds(1).Tap("SLOT").Seconds(1);
        Assert.Equal(WindowsManager.States.Slot, _session.windowsManager.currentState);
    }

    [Fact]
    public void Potions_are_bought_by_the_dozen_less_two()
    {
        SetCoins(100_000_000);
        // Holds the coins before the purchase; the subtraction below turns it into what was spent.
        var price = Account.coins;
        _game.Tap("Potions/Button").Seconds(1).Tap("PotionPack").WaitFor("HowMany").Seconds(1);
        // While a panel is open the store may not be swiped away, and afterwards it must be free
        // again.
        Assert.False(Store.isCanSwap);
        // Eleven taps would pass 10 even from zero, so the count has to stop there by itself.
        for (var i = 0; i < 11; i++)
        {
            _game.Tap("HowMany/Plus").Seconds(0.3);
        }

        Assert.Equal("10", _game.Read("HowMany/Many"));
        _game.Tap("HowMany/Buy").WaitUntil(() => Account.helpers_food.Sum(count => count) == 10, "ten potions");
        price -= Account.coins;
        // If 50,000 was spent, some potion has to cost 5,000: the full price for each of the ten,
        // with no rebate.
        Assert.Contains(Store.storePacks[3].OffersList, offer => offer.price * 10 == price);
        Assert.True(Store.isCanSwap);
    }

    [Fact]
    public void Whoever_lacks_coins_is_shown_a_pack_that_is_enough()
    {
        // Without a coin no capsule can be paid for, so the tap on its price has to lead to the
        // panel with the missing coins.
        SetCoins(0);
        _game.Tap("Capsules/Button").Seconds(1).Tap("CapsulePack/Price").WaitFor("Missing/CoinPack").Seconds(1);
        // The pack is bought in the panel itself, without a way back to the coins' shelf.
        _game.Tap("Missing/Buy").WaitUntil(() => Account.coins > 0, "the coins there");
        Assert.True(Store.isCanSwap);
    }

    /// <summary>Another level has other amounts; what was on the shelves before hears nothing more.</summary>
    [Fact]
    public void Shelves_follow_the_level()
    {
        _game.Tap("Coins/Button").Seconds(1);
        var before = _game.Read("CoinPack/Now");
        Account.cheatsLevelUp();
        _game.WaitUntil(() => Account.level == 1, "the next level").Seconds(1);
        Assert.NotEqual(before, _game.Read("CoinPack/Now"));
        // Still six and not twelve: filling the shelf anew has to remove the old packs, not add to
        // them.
        Assert.Equal(6, Store.storePacks[0].root.Children.Count);
    }

    /// <summary>A coupon raises what is shown while it runs, and shelves that are filled anew are shown by it too.</summary>
    [Fact]
    public void A_coupon_raises_the_packs_while_it_runs()
    {
        var coupons = GameManager.couponController!;
        var settings = GameManager.gameSettings!;
        var now = (long)Account.getServerTime();
        // Half as much again, for any level, and for five seconds, which is short enough to see it
        // end.
        var coupon = settings.coupons[0];
        (coupon.rate, coupon.level_min, coupon.active_period) = (1.5f, 0, 5);
        // The event runs for a day, so the coupon's own five seconds end it here and not the
        // event. It is put first, ahead of the calendar's events.
        settings.events.Insert(0, new GameEvent { id = 9999, type = GameEventType.Coupon, event_key = coupon.event_key, start_time = now - 1, end_time = now + 86_400 });
        coupons.UpdateCouponData();
        coupons.Activate();
        // Comes after the activation: this is the case of shelves filled while a coupon already
        // runs.
        Store.UpdateData();
        _game.Tap("Coins/Button").Seconds(1);
        var amount = settings.GetPackAmount(Store.storePacks[0].OffersList[^1])!.Value;
        // Multiplied before it is divided, as whole numbers lose their fraction: 1,001 gives
        // 1,501.
        Assert.Equal((amount * 3 / 2).ToString("n0"), _game.Read("CoinPack/NewAmount"));
        Assert.Equal(amount.ToString("n0"), _game.Read("CoinPack/OldAmount"));
        Assert.True(_game.IsShown("CouponLabel"));
        // The popup for missing coins offers the same pack, and has to show the raised amount as
        // well.
        _session.uiManager!.OpenPopupWithParameters(
            GameUIEnum.OutOfCoinsPopup, new OutOfCoinsData(Store.storePacks[0].OffersList[^1], isCoins: true, FromWhwre.IslandUp), autoOpen: false);
        _game.WaitFor("OutOfCoinsPopup");
        Assert.Equal((amount * 3 / 2).ToString("n0"), _game.Read("OutOfCoinsPopup/Amount"));
        // Cleared away so that the shelf is what remains to be checked.
        _session.uiManager.DestroyAllPopups();

        // One second more than the coupon lasts. The open shelf has to return to the plain amount
        // without being filled by the test.
        _game.Seconds(6);
        Assert.Equal(amount.ToString("n0"), _game.Read("CoinPack/Now"));
        Assert.False(_game.IsShown("CouponLabel"));
    }

    private void SetCoins(ulong coins)
    {
        Account.cheatsSetCoins(coins);
        // The step lets the game take in the new amount before a test reads the coins or taps a
        // price.
        _game.Step();
    }
}
