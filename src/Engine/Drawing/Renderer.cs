using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Draws the stage, and knows what lies under a point of the screen.</summary>
public sealed class Renderer(Stage stage) : IDisposable
{
    public void Draw(SKCanvas canvas) => _ = stage;

    /// <summary>The topmost touchable visual at a pixel of the screen (origin upper left).</summary>
    public Visual? HitTest(Vector2 pixel) => null;

    /// <summary>A pixel of the screen in the space that an object lives in: its canvas, or the world.</summary>
    public Vector2 ToWorld(Vector2 pixel, SceneObject near) => pixel;

    public void Dispose()
    {
    }
}
