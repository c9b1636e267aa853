namespace Velmora.Game;

/// <summary>A special offer's button on the slot screen: it gleams, tells how long there is time, and opens the first of its offers.</summary>
public sealed class SpecialOfferIcon : Behaviour
{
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
        group.Show(true);
        _shinyAnimCoroutine?.Stop();
        _shinyAnimCoroutine = StartRoutine(Gleam.Run(_shinyEffect));
        timerRout?.Stop();
        if (offersList is [var first, ..])
        {
            timerRout = StartRoutine(OfferCountdown.Run(first, ShowTime, GiveUp));
        }
    }

    public void Hide()
    {
        group.Show(false);
        _shinyAnimCoroutine?.Stop();
    }

    public void OpenOffer()
    {
        if (_gameManager is { isAutoSpin: false, isBlockInteract: false, uiManager: { } popups } && offersList is [var first, ..])
        {
            popups.ShowSpecialOffer(first, autoOpen: false);
        }
        else
        {
            _gameManager?.turns.Later(OpenOffer);
        }
    }

    private void ShowTime(int left) => timerText?.Value = EventTexts.TimeLeft(left);

    /// <summary>The time is over: the page looks for another offer.</summary>
    private void GiveUp()
    {
        Hide();
        _gameManager?.windowsManager?.slotsWindow?.ChangeOffer();
    }
}
