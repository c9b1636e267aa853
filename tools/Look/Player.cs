/*
 * Drives one running game to its screens, so that other tools can picture, measure or check them.
 * Visit shows the screens of the start first, then enters the game once and opens the others,
 * returning to the slot machine after each; Save is a visit to a single screen, and Play hands an
 * entered player to its caller. The opening methods prepare the account or settings where needed,
 * open something and wait until it has settled. They share one game, so what they change in its
 * account or settings stays for later screens unless it is undone.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Velmora.Engine;
using Velmora.Game;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Look;

/// <summary>Plays the real game to its screens.</summary>
internal sealed class Player : IDisposable
{
    /// <summary>
    /// Without settings the driver's own stay in force.
    /// </summary>
    private Player(Vector2 size, string language, Func<DateTimeOffset, string>? settings = null)
    {
        // The debug panel's requests give the player something to show.
        Game = GameDriver.Start(new DriverOptions
        {
            ScreenSize = size,
            Language = language,
            HasConsent = false,
            Services = options => options with { DebugMask = 0x401, Settings = settings ?? options.Settings },
        });
    }

    public GameDriver Game { get; }

    /// <summary>
    /// Looked up anew at each call. Single throws until the game has its GameManager, so this is of
    /// no use on the screens before that.
    /// </summary>
    public GameManager Session => Game.Core.Tasks.OfType<GameManager>().Single();

    public WindowsManager Windows => Session.windowsManager!;

    /// <summary>
    /// The name must match exactly. The callback runs only after the screen has opened, so found
    /// tells whether a picture was taken; faults that Visit finds afterwards are printed but do not
    /// change this result.
    /// </summary>
    public static int Save(string screen, string file, Vector2 size, string language)
    {
        var found = false;
        Visit(size, language, name => name == screen, (_, game) =>
        {
            found = true;
            game.SavePicture(file);
        });
        if (!found)
        {
            Console.Error.WriteLine($"There is no screen {screen}, or it did not open.");
        }

        return found ? 0 : 1;
    }

    /// <summary>Plays a game that has something to show.</summary>
    /// <param name="settings">The services' tables for a day.</param>
    public static void Play(Vector2 size, string language, Func<DateTimeOffset, string> settings, Action<Player> go)
    {
        // The player is disposed when the callback returns, so the callback must not keep it.
        using var player = new Player(size, language, settings);
        player.Enter();
        go(player);
    }

    /// <summary>Shows each wanted screen in turn.</summary>
    /// <returns>How many could not be shown, or not be read.</returns>
    public static int Visit(Vector2 size, string language, Func<string, bool> isWanted, Action<string, GameDriver> look)
    {
        using var player = new Player(size, language);
        var failed = 0;
        var thrown = new ConcurrentQueue<string>();
        Log.Written += Note;
        // These must come before Enter, which leaves the start behind.
        foreach (var (name, open) in Screens.AtStart.Where(screen => isWanted(screen.Key)))
        {
            Show(name, open);
        }

        player.Enter();
        foreach (var (name, open) in Screens.InGame(player).Where(screen => isWanted(screen.Key)))
        {
            Show(name, open);
            // Runs after a failure too, since Show catches what the screen throws; the next screen
            // thus starts from the machine. An exception in GoBack itself ends the visit.
            player.GoBack();
        }

        Log.Written -= Note;
        return failed;

        void Note(LogType type, string message, string stackTrace)
        {
            if (type == LogType.Exception)
            {
                thrown.Enqueue(message);
            }
        }

        void Show(string name, Action<Player> open)
        {
            try
            {
                // What was logged before, such as while going back, must not count against this
                // screen.
                thrown.Clear();
                open(player);
                look(name, player.Game);
                // The look comes first, so a screen with faults is still pictured. Several faults
                // count as one failure, with their messages joined.
                string[] faults = [.. player.Game.FindTextFaults(), .. thrown];
                if (faults.Length > 0)
                {
                    throw new InvalidOperationException(string.Join("; ", faults));
                }
            }
            catch (Exception error)
            {
                failed++;
                Console.Error.WriteLine($"{name}: {error.Message}");
            }
        }
    }

    /// <param name="seconds">Until it is at its best.</param>
    public void Open(GameUIEnum popup, IPopupData? data = null, double seconds = 2)
    {
        if (data is null)
        {
            SamplePopups.Open(Session, popup);
        }
        else
        {
            Session.uiManager!.OpenPopupWithParameters(popup, data, autoOpen: false);
        }

        // The popup's object must bear the name of its enum value, as that is what is waited for.
        Game.WaitFor(popup.ToString(), 5).Seconds(seconds);
    }

    public void Open(CoreUIEnum popup, IPopupData? data = null)
    {
        // Found in the stage's tree and not through Session, so these popups need no GameManager.
        var popups = Game.Stage.Root.GetInChildren<CoreUIManager>()!;
        if (data is null)
        {
            popups.OpenPopup(popup);
        }
        else
        {
            popups.OpenPopupWithParameters(popup, data);
        }

        Game.WaitFor(popup.ToString(), 5).Seconds(2);
    }

    /// <summary>Opens a window of this class over the strip.</summary>
    public void Open(Type window)
    {
        // The class is known only at run time, so the generic method is closed by reflection. What
        // it throws arrives wrapped in a TargetInvocationException.
        typeof(WindowsManager).GetMethod(nameof(WindowsManager.OpenWindow))!.MakeGenericMethod(window).Invoke(Windows, [false]);
        Game.WaitFor(window.Name, 5).Seconds(2);
    }

    public void Open(WindowsManager.States page)
    {
        // A page that is already current is not opened again, but the wait below applies all the
        // same.
        if (Windows.currentState != page)
        {
            Windows.OpenTabByType(page, ignorePopupOpened: true);
        }

        Game.Seconds(2);
    }

    /// <summary>The collections, with something on the shelves.</summary>
    /// <param name="seconds">Until the view is at its best.</param>
    public void OpenCollections(Action<CollectionsWindow> go, double seconds = 2)
    {
        Open(WindowsManager.States.Collections);
        var window = Windows.collectionsWindow!;
        go(window);
        Game.Seconds(seconds);
        window.isNeedAnim = false;
    }

    /// <summary>The friends' page, with a friend in every state.</summary>
    public void OpenFriends(Action<FriendsListPopup> go)
    {
        var account = GameManager.account!;
        var now = account.getServerTime();
        // Old gifts go first, so that the number for each friend depends only on the loop below.
        account.events.RemoveAll(entry => entry.event_type is EEventType.gift or EEventType.gift_statues);
        for (var i = 0; i < account.inGameFriends.Count; i++)
        {
            // Each friend's time lies 777 seconds further back: for i = 2 it is 3600 + 1554 = 5154
            // seconds ago.
            var (friend, ago) = (account.inGameFriends[i], now - 3600 - (ulong)(i * 777));
            // The state repeats every five friends: 1 has had its gifts opened just now, 2 has
            // been sent some already, 0 and 4 get waiting gifts below, and 3 stays as it was.
            account.inGameFriends[i] = (i % 5) switch
            {
                1 => friend with { last_open_gift_time = now, last_open_card_time = now },
                2 => friend with { last_send_gift_time = ago, last_send_card_time = ago, send_card_amount_per_time = 3 },
                _ => friend,
            };
            // Each round adds one event of both types, so remainder 0 gets four events and
            // remainder 4 gets two.
            for (var gifts = i % 5 == 0 ? 2 : i % 5 == 4 ? 1 : 0; gifts > 0; gifts--)
            {
                foreach (var type in new[] { EEventType.gift, EEventType.gift_statues })
                {
                    // The id grows with the list, so the events added here differ from each other:
                    // with three in the list the next are 903 and 904.
                    account.events.Add(new Account.TEvent { event_id = (ulong)account.events.Count + 900, event_type = type, user_dbID = friend.user_dbID });
                }
            }
        }

        if (account.inGameFriends.Count > 0)
        {
            account.supportGifts.Add(new Account.SupportGiftElement(1, new TReward { subType = ERewardSubType.Tembric }));
        }

        Open(WindowsManager.States.Friends);
        go(Windows.friendsWindow!);
        Game.Seconds(1);
        // Emptied only after the callback and the wait, while the page still needs it.
        account.supportGifts.Clear();
    }

    /// <summary>Lets a live event of each key run for a day, whatever the schedule says.</summary>
    public void Begin(GameEventType type)
    {
        // Removes the level limit from the coupons, for the rest of this game.
        GameManager.gameSettings!.coupons.ForEach(coupon => coupon.level_min = 0);
        SamplePopups.Begin(type);
    }

    public void OpenOffer(string name)
    {
        Begin(GameEventType.SpecialOffer);
        var offer = GameManager.gameSettings!.special_offers.Find(row => row.asset_name == name)!;
        // The offer starts now, whatever its row says. An unknown name finds no row and fails
        // here.
        offer.time = GameManager.account!.getServerTime();
        Session.uiManager!.ShowSpecialOffer(offer, autoOpen: false);
        Game.Seconds(2);
    }

    /// <summary>Strikes of other players, already read, and one who wants to be a friend.</summary>
    public void ReceiveNews()
    {
        var account = GameManager.account!;
        var now = account.getServerTime();
        (EEventType Type, long Amount, ulong Minutes)[] news =
        [
            (EEventType.loot, 85_000, 2000), (EEventType.attack, 0, 300), (EEventType.attack_failed, 0, 90),
            (EEventType.loot, 1_240_000, 24), (EEventType.friend_list_invite, 0, 7),
        ];
        // The minutes serve as both id and age, so they must differ from row to row: 24 gives id
        // 24 and a time 1440 seconds ago.
        foreach (var (type, amount, minutes) in news)
        {
            // The growing list moves on to the next friend with each event. There must be at least
            // one friend, or the remainder divides by zero.
            account.events.Add(new Account.TEvent
            {
                event_id = minutes,
                event_type = type,
                user_dbID = account.inGameFriends[account.events.Count % account.inGameFriends.Count].user_dbID,
                server_time = now - minutes * 60,
                amount = amount,
                status = type != EEventType.friend_list_invite,
            });
        }
    }

    /// <summary>Leaves the account overlay as a player does with Escape.</summary>
    public void CloseOverlay()
    {
        if (Game.IsShown("UICanvas/GiveUp"))
        {
            Game.Tap("UICanvas/GiveUp").Seconds(0.5);
        }

        // One press may only close the topmost layer, so it is repeated until the canvas is gone.
        while (Game.IsShown("UICanvas"))
        {
            Game.Stage.PressBack();
            Game.Seconds(1);
        }
    }

    public void Dispose() => Game.Dispose();

    /// <summary>Through the start to a game with something to show.</summary>
    private void Enter()
    {
        // Either the consent popup appears or the login is already done; waiting for the popup
        // alone could wait in vain.
        Game.WaitUntil(() => Game.IsShown("PrivacyPolicyPopup/Accept") || Game.Core.IsLogedInToGameServer(), "past the logo");
        if (Game.IsShown("PrivacyPolicyPopup/Accept"))
        {
            Game.Tap("PrivacyPolicyPopup/Accept");
        }

        Game.WaitForLogin().WaitUntil(() => !Session.IsBlockInput, "the machine free");
        var account = GameManager.account!;
        account.cheatsSetCoins(12_345_678);
        account.cheatsSetSpins(42);
        // Waits until the account shows both amounts, so that no screen opens with the old ones.
        Game.WaitUntil(() => account is { coins: 12_345_678, spins: 42 }, "rich");
        Session.hudManager!.shields!.SetShields(0, 2);
        // Pack 1 has one of each statue; elsewhere the count runs from 0 to 3, so missing, single
        // and repeated ones all occur: statue 2 of pack 3 gives 13 % 4 = 1.
        Shelves.Fill(account, (pack, statue) => pack == 1 ? 1 : (statue * 5 + pack) % 4, unlocked: 4);
        account.worlds[0] = account.worlds[0] with { puzzles = [0, 1, 2, 5, 6, 9] };
        Game.Seconds(2);
    }

    /// <summary>Back to the slot machine, whatever is open.</summary>
    private void GoBack()
    {
        // The device screen and the overlay are left by input, as a player would; the popups after
        // them are simply destroyed.
        while (Game.IsShown("DeviceScreen"))
        {
            // A film asks once more, and what is tapped takes a moment to go.
            if (Game.IsShown("DeviceScreen/Leave"))
            {
                Game.Tap("DeviceScreen/Leave");
            }
            else
            {
                Game.Stage.PressBack();
            }

            Game.Seconds(0.5);
        }

        CloseOverlay();
        Game.Core.debugPanel?.Object.Destroy();
        Game.Core.debugPanel = null;
        // Goes through all values, so it need not know which popups the last screen opened.
        foreach (var popup in Enum.GetValues<GameUIEnum>())
        {
            Session.uiManager!.DestroyPopup(popup);
        }

        var core = Game.Stage.Root.GetInChildren<CoreUIManager>()!;
        foreach (var popup in Enum.GetValues<CoreUIEnum>())
        {
            core.DestroyPopup(popup);
        }

        if (Windows.activeWindow is { } window)
        {
            window.CloseWindow();
            Game.Seconds(1);
        }

        // These two states are left through SwitchState, whose callback tells when the machine is
        // back; other pages are left by the Open at the end.
        if (Windows.currentState is WindowsManager.States.Attack or WindowsManager.States.Raid)
        {
            var isBack = false;
            Windows.SwitchState(WindowsManager.States.Slot, isNeedAnim: true, () => isBack = true);
            Game.WaitUntil(() => isBack, "back at the machine");
        }

        // A screen may have left input blocked or the top bar hidden, which would spoil the next
        // one.
        Session.hudManager!.ActivateInputBlocker(false);
        Session.hudManager.ShowTop(true);
        Game.Seconds(0.5);
        Open(WindowsManager.States.Slot);
    }
}
