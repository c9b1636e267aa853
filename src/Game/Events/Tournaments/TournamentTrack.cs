using System.Numerics;

namespace Velmora.Game;

/// <summary>A tournament's bar: a track between two amounts of symbols, with a racer at the player's own.</summary>
public sealed class TournamentTrack : Behaviour
{
    private float _value;

    /// <summary>The covered part of the track; its picture fills from the left.</summary>
    [FromTemplate] public Picture Fill { get; set; } = null!;

    /// <summary>Moves along the fill's width.</summary>
    public SceneObject? Racer { get; set; }

    public float MinValue { get; set; }

    public float MaxValue { get; set; } = 1;

    public float Value
    {
        get => _value;
        set
        {
            _value = value;
            var share = MaxValue > MinValue ? Math.Clamp((value - MinValue) / (MaxValue - MinValue), 0, 1) : 1;
            Fill.FillAmount = share;
            if (Racer is not null)
            {
                Racer.AnchorMin = Racer.AnchorMax = new Vector2(share, 0.5f);
            }
        }
    }

    /// <param name="stretch">The start of the track, then its boxes.</param>
    public void Set(IReadOnlyList<int> stretch, uint symbols)
    {
        (MinValue, MaxValue) = (stretch[0], stretch[^1]);
        Value = symbols;
    }

    /// <summary>Puts the boxes' pictures where their amounts lie on a track of this length.</summary>
    public static void PlaceBoxes(IReadOnlyList<Picture> boxes, IReadOnlyList<int> stretch, float length)
    {
        for (var i = 0; i < boxes.Count; i++)
        {
            boxes[i].Object.SetActive(i < stretch.Count - 1);
            if (i < stretch.Count - 1)
            {
                boxes[i].Object.AnchoredPosition = new Vector2(length / Math.Max(1, stretch[^1] - stretch[0]) * (stretch[i + 1] - stretch[0]), 6);
            }
        }
    }

    public Tween MoveTo(uint symbols, float seconds) => Tween.Value(Object, _value, symbols, seconds, value => Value = value).Ease(Ease.Linear);
}
