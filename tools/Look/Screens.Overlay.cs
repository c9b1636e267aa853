/*
 * Drives the account overlay to its various windows by taps, typed text and waits. The entries
 * build on a chain of helpers: Script installs device screens that answer by script, Show opens
 * the overlay, OpenAsGuest brings it to the point of connecting, and OpenEmail, OpenCode,
 * OpenMain, OpenSettings and OpenAccounts go on from there. The helpers look at which window is
 * up, because the account left by an earlier view decides where the overlay begins. Device screens
 * and the signed-in account are shared by the views and carry over from one to the next.
 */
using Velmora.Engine;
using Velmora.Game;
using Velmora.Game.VuvoVivovaRIR;
using Velmora.Tests;

namespace Velmora.Look;

/// <summary>
/// The account overlay's windows, after all others: they leave the device with another account. The game does not listen to what
/// happens there, and plays on.
/// </summary>
internal static partial class Screens
{
    public static IReadOnlyDictionary<string, Action<Player>> Overlay { get; } = new OrderedDictionary<string, Action<Player>>
    {
        ["Overlay.Connect"] = player => OpenAsGuest(player.Game),
        ["Overlay.Email"] = player => OpenEmail(player.Game),
        ["Overlay.EmailWrong"] = player => OpenEmail(player.Game).Type("me@example").Tap("LoginWithEmail/Art").Seconds(0.8),
        ["Overlay.NotLinked"] = player => OpenAsGuest(player.Game).Tap("Google").WaitFor("LinkTitle").Seconds(0.8),
        ["Overlay.GiveUp"] = player =>
        {
            OpenAsGuest(player.Game);
            // This comes after OpenAsGuest, whose call to Script would replace these silent
            // screens with scripted ones. With no answer ever coming, the link stays pending until
            // GiveUp appears.
            player.Game.Stage.Device.Screens = new SilentScreens();
            player.Game.Tap("Google").WaitFor("GiveUp").Seconds(0.5);
        },
        ["Overlay.NoConnection"] = player =>
        {
            OpenAsGuest(player.Game);
            // The answer must be in the queue before the tap that raises the question. Script
            // hands back the very object that OpenAsGuest installed, so the answer lands where the
            // question will be asked.
            Script(player.Game).Answers.Enqueue(DeviceAnswer.Offline);
            player.Game.Tap("Google").WaitFor("NoConnection").Seconds(1);
        },
        ["Overlay.Code"] = player => OpenCode(player.Game).Type("407").Seconds(0.5),
        ["Overlay.WrongCode"] = player => OpenCode(player.Game).Type("000000").Tap("CodeEntering/Submit").WaitFor("ErrorWindow").Seconds(1),
        ["Overlay.Connected"] = player => OpenCode(player.Game).EnterCode().WaitFor("SuccessfulConnection").Seconds(1.5),
        ["Overlay.Main"] = player => OpenMain(player.Game),
        ["Overlay.MainByKeyboard"] = player =>
        {
            OpenMain(player.Game);
            // Walks the keyboard choice on until it rests on Settings. The step after each Tab
            // lets the game act on the key before the name is read again.
            while (player.Game.Stage.Input.Chosen?.Name != "Settings")
            {
                player.Game.Stage.Input.PressTab();
                player.Game.Step();
            }

            player.Game.Seconds(0.5);
        },
        ["SettingsPopup.Member"] = player =>
        {
            // Going through the main window makes sure that an account is signed in. The overlay
            // is then closed, so that the settings popup opens for a member and not for a guest.
            OpenMain(player.Game);
            player.CloseOverlay();
            player.Open(GameUIEnum.SettingsPopup);
        },
        ["Overlay.Loading"] = player =>
        {
            OpenMain(player.Game);
            player.CloseOverlay();
            // The overlay is opened anew for its loading screen, and seven steps after that
            // appears the view is taken, with no wait for the window that follows.
            Show(player.Game).WaitFor("LoadingScreen").Step(7);
        },
        ["Overlay.Settings"] = player => OpenSettings(player.Game).Tap("Settings/Google/LinkButton").WaitFor("Settings/Google/UnlinkButton").Seconds(0.8),
        ["Overlay.Unlink"] = player => OpenSettings(player.Game).Tap("Settings/Google/UnlinkButton").Seconds(0.8),
        ["Overlay.SignOut"] = player => OpenMain(player.Game).Tap("MainWindow/SignOut").WaitFor("SignOut/Switch").Seconds(1),
        ["Overlay.Accounts"] = player => OpenAccounts(player.Game),
        ["Overlay.AccountsOfGuest"] = player =>
        {
            // Choosing the guest closes the overlay, which is why its canvas is awaited to end
            // before Show opens it again, now with the guest as the current account.
            OpenAccounts(player.Game).Tap("ConnectedAccount/Guest").WaitForEnd("UICanvas");
            Show(player.Game).WaitFor("ConnectedAccount").Seconds(1);
        },
        ["Overlay.AccountsFull"] = player =>
        {
            // Signs in two further accounts to fill the list, one of them with a long address.
            // OpenAsGuest copes with the account signed in by the round before, as it leaves
            // through SignOut when the main window comes up.
            foreach (var address in new[] { "grandma.and.the.lighthouse.keeper@harbour.example.org", "little.brother@example.org" })
            {
                OpenAsGuest(player.Game).SignIn(address);
                player.CloseOverlay();
            }

            OpenAccounts(player.Game);
        },
    };

    /// <summary>
    /// Reuses scripted screens that are already in place, so their queue of answers is kept.
    /// Screens of another kind, such as SilentScreens or SceneScreens from an earlier view, are
    /// replaced.
    /// </summary>
    private static ScriptedScreens Script(GameDriver game)
    {
        if (game.Stage.Device.Screens is not ScriptedScreens scripted)
        {
            game.Stage.Device.Screens = scripted = new ScriptedScreens(game.Stage);
        }

        return scripted;
    }

    private static GameDriver Show(GameDriver game)
    {
        // The language is handed over at each opening, before the overlay is shown, so its windows
        // follow the language of the stage.
        TembricId.SetLanguage(game.Stage.Texts.Language);
        TembricId.Show(null);
        return game;
    }

    /// <summary>Opens the overlay where a player without an account begins.</summary>
    private static GameDriver OpenAsGuest(GameDriver game)
    {
        // The scripted screens have to be in place before the overlay can ask the device anything.
        Script(game);
        Show(game);
        // Which of the four windows comes first depends on the account that is current, so the
        // wait ends with whichever is shown.
        game.WaitUntil(() => game.IsShown("EmailOrFBConnection") || game.IsShown("LoginWithEmail") || game.IsShown("MainWindow") || game.IsShown("ConnectedAccount"), "the overlay")
            .Seconds(1);
        // The main window means somebody is signed in. Switching from there leads to the list of
        // accounts, and the last line then taps Connect in it.
        if (game.IsShown("MainWindow"))
        {
            game.Tap("MainWindow/SignOut").WaitFor("SignOut/Switch").Seconds(0.8).Tap("SignOut/Switch").WaitFor("ConnectedAccount").Seconds(0.8);
        }

        // A list that came up at once and one reached by switching are left in the same way. If
        // neither is shown, the overlay is already at a connecting window.
        return game.IsShown("ConnectedAccount") ? game.Tap("ConnectedAccount/Connect").WaitForEnd("ConnectedAccount").Seconds(1) : game;
    }

    private static GameDriver OpenEmail(GameDriver game)
    {
        OpenAsGuest(game);
        // The overlay may have begun at the email window, where there is no ByEmail button to tap.
        return game.IsShown("LoginWithEmail") ? game : game.Tap("EmailOrFBConnection/ByEmail").WaitFor("LoginWithEmail").Seconds(1);
    }

    private static GameDriver OpenCode(GameDriver game) => OpenAsGuest(game).EnterAddress("skipper@example.org").WaitFor("CodeEntering").Seconds(1);

    private static GameDriver OpenMain(GameDriver game)
    {
        // No account at all and an unregistered one both fail this pattern and go through signing
        // in. A registered one only needs the overlay shown.
        if (TembricId.CurrentAccount is { IsRegistered: true })
        {
            Show(game);
        }
        else
        {
            OpenAsGuest(game).SignIn("skipper@example.org");
        }

        return game.WaitFor("MainWindow").Seconds(1);
    }

    private static GameDriver OpenSettings(GameDriver game) => OpenMain(game).Tap("MainWindow/Settings").WaitFor("Settings/Buttons").Seconds(1);

    private static GameDriver OpenAccounts(GameDriver game) =>
        OpenMain(game).Tap("MainWindow/SignOut").WaitFor("SignOut/Switch").Seconds(0.8).Tap("SignOut/Switch").WaitFor("ConnectedAccount").Seconds(1);

    /// <summary>Leaves each question open.</summary>
    private sealed class SilentScreens : IDeviceScreens
    {
        /// <summary>
        /// Never calls answered, so whoever asked goes on waiting.
        /// </summary>
        public void Ask(DeviceQuestion question, Action<DeviceAnswer> answered)
        {
        }
    }
}
