namespace Velmora.Game;

/// <summary>The random login id that this device keeps.</summary>
public sealed class DeviceIdExternalAuthorization : ExternalAuthorization
{
    public override string GetAuthorizationString(int role) => Json(("id", Core.Instance.localStorage!.UIDForLogin));

    public override AuthorizeType GetAuthorizeType() => AuthorizeType.di;
}
