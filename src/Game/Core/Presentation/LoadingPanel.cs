namespace Velmora.Game;

/// <summary>A simpler loading screen than that of <see cref="ProgressBar"/>, with the version on it.</summary>
public sealed class LoadingPanel : Behaviour
{
    private Picture LoadingBar = null!;
    private Text buildVerion = null!;
    private CanvasGroup SliderGO = null!;
    private Text loadingProgress = null!;
    private SceneObject? _backgroundTR;

    public void SetBuildVerion(string text) => buildVerion.Value = text;

    public void ShowSlider(bool shown) => SliderGO.Alpha = shown ? 1 : 0;

    public void SetProgress(string text) => loadingProgress.Value = text;

    protected override void OnStart()
    {
        LoadingBar.FillAmount = 0;
        CanvasAdaptation.CoverNarrowScreen(_backgroundTR);
    }
}
