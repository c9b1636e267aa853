/*
 * Turns a window's name into the path of its template. The landscape mapper holds the whole table;
 * the portrait one asks it first and then appends a suffix for the windows it lists.
 * ResourceLoader loads by the path returned here, so a new window needs its entry in the table
 * before it can be loaded.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Which template a window has in one orientation of the screen.</summary>
public interface IResourceMapper
{
    string GetResourcePath(string key);
}

public class ResourceMapperLandscape : IResourceMapper
{
    private readonly Dictionary<string, string> _paths = new()
    {
        [ViewNames.CANVAS] = "Prefabs/UICanvas",
        [ViewNames.HEADER] = "Prefabs/Header/Window - Head",
        [ViewNames.LOADING_SCREEN] = "Prefabs/LoadingScreen/Window - LoadingScreen",
        [ViewNames.NO_CONNECTION] = "Prefabs/NoConnection/Window - NoConnection",
        [ViewNames.ERROR_WINDOW] = "Prefabs/ErrorWindow/Window - Error",
        [ViewNames.CODE_ENTERING] = "Prefabs/CodeEntering/Window - CodeEntering",
        [ViewNames.CONNECTED_ACCOUNT] = "Prefabs/ConnectedAccount/Window - ConnectedAccount",
        [ViewNames.EMAIL_OR_FB_CONNECTION] = "Prefabs/EmailOrFBConnection/Window - EmailOrFBConnection",
        [ViewNames.SETTINGS] = "Prefabs/Settings/Window - Settings",
        [ViewNames.LOGIN_WITH_EMAIL] = "Prefabs/LoginWithEmail/Window - LoginWithEmail",
        [ViewNames.MAIN_WINDOW] = "Prefabs/MainWindow/Window - Main",
        [ViewNames.SIGN_OUT] = "Prefabs/SignOut/Window - SignOut",
        [ViewNames.SUCCESSFUL_CONNECTION] = "Prefabs/SuccessfulConnection/Window - SuccessfulConnection",
    };

    /// <summary>
    /// An unknown key throws KeyNotFoundException, for portrait screens too.
    /// </summary>
    public virtual string GetResourcePath(string key) => _paths[key];
}

/// <summary>Four templates have a form of their own for upright screens.</summary>
public sealed class ResourceMapperPortrait : ResourceMapperLandscape
{
    /// <summary>
    /// HEADER gives "Prefabs/Header/Window - Head Portrait", while SETTINGS keeps
    /// "Prefabs/Settings/Window - Settings". A key added to this list needs a template at the
    /// suffixed path.
    /// </summary>
    public override string GetResourcePath(string key) =>
        base.GetResourcePath(key) + (key is ViewNames.CANVAS or ViewNames.HEADER or ViewNames.EMAIL_OR_FB_CONNECTION or ViewNames.LOGIN_WITH_EMAIL ? " Portrait" : "");
}
