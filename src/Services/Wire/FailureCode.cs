namespace Velmora.Services;

/// <summary>Reasons given to a client. The client knows 9 and 20 by their numbers.</summary>
public enum FailureCode : ushort
{
    BadClientData = 2,
    UnknownLoginKind = 3,
    LoginNotProven = 4,
    TicketNotValid = 5,
    SessionNotFound = 6,
    AccountLoginAnother = 9,

    /// <summary>The client shows the text that comes with it.</summary>
    RefusedWithText = 20,
}
