namespace Velmora.Game;

/// <summary>A hand that swipes. It comes when the page has come to rest, and can't be tapped away unseen.</summary>
public sealed class SwipeReminder : Behaviour
{
    private const double PageSettles = 0.35;

    [FromTemplate] public SceneObject _swipeAnim { get; set; } = null!;

    [FromTemplate] public HintElement hint { get; set; } = null!;

    protected override void OnCreated()
    {
        hint.cantSkipByClick = true;
        After(PageSettles, () =>
        {
            _swipeAnim.SetActive(true);
            hint.cantSkipByClick = false;
        });
    }
}
