namespace Velmora.Game;

/// <summary>Opens, hands out and takes away the popups that show before and between game sessions.</summary>
public sealed class CoreUIManager : Behaviour
{
    private readonly OrderedDictionary<CoreUIEnum, Popup> openedPopups = [];
    private readonly Dictionary<CoreUIEnum, Action> _openAgain = [];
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

        if (_openAgain.Remove(type, out var open))
        {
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

    /// <summary>One that is just closing does not count, but the next of its kind waits until it is gone.</summary>
    private bool IsThere(CoreUIEnum type, Action openAgain, IPopupData? data = null)
    {
        if (!openedPopups.TryGetValue(type, out var known))
        {
            return false;
        }

        // Another notice has its own say, and somebody may wait for its answer.
        var saysElse = data is ErrorsData notice && known is ErrorsPopup { currentState: { } shown } && shown.GetType() != notice.state.GetType();
        if (saysElse || known.CurrentState is PopupState.CloseAnimation or PopupState.Closed)
        {
            _openAgain[type] = openAgain;
        }

        return true;
    }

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
