/*
 * Asks the device's Facebook provider for the sign-in state instead of relying on the inherited
 * flag, and builds the login proof from the provider's current user.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>A Facebook login.</summary>
public sealed class FacebookExternalAuthorization : ExternalAuthorization
{
    private static SignInProvider Facebook => Core.Instance.Stage.Device.SignIn("facebook");

    public override void Init(Action<bool> callback)
    {
        _isInit = true;
        _isLoggedIn = Facebook.IsSignedIn;
        // True means only that the provider can be used; LoginWithExternalAuthorize asks
        // IsLoggedIn next and calls Login if needed.
        callback(true);
    }

    public override bool IsLoggedIn() => Facebook.IsSignedIn;

    public override void Login(Action<bool> callback)
    {
        if (Facebook.IsSignedIn)
        {
            callback(true);
            return;
        }

        Facebook.SignIn(answer =>
        {
            // The provider's state decides what the caller hears; the answer's status only decides
            // whether a failure is reported.
            _isLoggedIn = Facebook.IsSignedIn;
            if (answer.Status != SignInStatus.Success)
            {
                ReportFailure(answer);
            }

            callback(_isLoggedIn);
        });
    }

    public static void ReportFailure(SignInAnswer answer) => AnalyticsMessages.Send(
        AnalyticsEvents.FacebookLoginFail,
        new FBLoginFailParam(
            answer.ErrorCode == 0 ? "" : answer.ErrorCode.ToString(CultureInfo.InvariantCulture),
            answer.Status == SignInStatus.Cancelled,
            Account.FBConnectTrigger.FBMigration));

    public override void Logout()
    {
        Facebook.SignOut();
        _isLoggedIn = false;
    }

    /// <summary>
    /// With no current user both keys are still written, with empty values.
    /// </summary>
    public override string GetAuthorizationString(int role) =>
        Json(("id", Facebook.Current?.UserId ?? ""), ("token", Facebook.Current?.Token ?? ""));

    public override AuthorizeType GetAuthorizeType() => AuthorizeType.fb;
}
