namespace Velmora.Game.QSDK;

/// <summary>The game's way to the web service: users, referrals and links. It stays from session to session.</summary>
public sealed class RefferalsManager : Behaviour
{
    private const string StoreMark = "smart_share";

    private static RefferalsManager? instance;

    private Action<string?>? _referrerReciver;

    /// <summary>The store was asked who has sent the player there.</summary>
    private bool _isStoreAsked;
    private string? _installReferrer;

    public CoreServer CoreServer { get; private set; } = null!;

    public ReferralsServer ReferralsServer { get; private set; } = null!;

    public SmartShareManager SmartShare { get; private set; } = null!;

    public static RefferalsManager GetInstance() => instance ??= new SceneObject(Stage.Current, "Referrals.MonoSingleton").Add<RefferalsManager>();

    /// <param name="callback">Hears who has brought the player, after the login and whenever <see cref="GetRefferer"/> asks.</param>
    public void Init(string userId, Action<string?> callback)
    {
        _referrerReciver = callback;
        CoreServer.Init(userId);
        CoreServer.SetLoginAction(GetRefferer);
        Log.Info("[RefferalsManager][Init]");
    }

    public string? GetMyReferrerId() => CoreServer.GetMyUser()?.referrer_id;

    /// <summary>Somebody who was brought has earned his referrer a score.</summary>
    public void AddScore(int score)
    {
        if (string.IsNullOrEmpty(GetMyReferrerId()))
        {
            Log.Info("My user is not a refferal");
            return;
        }

        CoreServer.SaveUser(score: CoreServer.GetMyUser()!.ref_score + score);
    }

    public void MakeMyselfReferralTo(string id)
    {
        if (id.Length > 0)
        {
            ReferralsServer.AddReferral(id);
        }
    }

    public void GetRefferer()
    {
        if (CoreServer.GetMyUser() is not null)
        {
            GetReferrerId(id => _referrerReciver?.Invoke(id));
        }
    }

    /// <summary>Who has sent the link that started the game, or the player to the store; null for nobody.</summary>
    private void GetReferrerId(Action<string?> callback)
    {
        var link = SmartShareManager.GetParamFromLink("shl", checkSignature: false);
        Log.Info($"shareLink {link}");
        if (!string.IsNullOrEmpty(link))
        {
            SmartShare.GetShortLinkData(link, response => callback(response.IsStatusOK ? response.data?.f : null));
            return;
        }

        GetInstallReferrer(text => callback(text?.StartsWith(StoreMark, StringComparison.Ordinal) == true ? text.Replace(StoreMark, "", StringComparison.Ordinal) : null));
    }

    /// <summary>The store knows it by the first start only, and is asked once.</summary>
    private void GetInstallReferrer(Action<string?> callback)
    {
        Log.Error("GetInstallReferrer");
        if (!_isStoreAsked)
        {
            _isStoreAsked = true;
            _installReferrer = Stage.Device.Native("com.qnv.referrals.ReferrerApi").CallStatic<string>("getReferrer", "onReceiveReferrerUrl");
            Log.Error($"onReceiveReferrerUrl {_installReferrer}");
        }

        callback(_installReferrer);
    }

    protected override void OnCreated()
    {
        CoreServer = new CoreServer(this);
        ReferralsServer = new ReferralsServer(CoreServer);
        SmartShare = new SmartShareManager(CoreServer);
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
        {
            CoreServer.KeepCopy();
        }
    }

    protected override void OnDestroyed() => instance = null;
}
