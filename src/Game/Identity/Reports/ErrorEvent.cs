/*
 * Carries one failure to ITembricIdAnalytics.OnError. The two code properties can be set only
 * inside the record, so a factory that fills one also fixes the matching error type.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed record ErrorEvent(string action, ErrorEventType errorType, string? serviceType)
{
    /// <summary>0 for none.</summary>
    public int internalServerErrorCode { get; private init; }

    /// <summary>0 for none.</summary>
    public long thirdPartySdkErrorCode { get; private init; }

    public static ErrorEvent CreateErrorEvent(string action, ErrorEventType errorType, string? serviceType) => new(action, errorType, serviceType);

    /// <summary>
    /// A server code of 0 reads as none, and OnError then leaves it out of the event.
    /// </summary>
    public static ErrorEvent CreateServerErrorEvent(string action, int serverErrorCode, string? serviceType) =>
        new(action, ErrorEventType.InternalServerError, serviceType) { internalServerErrorCode = serverErrorCode };

    public static ErrorEvent CreateThirdPartyErrorEvent(string action, long thirdPartySdkErrorCode, string? serviceType) =>
        new(action, ErrorEventType.ThirdPartySdkError, serviceType) { thirdPartySdkErrorCode = thirdPartySdkErrorCode };
}
