using System.Numerics;

namespace Velmora.Game;

/// <summary>Lets the sky drift a little as the device is tilted.</summary>
public sealed class SlotBackgroundParallax : Behaviour
{
    private const float Strength = 5;
    private const float DeadZone = 0.3f;

    private Vector2 inputDir;

    public float maxY { get; set; } = 25;

    public float minY { get; set; } = -18;

    public float maxX { get; set; } = 25;

    public float minX { get; set; } = -25;

    /// <summary>Units a second for a pull of the device in g.</summary>
    public static Vector2 Drift(Vector2 acceleration)
    {
        var pull = acceleration * Strength;
        return new Vector2(MathF.Abs(pull.X) <= DeadZone ? 0 : pull.X, MathF.Abs(pull.Y) <= DeadZone ? 0 : -pull.Y);
    }

    protected override void OnUpdate()
    {
        inputDir = Drift(Stage.Device.Facts.Acceleration);
        if (inputDir != Vector2.Zero)
        {
            Object.LocalPosition = Vector2.Clamp(Object.LocalPosition + (inputDir * Clock.Delta), new Vector2(minX, minY), new Vector2(maxX, maxY));
        }
    }
}
