namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The player's account at the identity service, a guest's or a registered one. Not the player in the game.</summary>
/// <param name="isCached">Read from the device; false when a server has just sent it.</param>
public sealed class Account(InternalAccount internalAccount, bool isCached = false)
{
    public InternalAccount internalAccount { get; } = internalAccount;

    public long Id => internalAccount.id;

    public string Token => internalAccount.token ?? "";

    public bool IsRegistered => internalAccount.isRegistered;

    public bool IsCached { get; } = isCached;

    public bool IsServiceLinked(string? serviceType, string? internalId) =>
        internalAccount.links?.Exists(link => link.type == serviceType && link.internalId == internalId) == true;

    public bool IsAnyAccountLinked(string serviceType) => internalAccount.links?.Exists(link => link.type == serviceType) == true;

    public bool IsFacebookLinked(string facebookId) => IsServiceLinked(TembricIdConstants.SERVICE_TYPE_FACEBOOK, facebookId);

    public bool IsAnyFacebookLinked() => IsAnyAccountLinked(TembricIdConstants.SERVICE_TYPE_FACEBOOK);

    public bool IsGooglePlayLinked(string googlePlayId) => IsServiceLinked(TembricIdConstants.SERVICE_TYPE_GOOGLE_PLAY, googlePlayId);

    public bool IsAnyGooglePlayLinked() => IsAnyAccountLinked(TembricIdConstants.SERVICE_TYPE_GOOGLE_PLAY);

    public void AddSerice(UserServiceData newService)
    {
        if (!IsServiceLinked(newService.type, newService.internalId))
        {
            var links = internalAccount.links ??= [];
            links.RemoveAll(link => link.type == newService.type && link.id == newService.id);
            links.Add(newService);
        }
    }
}
