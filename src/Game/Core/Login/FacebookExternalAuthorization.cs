namespace Velmora.Game;

/// <summary>A Facebook login.</summary>
public sealed class FacebookExternalAuthorization : ExternalAuthorization
{
    private static SignInProvider Facebook => Core.Instance.Stage.Device.SignIn("facebook");

    public override void Init(Action<bool> callback)
    {
        _isInit = true;
        _isLoggedIn = Facebook.IsSignedIn;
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
            _isLoggedIn = Facebook.IsSignedIn;
            callback(_isLoggedIn);
        });
    }

    public override void Logout()
    {
        Facebook.SignOut();
        _isLoggedIn = false;
    }

    public override string GetAuthorizationString(int role) =>
        Json(("id", Facebook.Current?.UserId ?? ""), ("token", Facebook.Current?.Token ?? ""));

    public override AuthorizeType GetAuthorizeType() => AuthorizeType.fb;
}
