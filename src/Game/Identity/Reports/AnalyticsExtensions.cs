/*
 * Bridges the answers of server requests and social logins to ITembricIdAnalytics.OnError. Each
 * Track overload looks at how its answer ended and builds at most one ErrorEvent from it, with the
 * action and service type that the caller gives.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Turns what failed into error events; what went well, or what the player gave up, sends none.</summary>
public static class AnalyticsExtensions
{
    public static void Track<T>(this ServerResponse<T> response, ITembricIdAnalytics analytics, string action, string? serviceType)
    {
        if (response.isError)
        {
            // A refusal with code 7 becomes InternalServerError carrying 7. Without an error body,
            // as when a reply could not be read, the failure counts as NetworkError.
            analytics.OnError(response.internalClientError is { } error
                ? ErrorEvent.CreateServerErrorEvent(action, error.code, serviceType)
                : ErrorEvent.CreateErrorEvent(action, ErrorEventType.NetworkError, serviceType));
        }
    }

    public static void Track(this ISocialTokenResponse response, ITembricIdAnalytics analytics, string action, string? serviceType)
    {
        switch (response.GetStatus())
        {
            // A status without a case here sends nothing.
            case SocialTokenResponseStatus.SocialSdkError:
                analytics.OnError(ErrorEvent.CreateThirdPartyErrorEvent(action, response.GetErrorCode(), serviceType));
                break;
            case SocialTokenResponseStatus.NetworkError:
                analytics.OnError(ErrorEvent.CreateErrorEvent(action, ErrorEventType.NetworkError, serviceType));
                break;
            case SocialTokenResponseStatus.InternalSdkError:
                analytics.OnError(ErrorEvent.CreateErrorEvent(action, ErrorEventType.InternalSdkError, serviceType));
                break;
        }
    }
}
