namespace Velmora.Game;

/// <summary>Lies over the store and asks something. The player stays in the store until it is gone.</summary>
public abstract class StorePanel : Behaviour
{
    private const float ClosingSeconds = 0.25f;

    private Routine? _closing;
    private SceneObject? item;

    [FromTemplate] public CanvasGroup group { get; set; } = null!;

    public bool IsShown => group.TakesInput;

    public virtual void Hide()
    {
        if (!IsShown)
        {
            return;
        }

        group.TakesInput = false;
        AudioController.Instance?.PlayOneShot("closing_UI_sfx");
        Object.Get<Animator>()?.SetTrigger("close_trigger");
        _closing = StartRoutine(Vanish());
    }

    /// <summary>Takes what the panel is about; it goes with the panel.</summary>
    protected void SetItem(SceneObject shown)
    {
        item?.Destroy();
        item = shown;
    }

    protected void Open()
    {
        _closing?.Stop();
        group.Show(true);
        AudioController.Instance?.PlayOneShot("open_UI_sfx");
        Object.Get<Animator>()?.SetTrigger("open_trigger");
    }

    private IEnumerator<Wait> Vanish()
    {
        yield return Wait.Seconds(ClosingSeconds);
        group.Alpha = 0;
        item?.Destroy();
        item = null;
    }
}
