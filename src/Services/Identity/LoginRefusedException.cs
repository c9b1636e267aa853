/*
 * Carries a failure code along with the message of a refused login.
 */
namespace Velmora.Services;

internal sealed class LoginRefusedException(FailureCode code, string message) : Exception(message)
{
    public FailureCode Code => code;
}
