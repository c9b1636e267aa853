/*
 * Drives the game through its content place by place and prints what went wrong on the way. Run
 * reads the options, starts the driver and hands it to a Journey, whose constructor logs in; Play
 * then repeats one round for each place: look, sometimes strike, build the village, collect the
 * rewards, travel on. The steps wait for what the game shows before they tap, so their order must
 * follow the order of the game's own popups. A wait that runs out throws a TimeoutException, which
 * ends the journey in Run with exit code 1. Look is called at each stop and shares the memory of
 * what has been told.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>
/// Plays by taps alone through every location of every world to the end of the content. Only coins and spins are given. Tells of each
/// error and each text that can't be read; with "--pictures FOLDER" it keeps what there was to see.
/// </summary>
internal sealed class Journey
{
    /// <summary>Every so many places the player also strikes and raids, and builds the wonder before he travels on.</summary>
    private const int StrikesEvery = 6;
    /// <summary>
    /// Checked against a remainder of 1, so the wonder is built at places 1, 4, 7 and so on, while
    /// strikes, with a remainder of 2 out of 6, come at places 2, 8, 14.
    /// </summary>
    private const int WondersEvery = 3;

    private readonly GameDriver _game;
    private readonly GameManager _session;
    private readonly string? _folder;
    private readonly HashSet<string> _told = [];
    private int _errors;

    private Journey(GameDriver game, string? folder)
    {
        (_game, _folder) = (game, folder);
        // The login has to be over before the session is looked up, and the lookup throws unless
        // there is exactly one GameManager among the tasks.
        game.WaitForLogin().Seconds(3);
        _session = game.Core.Tasks.OfType<GameManager>().Single();
        game.WaitUntil(() => !_session.IsBlockInput, "the game free");
    }

    private static Account Account => GameManager.account!;

    private static string Place => $"w{Account.currentWorldId}l{Account.currentLocationId}";

    private bool IsAtEnd => _game.IsShown("EndOfContentPopup");

    public static void Run(string[] args)
    {
        // Width comes first: "1080x1920" gives 1080 across and 1920 down.
        var size = Option("--size", "1080x1920").Split('x').Select(side => int.Parse(side, CultureInfo.InvariantCulture)).ToArray();
        var folder = Option("--pictures", "");
        if (folder.Length > 0)
        {
            Directory.CreateDirectory(folder);
        }

        using var game = GameDriver.Start(new DriverOptions
        {
            ScreenSize = new Vector2(size[0], size[1]),
            Language = Option("--lang", "EN"),
            WithNews = true,
            Services = static options => options with { DebugMask = 0x401 },
        });
        var journey = new Journey(game, folder.Length > 0 ? folder : null);
        try
        {
            journey.Play(int.Parse(Option("--places", "100"), CultureInfo.InvariantCulture));
        }
        catch (TimeoutException stuck)
        {
            Console.WriteLine($"STUCK at {Place}: {stuck.Message}\n{journey._session.turns.Describe()}");
            journey.Look("stuck");
            Environment.ExitCode = 1;
        }

        // Gives the argument that follows the name, or the other value when the name is not among
        // the arguments.
        string Option(string name, string otherwise) => Array.IndexOf(args, name) is >= 0 and var at ? args[at + 1] : otherwise;
    }

    private void Play(int places)
    {
        for (var place = 1; place <= places; place++)
        {
            var start = Stopwatch.GetTimestamp();
            Look("1 machine");
            if (place % StrikesEvery == 2)
            {
                Strike();
            }

            GoTo("ISLAND");
            Look("2 empty");
            // Filled up at each place, because Build only taps and waits and has no step for
            // earning coins.
            Account.cheatsSetCoins(2_000_000_000);
            Build();
            Celebrate();
            // Taken before travelling, since Place reads the account's current location and would
            // name the next one afterwards.
            var name = Place;
            var isLast = !TravelOn(withWonder: place % WondersEvery == 1);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{place}: {name} left after {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s"));
            if (isLast)
            {
                Console.WriteLine("The end of the content.");
                return;
            }

            GoTo("SLOT");
        }
    }

    private void GoTo(string page)
    {
        ClosePopups();
        _game.Tap(page).Seconds(2);
        ClosePopups();
    }

    private void Build()
    {
        for (var building = 0; building < Account.buildings.Count; building++)
        {
            // The building is read anew on each turn, as its level and its broken flag change with
            // the taps. A broken building is tapped even at the highest level, until it is whole.
            while (Account.buildings[building] is var known && (known.level < Account.GetCurrentBuildingsLevelCount() || known.broken_flag))
            {
                var before = (known.level, known.broken_flag);
                // The wait also ends when a popup opens. The building is then as it was before, so
                // the loop comes round again, closes the popup and repeats the tap.
                _game.WaitUntil(() => ClosePopups() && !_session.IsUpgradeAnimation, "the village free").Tap($"Building{building}/Touch").WaitUntil(
                    () => ((Account.buildings[building].level, Account.buildings[building].broken_flag) != before && !_session.IsUpgradeAnimation)
                        || _session.uiManager!.IsPopupOpened(), // What opens just then takes the tap away.
                    $"building {building} raised");
            }
        }
    }

    private void Celebrate()
    {
        See("CompletePopup");
        _game.Tap("CompletePopup/Next");
        TakeReward();
    }

    private void TakeReward()
    {
        See("RewardPopup");
        _game.Tap("Capsule").WaitFor("Complete").Seconds(1);
        Look("RewardPopup opened");
        _game.Tap("Complete").Seconds(1);
    }

    /// <returns>False at the end of the content.</returns>
    private bool TravelOn(bool withWonder)
    {
        // Both are read before the first tap, because travelling changes the account: the old
        // location is what the wait further down compares with, and the last location of a world
        // brings more popups.
        var left = Account.ShownLocation;
        var isWorldDone = Account.IsLastLocation;
        See("CompleteLocationPopup");
        if (withWonder)
        {
            BuildWonder();
        }
        else
        {
            _game.Tap("CompleteLocationPopup/Travel");
        }

        if (isWorldDone)
        {
            See("CompleteWorldPopup");
            _game.Tap("CompleteWorldPopup/Take");
            TakeReward();
            // After a finished world either the end of the content or the choice of the next world
            // appears, so the wait accepts both and the check below tells them apart.
            _game.WaitUntil(() => IsAtEnd || _game.IsShown("Selector/World/Face"), "a way on");
            _game.Seconds(2);
            Look("MapWindow worlds");
            if (IsAtEnd)
            {
                return false;
            }

            _game.Tap("Selector/World/Face");
        }

        _game.WaitUntil(() => _game.IsShown("MapWindow"), "the map").Seconds(2);
        Look("MapWindow");
        _game.WaitUntil(() => Account.ShownLocation != left, "travelled on", 60);
        // Arrival is more than a new location: popups must be closed, input free and no window
        // active, or the next round's first tap could go astray.
        _game.WaitUntil(() => ClosePopups() && !_session.IsBlockInput && _session.windowsManager!.activeWindow is null, "the next village free", 60).Seconds(2);
        return true;
    }

    private void BuildWonder()
    {
        _game.Tap("CompleteLocationPopup/UpgradeExtra").WaitFor("VillageShopPopup").Seconds(1);
        Look("VillageShopPopup");
        var wonder = _session.windowsManager!.villageView!.Location!.myBuildings.Find(building => building.isExtra)!;
        _game.Tap($"Card{wonder.BuildingID}/Buy");
        // Buying the wonder leads by itself to the collections page, where its puzzle is shown;
        // Next can be tapped only after input is free again.
        _game.WaitUntil(() => _session.windowsManager!.currentState == WindowsManager.States.Collections && !_session.IsBlockInput, "the puzzle").Seconds(4);
        Look("puzzle");
        _game.Tap("Next");
        See("CompletePopup");
        _game.Tap("CompletePopup/Next");
    }

    /// <summary>Spins until somebody was struck and somebody raided.</summary>
    private void Strike()
    {
        // Holds the kinds of strike that have been met. The loop needs both Attack and Raid; a
        // kind that comes up a second time is still played to its end, but not looked at again on
        // arrival.
        HashSet<WindowsManager.States> done = [];
        var pages = _session.windowsManager!;
        Account.cheatsSetSpins(2000);
        while (done.Count < 2)
        {
            if (pages.currentState is not (WindowsManager.States.Attack or WindowsManager.States.Raid))
            {
                ClosePopups();
                Press(ShortcutKey.Main);
                continue;
            }

            var state = pages.currentState;
            _game.Seconds(6);
            if (done.Add(state))
            {
                Look($"{state}");
            }

            // Measured on the game's clock, the one that the driver's steps move on, and set anew
            // for each strike.
            var end = _game.Clock.GetUtcNow().AddSeconds(90);
            while (pages.currentState == state)
            {
                if (_game.Clock.GetUtcNow() > end)
                {
                    throw new TimeoutException($"{state} does not end");
                }

                // The three cases are tried in this order on each turn: aim if an attack is open,
                // dig if a raid spot is enabled, and otherwise press on past a result. When none
                // fits, the turn only lets a second pass.
                if (state == WindowsManager.States.Attack && pages.attakView!.CanAttack && _game.IsShown("Crosshair"))
                {
                    _game.Tap("Crosshair");
                }
                else if (state == WindowsManager.States.Raid && _game.Find("Touch")?.GetInParents<RaidInteract>() is { Enabled: true })
                {
                    _game.Tap("Touch");
                }
                else if (_session.uiManager!.IsPopupOpened() || pages.activeWindow is AttackWindow or RaidWindow)
                {
                    _game.Seconds(1);
                    Look($"{state} result");
                    Press(ShortcutKey.Main);
                }

                _game.Seconds(1);
            }
        }

        _game.WaitUntil(() => ClosePopups() && !_session.IsBlockInput, "the machine free");
    }

    /// <summary>
    /// The key stays down for three steps before it is let go, so that the game has steps in which
    /// to see it pressed.
    /// </summary>
    private void Press(ShortcutKey key)
    {
        _game.Stage.Input.Press(key);
        _game.Step(3);
        _game.Stage.Input.Release(key);
        _game.Seconds(1);
    }

    /// <summary>What comes by itself: a helper, the wish for a rating, an offer.</summary>
    private bool ClosePopups()
    {
        const int Tries = 10;
        // Counts the presses for all popups that come in a row, not for each one. Tries 0 to 10
        // press a key, Back on even and Main on odd turns; if a popup is still open at try 11, the
        // method gives up. Otherwise it returns true, which lets it stand as a condition inside a
        // wait.
        for (var tries = 0; _session.uiManager!.IsPopupOpened(); tries++)
        {
            _game.Seconds(1.5);
            Look(OpenPopup());
            if (tries > Tries)
            {
                throw new TimeoutException($"{OpenPopup()} does not close");
            }

            // A reward has no way back, only on.
            Press(tries % 2 == 0 ? ShortcutKey.Back : ShortcutKey.Main);
        }

        return true;
    }

    /// <summary>
    /// Takes the last open popup in the order of the stage's tree; the name serves for messages and
    /// pictures only.
    /// </summary>
    private string OpenPopup() => _game.Stage.Root.GetAllInChildren<Popup>(includeInactive: false).LastOrDefault(popup => popup.IsOpen)?.Object.Name ?? "nothing";

    private void See(string popup)
    {
        _game.WaitFor(popup).Seconds(2);
        Look(popup);
    }

    private void Look(string what)
    {
        // Adding to the set does the filtering: a text fault is printed the first time it is met
        // and passed over at later looks.
        foreach (var fault in _game.FindTextFaults().Where(_told.Add))
        {
            Console.WriteLine($"{Place} {what}: {fault}");
        }

        var errors = _game.Errors;
        // Errors are told by position: with 3 told before and 5 in the list now, the fourth and
        // fifth are printed. This relies on the driver's list only growing at its end.
        foreach (var error in errors.Skip(_errors))
        {
            Console.WriteLine($"{Place} {what}: ERROR {error}");
        }

        _errors = errors.Count;
        if (_folder is not null)
        {
            _game.SavePicture(Path.Combine(_folder, $"{Place} {what}.png"));
        }
    }
}
