namespace Velmora.Game;

/// <summary>A hint on the screen: the player's next tap takes it away, wherever it goes, and so does the main key.</summary>
public sealed class HintElement : Behaviour
{
    private double _shownAt;

    /// <summary>Only whoever shows it takes it away.</summary>
    public bool cantSkipByClick { get; set; }

    public Action? onComplete { get; set; }

    public void Show(Action onHidden)
    {
        onComplete = onHidden;
        Object.SetActive(true);
    }

    public void Hide()
    {
        StopAllRoutines();
        var action = onComplete;
        onComplete = null;
        action?.Invoke();
    }

    public void SetHideByTimer(float seconds) => After(seconds, Hide);

    protected override void OnEnabled() => _shownAt = Clock.Now;

    protected override void OnUpdate()
    {
        // The tap that has brought it up does not take it away.
        if (!cantSkipByClick && Stage.Input is { WentUp: true } or { WasPressed: true, IsDown: false } && Clock.Now > _shownAt)
        {
            Hide();
        }
    }
}
