using System.Numerics;

namespace Velmora.Engine;

/// <summary>Lies between two other objects wherever they go: a rope, a beam. The object's pivot must be its left end.</summary>
public sealed class Tether : Behaviour
{
    [FromTemplate] public SceneObject From { get; set; } = null!;

    [FromTemplate] public SceneObject To { get; set; } = null!;

    protected override void OnLateUpdate()
    {
        var start = Object.Parent!.ToLocal(From.WorldPosition);
        var way = Object.Parent.ToLocal(To.WorldPosition) - start;
        Object.LocalPosition = start;
        Object.LocalRotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        Object.Size = Object.Size with { X = way.Length() };
    }
}
