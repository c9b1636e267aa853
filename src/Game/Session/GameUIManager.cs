namespace Velmora.Game;

/// <summary>
/// Owns the popups of a game session: makes them from their templates, keeps them in a queue with one place for each kind, and
/// opens one at a time.
/// </summary>
public sealed partial class GameUIManager : Behaviour
{
    private readonly OrderedDictionary<GameUIEnum, Popup> _openedPopups = [];
    private SceneObject? _root;
    private Canvas? canvas;
    private GameManager? _gm;

    /// <summary>The banner that passes over everything else.</summary>
    private Popup? _banner;

    /// <summary>An opening was asked for, and the queue has not run empty since.</summary>
    private bool isWillOpened;

    public void Init(GameManager gm) => _gm = gm;

    public SceneObject GetRoot() => _root ?? Object;

    public bool IsPopupOpened() => _openedPopups.Count > 0 || isWillOpened;

    /// <summary>For logs: what is open, and what waits behind it.</summary>
    public string Describe() => _openedPopups.Count == 0
        ? "about to open"
        : string.Join(", ", _openedPopups.Select(entry => $"{entry.Key} ({(entry.Value.IsOpen ? entry.Value.CurrentState : "waits")})"));

    public void OpenPopup(GameUIEnum type, bool autoOpen)
    {
        isWillOpened = true;
        if (!_openedPopups.TryGetValue(type, out var popup))
        {
            if ((popup = Make(type)) is null)
            {
                return;
            }

            Keep(type, popup);
        }

        popup.wasOpenedAutomatically = autoOpen;
        OpenIfItMay(popup);
    }

    /// <summary>A popup that is queued already keeps the data it has.</summary>
    public void OpenPopupWithParameters(GameUIEnum type, IPopupData data, bool autoOpen)
    {
        isWillOpened = true;
        if (!_openedPopups.ContainsKey(type) && Make(type) is { } popup)
        {
            popup.SetData(data);
            popup.wasOpenedAutomatically = autoOpen;
            if (popup.isBanner)
            {
                ShowBanner(popup);
                return;
            }

            Keep(type, popup);
            OpenIfItMay(popup);
        }
    }

    /// <summary>Hands a popup to who asks, who also opens it.</summary>
    public void GetPopup(GameUIEnum type)
    {
        if (!_openedPopups.TryGetValue(type, out var popup))
        {
            isWillOpened = true;
            if ((popup = Make(type)) is null)
            {
                return;
            }

            Keep(type, popup);
        }

        Messages.Send(MsgName.RETURN_GAME_POPUP, popup);
    }

    public void DestroyPopup(GameUIEnum type)
    {
        if (_openedPopups.Remove(type, out var popup))
        {
            popup.Leave();
            CountPause(type);
            QueueNextOffer(type);
        }

        OpenNextPopup();
    }

    /// <summary>Takes away what is open and what waits behind it.</summary>
    public void DestroyAllPopups()
    {
        while (_openedPopups.Count > 0)
        {
            var popup = _openedPopups.GetAt(0).Value;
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
        else if (_openedPopups.GetAt(0).Value is { IsOpen: false } head)
        {
            head.Open();
        }
    }

    /// <summary>Opens the popup that a tournament's skin has for a purpose; type -1 means the tournament that runs now.</summary>
    public void OpenTournamentPopup(GameUIEnum key, TournamentPopupType kind, int tournamentType)
    {
        if (_openedPopups.ContainsKey(key))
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
        foreach (var popup in _openedPopups.Values)
        {
            popup.Object.Destroy();
        }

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

    private Popup? Make(GameUIEnum type)
    {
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

    private void Keep(GameUIEnum type, Popup popup)
    {
        popup.TakeAway = () => Messages.Send(MsgName.DESTROY_GAME_POPUP, type);
        _openedPopups.Add(type, popup);
    }

    private Popup Prepare(Template template)
    {
        var popup = template.Instantiate<Popup>(GetRoot());
        popup.SetManager(_gm);
        popup.Init();
        return popup;
    }

    /// <summary>Behind an open popup only those wait that may not cover it.</summary>
    private void OpenIfItMay(Popup popup)
    {
        if (popup.isCanBeAbove || !_openedPopups.GetAt(0).Value.IsOpen)
        {
            popup.Open();
        }
    }
}
