/*
 * Takes a player whose stored kind is fb through a Facebook sign-in, a link of that Facebook
 * account to TembricId, and a switch from fb to qx. TryLogin enters at MigrateFacebook, and an
 * existing or a fresh sign-in both lead to LinkFacebook. A failed sign-in or link ends in
 * Disconnect with a reason.
 */
namespace Velmora.Game;

/// <summary>Players who once logged in with Facebook are moved to the identity service.</summary>
public sealed partial class LoginToGameServerTask
{
    private void MigrateFacebook()
    {
        var facebook = core.Stage.Device.SignIn("facebook");
        if (facebook.IsSignedIn)
        {
            AnalyticsMessages.Send(AnalyticsEvents.FacebookAutoConnect);
            LinkFacebook(facebook);
            return;
        }

        AnalyticsMessages.Send(AnalyticsEvents.FacebookLoginStart, Account.FBConnectTrigger.FBMigration);
        facebook.SignIn(answer =>
        {
            if (answer.Status == SignInStatus.Success)
            {
                LinkFacebook(facebook);
                return;
            }

            FacebookExternalAuthorization.ReportFailure(answer);
            Log.Info($"result.Error: {answer.ErrorCode} result.Cancelled: {answer.Status == SignInStatus.Cancelled}");
            Disconnect(SubState.somethingWentWrong);
        });
    }

    /// <summary>
    /// Call it only after a sign-in, since it reads the token of the current user without a null
    /// check.
    /// </summary>
    private void LinkFacebook(SignInProvider facebook) => TembricId.LinkFacebook(facebook.Current!.Token, result =>
    {
        if (result.IsSuccessful())
        {
            // The link must come first: the login then sends fb as the old proof and qx as the new
            // one.
            SwitchWithExternalAuthorizeType(AuthorizeType.fb, AuthorizeType.qx);
            return;
        }

        // An empty line means that nothing is logged; the reason is passed on in either case.
        var (line, reason) = result.type switch
        {
            LinkServiceResultType.FacebookTokenIsNotValid =>
                ("facebook token is not valid check facebook settings or TembricId integration!!!", SubState.somethingWentWrong),
            LinkServiceResultType.TembricIdTokenExpired => ("TembricId Token is Expired !!!", SubState.authorizationProblem),
            LinkServiceResultType.ServiceAlreadyLinkedToAnotherUser => ("", SubState.authorizationProblem),
            LinkServiceResultType.InternalServerError => ("Internal Server Error!!!", SubState.somethingWentWrong),
            LinkServiceResultType.NetworkError => ("Network Error!!!", SubState.disconnect),
            LinkServiceResultType.ServiceNotLinkedToAnyAccount => ("Service Not Linked To Any Account!!!", SubState.authorizationProblem),
            LinkServiceResultType.GooglePlayTokenIsNotValid => ("GooglePlay Token Is Not Valid!!!!!!!!", SubState.somethingWentWrong),
            _ => ("", SubState.somethingWentWrong),
        };
        // Signing out makes the next MigrateFacebook ask for a sign-in again, instead of repeating
        // the link with the same account.
        if (result.type == LinkServiceResultType.ServiceAlreadyLinkedToAnotherUser)
        {
            facebook.SignOut();
        }

        if (line.Length > 0)
        {
            Log.Error(line);
        }

        Disconnect(reason);
    });
}
