using System.Text.Json;

namespace Velmora.Game.QSDK;

/// <summary>The web service's record of the player, and the way to everything else that the service does.</summary>
public sealed class CoreServer(Behaviour host)
{
    public const string USER_SAVE_KEY = "ReferralSystemUser";

    private const double ReconnectionTime = 10;

    private readonly List<Action> _onLogin = [];
    private ServerRequester? _requester;
    private User? _user;
    private Routine? _loginCoroutine;

    /// <summary>Stays for the rest of the run once a login has succeeded.</summary>
    public bool IsLoggedIn { get; private set; }

    private static Preferences Preferences => Stage.Current.Device.Preferences;

    public bool IsNotInited()
    {
        if (_user is null)
        {
            Log.Warning("CoreServer not inited");
        }

        return _user is null;
    }

    public User? GetMyUser() => _user;

    /// <param name="userId">The game's player, in decimal.</param>
    public void Init(string userId)
    {
        // What is known of the last player on this device is not true of another.
        if (_user?.id != userId)
        {
            _user = ReadCopy() is { } copy && copy.id == userId ? copy : new User { id = userId };
        }

        _requester = new ServerRequester(userId);
        Login(null);
    }

    /// <summary>Runs at once when the player is logged in, else after the login.</summary>
    public void SetLoginAction(Action action)
    {
        if (IsLoggedIn)
        {
            action();
        }
        else
        {
            _onLogin.Add(action);
        }
    }

    /// <summary>A failed login is tried again, as long as it takes.</summary>
    /// <param name="callback">Hears whether the player is logged in then.</param>
    public void Login(Action<bool>? callback)
    {
        _loginCoroutine?.Stop();
        var requester = _requester!;
        requester.Request<User>("{}", "user.my", response =>
        {
            // Somebody else plays by now, and his login is under way.
            if (requester == _requester)
            {
                if (response.IsStatusOK)
                {
                    Enter(response.data);
                }
                else
                {
                    _loginCoroutine?.Stop();
                    _loginCoroutine = host.StartRoutine(LoginLater());
                }
            }

            callback?.Invoke(IsLoggedIn);
        });
    }

    /// <summary>Tells the service, and remembers here, whatever is given.</summary>
    public void SaveUser(
        string? name = null,
        string? aid = null,
        int level = User.NotSet,
        int coins = User.NotSet,
        int score = User.NotSet,
        string? platform = null,
        int gameVersion = User.NotSet,
        string? facebookId = null,
        string? googlePlayId = null,
        string? gameCenterId = null,
        string? fcm = null,
        Action<ServerResponse<string>>? callback = null)
    {
        var told = User.CreateDTO();
        foreach (var user in new[] { told, _user ?? told })
        {
            user.name = name ?? user.name;
            user.aid = aid ?? user.aid;
            user.level = level == User.NotSet ? user.level : level;
            user.ref_score = score == User.NotSet ? user.ref_score : score;
            user.coins = coins == User.NotSet ? user.coins : coins;
            user.pl = platform ?? user.pl;
            user.gv = gameVersion == User.NotSet ? user.gv : gameVersion;
            user.gp = googlePlayId ?? user.gp;
            user.gc = gameCenterId ?? user.gc;
            user.fcm = fcm ?? user.fcm;
        }

        // The service hears of it only with all the rest.
        _user?.fb = facebookId ?? _user.fb;
        KeepCopy();
        RequestWithLoginRequired(told.ToJson(), "user.save", callback);
    }

    public void RequestWithLoginRequired<T>(object? requestData, string path, Action<ServerResponse<T>>? callback) =>
        RequestWithLoginRequired(requestData is null ? "{}" : JsonSerializer.Serialize(requestData, ServerRequester.Form), path, callback);

    /// <summary>Writes down what is known of the player.</summary>
    public void KeepCopy()
    {
        if (_user is not null)
        {
            Preferences.Set(USER_SAVE_KEY, JsonSerializer.Serialize(_user, ServerRequester.Form));
        }
    }

    private static User? ReadCopy()
    {
        try
        {
            return Preferences.Has(USER_SAVE_KEY) ? JsonSerializer.Deserialize<User>(Preferences.GetString(USER_SAVE_KEY)) : null;
        }
        catch (JsonException error)
        {
            Log.Exception(error, "The copy of the web service's user cannot be read; the service has it, too");
            return null;
        }
    }

    private void RequestWithLoginRequired<T>(string body, string path, Action<ServerResponse<T>>? callback)
    {
        if (IsNotInited())
        {
            callback?.Invoke(new ServerResponse<T> { status = "Error init" });
        }
        else if (IsLoggedIn)
        {
            _requester!.Request(body, path, callback);
        }
        else
        {
            Login(isLoggedIn =>
            {
                if (isLoggedIn)
                {
                    _requester!.Request(body, path, callback);
                }
                else
                {
                    callback?.Invoke(new ServerResponse<T> { status = "Error user connect" });
                }
            });
        }
    }

    private void Enter(User? known)
    {
        IsLoggedIn = true;
        if (string.IsNullOrEmpty(known?.id))
        {
            // The service meets the player for the first time.
            _user!.level = 1;
            _requester!.Request<string>(_user.ToJson(), "user.save", null);
        }
        else
        {
            _user = known;
        }

        Log.Info($"[CoreServer][Login] Conneted user:{_user!.id}");
        Action[] waiting = [.. _onLogin];
        _onLogin.Clear();
        Array.ForEach(waiting, action => action());
    }

    private IEnumerator<Wait> LoginLater()
    {
        yield return Wait.RealSeconds(ReconnectionTime);
        Login(null);
    }
}
