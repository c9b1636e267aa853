namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The overlay's windows by name. "Of" in the connection's name is how templates and tables spell it.</summary>
public static class ViewNames
{
    public const string CANVAS = "Canvas";
    public const string HEADER = "Header";
    public const string LOADING_SCREEN = "LoadingScreen";
    public const string NO_CONNECTION = "NoConnection";
    public const string ERROR_WINDOW = "ErrorWindow";
    public const string CODE_ENTERING = "CodeEntering";
    public const string CONNECTED_ACCOUNT = "ConnectedAccount";
    public const string EMAIL_OR_FB_CONNECTION = "EmailOfFbConnection";
    public const string SETTINGS = "Settings";
    public const string LOGIN_WITH_EMAIL = "LoginWithEmail";
    public const string MAIN_WINDOW = "MainWindow";
    public const string SIGN_OUT = "SignOut";
    public const string SUCCESSFUL_CONNECTION = "SuccessfulConnection";
}
