using Velmora.Engine;
using Velmora.Game.VuvoVivovaRIR;

namespace Velmora.Tests;

/// <summary>The ways through the account overlay.</summary>
public static class OverlaySteps
{
    /// <summary>Asks for a code, from either of the screens to sign in at.</summary>
    public static GameDriver EnterAddress(this GameDriver game, string address)
    {
        if (!game.IsShown("LoginWithEmail"))
        {
            game.Tap("EmailOrFBConnection/ByEmail").WaitFor("LoginWithEmail").Seconds(0.6);
        }

        return game.Type(address).Tap("LoginWithEmail/Submit");
    }

    /// <summary>Types the code that the last letter brought.</summary>
    public static GameDriver EnterCode(this GameDriver game)
    {
        game.WaitFor("CodeEntering").Seconds(0.6);
        var letter = ((ScriptedScreens)game.Stage.Device.Screens).Asked.Last(question => question.Kind == DeviceQuestionKind.Mail);
        return game.Type(letter.Detail).Tap("CodeEntering/Submit");
    }

    public static GameDriver SignIn(this GameDriver game, string address) =>
        game.EnterAddress(address).EnterCode().WaitFor("SuccessfulConnection").Seconds(0.6).Tap("SuccessfulConnection/Accept").WaitFor("MainWindow").Seconds(0.6);

    /// <summary>Opens the overlay as the game does.</summary>
    public static GameDriver OpenOverlay(this GameDriver game, string window)
    {
        TembricId.OpenOverlay();
        return game.WaitFor(window).Seconds(0.6);
    }

    /// <summary>Closes the overlay, after which another player comes in.</summary>
    public static GameDriver LeaveForAnother(this GameDriver game) =>
        game.Tap("Header/Quit").WaitForAnother();

    public static GameDriver WaitForAnother(this GameDriver game) =>
        game.WaitForEnd("UICanvas").WaitUntil(() => !game.Core.IsLogedInToGameServer(), "logged in anew").WaitForLogin();
}
