using System.Numerics;

namespace Velmora.Game;

/// <summary>The streaks of a reel that runs too fast to be read: blurred symbols that race down and come in again above.</summary>
public sealed class SpinBlur : Behaviour
{
    private const float UnitsForSpeed = 9;
    private const float SlowestStep = 62;

    private float _spacing;
    private float _scroll;

    /// <summary>The blurred symbols, from the top.</summary>
    public List<SceneObject> streaks { get; set; } = [];

    /// <summary>3 to 9: no two reels race alike.</summary>
    public float _SpinSpeed { get; set; } = 3;

    protected override void OnEnabled()
    {
        // Only the template's own places tell the spacing: after a run the first streak may hang below the second.
        if (_spacing == 0)
        {
            _spacing = streaks.Count > 1 ? streaks[0].LocalPosition.Y - streaks[1].LocalPosition.Y : 1;
        }

        _scroll = Random.Shared.NextSingle() * _spacing * streaks.Count;
        Place();
    }

    protected override void OnUpdate()
    {
        _scroll += SlowestStep + (_SpinSpeed * UnitsForSpeed);
        Place();
    }

    private void Place()
    {
        var length = _spacing * streaks.Count;
        for (var i = 0; i < streaks.Count; i++)
        {
            var way = (_scroll + (_spacing * i)) % length;
            streaks[i].LocalPosition = new Vector2(0, (length / 2) - way);
        }
    }
}
