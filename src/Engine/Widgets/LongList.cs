using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// The content of a scroll view with many rows of one height. Only those in sight exist: a row that leaves it is lent to the next
/// one that comes. What else the content holds, above the rows, keeps its place. Its pivot is the middle of its top.
/// </summary>
public sealed class LongList : Behaviour
{
    private const float GlideSeconds = 0.25f;

    private readonly List<ulong> _keys = [];
    private readonly Dictionary<ulong, SceneObject> _shown = [];
    private readonly List<ulong> _leaving = [];
    private readonly Stack<SceneObject> _spare = [];
    private (int First, int End) _inSight;

    /// <summary>A row comes into sight, to be filled with what belongs to its key.</summary>
    public event Action<SceneObject, ulong>? RowComes;

    [FromTemplate] public ScrollView View { get; set; } = null!;

    [FromTemplate] public Template Row { get; set; } = null!;

    /// <summary>From one row to the next.</summary>
    public float Step { get; set; } = 180;

    /// <summary>Room above the first row.</summary>
    public float Head { get; set; }

    /// <summary>Room below the last one.</summary>
    public float Foot { get; set; }

    /// <summary>The rows in sight.</summary>
    public IReadOnlyDictionary<ulong, SceneObject> Shown => _shown;

    /// <summary>Shows these rows, each key once. Those in sight glide to their new places.</summary>
    public void Show(IEnumerable<ulong> keys)
    {
        _keys.Clear();
        _keys.AddRange(keys);
        Object.Size = new Vector2(Object.Size.X, Head + (_keys.Count * Step) + Foot);
        _inSight = default;
        foreach (var (key, row) in _shown)
        {
            var place = _keys.IndexOf(key);
            if (place < 0)
            {
                _leaving.Add(key);
            }
            else if (row.LocalPosition != PlaceOf(place))
            {
                Tween.MoveLocal(row, PlaceOf(place), GlideSeconds).Ease(Ease.OutCubic);
            }
        }

        TakeBack();
        Fill();
    }

    /// <summary>Scrolls, if it has to, until a row is in sight.</summary>
    public void Reveal(ulong key)
    {
        var room = Object.Size.Y - View.Object.Size.Y;
        var (top, bottom) = Sight();
        if (_keys.IndexOf(key) is >= 0 and var place && room > 0 && (Head + (place * Step) < top || Head + ((place + 1) * Step) > bottom - Foot))
        {
            View.NormalizedPosition = new Vector2(1, 1 - Math.Clamp((Head + (place * Step)) / room, 0, 1));
        }
    }

    /// <summary>Follows the scroll view, whoever moved it.</summary>
    protected override void OnLateUpdate() => Fill();

    private void Fill()
    {
        var (top, bottom) = Sight();

        // One more on either side: the view may still move in this frame.
        var first = Math.Clamp((int)MathF.Floor((top - Head) / Step) - 1, 0, _keys.Count);
        var end = Math.Clamp((int)MathF.Ceiling((bottom - Head) / Step) + 1, first, _keys.Count);
        if (_inSight == (first, end))
        {
            return;
        }

        _inSight = (first, end);
        foreach (var key in _shown.Keys)
        {
            var place = _keys.IndexOf(key);
            if (place < first || place >= end)
            {
                _leaving.Add(key);
            }
        }

        TakeBack();
        for (var place = first; place < end; place++)
        {
            if (!_shown.ContainsKey(_keys[place]))
            {
                Lend(place);
            }
        }
    }

    private void TakeBack()
    {
        foreach (var key in _leaving)
        {
            _shown.Remove(key, out var row);
            Tween.Kill(row!);
            row!.SetActive(false);
            _spare.Push(row);
        }

        _leaving.Clear();
    }

    private void Lend(int place)
    {
        if (!_spare.TryPop(out var row))
        {
            row = Row.Instantiate(Object);
            row.AnchorMin = row.AnchorMax = new Vector2(0.5f, 1);
        }

        _shown.Add(_keys[place], row);
        row.LocalPosition = PlaceOf(place);
        row.SetActive(true);
        RowComes?.Invoke(row, _keys[place]);
    }

    private Vector2 PlaceOf(int place) => new(0, -Head - ((place + 0.5f) * Step));

    /// <summary>The part of the content that the view shows, measured down from the content's top.</summary>
    private (float Top, float Bottom) Sight()
    {
        var view = View.Object;
        return (-Object.ToLocal(view.ToWorld(view.RectMin + view.Size)).Y, -Object.ToLocal(view.ToWorld(view.RectMin)).Y);
    }
}
