/*
 * Plays whole sign-in stories through the game's windows and checks that the player ends with the
 * dbid he began with. Each test drives `_game` by taps and waits, notes `Player` once a login is
 * through, and then disturbs something: time passes, services are swapped or stopped, or the
 * device changes. SignInAndLeave is the common beginning of two tests. The other two throw away
 * the driver made for them and start one with their own options.
 */
using Velmora.Engine;
using Velmora.Game.VuvoVivovaRIR;
using Velmora.Tests;

namespace Velmora.Game.Tests.Identity;

/// <summary>Somebody who has a village finds it, wherever and however late he comes back.</summary>
public sealed class ReturningPlayerTests : IDisposable
{
    private const string Me = "me@example.org";

    /// <summary>
    /// Not readonly, because tests that need other options dispose this driver and put their own
    /// here; Dispose then ends whichever is current.
    /// </summary>
    private GameDriver _game = GameDriver.Start();

    /// <summary>
    /// Read anew at each use, so it tells who is logged in now. It needs an account: wait for the
    /// login first, and keep the number in a local before leaving.
    /// </summary>
    private static ulong Player => GameManager.account!.dbid;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_ended_sign_in_is_told_until_the_player_has_seen_it_and_leads_back_by_a_code()
    {
        var mine = SignInAndLeave();

        // Not even a kill at the notice lets another village take the place of his in silence.
        _game.KillGame().Clock.Jump(TimeSpan.FromDays(500));
        _game.StartGame();
        // The notice is shown, the game is killed without an answer, and the next start must show
        // it again.
        _game.WaitFor("AuthorizationProblemPopup").Seconds(1).KillGame().StartGame();
        _game.WaitFor("AuthorizationProblemPopup").Seconds(1).Tap("AuthorizationProblemPopup/Connect").WaitFor("ConnectedAccount").Seconds(3);
        Assert.False(_game.Core.IsLogedInToGameServer());
        _game.Tap("Account/Choose").WaitFor("ErrorWindow").Seconds(0.6).Tap("ErrorWindow/Close").WaitFor("LoginWithEmail").Seconds(0.6);
        // The code brings the login back; the restart further down then shows that it holds
        // without another code.
        _game.Tap("LoginWithEmail/Submit").EnterCode().WaitFor("SuccessfulConnection").Seconds(0.6).Tap("SuccessfulConnection/Accept")
            .WaitFor("MainWindow").Seconds(0.6).Tap("Header/Quit").WaitForLogin();
        Assert.Equal(mine, Player);
        _game.RestartGame().WaitForLogin();
        Assert.Equal(mine, Player);
    }

    [Fact]
    public void Other_services_in_between_cost_neither_village_nor_sign_in()
    {
        var mine = SignInAndLeave();
        var folder = Path.Combine(_game.PlayerFolder, "..", "services");
        Swap("away", "elsewhere");
        _game.WaitFor("AuthorizationProblemPopup").Seconds(1).Tap("AuthorizationProblemPopup/Connect").WaitFor("ConnectedAccount").Seconds(1)
            .Tap("Header/Quit").WaitForLogin();
        _game.RestartGame().WaitForLogin();

        Swap("elsewhere", "away");
        _game.WaitFor("AuthorizationProblemPopup").Seconds(1).Tap("AuthorizationProblemPopup/Connect").WaitFor("ConnectedAccount").Seconds(1)
            .Tap("Account/Choose").WaitFor("MainWindow").Seconds(0.6).Tap("Header/Quit").WaitForLogin();
        Assert.Equal(mine, Player);

        void Swap(string leave, string come)
        {
            _game.KillGame().StopServices();
            Directory.Move(folder, folder + leave);
            // Swap("away", "elsewhere") parks services as servicesaway and puts an empty folder in
            // its place. On the way back servicesaway exists already, CreateDirectory leaves its
            // content alone, and the first services return.
            Directory.CreateDirectory(folder + come);
            Directory.Move(folder + come, folder);
            _game.StartServices().StartGame();
        }
    }

    [Fact]
    public void The_welcome_on_a_new_device_leads_to_the_village_past_all_lessons()
    {
        _game.Dispose();
        _game = GameDriver.Start(new DriverOptions { HasConsent = false, TutorialsToCome = uint.MaxValue });
        _game.Tap("PrivacyPolicyPopup/Accept").WaitForLogin();
        var mine = Player;
        _game.OpenOverlay("EmailOrFBConnection").SignIn(Me).LeaveForAnother();
        GameManager.account!.cheatsSetCoins(1);

        _game.GoToDevice("new").Tap("PrivacyPolicyPopup/SignIn").WaitFor("EmailOrFBConnection").Seconds(1);

        // Having thought better of it, one is where one was.
        _game.Tap("Header/Quit").WaitFor("PrivacyPolicyPopup").Seconds(1).Tap("PrivacyPolicyPopup/SignIn").WaitFor("EmailOrFBConnection").Seconds(1);
        _game.SignIn(Me).Tap("Header/Quit").WaitForLogin();
        Assert.Equal(mine, Player);
        // Without its first letter the word is found in both Exception and exception, though the
        // comparison is ordinal.
        Assert.DoesNotContain(_game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
        _game.RestartGame().WaitForLogin();
        Assert.Equal(mine, Player);
    }

    /// <summary>Where services let guests choose how to log in.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guests_village_goes_along_to_an_account_without_one_even_if_the_first_login_fails(bool isKilled)
    {
        _game.Dispose();
        _game = GameDriver.Start(new DriverOptions { Services = options => options with { DebugMask = 0x2C02 } });
        _game.Tap("ChooseIDPopup/Device").Tap("LogInPopup/Guest").WaitForLogin();
        var mine = Player;

        // The account is made elsewhere, by somebody who has not begun to play.
        _game.GoToDevice("other").Tap("ChooseIDPopup/Account").WaitFor("EmailOrFBConnection").Seconds(0.6).SignIn(Me).GoToDevice("player");
        // The services stop once the game is in GamePhase and return only after it has left it, so
        // the failure falls into the first login.
        _game.Tap("ChooseIDPopup/Account").WaitFor("EmailOrFBConnection").Seconds(0.6).SignIn(Me).Tap("Header/Quit")
            .WaitUntil(() => _game.Core.CurrentPhase is GamePhase, "logging in").StopServices()
            .WaitUntil(() => _game.Core.CurrentPhase is not GamePhase, "told of the failure").StartServices();
        if (isKilled)
        {
            _game.KillGame().StartGame();
        }

        _game.WaitForLogin();
        Assert.Equal(mine, Player);
        // The same dbid alone would also fit a guest who was never joined to the account.
        Assert.True(TembricId.CurrentAccount!.IsRegistered);
    }

    private ulong SignInAndLeave()
    {
        _game.WaitForLogin();
        var mine = Player;
        _game.OpenOverlay("EmailOrFBConnection").SignIn(Me).LeaveForAnother();
        Assert.Equal(mine, Player);
        return mine;
    }
}
