/*
 * Flattens the scene tree into items with their final matrix, opacity and mask, and puts them in
 * drawing order. Fill first walks the world, where it collects canvases without entering them,
 * then sorts these and walks each as a layer of its own. Visit hands inherited state down the
 * tree, and Add stores each visual with a packed sort key. Readers go through the indexer, whose
 * results hold until the next Fill.
 */
using System.Numerics;

namespace Velmora.Engine;

/// <summary>One visual and where it goes.</summary>
/// <param name="ToPixels">From the visual's drawing space to the screen.</param>
/// <param name="Mask">Index of the innermost mask above, or -1.</param>
internal readonly record struct DrawItem(Visual Visual, Matrix3x2 ToPixels, float Alpha, int Mask, bool TakesInput, bool IsLit);

/// <summary>A mask met on the way down.</summary>
/// <param name="ToPixels">From the upper left corner of its rectangle, Y down.</param>
internal readonly record struct MaskItem(Mask Mask, Matrix3x2 ToPixels, int Parent);

/// <summary>The live visuals of a stage in the order they are drawn. Kept from frame to frame, so that filling it makes no garbage.</summary>
internal sealed class DrawList
{
    private const int OrderBias = 1 << 23;

    private readonly List<Canvas> _canvases = [];
    private readonly List<MaskItem> _masks = [];
    private DrawItem[] _items = new DrawItem[256];
    private long[] _keys = new long[256];
    private int[] _order = new int[256];
    private int _count;
    private bool _needsSort;
    private long _layer;
    private Matrix3x2 _view;
    private SceneObject? _lit;

    public int Count => _count;

    /// <summary>
    /// Items stay in the order of the walk; sorting moves only keys and indices, not the large
    /// structs.
    /// </summary>
    public ref readonly DrawItem this[int index] => ref _items[_order[index]];

    public int MaskCount => _masks.Count;

    public MaskItem MaskAt(int index) => _masks[index];

    public void Fill(Stage stage)
    {
        _canvases.Clear();
        _masks.Clear();
        // Needs the old count, so it comes before the reset; it lets go of visuals from the last
        // frame.
        Array.Clear(_items, 0, _count);
        _count = 0;
        _needsSort = false;
        _layer = 0;
        _lit = stage.Input.Lit;
        _view = stage.MainCamera is { } camera ? WorldView(stage, camera) : default;
        // Without a camera the walk still runs, unseen, because it is what finds the canvases.
        Visit(stage.Root, new Above(1, -1, 0, true, 0), stage.MainCamera is not null);
        SortCanvases();
        for (var i = 0; i < _canvases.Count; i++)
        {
            // Canvases take even layers from 2 up and the world has 0, which leaves odd ones free
            // for content sorted between them. The walk starts from fresh state: opacity, masks
            // and light from above the canvas do not reach it.
            _layer = 2 * (i + 1);
            _view = CanvasView(stage, _canvases[i]);
            Visit(_canvases[i].Object, new Above(1, -1, 0, true, _layer), visible: true);
        }

        // Without a SortingOrder the keys were made in rising order already.
        if (_needsSort)
        {
            Array.Sort(_keys, _order, 0, _count);
        }
    }

    public static Matrix3x2 WorldView(Stage stage, Camera camera)
    {
        // A screen 2048 pixels high and a camera size of 10.24 give 100 pixels per unit. Y is
        // negated because the world's runs up and the screen's down.
        var scale = stage.ScreenSize.Y / (2 * camera.OrthographicSize);
        var centre = camera.Object.WorldPosition;
        return new Matrix3x2(scale, 0, 0, -scale, stage.ScreenSize.X / 2 - centre.X * scale, stage.ScreenSize.Y / 2 + centre.Y * scale);
    }

    public static Matrix3x2 CanvasView(Stage stage, Canvas canvas) =>
        new(canvas.PixelsPerUnit, 0, 0, -canvas.PixelsPerUnit, stage.ScreenSize.X / 2, stage.ScreenSize.Y / 2);

    private void Visit(SceneObject at, Above above, bool visible)
    {
        if (!at.IsActive)
        {
            return;
        }

        if (at == _lit)
        {
            above = above with { IsLit = true };
        }

        // Settings are read in full before a visual is added, so a group or mask also applies to
        // visuals listed ahead of it on the same object.
        var behaviours = at.Behaviours;
        var firstVisual = -1;
        for (var i = 0; i < behaviours.Count; i++)
        {
            var behaviour = behaviours[i];
            if (!behaviour.IsLive)
            {
                continue;
            }

            switch (behaviour)
            {
                case Visual:
                    firstVisual = firstVisual < 0 ? i : firstVisual;
                    break;
                case CanvasGroup group:
                    above = above with { Alpha = above.Alpha * group.Alpha, TakesInput = above.TakesInput && group.TakesInput };
                    break;
                case SortingOrder { AmongCanvases: true } sorting when _layer > 0:
                    var layer = LayerFor(sorting.Order);
                    // Back in the canvas's own layer the order becomes 0, level with its unsorted
                    // content.
                    above = above with { Layer = layer, Order = layer == _layer ? 0 : sorting.Order };
                    _needsSort = true;
                    break;
                case SortingOrder sorting:
                    above = above with { Order = sorting.Order };
                    _needsSort = true;
                    break;
                case Mask mask:
                    _masks.Add(new MaskItem(mask, FromTop(at) * at.WorldMatrix * _view, above.Mask));
                    above = above with { Mask = _masks.Count - 1 };
                    break;
                // Only the world walk collects canvases; one nested in another is visited like a
                // plain object.
                case Canvas canvas when _layer == 0:
                    _canvases.Add(canvas);
                    return;
            }
        }

        if (firstVisual >= 0 && visible)
        {
            for (var i = firstVisual; i < behaviours.Count; i++)
            {
                if (behaviours[i] is Visual { IsLive: true } visual)
                {
                    Add(visual, at, above);
                }
            }
        }

        var children = at.Children;
        for (var i = 0; i < children.Count; i++)
        {
            Visit(children[i], above, visible);
        }
    }

    private void Add(Visual visual, SceneObject at, in Above above)
    {
        if (_count == _items.Length)
        {
            Array.Resize(ref _items, _count * 2);
            Array.Resize(ref _keys, _count * 2);
            Array.Resize(ref _order, _count * 2);
        }

        var corner = visual.DrawsDown ? FromTop(at) : Matrix3x2.CreateTranslation(at.RectMin);
        _items[_count] = new DrawItem(visual, corner * at.WorldMatrix * _view, above.Alpha, above.Mask, above.TakesInput, above.IsLit);
        // Layer, order and running number share one key, compared in that sequence. The bias makes
        // negative orders sortable, -1 becoming 8388607 and 0 becoming 8388608, and the clamp
        // keeps them out of the layer's bits. The running number settles ties in tree order, which
        // Array.Sort alone would not keep.
        _keys[_count] = (above.Layer << 48) | ((long)Math.Clamp(above.Order + OrderBias, 0, (OrderBias * 2) - 1) << 24) | (uint)_count;
        _order[_count] = _count;
        _count++;
    }

    private static Matrix3x2 FromTop(SceneObject at)
    {
        var corner = at.RectMin;
        // Turns Y over at the top edge: with a lower left corner of (-50, -20) and a size of (100,
        // 40), (0, 0) lands on (-50, 20).
        return new Matrix3x2(1, 0, 0, -1, corner.X, corner.Y + at.Size.Y);
    }

    /// <summary>Just above the last canvas of at most this order. The own canvas's order changes nothing.</summary>
    private long LayerFor(int order)
    {
        var below = 0;
        while (below < _canvases.Count && _canvases[below].Order <= order)
        {
            below++;
        }

        // With canvases of order 0, 10 and 20, order 15 passes two and gets layer 5, between 4 and
        // 6; order -1 passes none and gets 1, just above the world. Callers are inside a canvas,
        // so _layer is at least 2 and the index never falls below 0.
        return 2 * below == _layer && _canvases[below - 1].Order == order ? _layer : (2 * below) + 1;
    }

    private void SortCanvases()
    {
        // Few and nearly always in order; equal ones keep the order of the tree.
        for (var i = 1; i < _canvases.Count; i++)
        {
            for (var j = i; j > 0 && _canvases[j - 1].Order > _canvases[j].Order; j--)
            {
                (_canvases[j - 1], _canvases[j]) = (_canvases[j], _canvases[j - 1]);
            }
        }
    }

    /// <summary>
    /// Passed by value, so what one object changes reaches its children but not its siblings.
    /// </summary>
    private readonly record struct Above(float Alpha, int Mask, int Order, bool TakesInput, long Layer, bool IsLit = false);
}
