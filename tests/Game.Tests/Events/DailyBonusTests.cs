/*
 * Plays the daily bonus table through its window: the free card, cards for money, and what happens
 * when an answer fails, is late or comes after a lost connection. A pick starts with the button
 * that shuffles and deals, then a card is opened, then the services answer. After that the table
 * is destroyed and another is made, so tests keep the old window or card in a local and read
 * Window for the current one. All tests share the SlotPlayer built for their instance.
 */
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class DailyBonusTests : IDisposable
{
    private readonly SlotPlayer _player = new(options => options with
    {
        Settings = day =>
        {
            // The settings are changed before they become JSON, and for whichever day is asked, so
            // level_daily_bonus stays 1 even after midnight.
            var settings = Services.GameDesign.Create(day);
            settings.level_daily_bonus = 1;
            return settings.ToJson();
        },
    }, withNews: true);

    /// <summary>
    /// Looked up at each use, because the window is replaced after a pick. Two reads can give
    /// different tables.
    /// </summary>
    private DailyBonusWindow Window => _player.Session.windowsManager!.GetWindow<DailyBonusWindow>();

    public void Dispose() => _player.Dispose();

    /// <summary>One free card a day; what the card says is what the player gets; then cards for money.</summary>
    [Fact]
    public void The_free_card_pays_what_it_shows_and_then_cards_are_for_sale()
    {
        var game = _player.Game;
        game.Tap("DailyBonus").WaitFor("FreePick").Seconds(1);
        Assert.True(Window.isFree);
        Pick("FreePick", Window.freePanel, 2);
        // Taken before the answer, since Window soon means the table with cards for money.
        var card = Window.freePanel.cardsList[2];
        game.WaitUntil(() => card.IsAnswered, "an answer").WaitFor("Rocker", 20);
        Assert.False(Window.isFree);
        Assert.Matches("^0[.,]99 USD$", game.Read("Price"));
        game.WaitForEnd("Rocker");

        ((ScriptedScreens)game.Stage.Device.Screens).Answers.Enqueue(DeviceAnswer.Cancel);
        // The payment is cancelled by the device, so no card may be opened and the button must be
        // back in its normal look.
        game.Tap("PaidPick").Seconds(2);
        Assert.False(Window.paidPanel.cardsList[0].isCanTap);
        Assert.True(game.IsShown("PaidPick/Normal"));

        Pick("PaidPick", Window.paidPanel, 4);
        // Both are kept before the answer arrives: the old window to see it go, the card to
        // compare its prize with the popup's text.
        var (last, won) = (Window, Window.paidPanel.cardsList[4]);
        game.WaitUntil(() => won.IsAnswered, "an answer").WaitUntil(() => last.IsDestroyed, "a new table").Seconds(1);
        Assert.False(game.IsShown("Rocker"));

        // A golden card is something to show around, and to be glad about.
        Assert.True(won.isGold);
        Assert.StartsWith($"+{won.GetRewardAmount():n0} ", game.Read("DailyBonusSharePopup/Caption"), StringComparison.Ordinal);
        game.Tap("DailyBonusSharePopup/Next").WaitForEnd("DailyBonusSharePopup").Tap("BackPaid").Tap("RateTheGamePopup/NoThanks").WaitForEnd("RateTheGamePopup");
        Assert.Null(_player.Session.cardToShare);
        _player.CheckBalances();
    }

    /// <summary>The day's card was taken on another device meanwhile: nothing flies, and the table tells the truth again.</summary>
    [Fact]
    public void A_card_without_an_answer_pays_nothing()
    {
        var game = _player.Game;
        game.Tap("DailyBonus").WaitFor("FreePick").Seconds(1);
        // Sent past the window, as another device would do it. The open table still offers a free
        // card, and the pick that follows comes too late.
        _player.Account.reqUseDailyBonus(0);
        game.WaitUntil(() => !_player.Session.CheckFreeDailyBonus(), "taken").Seconds(1);
        var first = Window;
        Pick("FreePick", first.freePanel, 0);
        game.WaitUntil(() => first.IsDestroyed, "a new table", 20);
        Assert.False(Window.isFree);
        Assert.False(first.freePanel.cardsList[0].IsAnswered);
    }

    /// <summary>The free card falls due while the table with those for money lies open.</summary>
    [Fact]
    public void An_automated_player_leaves_the_table_that_he_finds()
    {
        var game = _player.Game;
        _player.Account.reqUseDailyBonus(0);
        game.WaitUntil(() => !_player.Session.CheckFreeDailyBonus(), "taken");
        for (var tries = 0; tries < 5; tries++)
        {
            _player.Session.windowsManager!.OpenDailyBonusWindow(autoOpen: false);
            var table = Window;
            // Reset only after the table was opened, so the free card falls due under a table that
            // was built for paid ones.
            _player.Account.cheatResetDailyBonus();
            game.WaitUntil(_player.Session.CheckFreeDailyBonus, "due").Seconds(1);
            table.ShuffleFree();
            table.BotAction();
            game.WaitUntil(() => table.IsDestroyed, "left");
            // Uses up the free card again, so that each round begins from the same state.
            _player.Account.reqUseDailyBonus(0);
            game.WaitUntil(() => !_player.Session.CheckFreeDailyBonus(), "taken").Seconds(2);
        }

        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    /// <summary>Who has paid cannot lose the card by leaving.</summary>
    [Fact]
    public void Nobody_leaves_between_the_shuffle_and_the_card()
    {
        var game = _player.Game;
        game.Tap("DailyBonus").WaitFor("FreePick").Seconds(1);
        game.Tap("FreePick").Seconds(1);
        // The cards were shuffled but none was opened, so the back button must have no effect.
        Window.ClickOnBackButton();
        Assert.True(Window.IsOpen);
    }

    /// <summary>The line breaks between the payment and the word that the cards may be dealt.</summary>
    [Fact]
    public void A_pick_that_was_paid_for_is_dealt_when_the_line_is_back()
    {
        var game = _player.Game;
        _player.Account.reqUseDailyBonus(0);
        game.Step().Tap("DailyBonus").WaitFor("PaidPick").Seconds(1);
        // The order matters: answers are held before the payment, and the line is cut before they
        // are let go, so that the confirmation cannot arrive in the old session.
        game.HoldAnswers().Tap("PaidPick").Seconds(2).CutConnection().LetAnswer().WaitForLogin();
        var card = Window.paidPanel.cardsList[0];
        game.WaitUntil(() => card.isCanTap, "dealt", 20);
        card.OpenCard();
        game.WaitUntil(() => card.IsAnswered, "an answer");
    }

    [Fact]
    public void Each_kind_of_prize_has_its_own_words()
    {
        var cards = GameManager.gameSettings!.regular_daily_bonus;
        // The settings' own list is changed in place, and this must happen before the window
        // builds its cards from it.
        cards.Clear();
        UReward[] prizes =
        [
            new() { coins = 25 }, new() { spins = 3 }, new() { potion_type = PotionType.rare, potion_amount = 2 }, new() { statue_amount = 1 }, new() { coins = 25, spins = 7 },
        ];
        // Only the fifth name starts with "gold_", and only that card is expected to be golden.
        cards.AddRange(prizes.Select((prize, i) => new DailyBonusData { id = i, asset_name = i == 4 ? "gold_x" : "x", ureward = prize }));
        _player.Game.Tap("DailyBonus").WaitFor("FreePick").Seconds(1);
        var table = Window.freePanel.cardsList;
        // The fifth prize has both coins and spins. Spins decide its kind and its caption, which
        // reads "+7 SPINS" and leaves out the coins.
        Assert.Equal(
            [ERewardElementType.coins, ERewardElementType.spins, ERewardElementType.helpers_food, ERewardElementType.collections_card, ERewardElementType.spins],
            table.Select(card => card.GetRewardType()));
        Assert.Equal(
            [$"+{prizes[0].CoinsAmount:n0} COINS", "+3 SPINS", "+2 STORM POTIONS", "+1 STATUE", "+7 SPINS"],
            table.Select(card => card.Object.Find("Caption")!.Get<Text>()!.Value));
        Assert.Equal([false, false, false, false, true], table.Select(card => card.isGold));
    }

    private void Pick(string button, DailyBonusPanel panel, int card)
    {
        // A card takes a tap only after it was dealt, so opening it earlier would not count as a
        // pick.
        _player.Game.Tap(button).WaitUntil(() => panel.cardsList[card].isCanTap, "dealt").Seconds(0.5);
        panel.cardsList[card].OpenCard();
    }
}
