using System.Globalization;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>
/// Plays the first hour of somebody who knows nothing of the game: he presses the big button, builds what he can pay, looks at what
/// opens, and waits for spins. Prints when he meets what for the first time; with a folder it saves a picture of each.
/// </summary>
internal sealed class Newcomer : IDisposable
{
    /// <summary>Seconds that somebody takes to read a popup, and to press again.</summary>
    private const double Reading = 2.5;
    private const double Pressing = 0.8;

    private const string AccountOverlay = "UICanvas";

    private readonly GameDriver _game;
    private readonly HashSet<string> _seen = [];
    private readonly string? _folder;
    private readonly DateTimeOffset _start;
    private readonly HashSet<Account.IncomingValues> _counted = new(ReferenceEqualityComparer.Instance);
    private readonly SortedDictionary<string, long> _balance = new(StringComparer.Ordinal);
    private int _place;
    private ulong _spinsBefore;
    private ulong _lastSpin;
    private TimeSpan _lastSpinAt;
    private string _lastWay = "";
    private int _tries;

    private Newcomer(GameDriver game, string? folder)
    {
        (_game, _folder, _start) = (game, folder, game.Clock.GetUtcNow());
        if (folder is not null)
        {
            Directory.CreateDirectory(folder);
        }

        game.Stepped += Count;
        _game.WaitFor("PrivacyPolicyPopup").Seconds(Reading);
        Note("PrivacyPolicyPopup");
        Press(ShortcutKey.Main);
        _game.WaitForLogin().WaitUntil(() => !Session.IsBlockInput, "the machine");
    }

    private TimeSpan Played => _game.Clock.GetUtcNow() - _start;

    private static Account Account => GameManager.account!;

    private GameManager Session => _game.Core.Tasks.OfType<GameManager>().Single();

    private WindowsManager Pages => Session.windowsManager!;

    /// <param name="args">Numbers are other players' luck, anything else is the folder for the pictures.</param>
    public static void Run(string[] args)
    {
        var luck = args.Select(arg => int.TryParse(arg, CultureInfo.InvariantCulture, out var seed) ? seed : 0).FirstOrDefault(seed => seed > 0, 1);
        using var player = new Newcomer(
            GameDriver.Start(new DriverOptions
            {
                HasConsent = false,
                WithStartPopups = true,
                TutorialsToCome = uint.MaxValue,
                Services = options => options with { Seed = luck },
            }),
            args.FirstOrDefault(arg => !int.TryParse(arg, CultureInfo.InvariantCulture, out _)));
        player.Play();
    }

    /// <summary>Lets somebody play for whom coins and spins never end.</summary>
    /// <param name="game">With the debug panel's requests; it ends with him.</param>
    public static void PlayRich(GameDriver game, TimeSpan time)
    {
        using var player = new Newcomer(game, null);
        while (player.Played < time)
        {
            if (Account.spins < 50)
            {
                Account.cheatsSetSpins(500);
            }

            // Enough for a step now and then, so that spins, strikes and raids come between.
            if (Account.analytics_spin_counter % 5 == 4 && BotPlayer.FindStep() is null)
            {
                Account.cheatsSetCoins((ulong)Account.buildings.Max(building => building.NextPrice ?? 0));
            }

            player.Look();
            player.Act();
        }
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Where coins and spins come from and go to; and, once a place is left, how many spins it took, the tutorials' with them.</summary>
    private void Count()
    {
        if (GameManager.account is null)
        {
            return;
        }

        foreach (var change in Account.incomingValues.Where(change => change is Velmora.Game.Account.Coins or Velmora.Game.Account.Spins && _counted.Add(change)))
        {
            var cause = $"{change.GetType().Name} {change.from}";
            _balance[cause] = _balance.GetValueOrDefault(cause) + change.amount;
        }

        if (Account.level > _place)
        {
            Tell($"-- place {_place + 1} took {Account.analytics_spin_counter - _spinsBefore} presses. {string.Join(", ", _balance.Select(entry => $"{entry.Key} {entry.Value:n0}"))}");
            _balance.Clear();
            (_place, _spinsBefore) = (Account.level, Account.analytics_spin_counter);
        }
    }

    private void Play()
    {
        int[] minutes = [1, 5, 15, 30, 60];
        foreach (var until in minutes)
        {
            while (Played < TimeSpan.FromMinutes(until))
            {
                Look();
                Act();
                Watch();
            }

            Tell($"-- minute {until}: place {Account.level + 1}, {Account.buildings.Sum(building => building.level)} steps built, {Account.analytics_spin_counter} spins made, {Account.spins} left, {Account.coins:n0} coins");
        }
    }

    /// <summary>Spins are left, and for minutes none is made: the game holds the player up, or he does not know the way.</summary>
    private void Watch()
    {
        if (Account.analytics_spin_counter != _lastSpin || Account.spins < Account.comboButton)
        {
            (_lastSpin, _lastSpinAt) = (Account.analytics_spin_counter, Played);
        }
        else if (Played - _lastSpinAt > TimeSpan.FromMinutes(3))
        {
            Note($"STUCK on page {Pages.currentState}: {string.Join(' ', Shown())}, tutorial {FUEManager.Instance.Describe()}");
        }
    }

    /// <summary>Does one thing.</summary>
    private void Act()
    {
        if (_game.IsShown(AccountOverlay))
        {
            // Signing in is nothing that he is after.
            Press(ShortcutKey.Back);
        }
        else if (FUEManager.Instance.IsPlaying())
        {
            var step = FUEManager.Instance.Describe();
            _game.FollowTutorial(() => FUEManager.Instance.Describe() != step);
        }
        else if (Session.uiManager!.IsPopupOpened() || Pages.activeWindow is not (null or AttackWindow or RaidWindow))
        {
            Answer();
        }
        else if (Pages.currentState == WindowsManager.States.Attack)
        {
            TapWhenFree("Crosshair", Pages.attakView!.CanAttack);
        }
        else if (Pages.currentState == WindowsManager.States.Raid)
        {
            TapWhenFree("Touch", _game.Find("Touch")?.GetInParents<RaidInteract>() is { Enabled: true });
        }
        else if (Session.IsBlockInput || Session.IsUpgradeAnimation)
        {
            _game.Seconds(0.5);
        }
        else if (Account.isFueCompleted(Velmora.Game.Account.GiftOutOfSpins) && BotPlayer.FindStep() is { } building) // Until then the way to the island is shut.
        {
            Build(building);
        }
        else if (Pages.currentState == WindowsManager.States.Collections)
        {
            // The new piece of the puzzle, or a statue that a tutorial has shown; then back to play.
            Press(ShortcutKey.Main);
            _game.Seconds(Reading);
            Press(ShortcutKey.Back);
            TapWhenFree("SLOT", !Session.IsBlockInput && !FUEManager.Instance.IsPlaying());
        }
        else if (_game.IsShown("TravelButton"))
        {
            TapWhenFree("TravelButton", true);
        }
        else if (Pages.currentState != WindowsManager.States.Slot)
        {
            _game.Tap("SLOT").Seconds(1);
        }
        else if (Account.spins >= Account.comboButton)
        {
            Press(ShortcutKey.Main);
        }
        else
        {
            FindSpins();
        }
    }

    /// <summary>The free card and the film that the page calls to; then there is only time.</summary>
    private void FindSpins()
    {
        Note($"out of spins in place {Account.level + 1}");
        foreach (var way in new[] { "SpinsForVideo", "DailyBonus" })
        {
            if (_game.IsShown(way) && (way != "DailyBonus" || _seen.Add("card drawn")))
            {
                _game.Tap(way).Seconds(2);
                return;
            }
        }

        _game.Seconds(10);
    }

    private void Build(int building)
    {
        if (Pages.currentState != WindowsManager.States.Village)
        {
            _game.Tap("ISLAND").Seconds(1.5);
            return;
        }

        TapWhenFree($"Building{building}/Touch", true);
        _game.Seconds(1);
    }

    /// <summary>Reads what has opened and presses its big button, or leaves where that would cost money.</summary>
    private void Answer()
    {
        _game.Seconds(Reading);
        Look();
        var way = string.Join('+', Shown());
        _tries = way == _lastWay ? _tries + 1 : 0;
        _lastWay = way;
        if (Pages.activeWindow is DailyBonusWindow { isFree: true } table && table.freePanel.cardsList.Find(card => card.isCanTap) is { } card)
        {
            card.OpenCard();
            _game.Seconds(6);
            return;
        }

        if (Shown().Contains("VillageShopPopup") && BotPlayer.FindStep() is null && Pages.villageView!.Location!.myBuildings.Find(building => building.isExtra) is { } wonder
            && Pages.villageView.Location.MissingCoins(wonder.BuildingID) == 0)
        {
            TapWhenFree($"Card{wonder.BuildingID}/Buy", true);
            return;
        }

        var isSale = Shown().Any(name => name.Contains("Offer", StringComparison.Ordinal) || name.Contains("OutOf", StringComparison.Ordinal)) || Pages.activeWindow is DailyBonusWindow { isFree: false };

        // What the big button does not end, the way back does.
        Press(isSale || _tries > 4 ? ShortcutKey.Back : ShortcutKey.Main);
    }

    private void TapWhenFree(string name, bool isReady)
    {
        try
        {
            if (isReady && _game.IsShown(name))
            {
                _game.Tap(name);
            }
        }
        catch (TimeoutException)
        {
            // Something has come in between.
        }

        _game.Seconds(Pressing);
    }

    private void Press(ShortcutKey key)
    {
        _game.Stage.Input.Press(key);
        _game.Step(3);
        _game.Stage.Input.Release(key);
        _game.Seconds(Pressing);
    }

    private IEnumerable<string> Shown() => _game.Stage.Root.GetAllInChildren<Popup>(includeInactive: false)
        .Where(popup => popup.IsOpen).Select(popup => popup.Object.Name)
        .Concat(Pages.activeWindow is { } window ? [window.GetType().Name] : []);

    private void Look()
    {
        Note($"page {Pages.currentState}");
        Note($"place {Account.level + 1}");
        foreach (var name in Shown().ToArray())
        {
            Note(name);
        }
    }

    private void Note(string what)
    {
        if (_seen.Add(what))
        {
            Tell(what);
            if (_folder is not null)
            {
                _game.SavePicture(Path.Combine(_folder, $"{(int)Played.TotalSeconds:0000} {what}.png"));
            }
        }
    }

    private void Tell(string what) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Played.TotalMinutes:00.0} min  {what}"));
}
