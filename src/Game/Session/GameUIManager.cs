namespace Velmora.Game;

/// <summary>
/// Owns the popups of a game session: makes them from their templates, keeps what was asked for in a queue, and opens one at a time.
/// </summary>
public sealed partial class GameUIManager : Behaviour
{
    /// <summary>Seconds that the services need at most when all is well.</summary>
    private const double LongestAnswer = 1.5;

    /// <summary>The oldest first. One kind may have several places, each with its own data.</summary>
    private readonly List<Asked> _openedPopups = [];

    private double _closedAt = double.NegativeInfinity;
    private SceneObject? _root;
    private Canvas? canvas;
    private GameManager? _gm;

    /// <summary>The banner that passes over everything else.</summary>
    private Popup? _banner;

    /// <summary>An opening was asked for, and the queue has not run empty since.</summary>
    private bool isWillOpened;

    public void Init(GameManager gm) => _gm = gm;

    /// <summary>The session has closed in this frame, and takes the manager along: nothing opens any more.</summary>
    private bool IsOver => _gm is not null && GameManager.account is null;

    public SceneObject GetRoot() => _root ?? Object;

    public bool IsPopupOpened() => _openedPopups.Count > 0 || isWillOpened;

    public bool IsShown(GameUIEnum type) => Find(type) is { Popup.IsOpen: true };

    /// <summary>A popup has just closed, and what the player has asked for with it may be on its way.</summary>
    public bool IsAnswerDue => Clock.RealNow < _closedAt + LongestAnswer;

    /// <summary>For logs: what is open, and what waits behind it.</summary>
    public string Describe() => _openedPopups.Count == 0
        ? "about to open"
        : string.Join(", ", _openedPopups.Select(asked => $"{asked.Type} ({(asked.Popup.IsOpen ? asked.Popup.CurrentState : "waits")})"));

    public void OpenPopup(GameUIEnum type, bool autoOpen)
    {
        if (FindOrMake(type) is { } popup)
        {
            popup.wasOpenedAutomatically = autoOpen;
            OpenIfItMay(popup);
        }
    }

    /// <summary>The same asked for twice shows once; what has other data to show has its own turn.</summary>
    public void OpenPopupWithParameters(GameUIEnum type, IPopupData data, bool autoOpen)
    {
        isWillOpened = true;
        if (!_openedPopups.Exists(asked => asked.Type == type && !asked.Popup.IsLeaving && data.Equals(asked.Data)) && Make(type) is { } popup)
        {
            popup.SetData(data);
            popup.wasOpenedAutomatically = autoOpen;
            if (popup.isBanner)
            {
                ShowBanner(popup);
                return;
            }

            Keep(type, popup, data);
            OpenIfItMay(popup);
        }
    }

    /// <summary>Hands a popup to who asks, who also opens it.</summary>
    public void GetPopup(GameUIEnum type)
    {
        if (FindOrMake(type) is { } popup)
        {
            Messages.Send(MsgName.RETURN_GAME_POPUP, popup);
        }
    }

    /// <summary>As <see cref="GetPopup"/>, for who may find no use for it: what nobody has opened by the borrower's end goes with him.</summary>
    public Popup? Lend(GameUIEnum type, IOwner to)
    {
        var popup = FindOrMake(type);
        if (popup is not null)
        {
            to.Lifetime.Add(new Loan(this, popup));
        }

        return popup;
    }

    /// <summary>Takes away one of a kind: the one that has asked for it, or else the oldest.</summary>
    public void DestroyPopup(GameUIEnum type)
    {
        if ((_openedPopups.Find(asked => asked.Type == type && asked.Popup.IsLeaving) ?? Find(type)) is { } gone)
        {
            _openedPopups.Remove(gone);
            gone.Popup.Leave();
            _closedAt = Clock.RealNow;
            CountPause(type);
        }

        OpenNextPopup();

        // Where its kind may lie above others, the next of them need not wait for those.
        if (Find(type)?.Popup is { IsOpen: false, isCanBeAbove: true } next)
        {
            next.Open();
        }
    }

    /// <summary>Takes away what is open and what waits behind it.</summary>
    public void DestroyAllPopups()
    {
        while (_openedPopups.Count > 0)
        {
            var popup = _openedPopups[0].Popup;
            _openedPopups.RemoveAt(0);
            popup.Leave();
        }

        isWillOpened = false;
    }

    public void OpenNextPopup()
    {
        if (_openedPopups.Count == 0)
        {
            isWillOpened = false;
        }
        else if (_openedPopups.Find(asked => !asked.Popup.IsLeaving)?.Popup is { IsOpen: false } next)
        {
            next.Open();
        }
    }

    /// <summary>Opens the popup that a tournament's skin has for a purpose; type -1 means the tournament that runs now.</summary>
    public void OpenTournamentPopup(GameUIEnum key, TournamentPopupType kind, int tournamentType)
    {
        if (IsOver || Find(key) is not null)
        {
            return;
        }

        var type = tournamentType == -1 ? GameManager.account!.current_tournament_type : tournamentType;
        if (Core.Instance.resourceManager.TournamentsData?.GetTournamentByType(type)?.GetPopup(kind) is { } template)
        {
            var popup = Prepare(template);
            Keep(key, popup);
            OpenIfItMay(popup);
        }
    }

    /// <summary>Makes a popup that nobody sees, while the start still covers the screen: the player's first one then opens in a frame.</summary>
    public void Rehearse()
    {
        if (Stage.Assets.FindTemplate($"GameUIPrefabs/{GameUIEnum.SettingsPopup}") is { } template)
        {
            Prepare(template).Object.Destroy();
        }
    }

    public void ChangeCanvasMatch()
    {
        if (canvas is not null)
        {
            CanvasAdaptation.Adapt(canvas);
        }
    }

    protected override void OnCreated()
    {
        canvas = Object.GetInParents<Canvas>();
        Messages.Subscribe(MsgName.OPEN_GAME_POPUP, this, OpenPopup);
        Messages.Subscribe(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, this, OpenPopupWithParameters);
        Messages.Subscribe(MsgName.DESTROY_GAME_POPUP, this, DestroyPopup);
        Messages.Subscribe(MsgName.SHOW_START_POPUPS, this, ShowPopups);
        Messages.Subscribe(MsgName.SHOW_START_POPUP, this, OpenPopupByType);
        Messages.Subscribe(MsgName.GET_GAME_POPUP, this, GetPopup);
        ChangeCanvasMatch();
        Stage.ScreenChanged += ChangeCanvasMatch;
    }

    protected override void OnDestroyed()
    {
        Stage.ScreenChanged -= ChangeCanvasMatch;
        _openedPopups.ForEach(asked => asked.Popup.Object.Destroy());

        _openedPopups.Clear();
        isWillOpened = false;
    }

    /// <summary>The application comes back with the link of a player who wants to be a friend.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused && Core.Instance.referrerId.Length > 0)
        {
            OpenWhenQuiet(GameUIEnum.AddFriendsNewFriendPopup);
        }
    }

    private Asked? Find(GameUIEnum type) => _openedPopups.Find(asked => asked.Type == type && !asked.Popup.IsLeaving);

    private Popup? FindOrMake(GameUIEnum type)
    {
        if (Find(type) is { } known)
        {
            return known.Popup;
        }

        isWillOpened = true;
        var popup = Make(type);
        if (popup is not null)
        {
            Keep(type, popup);
        }

        return popup;
    }

    private Popup? Make(GameUIEnum type)
    {
        if (IsOver)
        {
            return null;
        }

        if (Stage.Assets.FindTemplate($"GameUIPrefabs/{type}") is { } template)
        {
            return Prepare(template);
        }

        Log.Error($"The popup {type} has no template; it is not opened.");
        isWillOpened = _openedPopups.Count > 0;
        return null;
    }

    /// <summary>One at a time; nobody waits for it.</summary>
    private void ShowBanner(Popup banner)
    {
        isWillOpened = _openedPopups.Count > 0;
        if (_banner is { IsDestroyed: false })
        {
            banner.Object.Destroy();
            return;
        }

        _banner = banner;
        banner.TakeAway = banner.Leave;
        banner.Open();
    }

    private void Keep(GameUIEnum type, Popup popup, IPopupData? data = null)
    {
        popup.TakeAway = () => Messages.Send(MsgName.DESTROY_GAME_POPUP, type);
        _openedPopups.Add(new Asked(type, popup, data));
    }

    private Popup Prepare(Template template)
    {
        var popup = template.Instantiate<Popup>(GetRoot());
        popup.SetManager(_gm);
        popup.Init();
        return popup;
    }

    /// <summary>
    /// Behind an open popup wait those that may not cover it, and those of its own kind. One that was only handed out holds nobody up.
    /// </summary>
    private void OpenIfItMay(Popup popup)
    {
        var place = _openedPopups.FindIndex(asked => asked.Popup == popup);
        var wanted = _openedPopups[place];
        wanted.IsWanted = true;
        if (popup.isCanBeAbove
            ? Find(wanted.Type) == wanted
            : !popup.IsOpen && !_openedPopups[..place].Exists(before => !before.Popup.IsLeaving && (before.IsWanted || before.Popup.IsOpen)))
        {
            popup.Open();
        }
    }

    private sealed class Loan(GameUIManager from, Popup popup) : IDisposable
    {
        public void Dispose()
        {
            if (from._openedPopups.Exists(asked => asked.Popup == popup && asked is { IsWanted: false, Popup.IsOpen: false }))
            {
                popup.DestroyPopup();
            }
        }
    }

    /// <param name="Data">Null for one that has none, or gets it from who asks for it.</param>
    private sealed record Asked(GameUIEnum Type, Popup Popup, IPopupData? Data)
    {
        /// <summary>Somebody wants to see it; else it was only handed out.</summary>
        public bool IsWanted { get; set; }
    }
}
