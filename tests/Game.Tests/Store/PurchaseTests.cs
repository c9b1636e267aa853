/*
 * Follows purchases from the payment to the goods, through a scripted store that can refuse, a
 * server whose answers can be held back, and a program that can be killed. A purchase counts as
 * open while its key stands in the store's books among the device's preferences; IsOpen reads
 * them, and the tests wait for it to turn true and then false. Goods are checked by the exact
 * number of spins, and reports by reading the back office's log from the player's folder. Account
 * and PackSpins are looked up at each use, because some tests restart the game.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>What is paid for comes, and comes once.</summary>
public sealed class PurchaseTests
{
    private const string Pack = "velmora.medium_spins_packet";

    private static Account Account => GameManager.account!;

    /// <summary>
    /// The expected goods come from the same settings as the game's, so a changed amount does not
    /// break the tests.
    /// </summary>
    private static long PackSpins => GameManager.gameSettings!.GetPackAmount(Account.GetIAPProductDataByKey(Pack)!)!.Value;

    [Fact]
    public void A_pack_is_bought_from_its_shelf()
    {
        using var game = GameSessionTests.Open();
        GameSessionTests.Session(game).windowsManager!.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        game.WaitFor("SpinPack").Seconds(1);
        var spins = Account.spins;
        // Formatted in the current culture, which decides between a point and a comma.
        Assert.Equal($"{29.99:f2} USD", game.Read("SpinPack/Price"));
        game.Tap("SpinPack").WaitUntil(() => Account.spins > spins, "the spins there");
        game.WaitForEnd("ConnectPopup").WaitFor("RewardBaseElementsPopup");
        // The question to the player must name the number of spins that really arrived: for 500 it
        // ends in "Spins: 500". Single also rules out that it was asked twice.
        Assert.Single(Asked(game), question => question.Kind == DeviceQuestionKind.Purchase && question.Subject == $"Thunder core\nSpins: {Account.spins - spins}");
    }

    [Fact]
    public void A_store_that_is_not_there_at_the_start_says_so_and_fills_its_shelves_later()
    {
        // The refusal is set while the stage is prepared, so the game already meets it when it
        // starts.
        using var game = GameSessionTests.Open(stage => stage.Device.Store.Refusal = StoreRefusal.PurchasingUnavailable);
        GameSessionTests.Session(game).windowsManager!.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        game.WaitFor("StorePopup/Closed").Seconds(12);
        Assert.Null(game.Find("SpinPack"));
        // Neither a restart nor a tap follows: the open store has to notice by itself that it can
        // sell again.
        game.Stage.Device.Store.Refusal = null;
        game.WaitFor("SpinPack").Seconds(1);
        Assert.False(game.IsShown("StorePopup/Closed"));
        var spins = Account.spins;
        game.Tap("SpinPack").WaitUntil(() => Account.spins > spins, "the spins there");
    }

    /// <summary>However soon after the payment the program dies: the server has heard of it, or not, or its answer is on the way.</summary>
    [Fact]
    public void A_purchase_outlives_the_program_and_is_given_once()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        // Each number is how far the program gets after the server may answer, before it is
        // killed. With 0 it dies at once; with 8 it may have handled more of the answer.
        foreach (var steps in new[] { 0, 1, 2, 4, 8 })
        {
            var spins = Account.spins;
            // Answers are held before the purchase, or it could be closed before the program is
            // killed.
            game.HoldAnswers();
            Core.Instance.IAPController.Buy(Pack);
            game.WaitUntil(() => IsOpen(game), "the purchase paid").LetAnswer().Step(steps);
            // Worked out while the game still runs; it needs the account and the settings, and the
            // next line ends the program.
            var pack = PackSpins;
            game.KillGame();
            game.StartGame();
            game.WaitForLogin().WaitUntil(() => !IsOpen(game), $"the purchase of {steps} steps closed");
            // Exact on purpose: a lost purchase would leave the spins as they were, and one given
            // twice would add two packs.
            Assert.Equal(spins + pack, Account.spins);
        }

        // Each is reported once, and so are its goods.
        game.RestartGame().WaitForLogin();
        // Reports picks the lines that send an event of this name and cuts out the value after
        // "Result=", up to the next separator. Five rounds must give five values, with nothing
        // reported again after a restart.
        Assert.Equal(Enumerable.Repeat("OK", 5), Reports(game, "BuyIAP", "Result"));
        Assert.Equal(5, Reports(game, "EventsProductMovement", "TriggerID").Count(trigger => trigger == Pack));
    }

    [Fact]
    public void A_purchase_without_a_server_waits_for_it()
    {
        using var game = GameSessionTests.Open();
        var spins = Account.spins;
        game.StopServices();
        // Buying has to wait until the game knows that the line is cut, or the purchase might
        // still reach the server.
        game.WaitUntil(() => game.Core.IsReconnectToBaseServer() || !game.Core.IsLogedInToGameServer(), "the line cut");
        Core.Instance.IAPController.Buy(Pack);
        game.WaitUntil(() => IsOpen(game), "the purchase paid").Seconds(1);
        // Nobody buys again: the login alone has to bring the open purchase to its end, within 120
        // seconds.
        game.StartServices().WaitForLogin().WaitUntil(() => !IsOpen(game), "the purchase closed", 120);
        Assert.Equal(spins + PackSpins, Account.spins);
    }

    [Fact]
    public void A_clock_that_is_set_ahead_and_back_fills_the_trial_card_once()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        // Returns the kind of the last question that the device asked, which tells a payment from
        // a declined card.
        string Buy()
        {
            Core.Instance.IAPController.Buy("velmora.xxlarge_spins_packet");
            game.Seconds(2).WaitForEnd("ConnectPopup");
            return Asked(game)[^1].Kind.ToString();
        }

        var start = Account.getServerTime();

        // The device's clock runs ahead of the time that the services tell, until they do.
        void SetClock(int days)
        {
            game.Clock.Jump(TimeSpan.FromDays(days));
            // Two jumps of eight days would make 16. Waiting for less than nine days after the
            // start makes sure that the game has dropped what the device's clock added.
            game.Seconds(3).WaitUntil(() => Account.getServerTime() < start + (9 * 86400), "the services' time known");
        }

        Assert.Equal(("Purchase", "Declined"), (Buy(), Buy()));
        // The first jump ahead opens a new allowance, and one purchase uses it up. Going back and
        // ahead again reaches the same days, so the card stays empty.
        foreach (var expected in new[] { "Purchase", "Declined", "Declined" })
        {
            SetClock(8);
            Assert.Equal(expected, Buy());
            SetClock(-8);
        }
    }

    [Fact]
    public void A_purchase_that_fails_ends_the_wait_and_brings_nothing()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        var outcomes = new List<string>();
        // The three messages write into one list, so the check below also covers their order:
        // first the reason, then the news that nothing was bought.
        Messages.Subscribe(MsgName.BUY_PRODUCT_ERROR, game.Core, () => outcomes.Add("error"));
        Messages.Subscribe(MsgName.BUY_PRODUCT_CANCEL, game.Core, () => outcomes.Add("cancel"));
        Messages.Subscribe(MsgName.OFFER_BUYED_ACTION, game.Core, bought => outcomes.Add(bought.ToString()));
        var spins = Account.spins;

        var card = game.Stage.Device.Store;
        ((ScriptedScreens)game.Stage.Device.Screens).Answers.Enqueue(DeviceAnswer.Cancel);
        // Three failures in a row, each from another cause: the player cancels, the price exceeds
        // the card's limit, and the product is not available. The earlier obstacles stay in place,
        // so the order matters.
        Core.Instance.IAPController.Buy(Pack);
        Settle();
        card.WeeklyLimit = 1;
        Core.Instance.IAPController.Buy(Pack);
        Settle();
        card.Product(Pack)!.IsAvailable = false;
        Core.Instance.IAPController.Buy(Pack);
        Settle();
        Assert.Equal(["cancel", "False", "error", "False", "error", "False"], outcomes);
        Assert.Equal(spins, Account.spins);
        // A player's own cancelling is reported as Refused, apart from the store's failures.
        Assert.Equal(["Refused", "Error", "Error"], Reports(game, "BuyIAP", "Result"));

        // Waiting for the popup's end is a check of its own: a failed purchase that left it open
        // would stop the test here.
        void Settle() => game.Seconds(1).WaitForEnd("ConnectPopup");
    }

    /// <summary>One parameter of every event of a name, as the back office heard of it.</summary>
    private static IEnumerable<string> Reports(GameDriver game, string name, string parameter) =>
        File.ReadLines(Path.Combine(game.PlayerFolder, "reports", "BackOffice.jsonl"))
            .Select(line => JsonDocument.Parse(line).RootElement)
            .Where(call => call[1].GetString() == "sendEvent" && call[2].GetString() == name)
            .Select(call => Regex.Match(string.Concat(call.EnumerateArray().Skip(3).Select(map => map.ToString())), parameter + "=(.*?)(bo_sep|$)").Groups[1].Value);

    private static IReadOnlyList<DeviceQuestion> Asked(GameDriver game) => ((ScriptedScreens)game.Stage.Device.Screens).Asked;

    /// <summary>The store waits to hear that the goods are with the player.</summary>
    private static bool IsOpen(GameDriver game) => game.Stage.Device.Preferences.GetString("Store.Books").Contains(Pack, StringComparison.Ordinal);
}
