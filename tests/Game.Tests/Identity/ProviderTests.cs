/*
 * Runs the Apple and Game Center sign-ins inside the test game by supplying the platform's
 * answers. Apple goes through the whole overlay, with its login service handed to FaultyNetwork.
 * Game Center is tested below the overlay: SignIn scripts the native class and Ask calls the login
 * service and catches its response. The scripted native answers stay in place until they are
 * replaced or cleared.
 */
using Velmora.Engine;
using Velmora.Game.VuvoVivovaRIR;
using Velmora.Tests;

namespace Velmora.Game.Tests.Identity;

/// <summary>The sign-ins of the platforms that this build is not made for.</summary>
public sealed class ProviderTests : IDisposable
{
    private readonly GameDriver _game = GameDriver.Start();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Apple_leads_to_an_account_and_its_refusal_nowhere()
    {
        _game.WaitForLogin();
        TembricSettings.Instance.isAppleAuthEnabled = true;
        var network = FaultyNetwork.Insert(_game, new IosSocialLoginService());
        _game.OpenOverlay("EmailOrFBConnection");
        ((ScriptedScreens)_game.Stage.Device.Screens).Answers.Enqueue(DeviceAnswer.Cancel);
        _game.Tap("Apple").Seconds(0.5);
        // A cancelled sign-in must end on the device, before anything is sent to the server.
        Assert.DoesNotContain("apple", network.Asked);
        _game.Tap("Apple").WaitFor("LoginWithEmail/LinkTitle").Seconds(0.6).SignIn("me@example.org");
        Assert.True(TembricId.CurrentAccount!.IsAnyAccountLinked("appleid"));
    }

    /// <summary>
    /// The platform's text is a number and a message parted by a semicolon. Here -1009 and -1005
    /// count as network errors and 15 as one of the SDK. Where no number can be read, as in "x;y",
    /// the code is 0.
    /// </summary>
    [Theory]
    [InlineData("-1009;The Internet connection appears to be offline.", SocialTokenResponseStatus.NetworkError, -1009)]
    [InlineData("-1005;lost", SocialTokenResponseStatus.NetworkError, -1005)]
    [InlineData("15;not authenticated", SocialTokenResponseStatus.SocialSdkError, 15)]
    [InlineData("Platform is not supported", SocialTokenResponseStatus.SocialSdkError, 0)]
    [InlineData("x;y", SocialTokenResponseStatus.SocialSdkError, 0)]
    public void Game_center_tells_why_it_does_not_sign_in(string text, SocialTokenResponseStatus status, long code)
    {
        var answer = SignIn((receiver, _) => _game.Stage.SendMessage(receiver, "OnIdentityError", text));
        Assert.Equal((status, code), (answer.status, answer.errorCode));
    }

    [Fact]
    public void Game_center_needs_only_the_newer_of_two_signatures()
    {
        // The old kind of signature is refused and the new one delivered, which must be enough.
        // Its fields are the kind, player, key, signature, salt and timestamp, in this order.
        var answer = SignIn((receiver, isDeprecated) => _game.Stage.SendMessage(receiver, isDeprecated ? "OnIdentityError" : "OnIdentitySuccess", isDeprecated ? "1;old" : "team;P1;key;sign;salt;1700000000"));
        Assert.Equal("Ada", answer.credentials!.displayName);
        Assert.Equal(new GameCenterSignature { playerId = "P1", publicKey = "key", signature = "sign", salt = "salt", timestamp = 1_700_000_000 }, answer.credentials.teamPlayerSignature);
        Assert.Null(answer.credentials.playerSignatureDeprecated);
        // Three fields instead of six: a success that cannot be read counts as an SDK error.
        Assert.Equal(SocialTokenResponseStatus.SocialSdkError, SignIn((receiver, _) => _game.Stage.SendMessage(receiver, "OnIdentitySuccess", "team;P1;key")).status);
        // With the answers gone the native calls find nothing. Ask is used directly, since SignIn
        // would script them again.
        _game.Stage.Device.Native(GameCenter.NativeClassName).Answers.Clear();
        Assert.Equal(SocialTokenResponseStatus.InternalSdkError, Ask().status);
    }

    private static GameCenterCredentialsResponse Ask()
    {
        GameCenterCredentialsResponse? answer = null;
        new GameCenterLoginService().Login().Done(response => answer = response);
        // Relies on the login being answered before Done returns; otherwise null would go back to
        // the caller.
        return answer!;
    }

    private GameCenterCredentialsResponse SignIn(Action<string, bool> platform)
    {
        var native = _game.Stage.Device.Native(GameCenter.NativeClassName);
        native.Answers["isAuthenticated"] = _ => true;
        native.Answers["getUserName"] = _ => "Ada";
        // The native call passes the receiver's name and whether the deprecated signature is
        // wanted. The platform's message is sent from within the call, so the answer is there when
        // Ask returns.
        native.Answers["generateIdentity"] = told =>
        {
            platform((string)told[0]!, (bool)told[1]!);
            return null;
        };
        return Ask();
    }
}
