namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A provider whose login can lead to an account.</summary>
public interface ILoginServiceController
{
    string GetServiceType();

    /// <summary>Asks the provider for the player's token.</summary>
    IPromise<ISocialTokenResponse> GetLinkToken();

    IServerRequest<ServiceAuthResponseData> Auth(string token);

    IServerRequest<UserServiceData> LinkService(string token);

    IServerRequest<object> UnlinkService(string? serviceId);

    /// <summary>Ends the provider's session on this device.</summary>
    void SignOut();

    bool IsAvailable();
}

public interface ISocialLoginFactory
{
    IReadOnlyList<ILoginServiceController> CreateLoginControllers(OverlayController overlay);
}

/// <summary>What the providers have in common.</summary>
public abstract class LoginServiceController(OverlayController overlay) : ILoginServiceController
{
    protected OverlayController Overlay => overlay;

    protected TembricIdServer Server => overlay.service.Server!;

    protected string? PreviousToken => overlay.PreOpenningAccount?.internalAccount.token;

    public abstract string GetServiceType();

    public abstract IPromise<ISocialTokenResponse> GetLinkToken();

    public abstract IServerRequest<ServiceAuthResponseData> Auth(string token);

    public abstract IServerRequest<UserServiceData> LinkService(string token);

    public IServerRequest<object> UnlinkService(string? serviceId) => Server.UnlinkService(serviceId, GetServiceType());

    public virtual void SignOut()
    {
    }

    public virtual bool IsAvailable() => true;
}
