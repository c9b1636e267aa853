/*
 * Drives the account overlay through refusals, lost connections, ended sign-ins and silent
 * providers, and checks which window the player is left in. Most tests call Start, which waits for
 * the login and inserts a FaultyNetwork, then queue faults by request path just before the tap
 * that sends the request. Provider failures come from the device's scripted answers instead. Both
 * are used up in order, so the number and order of queued entries must match the taps and retries
 * that follow.
 */
using Velmora.Engine;
using Velmora.Game.VuvoVivovaRIR;
using Velmora.Tests;

namespace Velmora.Game.Tests.Identity;

/// <summary>What goes wrong in the account overlay is told, and leaves the player where the next step can be made.</summary>
public sealed class OverlayFailureTests : IDisposable
{
    private const int Expired = TembricIdConstants.ERROR_INVALID_OR_EXPIRED_TOKEN;

    /// <summary>
    /// Not readonly, because some tests dispose of it and start another game with their own options
    /// or timing. Dispose ends whichever game is current.
    /// </summary>
    private GameDriver _game = GameDriver.Start();

    /// <summary>
    /// What the device's screens will answer, first in, first out. The cast holds while the device
    /// has its ScriptedScreens; after a test puts in other screens it would throw.
    /// </summary>
    private Queue<DeviceAnswer> Answers => ((ScriptedScreens)_game.Stage.Device.Screens).Answers;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("EN")]
    [InlineData("RU")]
    public void Each_refusal_is_told_in_the_players_language(string language)
    {
        // The language is an option of the start, so the game made by the field's initialiser has
        // to give way to a new one.
        _game.Dispose();
        _game = GameDriver.Start(new DriverOptions { Language = language });
        var network = Start();
        _game.OpenOverlay("EmailOrFBConnection").EnterAddress("me@example.org").WaitFor("CodeEntering").Seconds(0.6);
        var told = new HashSet<string>();
        // The codes 2 and 4 come last because they throw the player out of the code window; the
        // others leave him in it, ready to type again.
        foreach (var code in new[] { 1, 3, 5, 6, 7, 8, 9, 10, 20, 31, 32, 33, 2, 4 })
        {
            network.Fail("code", code);
            _game.Type("123456");
            _game.Stage.Input.Press(Key.Enter);
            _game.WaitFor("ErrorWindow").Seconds(0.5);
            var text = _game.Read("ErrorWindow/Title") + _game.Read("ErrorWindow/Description");
            // Add returns false for a text already seen, so two codes with the same wording fail
            // here. The message "as asked" is what FaultyNetwork puts in its answers, and must not
            // reach the player.
            Assert.True(told.Add(text) && !text.Contains('#', StringComparison.Ordinal) && !text.Contains("as asked", StringComparison.Ordinal), text);
            _game.Tap("ErrorWindow/Close").WaitForEnd("ErrorWindow").Seconds(0.5);

            // A code that is over leads back to the address, which need not be typed again.
            if (code is 2 or 4)
            {
                _game.WaitFor("LoginWithEmail").Seconds(0.6).Tap("LoginWithEmail/Submit").WaitFor("CodeEntering").Seconds(0.6);
            }
        }

        // The fourteen faults are used up by now, so the right code reaches the server.
        _game.EnterCode().WaitFor("SuccessfulConnection");
    }

    [Fact]
    public void Without_a_network_the_player_tries_again_or_gives_up_and_stays_where_he_is()
    {
        var network = Start();
        _game.OpenOverlay("EmailOrFBConnection");
        // Two faults for one address: the first meets the submit, the second the Retry. After
        // Close the third request, sent by Submit, goes through.
        network.Fail("auth", FaultyNetwork.Offline);
        network.Fail("auth", FaultyNetwork.Offline);
        _game.EnterAddress("me@example.org");
        Choose("Retry");
        Choose("Close");
        _game.Tap("LoginWithEmail/Submit").WaitFor("CodeEntering").Seconds(0.6);

        network.Fail("code", FaultyNetwork.Offline);
        _game.EnterCode();
        Choose("Retry");
        _game.WaitFor("SuccessfulConnection").Seconds(0.6).Tap("SuccessfulConnection/Accept").WaitFor("MainWindow").Seconds(0.6);

        network.Fail("google-link", FaultyNetwork.Offline);
        _game.Tap("MainWindow/Settings").WaitFor("Settings/Google").Seconds(0.6).Tap("Settings/Google/LinkButton");
        Choose("Close");
        // The fault went with the refused attempt, so the same button now links the account.
        _game.Tap("Settings/Google/LinkButton").WaitFor("Settings/Google/UnlinkButton").Seconds(0.5);
        network.Fail("service-unlink", FaultyNetwork.Offline);
        _game.Tap("Settings/Google/UnlinkButton").Seconds(0.3).Tap("Settings/Google/Yes");
        Choose("Close");
        // A refused unlinking must leave the account linked, which shows in the button that still
        // offers to unlink.
        Assert.True(_game.IsShown("Settings/Google/UnlinkButton"));

        _game.Tap("Header/Back").WaitFor("MainWindow").Seconds(0.6).Tap("MainWindow/SignOut").WaitFor("SignOut").Seconds(0.6).Tap("SignOut/Switch").WaitFor("ConnectedAccount").Seconds(0.6);
        network.Fail("logout", FaultyNetwork.Offline);
        _game.Tap("ConnectedAccount/Guest");
        Choose("Close");
        // The logout did not reach the server, so the player must still be signed in to the
        // registered account.
        Assert.True(TembricId.CurrentAccount!.IsRegistered);
        _game.Tap("ConnectedAccount/Current").WaitFor("MainWindow").Seconds(0.6).LeaveForAnother();

        // The overlay cannot even open: it goes away, and the game goes on.
        network.Fail("me", FaultyNetwork.Offline);
        TembricId.OpenOverlay();
        Choose("Close");
        _game.WaitForEnd("UICanvas").Seconds(1);
        Assert.Contains(_game.Errors, error => error.Contains("No connection error", StringComparison.Ordinal));
        _game.Tap("SpinButton");
    }

    [Theory]
    [InlineData("me", "")]
    [InlineData("logout", "MainWindow/SignOut SignOut/Switch ConnectedAccount/Guest")]
    [InlineData("google-link", "MainWindow/Settings Settings/Google/LinkButton")]
    [InlineData("service-unlink", "MainWindow/Settings Settings/Google/LinkButton Settings/Google/UnlinkButton Settings/Google/Yes")]
    public void An_ended_sign_in_leads_to_a_new_one_and_never_out_without_an_account(string path, string way)
    {
        // The parameter path names the request to be refused, and way the taps that lead to it,
        // parted by spaces. An empty way means that opening the overlay is enough to send it.
        var network = Start();
        // Remembered before the sign-in, to check at the end that the device gets back this guest
        // and not a new one.
        var guest = TembricId.CurrentAccount!.Id;
        _game.OpenOverlay("EmailOrFBConnection").SignIn("me@example.org").LeaveForAnother();
        // With no tap to hang the fault on, it must be queued before the overlay opens.
        if (path == "me")
        {
            network.Fail(path, Expired);
        }

        TembricId.OpenOverlay();
        foreach (var step in way.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            _game.WaitFor(step).Seconds(0.7);
            // True for the last step alone, so the taps before it run undisturbed. For
            // "service-unlink" the account is first really linked, and the fault waits for
            // "Settings/Google/Yes".
            if (way.EndsWith(step, StringComparison.Ordinal))
            {
                network.Fail(path, Expired);
            }

            _game.Tap(step);
        }

        _game.WaitFor("ErrorWindow").Seconds(0.5).Tap("ErrorWindow/Close").WaitForEnd("ErrorWindow");
        _game.WaitFor("ConnectedAccount").Seconds(0.7);
        // The expired token has cost the player his account, and no other has taken its place yet.
        Assert.Null(TembricId.CurrentAccount);

        // His address is still known, and that it needs a code.
        _game.Tap("Account/Choose").WaitFor("LoginWithEmail").Seconds(0.7);
        Assert.Equal("me@example.org", _game.Find("LoginWithEmail/Address")!.Get<TextField>()!.Value);

        // There is no giving up now: a game needs an account.
        network.Fail("init", FaultyNetwork.Offline);
        network.Fail("init", 5);
        _game.Tap("Header/Quit").WaitFor("NoConnection").Seconds(0.6);
        Assert.False(_game.IsShown("NoConnection/Close"));
        _game.Tap("NoConnection/Retry").WaitFor("ErrorWindow").Seconds(0.6).Tap("ErrorWindow/Close").WaitForEnd("UICanvas");
        Assert.NotNull(TembricId.CurrentAccount);
        Assert.Equal(guest, TembricId.CurrentAccount.Id);
        _game.WaitForLogin();
    }

    [Fact]
    public void An_address_whose_sign_in_has_ended_is_asked_for_a_code_again()
    {
        var network = Start();
        _game.OpenOverlay("EmailOrFBConnection").SignIn("me@example.org").Tap("MainWindow/SignOut").WaitFor("SignOut").Seconds(0.6)
            .Tap("SignOut/Switch").WaitFor("ConnectedAccount").Seconds(0.6).Tap("ConnectedAccount/Guest").WaitForAnother();
        // The first choice of the account is refused with 5 and leaves the player in the list; the
        // second finds the sign-in expired and leads to the address window. The loop below expects
        // the windows in this order.
        network.Fail("me", 5);
        network.Fail("me", Expired);
        _game.OpenOverlay("ConnectedAccount");
        foreach (var left in new[] { "ConnectedAccount", "LoginWithEmail" })
        {
            _game.Tap("Account/Choose").WaitFor("ErrorWindow").Seconds(0.6).Tap("ErrorWindow/Close").WaitFor(left).Seconds(0.6);
        }

        // Submit without typing: the address must have been filled in from the chosen account.
        _game.Tap("LoginWithEmail/Submit").EnterCode().WaitFor("SuccessfulConnection");
        Assert.Equal("me@example.org", TembricId.CurrentAccount!.internalAccount.email);
    }

    [Fact]
    public void A_start_that_finds_no_identity_server_is_tried_again()
    {
        _game.Dispose();
        _game = GameDriver.Start();
        // Insert would call Init itself and wait for success. Here the game's own start has to
        // make the requests, so the service is replaced before the first frame is waited for.
        var network = new FaultyNetwork();
        TembricId.OverrideService(new TembricIdService(network));
        network.Fail("init", FaultyNetwork.Offline);
        network.Fail("init", 5);
        _game.WaitFor("ConnectionLostPopup").WaitForLogin();
        // One request without a network, one refused with 5, and one that goes through; a fourth
        // would mean a needless retry.
        Assert.Equal(["init", "init", "init"], network.Asked);
    }

    [Fact]
    public void A_provider_that_is_cancelled_refuses_or_finds_no_network_costs_nothing()
    {
        Start();
        _game.OpenOverlay("EmailOrFBConnection");
        foreach (var provider in new[] { "Google", "PlayGames", "Facebook" })
        {
            // The game takes any failure of Facebook's for one of the network.
            var isFacebook = provider == "Facebook";
            // Per provider there are four answers: a cancel and a failure for a tap each, then two
            // offline ones, the first for the third tap and the second for Retry. A leftover
            // answer would be taken by the next provider.
            Answers.Enqueue(DeviceAnswer.Cancel);
            _game.Tap(provider).Seconds(0.5);
            Answers.Enqueue(DeviceAnswer.Fail);
            _game.Tap(provider).Seconds(0.5);
            if (isFacebook)
            {
                Choose("Close");
            }

            Answers.Enqueue(DeviceAnswer.Offline);
            Answers.Enqueue(DeviceAnswer.Offline);
            _game.Tap(provider);
            Choose("Retry");
            Choose("Close");
            // None of the four answers may end in an error window.
            Assert.False(_game.IsShown("ErrorWindow"));
        }

        // Left half way, a login begins anew at the first press.
        _game.Tap("PlayGames").WaitFor("LoginWithEmail/LinkTitle").Seconds(0.6).Tap("Header/Quit").WaitForEnd("UICanvas").OpenOverlay("EmailOrFBConnection");

        // Nobody knows the login yet: it waits for an address, and leads to that account from then on.
        _game.Tap("PlayGames").WaitFor("LoginWithEmail/LinkTitle").Seconds(0.6).SignIn("me@example.org");
        Assert.True(TembricId.CurrentAccount!.IsAnyGooglePlayLinked());
        // The account now tied to the provider's login, compared below with the guest's and with
        // the one the provider leads back to.
        var id = TembricId.CurrentAccount.Id;
        _game.LeaveForAnother().OpenOverlay("MainWindow").Tap("MainWindow/SignOut").WaitFor("SignOut").Seconds(0.6)
            .Tap("SignOut/Switch").WaitFor("ConnectedAccount").Seconds(0.6).Tap("ConnectedAccount/Guest").WaitForAnother();
        Assert.NotEqual(id, TembricId.CurrentAccount.Id);
        // This time the same login opens the main window straight away, with no address or code
        // asked for.
        _game.OpenOverlay("ConnectedAccount").Tap("ConnectedAccount/Connect").WaitFor("EmailOrFBConnection").Seconds(0.6).Tap("PlayGames").WaitFor("MainWindow");
        Assert.Equal(id, TembricId.CurrentAccount.Id);
    }

    [Fact]
    public void A_sign_in_that_nobody_answers_is_given_up_by_a_tap()
    {
        Start();
        _game.OpenOverlay("EmailOrFBConnection");
        var device = _game.Stage.Device;
        var silent = new SilentScreens();
        device.Screens = silent;
        _game.Tap("Google").WaitFor("GiveUp").Tap("GiveUp").WaitForEnd("GiveUp");
        // The platform answers after the player has given up. That late acceptance must not sign
        // him in or change the window.
        silent.Answered!(DeviceAnswer.Accept);
        _game.Seconds(0.5);
        Assert.True(_game.IsShown("EmailOrFBConnection"));
        // Scripted screens are put back, so that the overlay can be shown to work on after the
        // abandoned sign-in.
        device.Screens = new ScriptedScreens(_game.Stage);
        _game.Tap("EmailOrFBConnection/ByEmail").WaitFor("LoginWithEmail");
    }

    [Fact]
    public void It_opens_again_however_early_in_its_closing()
    {
        Start();
        // Tries 24 moments of the closing, from 0 to 23 frames after the tap on Quit. The next
        // round's OpenOverlay then meets a window still on its way out.
        for (var frames = 0; frames < 24; frames++)
        {
            _game.OpenOverlay("EmailOrFBConnection").Tap("Header/Quit").Step(frames);
        }

        _game.OpenOverlay("EmailOrFBConnection").Tap("EmailOrFBConnection/ByEmail").WaitFor("LoginWithEmail").Seconds(0.6);
        Assert.Equal("", _game.Find("LoginWithEmail/Address")!.Get<TextField>()!.Value);
    }

    /// <summary>
    /// The login must be complete before the service is exchanged, as Insert starts the identity
    /// service a second time under a running game.
    /// </summary>
    private FaultyNetwork Start()
    {
        _game.WaitForLogin();
        return FaultyNetwork.Insert(_game);
    }

    /// <summary>Answers the notice that nothing comes through.</summary>
    private void Choose(string answer) => _game.WaitFor("NoConnection").Seconds(0.6).Tap("NoConnection/" + answer).Seconds(1);

    /// <summary>
    /// Keeps the callback instead of calling it, so a question stays open until the test answers it
    /// by hand.
    /// </summary>
    private sealed class SilentScreens : IDeviceScreens
    {
        /// <summary>
        /// Null until a question has been asked; a further question replaces the callback of the
        /// one before.
        /// </summary>
        public Action<DeviceAnswer>? Answered { get; private set; }

        public void Ask(DeviceQuestion question, Action<DeviceAnswer> answered) => Answered = answered;
    }
}
