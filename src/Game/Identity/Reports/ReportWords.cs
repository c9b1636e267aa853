/*
 * Holds the vocabulary of the analytics events. The strings go out exactly as written and the
 * error types as their numbers, so changing either changes what the back office receives. Window
 * types are turned into words by TembricIdAnalyticsImpl first.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Which window an event belongs to.</summary>
public enum AnalyticsWindowType
{
    GameWindow = 0,
    LoginWindow = 1,
    ProfileWindow = 2,
    SettingsWindow = 3,
    SignOutWindow = 4,
}

/// <summary>
/// The number itself is sent as "Error" in a TIDError event: a lost connection arrives as 2. New
/// kinds need numbers of their own.
/// </summary>
public enum ErrorEventType
{
    InitRequired = 1,
    NetworkError = 2,
    InternalServerError = 3,
    ThirdPartySdkError = 4,
    InternalSdkError = 5,
}

/// <summary>What the player touched. Buttons of providers are named by their service types.</summary>
public static class AnalyticTriggers
{
    public const string TEMBRIC_ID_CLICK = "TID";
    public const string WINDOW = "window";
    public const string EMAIL = "email";
    public const string SUBMIT_EMAIL = "submitEmail";
    public const string SUBMIT_CODE = "submitCode";
    public const string CLOSE_BUTTON = "close";
    public const string PLAY_BUTTON = "play";
    public const string INSTALL_BUTTON = "install";
    public const string SETTINGS_BUTTON = "settings";
    public const string SIGN_OUT_BUTTON = "TID_off";
}

/// <summary>What went wrong.</summary>
public static class AnalyticAction
{
    /// <summary>
    /// Reaches the back office as the "Action" of a TIDError, by way of ErrorEvent.action.
    /// </summary>
    public const string INIT = "init";
    public const string OPEN_OVERLAY = "open";
    public const string SELECT_ACCOUNT = "account";
    public const string LINK_ACCOUNT = "link";
    public const string UNLINK_ACCOUNT = "unlink";
    public const string AUTH = "auth";
    public const string SUBMIT_CODE = "submitCode";
    public const string SIGN_OUT = "signOut";
    public const string CUSTOM_LINK = "customLink";
}
