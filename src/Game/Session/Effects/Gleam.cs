using System.Numerics;

namespace Velmora.Game;

/// <summary>Makes a button ask to be looked at: light sweeps over it, it swells and shakes, and rests a while.</summary>
internal static class Gleam
{
    private const float ShineSeconds = 1.5f;
    private const float SwellSeconds = 0.2f;

    /// <summary>Goes on until the routine is stopped; <see cref="Rest"/> undoes what it was about.</summary>
    public static IEnumerator<Wait> Run(Shine light)
    {
        var button = light.Object;
        Rest(light);
        while (true)
        {
            light.Play(ShineSeconds);
            yield return Wait.Seconds(ShineSeconds);
            Tween.Scale(button, 1.065f, SwellSeconds);
            yield return Wait.Seconds(SwellSeconds);
            Tween.PunchRotation(button, 1.5f, 0.5f);
            yield return Wait.Seconds(SwellSeconds);
            Tween.Scale(button, 1, SwellSeconds);
            yield return Wait.Seconds(2.5);
        }
    }

    public static void Rest(Shine light)
    {
        Tween.Kill(light.Object);
        (light.Object.LocalScale, light.Object.LocalRotation) = (Vector2.One, 0);
    }
}
