/*
 * Holds a provider's answer to a request for a token, in one form for different providers. The
 * constructor is private, so the factory methods decide which of token and error code accompany a
 * status.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public enum SocialTokenResponseStatus
{
    Success = 0,
    Canceled = 1,
    SocialSdkError = 2,
    NetworkError = 3,
    InternalSdkError = 4,
}

/// <summary>What a provider answered when it was asked for the player's token.</summary>
public interface ISocialTokenResponse
{
    SocialTokenResponseStatus GetStatus();

    /// <summary>
    /// Null unless the status is Success, so check the status first, as AuthController does.
    /// </summary>
    string? GetToken();

    /// <summary>
    /// Set only for SocialSdkError and 0 otherwise. It is the provider's own number, so its meaning
    /// depends on the provider.
    /// </summary>
    long GetErrorCode();
}

public sealed class SocialTokenResponse : ISocialTokenResponse
{
    private readonly SocialTokenResponseStatus status;
    private readonly string? token;
    private readonly long errorCode;

    private SocialTokenResponse(SocialTokenResponseStatus status, string? token = null, long errorCode = 0) =>
        (this.status, this.token, this.errorCode) = (status, token, errorCode);

    public static SocialTokenResponse CreateSuccessfulResponse(string token) => new(SocialTokenResponseStatus.Success, token);

    public static SocialTokenResponse CreateCanceledResponse() => new(SocialTokenResponseStatus.Canceled);

    public static SocialTokenResponse CreateSocialSdkErrorResponse(long errorCode) => new(SocialTokenResponseStatus.SocialSdkError, errorCode: errorCode);

    public static SocialTokenResponse CreateNetworkErrorResponse() => new(SocialTokenResponseStatus.NetworkError);

    public static SocialTokenResponse CreateInternalSdkErrorResponse() => new(SocialTokenResponseStatus.InternalSdkError);

    public SocialTokenResponseStatus GetStatus() => status;

    public string? GetToken() => token;

    public long GetErrorCode() => errorCode;
}
