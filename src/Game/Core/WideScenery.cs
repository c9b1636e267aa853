using System.Numerics;

namespace Velmora.Game;

/// <summary>Lets scenery reach the edges of windows that are wider than a phone or tablet.</summary>
public sealed class WideScenery : Behaviour
{
    /// <summary>Width over height that backgrounds cover by themselves.</summary>
    private const float Covered = 0.8f;

    /// <summary>Shown only where there is room to the left and right.</summary>
    public SceneObject? wings { get; set; }

    /// <summary>Grows as the window widens.</summary>
    public SceneObject? grown { get; set; }

    /// <summary>Is stretched as the window widens.</summary>
    public SceneObject? widened { get; set; }

    public static bool IsWide(Stage stage) => stage.Aspect > Covered;

    protected override void OnCreated()
    {
        Stage.ScreenChanged += Fit;
        Fit();
    }

    protected override void OnDestroyed() => Stage.ScreenChanged -= Fit;

    private void Fit()
    {
        var wider = MathF.Max(1, Stage.Aspect / Covered);
        wings?.SetActive(IsWide(Stage));
        grown?.LocalScale = new Vector2(wider);
        widened?.LocalScale = new Vector2(wider, 1);
    }
}
