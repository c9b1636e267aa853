using System.Text;
using Velmora.Game.Net;

namespace Velmora.Game;

/// <summary>How the player is logged in.</summary>
public sealed partial class LoginToGameServerTask
{
    /// <summary>The same for every client: the client-data document names the player.</summary>
    private const string AccountName = "Velmora";

    private const string AccountPassword = "qarbelt";

    /// <summary>A login app that accepts and stays silent must not hold the game for ever.</summary>
    private const double MostSecondsToLogin = 40;

    private double _loginStartedAt;

    private static ExternalAuthorization newExternalAuthorization(AuthorizeType kind) => kind switch
    {
        AuthorizeType.fb => new FacebookExternalAuthorization(),
        AuthorizeType.db => new DataBaseIDExternalAuthorization(),
        AuthorizeType.qx => new TembricIdExternalAuthorization(),
        _ => new DeviceIdExternalAuthorization(),
    };

    private void TryLogin()
    {
        var storage = core.localStorage!;
        _loginStartedAt = core.Clock.RealNow;

        // Another player may have left it; the server tells this one anew what he has not seen.
        storage.isBudleUpgrade = false;
        Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectPopup);
        if (core.dbidToConnect != 0)
        {
            LoginWithExternalAuthorize(AuthorizeType.db);
            return;
        }

        if (core.cheatAuthorizeType != AuthorizeType.NAN)
        {
            if (core.isSwichAuthorizeType)
            {
                Log.Exception(
                    new InvalidOperationException(
                        $"TryLogin2 => _core.cheatAuthorizeType: {core.cheatAuthorizeType} || lastAuthorizeType: {storage.lastAuthorizeType}"
                        + $" || lastQXID = {storage.lastQXID} || CurrentQXID = {TembricId.CurrentAccount?.Id ?? 0}"),
                    "The login kind was to change");
                SwitchWithExternalAuthorizeType(storage.lastAuthorizeType, core.cheatAuthorizeType);
            }
            else
            {
                LoginWithExternalAuthorize(core.cheatAuthorizeType);
            }

            return;
        }

        switch (storage.lastAuthorizeType)
        {
            case AuthorizeType.fb:
                MigrateFacebook();
                break;
            case AuthorizeType.qx when core.isSwichAuthorizeType:
                SwitchWithExternalAuthorizeType(AuthorizeType.qx, AuthorizeType.qx);
                break;
            case AuthorizeType.di:
                SwitchWithExternalAuthorizeType(AuthorizeType.di, AuthorizeType.qx);
                break;
            default:
                // A login by database id leaves its kind behind; without that id the player is the identity account's.
                LoginWithExternalAuthorize(AuthorizeType.qx);
                break;
        }
    }

    private void LoginWithExternalAuthorize(AuthorizeType kind)
    {
        core.prevToken = core.localStorage!.lastQXToken;
        var authorization = currentExternalAuthorize = newExternalAuthorization(kind);
        authorization.Init(isInit =>
        {
            if (!isInit)
            {
                Disconnect(SubState.authorizeFail);
            }
            else if (authorization.IsLoggedIn())
            {
                Login(authorization, null);
            }
            else
            {
                authorization.Login(isLoggedIn => LoginOrFail(isLoggedIn, authorization, null));
            }
        });
    }

    private void SwitchWithExternalAuthorizeType(AuthorizeType current, AuthorizeType wanted)
    {
        // It proves the old account, and stays stored until the new one has let the player in: there may be another try.
        core.prevToken = core.localStorage!.lastQXToken;
        var old = currentExternalAuthorize = newExternalAuthorization(current);
        var authorization = newExternalAuthorize = newExternalAuthorization(wanted);
        authorization.Init(isInit =>
        {
            if (isInit)
            {
                authorization.Login(isLoggedIn => LoginOrFail(isLoggedIn, authorization, old));
            }
            else
            {
                Disconnect(SubState.authorizeFail);
            }
        });
    }

    private void LoginOrFail(bool isLoggedIn, ExternalAuthorization authorization, ExternalAuthorization? old)
    {
        if (isLoggedIn)
        {
            Login(authorization, old);
        }
        else
        {
            Disconnect(SubState.authorizeFail);
        }
    }

    private void Login(ExternalAuthorization authorization, ExternalAuthorization? old)
    {
        // An answer may come after the session was given up.
        if (gameapp is null || state != State.inProgress)
        {
            return;
        }

        _authorizationMode = old is null ? EAuthorizationMode.login : EAuthorizationMode.change;
        var document = ExternalAuthorization.ClientData(authorization, old, core.Stage.Device.Facts.Id);
        Event.fireIn(ClientEvents.login, AccountName, AccountPassword, Encoding.UTF8.GetBytes(document));
    }

    private void WatchLogin()
    {
        if (state == State.inProgress && core.Clock.RealNow - _loginStartedAt > MostSecondsToLogin)
        {
            error = "The game server does not answer the login.";
            Log.Error(error);
            Disconnect(SubState.disconnect);
        }
    }
}
