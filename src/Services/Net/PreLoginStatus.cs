namespace Velmora.Services;

/// <summary>The pre-login's verdict on a client that wants to start.</summary>
public enum PreLoginStatus : byte
{
    /// <summary>Maintenance.</summary>
    Offline = 0,
    Online = 1,
    WrongServerVersion = 2,
    BuildTooOld = 3,
    InternalError = 6,
}
