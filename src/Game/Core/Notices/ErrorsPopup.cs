namespace Velmora.Game;

/// <summary>The one notice popup; an <see cref="ErrorState"/> fills it.</summary>
public sealed class ErrorsPopup : Popup
{
    [FromTemplate] public Text description { get; set; } = null!;

    [FromTemplate] public Picture profIcon { get; set; } = null!;

    /// <summary>This look and <see cref="professorBlock"/> are the two a notice can have: their opacity selects one.</summary>
    [FromTemplate] public CanvasGroup warningBlock { get; set; } = null!;

    [FromTemplate] public CanvasGroup professorBlock { get; set; } = null!;

    [FromTemplate] public Button button { get; set; } = null!;

    [FromTemplate] public Text buttonText { get; set; } = null!;

    public List<Sprite> professorSprites { get; set; } = [];

    public Action? onClickAction { get; private set; }

    public string userName { get; private set; } = "";

    public ErrorState? currentState { get; private set; }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        var notice = (ErrorsData)data!;
        currentState = notice.state;
        onClickAction = notice.onClickAction;
        userName = notice.name;
        currentState.Init(this);
    }

    public override void Close() => Close(null);

    public override void Close(Action? onComplete)
    {
        LetGo();
        base.Close(() =>
        {
            onComplete?.Invoke();
            DestroyPopup();
        });
    }

    // A second tap while the notice closes finds nobody listening.
    private void LetGo()
    {
        currentState?.RemoveRefference();
        currentState = null;
        button.RemoveAllListeners();
    }
}
