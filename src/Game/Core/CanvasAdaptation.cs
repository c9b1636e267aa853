namespace Velmora.Game;

/// <summary>Fits the start-up canvases to the shape of the screen: the narrower it is, the more its width counts.</summary>
public static class CanvasAdaptation
{
    public static void Adapt(Canvas canvas)
    {
        var aspect = canvas.Stage.Aspect;
        canvas.Match = aspect >= 0.5625f ? 1f : aspect > 0.45f ? 0.6f : 0.52f;
    }

    /// <summary>The very narrowest screens see beyond the background's edge: it grows a little there.</summary>
    public static void CoverNarrowScreen(SceneObject? background)
    {
        if (background is not null && background.Stage.Aspect <= 0.45f)
        {
            background.LocalScale = new(1.07f);
        }
    }
}
