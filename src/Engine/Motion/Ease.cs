namespace Velmora.Engine;

/// <summary>How a movement spreads over its time.</summary>
public enum Ease
{
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExpo,
    OutExpo,
    InOutExpo,

    /// <summary>Pulls back before it goes.</summary>
    InBack,

    /// <summary>Goes beyond its end and settles.</summary>
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,

    /// <summary>Keeps its start until the end is reached.</summary>
    Step,
}

/// <summary>The curves behind <see cref="Ease"/>.</summary>
public static class Easing
{
    /// <summary>How far beyond its end a "back" curve goes: a tenth of the way.</summary>
    public const float Overshoot = 1.70158f;

    /// <summary>The way done, mostly 0 to 1, at a fraction of the time.</summary>
    public static float At(Ease ease, float t, float overshoot = Overshoot) => ease switch
    {
        Ease.Linear => t,
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
        Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.InQuad => t * t,
        Ease.OutQuad => Turned(Ease.InQuad, t),
        Ease.InOutQuad => Both(Ease.InQuad, t),
        Ease.InCubic => t * t * t,
        Ease.OutCubic => Turned(Ease.InCubic, t),
        Ease.InOutCubic => Both(Ease.InCubic, t),
        Ease.InExpo => t <= 0 ? 0 : t >= 1 ? 1 : MathF.Pow(2, 10 * (t - 1)),
        Ease.OutExpo => Turned(Ease.InExpo, t),
        Ease.InOutExpo => Both(Ease.InExpo, t),
        Ease.InBack => t * t * ((overshoot + 1) * t - overshoot),
        Ease.OutBack => Turned(Ease.InBack, t, overshoot),
        Ease.InOutBack => Both(Ease.InBack, t, overshoot * 1.525f),
        Ease.InElastic => Turned(Ease.OutElastic, t),
        Ease.OutElastic => t <= 0 ? 0 : t >= 1 ? 1 : 1 + MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * 2 * MathF.PI / 0.3f),
        Ease.InOutElastic => Both(Ease.InElastic, t),
        Ease.InBounce => Turned(Ease.OutBounce, t),
        Ease.OutBounce => Bounce(t),
        Ease.InOutBounce => Both(Ease.InBounce, t),
        Ease.Step => t >= 1 ? 1 : 0,
        _ => t,
    };

    private static float Turned(Ease ease, float t, float overshoot = Overshoot) => 1 - At(ease, 1 - t, overshoot);

    private static float Both(Ease ease, float t, float overshoot = Overshoot) =>
        t < 0.5f ? At(ease, 2 * t, overshoot) / 2 : 1 - At(ease, 2 - 2 * t, overshoot) / 2;

    private static float Bounce(float t)
    {
        const float Width = 2.75f;
        const float Height = Width * Width;
        var (middle, floor) = t switch
        {
            < 1 / Width => (0f, 0f),
            < 2 / Width => (1.5f / Width, 0.75f),
            < 2.5f / Width => (2.25f / Width, 0.9375f),
            _ => (2.625f / Width, 0.984375f),
        };
        return Height * (t - middle) * (t - middle) + floor;
    }
}
