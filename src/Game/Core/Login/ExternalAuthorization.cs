namespace Velmora.Game;

/// <summary>One way to prove to the game server who the player is.</summary>
public abstract class ExternalAuthorization
{
    protected bool _isInit { get; set; }

    protected bool _isLoggedIn { get; set; }

    /// <summary>Calls back once, at once or later.</summary>
    public virtual void Init(Action<bool> callback)
    {
        _isInit = _isLoggedIn = true;
        callback(true);
    }

    public virtual bool IsInitialized() => _isInit;

    public virtual bool IsLoggedIn() => _isLoggedIn;

    /// <summary>Calls back once.</summary>
    public virtual void Login(Action<bool> callback)
    {
        _isLoggedIn = true;
        callback(true);
    }

    public virtual void Logout() => _isLoggedIn = false;

    /// <param name="role">1 for the authorization logged in with, 0 for the one moved away from.</param>
    public abstract string GetAuthorizationString(int role);

    public abstract AuthorizeType GetAuthorizeType();

    /// <summary>The document that names the player in the login request.</summary>
    /// <param name="old">Given when the player moves from one authorization to the other.</param>
    public static string ClientData(ExternalAuthorization current, ExternalAuthorization? old, string deviceId)
    {
        var document = new LoginString();
        document.Start();
        document.AddAttribute("command", old is null ? "login" : "change");
        document.AddAttribute("client_type", "0");
        document.AddAttribute("new_type", current.GetAuthorizeType().ToString());
        document.AddAttributeWithoutBaffles("new", current.GetAuthorizationString(1));
        document.AddAttribute("old_type", old?.GetAuthorizeType().ToString() ?? "");
        document.AddAttributeWithoutBaffles("old", old?.GetAuthorizationString(0) ?? "{}");
        document.AddAttribute("device_id", deviceId);
        return document.End();
    }

    protected static string Json(params ReadOnlySpan<(string Name, string Value)> values)
    {
        var json = new LoginString();
        json.Start();
        foreach (var (name, value) in values)
        {
            json.AddAttribute(name, value);
        }

        return json.End();
    }
}
