using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// Somebody who goes to and fro, rests at the ends and turns round. It moves in every third frame only, and then by less than a
/// pixel or two: a village at rest is painted no more often for it.
/// </summary>
public sealed class Wanderer : Behaviour
{
    private const int Frames = 3;
    private const float LongestRest = 7;

    private Vector2 _goal;
    private float _rest;

    public Vector2 from { get; set; }

    public Vector2 to { get; set; }

    /// <summary>Units a second.</summary>
    public float pace { get; set; } = 20;

    [FromTemplate] private SceneObject look = null!;

    protected override void OnStart()
    {
        Object.LocalPosition = Vector2.Lerp(from, to, Random.Shared.NextSingle());
        TurnTo(Random.Shared.Next(2) == 0 ? from : to);
    }

    protected override void OnUpdate()
    {
        if (Clock.Frame % Frames != 0)
        {
            return;
        }

        var seconds = Clock.Delta * Frames;
        if (_rest > 0)
        {
            _rest -= seconds;
            return;
        }

        var way = _goal - Object.LocalPosition;
        var step = pace * seconds;
        if (way.Length() > step)
        {
            Object.LocalPosition += way / way.Length() * step;
            return;
        }

        Object.LocalPosition = _goal;
        _rest = 1 + (Random.Shared.NextSingle() * (LongestRest - 1));
        TurnTo(_goal == from ? to : from);
    }

    private void TurnTo(Vector2 goal)
    {
        _goal = goal;
        look.LocalScale = new Vector2(goal.X < Object.LocalPosition.X ? -1 : 1, 1);
    }
}
