namespace Velmora.Game;

/// <summary>Opens, hands out and takes away the popups that show before and between game sessions.</summary>
public sealed class CoreUIManager : Behaviour
{
    private readonly OrderedDictionary<CoreUIEnum, Popup> openedPopups = [];

    /// <summary>Asked for while one of their kind was there, the oldest first; each with what it says.</summary>
    private readonly List<(CoreUIEnum Type, string Notice, Action Open)> _waiting = [];

    [FromTemplate] private SceneObject root = null!;

    /// <summary>Shows a popup at once, unless there is one of its kind already.</summary>
    public void OpenPopup(CoreUIEnum type)
    {
        if (IsThere(type, () => OpenPopup(type)))
        {
            return;
        }

        var popup = Make(type);
        openedPopups.TryAdd(type, popup);
        if (popup.isCanBeAbove)
        {
            popup.Object.SetAsLastSibling();
        }
        else
        {
            popup.Object.SetAsFirstSibling();
        }

        popup.Open();
    }

    /// <summary>Shows a popup with its data; it waits behind an open one that it may not cover.</summary>
    public void OpenPopupWithParameters(CoreUIEnum type, IPopupData data)
    {
        if (IsThere(type, () => OpenPopupWithParameters(type, data), data))
        {
            return;
        }

        var popup = Make(type);
        popup.SetData(data);
        openedPopups.TryAdd(type, popup);
        if (popup.isCanBeAbove || !openedPopups.GetAt(0).Value.IsOpen)
        {
            popup.Open();
        }
    }

    /// <summary>Hands a popup to who asks, made but not opened when there was none.</summary>
    public void GetPopup(CoreUIEnum type)
    {
        if (openedPopups.TryGetValue(type, out var known))
        {
            Messages.SendImmidiatly(MsgName.RETURN_CORE_POPUP, known);
            return;
        }

        var popup = Make(type);
        popup.Object.SetAsFirstSibling();
        Messages.SendImmidiatly(MsgName.RETURN_CORE_POPUP, popup);
        openedPopups.TryAdd(type, popup);
    }

    public void DestroyPopup(CoreUIEnum type)
    {
        if (openedPopups.Remove(type, out var popup) && !popup.IsDestroyed)
        {
            popup.Leave();
        }

        if (_waiting.FindIndex(next => next.Type == type) is >= 0 and var at)
        {
            var open = _waiting[at].Open;
            _waiting.RemoveAt(at);
            open();
        }

        OpenNextPopup();
    }

    public bool IsPopupOpened() => openedPopups.Count > 0;

    protected override void OnCreated()
    {
        if (Object.GetInParents<Canvas>() is { } canvas)
        {
            CanvasAdaptation.Adapt(canvas);
            Stage.ScreenChanged += Adapt;
        }

        Messages.Subscribe(MsgName.OPEN_CORE_POPUP, this, OpenPopup);
        Messages.Subscribe(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, this, OpenPopupWithParameters);
        Messages.Subscribe(MsgName.GET_CORE_POPUP, this, GetPopup);
        Messages.Subscribe(MsgName.DESTROY_CORE_POPUP, this, DestroyPopup);
    }

    protected override void OnDestroyed()
    {
        Stage.ScreenChanged -= Adapt;
        foreach (var popup in openedPopups.Values)
        {
            popup.Object.Destroy();
        }

        openedPopups.Clear();
    }

    // A desktop window changes its shape while the game runs.
    private void Adapt() => CanvasAdaptation.Adapt(Object.GetInParents<Canvas>()!);

    /// <summary>
    /// One that is just closing, or has something else to say, does not count: somebody may wait for the answer to the new one. It
    /// comes when the other is gone.
    /// </summary>
    private bool IsThere(CoreUIEnum type, Action open, IPopupData? data = null)
    {
        if (!openedPopups.TryGetValue(type, out var known))
        {
            return false;
        }

        var notice = data is ErrorsData asked ? Describe(asked.state, asked.name) : "";
        var isSaid = known.CurrentState is not (PopupState.CloseAnimation or PopupState.Closed)
            && notice == (known is ErrorsPopup shown ? Describe(shown.currentState, shown.userName) : "");
        if (!isSaid && !_waiting.Exists(next => next.Type == type && next.Notice == notice))
        {
            _waiting.Add((type, notice, open));
        }

        return true;
    }

    private static string Describe(ErrorState? notice, string name) => $"{notice?.GetType().Name} {name}";

    private Popup Make(CoreUIEnum type)
    {
        var template = Stage.Assets.Template($"CoreUIPrefabs/{type}") ?? throw new InvalidOperationException($"{type} has no template.");
        var popup = template.Instantiate<Popup>(root);
        popup.Init();
        popup.wasOpenedAutomatically = true;
        popup.TakeAway = () => Messages.Send(MsgName.DESTROY_CORE_POPUP, type);
        return popup;
    }

    private void OpenNextPopup()
    {
        if (openedPopups.Count > 0 && openedPopups.GetAt(0).Value is { IsOpen: false, IsDestroyed: false } next)
        {
            next.Open();
        }
    }
}
