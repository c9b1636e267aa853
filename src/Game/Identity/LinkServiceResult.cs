namespace Velmora.Game;

/// <summary>How linking another login to the account went.</summary>
public enum LinkServiceResult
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
