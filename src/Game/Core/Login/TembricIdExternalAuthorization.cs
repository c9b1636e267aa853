/*
 * Reports TembricId's readiness to the login and packs the player's id, token and registration
 * mark into a login string; logging in itself succeeds at once.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The account of the identity service.</summary>
public sealed class TembricIdExternalAuthorization : ExternalAuthorization
{
    public override void Init(Action<bool> callback) => callback(TembricId.IsInitialized);

    public override bool IsInitialized() => TembricId.IsInitialized;

    public override bool IsLoggedIn() => true;

    public override void Login(Action<bool> callback) => callback(true);

    public override string GetAuthorizationString(int role)
    {
        var account = TembricId.CurrentAccount;
        var (id, token) = (account?.Id ?? 0, account?.Token ?? "");
        // For role 0 the pair kept in local storage wins if the last login was of type qx. Id and
        // token change together, so they never mix two sources.
        if (role == 0 && Core.Instance.localStorage is { lastAuthorizeType: AuthorizeType.qx } storage)
        {
            (id, token) = (storage.lastQXID, storage.lastQXToken);
        }

        var json = new LoginString();
        json.Start();
        json.AddAttribute("id", id.ToString(CultureInfo.InvariantCulture));
        json.AddAttribute("token", token);
        // Read from the current account even when the stored pair is sent; without an account it
        // is "false".
        json.AddAttributeWithoutBaffles("reg", account?.IsRegistered == true ? "true" : "false");
        return json.End();
    }

    public override AuthorizeType GetAuthorizeType() => AuthorizeType.qx;
}
