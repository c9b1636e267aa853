namespace Velmora.Game;

/// <summary>The loading bar, at the start and while bundles load in play.</summary>
public sealed class ProgressBar : Behaviour
{
    private const float CatchUpSeconds = 0.25f;

    [FromTemplate] private Picture LoadingBar = null!;
    [FromTemplate] private CanvasGroup SliderGO = null!;
    [FromTemplate] private Text loadingProgress = null!;
    private Tween _filling;

    public void ShowSlider(bool shown) => SliderGO.Alpha = shown ? 1 : 0;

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
