/*
 * Turns the database id held by Core into the login proof, formatted the same under every culture
 * of the device.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>For debugging: any player, by database id.</summary>
public sealed class DataBaseIDExternalAuthorization : ExternalAuthorization
{
    public override string GetAuthorizationString(int role) =>
        Json(("id", Core.Instance.dbidToConnect.ToString(CultureInfo.InvariantCulture)));

    public override AuthorizeType GetAuthorizeType() => AuthorizeType.db;
}
