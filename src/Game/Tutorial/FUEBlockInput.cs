namespace Velmora.Game;

/// <summary>Takes all touches; with an action, one of them is the way on, and a text says so.</summary>
public sealed class FUEBlockInput : Behaviour, IPointerClick
{
    /// <summary>Whoever only watches is taken along.</summary>
    private const double _clickWaitingTime = 7;

    private Action? FUEAction;
    private Routine? _waiting;

    [FromTemplate] public CanvasGroup _canvasGroup { get; set; } = null!;

    /// <summary>At the foot, in the middle and at the top, as <see cref="ContinueFUETextPosition"/> counts.</summary>
    [FromTemplate] public List<SceneObject> _continueTexts { get; set; } = [];

    public void EnableBlockInput(bool isBlocked) => _canvasGroup.Show(isBlocked);

    public void SetFUEClickAction(Action action, ContinueFUETextPosition textPosition)
    {
        EventUnsubscribing();
        FUEAction = action;
        EnableBlockInput(true);
        var text = _continueTexts[(int)textPosition];
        text.SetActive(true);
        text.LocalScale = default;
        Tween.Scale(text, 1, 0.25f).Ease(Ease.OutBack);
    }

    /// <summary>Goes on by itself when nobody taps.</summary>
    public void SetClickWaitingTimer() => _waiting = After(_clickWaitingTime, OnClick);

    public void OnPointerClick(PointerEvent pointer) => OnClick();

    public void EventUnsubscribing()
    {
        FUEAction = null;
        _waiting?.Stop();
        EnableBlockInput(false);
        _continueTexts.ForEach(text => text.SetActive(false));
    }

    private void OnClick()
    {
        if (FUEAction is { } action)
        {
            EventUnsubscribing();
            action();
        }
    }
}
