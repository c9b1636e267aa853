/*
 * Holds the text for each failure code, which Publication writes into the error list that clients
 * read.
 */
namespace Velmora.Services;

internal static class FailureTexts
{
    /// <summary>
    /// Sorted by code, so the order of enumeration, and with it the digest over the error list,
    /// doesn't depend on hashing.
    /// </summary>
    public static IReadOnlyDictionary<FailureCode, string> All { get; } = new SortedDictionary<FailureCode, string>
    {
        [FailureCode.BadClientData] = "The login data could not be read.",
        [FailureCode.UnknownLoginKind] = "This way to log in is not available.",
        [FailureCode.LoginNotProven] = "The account's token is not valid any more.",
        [FailureCode.TicketNotValid] = "The login took too long. Please try again.",
        [FailureCode.SessionNotFound] = "The session has ended.",
        [FailureCode.AccountLoginAnother] = "The account is being played on another device.",
        [FailureCode.RefusedWithText] = "The login was refused.",
    };
}
