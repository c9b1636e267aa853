namespace Velmora.Game;

/// <summary>How far a task or phase has come.</summary>
public enum State
{
    init = 0,
    inProgress = 1,
    fail = 2,
    ended = 3,
}

/// <summary>Why a phase failed, or how a task ended.</summary>
public enum SubState
{
    NAN = 0,

    /// <summary>A document was read from its cache or downloaded.</summary>
    fullEnd = 1,

    /// <summary>A document was in memory already.</summary>
    notFullEnd = 2,
    disconnect = 3,
    otherClient = 4,
    reconnectToBaseServer = 5,
    hardUpdate = 6,
    somethingWentWrong = 7,
    authorizationProblem = 8,
    changeTembricId = 9,
    authorizeFail = 10,
    updateGameSettings = 11,
    relogin = 12,
    newSession = 13,
}
