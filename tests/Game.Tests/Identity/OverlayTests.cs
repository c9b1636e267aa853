/*
 * Plays through the account overlay as it works when nothing fails: signing in and out, changing
 * devices, keyboard use, screen insets, links, and opening and closing at awkward moments. A test
 * waits for the login, opens the overlay at the window it expects and steps through it by taps or
 * keys. The pauses after WaitFor give a window time to settle before the next tap. Game state is
 * read from GameManager.account and identity from TembricId.CurrentAccount, both of which can
 * change when an account is left.
 */
using SkiaSharp;
using Velmora.Engine;
using Velmora.Game.VuvoVivovaRIR;
using Velmora.Tests;

namespace Velmora.Game.Tests.Identity;

/// <summary>The account overlay, opened from the game and used as a player does.</summary>
public sealed class OverlayTests : IDisposable
{
    private const string Me = "me@example.org";

    /// <summary>
    /// Started by the initialiser before each test. The log test replaces it, as it needs another
    /// debug mask.
    /// </summary>
    private GameDriver _game = Start(0x401);

    /// <summary>
    /// Read anew at each use, because signing in or out can put another player's account into
    /// GameManager.
    /// </summary>
    private static ulong Player => GameManager.account!.dbid;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void What_was_won_on_one_device_goes_on_on_another_and_each_guest_comes_back()
    {
        // A guest plays here, and registers: the same player goes on.
        var mine = _game.WaitForLogin().Dbid();
        var coins = Spin();
        // Typed with spaces and capitals on purpose: the header must show the address trimmed and
        // in small letters.
        _game.OpenOverlay("EmailOrFBConnection").SignIn(" Me@Example.org ");
        Assert.Equal(Me, _game.Read("Header/Email"));
        _game.LeaveForAnother();
        Assert.Equal((mine, coins), (Player, GameManager.account!.coins));

        // Another guest has played on the other device. The sign-in brings the first one's game; signing out, his own again.
        _game.GoToDevice("other").WaitForLogin();
        var guests = Player;
        var guestsCoins = Spin();
        Assert.NotEqual(mine, guests);
        _game.OpenOverlay("EmailOrFBConnection").SignIn(Me).LeaveForAnother();
        Assert.Equal((mine, coins), (Player, GameManager.account!.coins));
        // Won on the second device under the shared account, so the first device must show this
        // newer amount at the end.
        coins = Spin();
        LeaveAsGuest();
        Assert.Equal((guests, guestsCoins), (Player, GameManager.account!.coins));

        // The address is known here now, also after a restart; a tap leads back without a code.
        _game.RestartGame().WaitForLogin().OpenOverlay("ConnectedAccount").Tap("ConnectedAccount/Account/Choose").WaitFor("MainWindow").Seconds(0.6).LeaveForAnother();
        Assert.Equal(mine, Player);

        // And the first device finds what was won on the other.
        _game.GoToDevice("player").WaitForLogin();
        Assert.Equal((mine, coins), (Player, GameManager.account!.coins));
        // Without its first letter the word matches both "Exception" and "exception" in an ordinal
        // search.
        Assert.DoesNotContain(_game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    [Fact]
    public void A_notch_and_a_keyboard_on_the_screen_cover_nothing()
    {
        _game.WaitForLogin().OpenOverlay("EmailOrFBConnection").Tap("EmailOrFBConnection/ByEmail").WaitFor("LoginWithEmail").Seconds(0.6);
        var facts = _game.Stage.Device.Facts;
        var (header, button) = (Height("Header/Quit"), Height("LoginWithEmail/Submit"));
        // The safe area is 1820 of the 1920 pixels high, so the header must come down by the
        // missing 100, give or take 2.
        facts.SafeArea = SKRect.Create(0, 0, 1080, 1920 - 100);
        _game.Step(2);
        Assert.Equal(header + 100, Height("Header/Quit"), 2f);

        facts.SafeArea = null;
        facts.IsKeyboardShown = true;
        _game.Seconds(0.6);
        // Heights count from the top, so a smaller number is higher up: the button has to rise by
        // more than 300 pixels.
        Assert.True(Height("LoginWithEmail/Submit") < button - 300);
        facts.IsKeyboardShown = false;
        _game.Seconds(0.6);
        // Compared without tolerance, so nothing of either shift may remain.
        Assert.Equal((header, button), (Height("Header/Quit"), Height("LoginWithEmail/Submit")));

        // In pixels from the top.
        float Height(string name) => _game.Stage.Renderer.ToPixel(_game.Find(name)!.WorldPosition, _game.Find(name)!).Y;
    }

    [Fact]
    public void A_code_is_pasted_and_entered_without_a_mouse_also_after_a_restart()
    {
        _game.WaitForLogin().OpenOverlay("EmailOrFBConnection");
        Press(ShortcutKey.Main).WaitFor("LoginWithEmail").Seconds(0.6);
        // Types "me@example" and presses Enter too early. The unfinished address must be kept in
        // the field, so that ".org" completes it.
        _game.Type(Me[..^4]);
        _game.Stage.Input.Press(Key.Enter);
        _game.Seconds(0.5).Type(Me[^4..]);
        _game.Stage.Input.Press(Key.Enter);
        _game.WaitFor("CodeEntering").Seconds(0.6);

        // The code outlives the program. Accepting the letter's notice has copied it.
        var code = _game.Stage.Device.Clipboard.Text;
        _game.RestartGame().WaitForLogin().OpenOverlay("CodeEntering");
        _game.Stage.Device.Clipboard.Text = $"Your code: {code}";
        _game.Stage.Input.Press(Key.Paste);
        _game.Stage.Input.Press(Key.Enter);
        _game.WaitFor("SuccessfulConnection").Seconds(0.6);
        Press(ShortcutKey.Main).WaitFor("MainWindow").Seconds(0.6);

        // Tab reaches what the main key does not press, and Escape leads out, window by window.
        for (var tabs = 0; _game.Stage.Input.Chosen?.Name != "SignOut"; tabs++)
        {
            Assert.InRange(tabs, 0, 10);
            _game.Stage.Input.PressTab();
            _game.Step(2);
        }

        Press(ShortcutKey.Main).WaitFor("SignOut/Switch").Seconds(0.6);
        // The first step back closes the sign-out question, the second the overlay itself. Neither
        // may sign the player out.
        _game.Stage.PressBack();
        _game.WaitFor("MainWindow").Seconds(0.6);
        _game.Stage.PressBack();
        _game.WaitForAnother();
        Assert.True(TembricId.CurrentAccount!.IsRegistered);
    }

    [Fact]
    public void Other_games_and_what_we_keep_can_be_read_about()
    {
        _game.WaitForLogin().OpenOverlay("EmailOrFBConnection").Tap("EmailOrFBConnection/Privacy").Seconds(0.3);
        _game.SignIn(Me).Tap("MainWindow/Others/Install").Seconds(0.3);
        Assert.Equal(["page:Privacy", "market://details?id=example.velmora.lanterns"], _game.Stage.Device.OpenedLinks);
        // The screens are asked other things too, such as the notice of the letter, so the
        // questions are narrowed down to pages.
        Assert.Equal(["Privacy", "Games"], ((ScriptedScreens)_game.Stage.Device.Screens).Asked.Where(question => question.Kind == DeviceQuestionKind.Page).Select(question => question.Subject));
        _game.WaitUntil(() => _game.IsShown("MainWindow/Others/Drawn"), "the icon from the web");
    }

    [Fact]
    public void A_log_with_every_detail_and_the_reports_hold_no_key_to_an_account()
    {
        _game.Dispose();
        _game = Start(0x25FC);
        // Stays whole even if a line is logged from another thread.
        var written = new System.Collections.Concurrent.ConcurrentQueue<string>();
        Log.Written += Note;
        try
        {
            _game.WaitForLogin();
            // Gathers what must not be written anywhere: the tokens of the guest, of the
            // registered account and of the guest after signing out, the start of the provider's
            // token, and the code from the letter. Each is taken while it is in use, as the next
            // step replaces it.
            var keys = new HashSet<string> { TembricId.CurrentAccount!.Token };
            _game.OpenOverlay("EmailOrFBConnection").Tap("Google").WaitFor("LoginWithEmail/LinkTitle").Seconds(0.6).SignIn(Me);
            keys.Add(TembricId.CurrentAccount.Token);
            keys.Add("trial.google.");
            keys.Add(_game.Stage.Device.Clipboard.Text!);
            _game.LeaveForAnother();
            LeaveAsGuest();
            keys.Add(TembricId.CurrentAccount.Token);
            _game.RestartGame().WaitForLogin();

            // Shows that the detailed log was really on. Without this line, and the check for
            // reports below, an empty log would pass the search for keys.
            Assert.Contains(written, line => line.Contains("v1/code", StringComparison.Ordinal));
            var reports = Directory.GetFiles(Path.Combine(_game.PlayerFolder, "reports"));
            Assert.NotEmpty(reports);
            foreach (var text in written.Concat(reports.Select(ReadShared)).Concat(_game.ServicesLog))
            {
                Assert.DoesNotContain(keys, key => text.Contains(key, StringComparison.Ordinal));
            }
        }
        finally
        {
            // The event is static, so a handler left behind would go on collecting lines during
            // later tests.
            Log.Written -= Note;
        }

        void Note(LogType type, string message, string stackTrace) => written.Enqueue(message);
    }

    /// <summary>Neither spins nor a raid pass by unseen.</summary>
    [Fact]
    public void Below_it_the_machine_stands_still()
    {
        var session = _game.WaitForLogin().Stage.Root.GetInChildren<SlotsWindow>()!.gameManager!;
        var account = GameManager.account!;
        // The press below needs a machine that is free to spin; otherwise holding the button might
        // not start the automatic spinning.
        _game.WaitUntil(() => session.turns.MaySpin() && session.turns.IsQuiet, "a free machine");
        _game.Press("SpinButton").Seconds(2).Release().WaitUntil(() => session.isAutoSpin, "spinning by itself");
        Messages.Send(MsgName.CONNECT_TEMBRICID_POPUP_ACTION);
        // The four seconds let a spin already under way come to its end before the number is
        // noted. After that it must stand still for twenty.
        _game.WaitFor("EmailOrFBConnection").Seconds(4);
        var spins = account.spins;
        _game.Seconds(20);
        Assert.Equal(spins, account.spins);
        _game.Tap("Header/Quit").WaitForEnd("UICanvas");
        // Closing the overlay has to give the machine back for playing and pressing.
        Assert.True(session.turns.May(Act.Play | Act.Press));
    }

    [Fact]
    public void Closed_while_it_still_opens_it_comes_back_whole()
    {
        _game.WaitForLogin().OpenOverlay("EmailOrFBConnection").SignIn(Me).LeaveForAnother();
        _game.WaitUntil(() => _game.Stage.Input.Enabled, "the game free").Seconds(5);
        // Each round closes the overlay a step later in its opening, from 1 to 89, then opens it
        // again and looks for its contents.
        for (var steps = 1; steps < 90; steps++)
        {
            TembricId.Show(null);
            _game.WaitFor("LoadingScreen").Step(steps);
            // One press may come too early to be taken, so back is pressed once a frame until the
            // canvas is gone.
            while (_game.IsShown("UICanvas"))
            {
                _game.Stage.PressBack();
                _game.Step();
            }

            TembricId.Show(null);
            _game.WaitFor("LoadingScreen").WaitForEnd("LoadingScreen").Seconds(1);
            Assert.True(_game.IsShown("MainWindow/Settings") && _game.IsShown("Header/Bar"), $"nothing to see after {steps} steps");
            _game.Stage.PressBack();
            _game.WaitForEnd("UICanvas");
        }
    }

    /// <summary>Its buttons can still be seen and tapped for a moment.</summary>
    [Fact]
    public void A_window_on_its_way_out_leads_nowhere()
    {
        _game.WaitForLogin().OpenOverlay("EmailOrFBConnection").SignIn(Me);
        var row = _game.Stage.Root.GetInChildren<ApplicationView>()!;
        // The buttons are clicked directly, without a tap on the screen. The second click comes
        // two frames after the first, while the window is leaving, and must not replace Settings
        // with the sign-out question.
        row.SettingsButton.Click();
        _game.Step(2);
        row.SignOutButton.Click();
        _game.WaitFor("Settings").Seconds(2);
        Assert.True(_game.IsShown("Settings"));
    }

    /// <summary>
    /// Changes the debug mask and keeps the other service options as they are.
    /// </summary>
    private static GameDriver Start(ushort debugMask) => GameDriver.Start(new DriverOptions { Services = options => options with { DebugMask = debugMask } });

    private static string ReadShared(string path)
    {
        // The game is still running and may hold the report open for writing. FileShare.ReadWrite
        // allows for that, where File.ReadAllText could be refused.
        using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd();
    }

    /// <summary>
    /// A short press: down and up at once, then two frames for the game to act on it.
    /// </summary>
    private GameDriver Press(ShortcutKey key)
    {
        _game.Stage.Input.Press(key);
        _game.Stage.Input.Release(key);
        return _game.Step(2);
    }

    /// <summary>
    /// Works from a registered account, as the overlay must open at its main window. Ends when the
    /// game has changed to the guest.
    /// </summary>
    private void LeaveAsGuest() => _game.OpenOverlay("MainWindow").Tap("MainWindow/SignOut").WaitFor("SignOut").Seconds(0.6)
        .Tap("SignOut/Switch").WaitFor("ConnectedAccount").Seconds(0.6).Tap("ConnectedAccount/Guest").WaitForAnother();

    /// <summary>Wins something.</summary>
    private ulong Spin()
    {
        var account = GameManager.account!;
        var before = account.coins;
        // No reels turn: the balance is set 1234 higher through the cheat, and the wait lasts
        // until the account shows another amount. Returned is what the account then holds.
        account.cheatsSetCoins(before + 1234);
        _game.WaitUntil(() => account.coins != before, "richer");
        return account.coins;
    }
}
