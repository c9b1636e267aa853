using System.Numerics;

namespace Velmora.Game;

/// <summary>Clouds that close the gap between two pages while the strip moves, and draw back when it rests.</summary>
public sealed class StripSeam : Behaviour
{
    /// <summary>Units the strip has moved when the clouds are out.</summary>
    private const float FullAt = 160;

    private WindowsManager strip = null!;

    [FromTemplate] public SceneObject clouds { get; set; } = null!;

    protected override void OnCreated() => strip = Object.GetInParents<WindowsManager>()!;

    protected override void OnLateUpdate()
    {
        var step = strip.PageStep;
        var away = MathF.Abs(Object.Parent!.LocalPosition.X) % step;
        var width = Math.Clamp(Math.Min(away, step - away) / FullAt, 0, 1);
        if (clouds.LocalScale.X != width || clouds.ActiveSelf != width > 0.01f)
        {
            clouds.SetActive(width > 0.01f);
            clouds.LocalScale = new Vector2(width, 1);
        }
    }
}
