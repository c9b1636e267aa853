namespace Velmora.Game;

/// <summary>The loading bar. There is one for the start, and a small one for bundles that load in play.</summary>
public sealed class ProgressBar : Behaviour
{
    private const float CatchUpSeconds = 0.25f;

    [FromTemplate] private Picture LoadingBar = null!;
    [FromTemplate] private CanvasGroup SliderGO = null!;
    [FromTemplate] private Text loadingProgress = null!;
    private Tween _filling;

    /// <summary>Shown over the game's pages, rather than before there are any.</summary>
    public bool isInPlay { get; set; }

    public void ShowSlider(bool shown)
    {
        var hasPages = Core.Instance.Tasks.OfType<GameManager>().Any(game => game.state == State.inProgress);
        SliderGO.Alpha = shown && isInPlay == hasPages ? 1 : 0;
    }

    /// <summary>The bar runs to the value rather than jumping there; back it goes at once.</summary>
    public void SetValue(float value, string text)
    {
        _filling.Kill();
        if (value > LoadingBar.FillAmount)
        {
            _filling = Tween.Fill(LoadingBar, Math.Min(1, value), CatchUpSeconds);
        }
        else
        {
            LoadingBar.FillAmount = value;
        }

        SetProgress(text);
    }

    public void SetProgress(string text) => loadingProgress.Value = text;

    protected override void OnEnabled()
    {
        Messages.Subscribe(MsgName.SHOW_PROGRESS_BAR, this, ShowSlider);
        Messages.Subscribe(MsgName.PROGRESS_BAR_VALUE, this, SetValue);
        Messages.Subscribe(MsgName.DOWNLOAD_RUNTIME_BUNDLES_PROGRESS, this, SetValue);
    }
}
