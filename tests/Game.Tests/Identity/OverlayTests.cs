using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests.Identity;

/// <summary>The account overlay, opened from the game and used as a player does.</summary>
public class OverlayTests
{
    private static readonly string? Pictures = Environment.GetEnvironmentVariable("VELMORA_PICTURES");

    [Fact]
    public void A_guest_signs_in_by_email_keeps_the_islands_and_comes_back_after_leaving()
    {
        using var game = GameDriver.Start();
        game.WaitForLogin();
        var guest = VuvoVivovaRIR.TembricId.CurrentAccount!;
        var player = GameManager.account!.dbid;

        SignIn(game, "Me@Example.org");
        game.WaitFor("SuccessfulConnection").Seconds(0.6);
        Save(game, "connected");
        game.Tap("SuccessfulConnection/Accept").WaitFor("MainWindow").Seconds(0.8);
        Save(game, "main");
        Assert.Equal("me@example.org", game.Read("Header/Email"));
        game.Tap("Header/Quit").WaitForEnd("UICanvas").WaitUntil(() => !game.Core.IsLogedInToGameServer(), "logged in anew").WaitForLogin();
        Assert.Equal((guest.Id, true), (VuvoVivovaRIR.TembricId.CurrentAccount!.Id, VuvoVivovaRIR.TembricId.CurrentAccount.IsRegistered));
        Assert.Equal(player, GameManager.account!.dbid);

        // Out again: a new guest plays, and the address leads back.
        Open(game).WaitFor("MainWindow").Seconds(0.6).Tap("MainWindow/SignOut").WaitFor("SignOut/Switch").Seconds(0.6);
        Save(game, "sign_out");
        game.Tap("SignOut/Switch").WaitFor("ConnectedAccount").Seconds(0.8);
        Save(game, "accounts");
        game.Tap("ConnectedAccount/Guest").WaitForEnd("UICanvas").WaitUntil(() => !game.Core.IsLogedInToGameServer(), "logged in anew").WaitForLogin();
        Assert.NotEqual(player, GameManager.account!.dbid);
        Open(game).WaitFor("ConnectedAccount/Account").Seconds(0.8).Tap("ConnectedAccount/Account/Choose").WaitFor("MainWindow").Seconds(0.6)
            .Tap("Header/Quit").WaitForEnd("UICanvas").WaitUntil(() => !game.Core.IsLogedInToGameServer(), "logged in anew").WaitForLogin();
        Assert.Equal(player, GameManager.account!.dbid);
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }

    private static GameDriver Open(GameDriver game)
    {
        VuvoVivovaRIR.TembricId.OpenOverlay();
        return game;
    }

    private static void SignIn(GameDriver game, string email)
    {
        Open(game).WaitFor("EmailOrFBConnection").Seconds(0.8);
        Save(game, "connect");
        game.Tap("EmailOrFBConnection/ByEmail").WaitFor("LoginWithEmail").Seconds(0.8);
        game.Tap("LoginWithEmail/Address").Type(email).Seconds(0.3);
        Save(game, "email");
        game.Tap("LoginWithEmail/Submit").WaitFor("CodeEntering").Seconds(0.8);
        var letter = ((ScriptedScreens)game.Stage.Device.Screens).Asked.Last(question => question.Kind == DeviceQuestionKind.Mail);
        game.Tap("CodeEntering/Typed").Type(letter.Detail[..4]).Seconds(0.3);
        Save(game, "code");
        game.Type(letter.Detail[4..]).Seconds(0.2).Tap("CodeEntering/Submit");
    }

    private static void Save(GameDriver game, string name)
    {
        if (Pictures is not null)
        {
            game.SavePicture(Path.Combine(Pictures, name + ".png"));
        }
    }
}
