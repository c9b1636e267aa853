namespace Velmora.Game;

/// <summary>A special offer's button on the slot screen: it gleams, tells how long there is time, and opens the popups of its offers.</summary>
public sealed class SpecialOfferIcon : Behaviour
{
    private const float ShineSeconds = 1.5f;
    private const float SwellSeconds = 0.2f;

    [FromTemplate] private CanvasGroup group = null!;
    [FromTemplate] private Shine _shinyEffect = null!;

    private GameManager? _gameManager;
    private Routine? _shinyAnimCoroutine;
    private Routine? timerRout;

    /// <summary>The kind of offer that this button stands for.</summary>
    public SpecialOfferType type { get; set; }

    /// <summary>Regular offers do not tell their time: another follows at once.</summary>
    public Text? timerText { get; set; }

    public List<SpecialOffer> offersList { get; set; } = [];

    public void Init(GameManager gameManager) => _gameManager = gameManager;

    public void Show()
    {
        (group.Alpha, group.TakesInput) = (1, true);
        _shinyAnimCoroutine?.Stop();
        _shinyAnimCoroutine = StartRoutine(Gleam());
        timerRout?.Stop();
        if (offersList is [var first, ..])
        {
            timerRout = StartRoutine(OfferCountdown.Run(first, ShowTime, GiveUp));
        }
    }

    public void Hide()
    {
        (group.Alpha, group.TakesInput) = (0, false);
        _shinyAnimCoroutine?.Stop();
    }

    public void OpenOffer()
    {
        if (_gameManager is { isAutoSpin: false, isBlockInteract: false, uiManager: { } popups })
        {
            offersList.ForEach(offer => popups.ShowSpecialOffer(offer, autoOpen: false));
        }
    }

    private void ShowTime(int left) => timerText?.Value = EventTexts.TimeLeft(left);

    /// <summary>The time is over: the page looks for another offer.</summary>
    private void GiveUp()
    {
        Hide();
        _gameManager?.windowsManager?.slotsWindow?.ChangeOffer();
    }

    private IEnumerator<Wait> Gleam()
    {
        var icon = _shinyEffect.Object;
        Tween.Kill(icon);
        (icon.LocalScale, icon.LocalRotation) = (System.Numerics.Vector2.One, 0);
        while (true)
        {
            _shinyEffect.Play(ShineSeconds);
            yield return Wait.Seconds(ShineSeconds);
            Tween.Scale(icon, 1.065f, SwellSeconds);
            yield return Wait.Seconds(SwellSeconds);
            Tween.PunchRotation(icon, 1.5f, 0.5f);
            yield return Wait.Seconds(SwellSeconds);
            Tween.Scale(icon, 1, SwellSeconds);
            yield return Wait.Seconds(2.5);
        }
    }
}
