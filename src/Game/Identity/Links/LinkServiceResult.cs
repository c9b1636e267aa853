/*
 * Describes the outcome of linking a login: a type, and the account when it succeeded. The factory
 * methods keep the two in step, and one of them translates a failed server answer into a type.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// Names and numbers match the enum LinkServiceResult in Velmora.Game one by one, so a change here
/// belongs there too.
/// </summary>
public enum LinkServiceResultType
{
    Success = 0,
    TembricIdInitRequired = 1,
    FacebookTokenIsNotValid = 2,
    TembricIdTokenExpired = 3,
    ServiceAlreadyLinkedToAnotherUser = 4,
    InternalServerError = 5,
    NetworkError = 6,
    ServiceNotLinkedToAnyAccount = 7,
    GooglePlayTokenIsNotValid = 8,
}

/// <summary>How linking another login to the account went.</summary>
/// <param name="account">The account after a success.</param>
public sealed record LinkServiceResult(LinkServiceResultType type, Account? account)
{
    public static LinkServiceResult CreateSuccessfulResult(Account account) => new(LinkServiceResultType.Success, account);

    public static LinkServiceResult CreateErrorResult(LinkServiceResultType type) => new(type, null);

    /// <summary>
    /// Expects a failed answer. Without an error code it is taken for a network failure, known
    /// codes get their own type, and an unknown code becomes InternalServerError.
    /// </summary>
    public static LinkServiceResult CreateErrorResult<T>(ServerResponse<T> failed) => CreateErrorResult(failed.internalClientError?.code switch
    {
        null => LinkServiceResultType.NetworkError,
        TembricIdConstants.ERROR_FACEBOOK_TOKEN_IS_NOT_VALID => LinkServiceResultType.FacebookTokenIsNotValid,
        TembricIdConstants.ERROR_INVALID_OR_EXPIRED_TOKEN => LinkServiceResultType.TembricIdTokenExpired,
        TembricIdConstants.ERROR_SERVICE_ACCOUNT_ALREADY_LINKED_TO_ANOTHER_USER => LinkServiceResultType.ServiceAlreadyLinkedToAnotherUser,
        TembricIdConstants.ERROR_GOOGLE_TOKEN_IS_NOT_VALID => LinkServiceResultType.GooglePlayTokenIsNotValid,
        _ => LinkServiceResultType.InternalServerError,
    });

    public bool IsSuccessful() => type == LinkServiceResultType.Success;
}
