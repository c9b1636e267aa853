/*
 * Keeps the picture painted last and works out which parts of the screen differ from it.
 * FindChanges compares each item with its visual's LastShown, collects old and new pixels in
 * _changed and then records the new state; DrawChanges has just those parts painted, while MayStay
 * serves a canvas that is painted whole. Both first bring the list and the mask looks up to date,
 * then ask CanWait, and only then call FindChanges. A step that waits records nothing, so small
 * movements add up against the painted frame until they are too large to leave out.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Renderer
{
    private readonly PaintedCopies _copies = new();
    private readonly ChangedArea _changed = new();
    /// <summary>
    /// Has the same indices as the masks of the list; LookAtMasks fills it anew.
    /// </summary>
    private readonly List<(int Look, SKRect Pixels)> _maskLooks = [];
    private readonly List<(MaskItem Item, int Look, Vector2 Size)> _shownMasks = [];
    /// <summary>
    /// In drawing order, as of the last FindChanges; CanWait compares the list with it place by
    /// place.
    /// </summary>
    private List<Visual> _shown = [];
    private List<Visual> _shownBefore = [];
    private MemoryPainter? _painter;
    private Vector2 _keptScreen;
    private int _keptPacks;
    /// <summary>
    /// Counts calls of FindChanges, not steps: a visual was in the picture before if its LastShown
    /// has the number just below.
    /// </summary>
    private long _frame;

    /// <summary>
    /// Paints with the processor into a surface that still holds the frame painted last, and only what has changed since.
    /// </summary>
    /// <param name="view">The part of the surface that is the stage's screen.</param>
    /// <param name="everything">True when something else has painted on the surface.</param>
    /// <returns>The parts of the screen that were painted.</returns>
    public IReadOnlyList<SKRectI> DrawChanges(SKSurface surface, SKRectI view, SKColor ground, bool everything = false)
    {
        if (_painter?.Surface != surface)
        {
            _painter?.Dispose();
            _painter = new MemoryPainter(surface);
            everything = true;
        }

        Pages.Use(surface.Canvas);
        // Comes before Refresh, as the point of dozing is to save that work too. When everything
        // must be painted, it is not asked and keeps its state.
        if (!everything && Dozes())
        {
            return [];
        }

        Refresh();
        LookAtMasks();
        everything |= _keptScreen != _stage.ScreenSize || _keptPacks != _stage.Assets.Packs.Count;
        // Unlike ||, this calls TakeNews even when everything is to be painted already.
        everything |= Pages.TakeNews();

        if (!everything && CanWait())
        {
            return [];
        }

        _drawnVersion = _stage.Version;
        // Needed even when everything is painted and its parts are replaced below, because it also
        // records what is shown now.
        FindChanges();
        if (everything)
        {
            surface.Canvas.Clear(ground);
            _keptScreen = _stage.ScreenSize;
            _keptPacks = _stage.Assets.Packs.Count;
            _changed.Clear();
            _changed.Add(Screen);
        }

        if (_changed.Parts.Count > 0)
        {
            var canvas = _painter.Begin(Screen);
            _copies.BeginFrame();
            DrawItems(canvas, _changed.Parts, _copies);
            _painter.End(_changed.Parts, view.Location, ground);
            _copies.EndFrame();
            Notes?.NoteFrame(_changed.Parts);
        }

        return _changed.Parts;
    }

    /// <summary>For a canvas that is always painted whole: whether what it shows may stay for another step.</summary>
    /// <param name="everything">True when something else has painted on it.</param>
    public bool MayStay(bool everything)
    {
        Refresh();
        LookAtMasks();
        if (!Pages.TakeNews() && !everything && CanWait())
        {
            return true;
        }

        // The parts are not used here; this records the state that the next CanWait compares with.
        FindChanges();
        return false;
    }

    /// <inheritdoc cref="PaintedCopies.Take"/>
    internal LaterImage? TakeCopy(Visual visual, SKRect needed, out SKRect area) => _copies.Take(visual, needed, out area);

    private SKRectI Screen => SKRectI.Ceiling(new SKRect(0, 0, _stage.ScreenSize.X, _stage.ScreenSize.Y));

    private void FindChanges()
    {
        _frame++;
        _changed.Clear();
        (_shown, _shownBefore) = (_shownBefore, _shown);
        _shown.Clear();
        // The highest earlier index met so far. If A, B, C becomes C, A, B, then C (2) counts as
        // in order, while A (0) and B (1) do not and are repainted, which also covers where they
        // overlap C.
        var last = -1;
        for (var i = 0; i < _list.Count; i++)
        {
            ref readonly var item = ref _list[i];
            var visual = item.Visual;
            var (maskLook, within) = item.Mask < 0 ? (0, (SKRect)Screen) : _maskLooks[item.Mask];
            var pixels = item.Alpha <= 0 ? SKRect.Empty : SKRect.Intersect(PixelsOf(item), within);
            var now = new ShownState(
                _frame, i, visual.LookVersion, item.ToPixels, visual.Object.Size, item.Alpha, maskLook, SKRectI.Ceiling(pixels, outwards: true), item.IsLit, _frame);
            // A reference and not a copy, so it must be read before LastShown is overwritten
            // below.
            ref readonly var before = ref visual.LastShown;
            var wasThere = before.Frame == _frame - 1;
            var isInOrder = wasThere && before.Index > last;
            if (isInOrder)
            {
                last = before.Index;
            }

            if (wasThere && now.IsSame(before))
            {
                // Since keeps the frame of the last change, so it equals _frame only for what is
                // new or different.
                now = now with { Since = before.Since };
            }

            if (!isInOrder || now.Since == _frame)
            {
                _changed.Add(now.Pixels);
                if (wasThere)
                {
                    // The place it has left must be painted too. For a visual that was not there,
                    // this was done in the frame in which it went.
                    _changed.Add(before.Pixels);
                }
            }

            visual.LastShown = now;
            _shown.Add(visual);
        }

        _shownMasks.Clear();
        for (var i = 0; i < _list.MaskCount; i++)
        {
            var item = _list.MaskAt(i);
            _shownMasks.Add((item, item.Mask.Look, item.Mask.Object.Size));
        }

        foreach (var visual in _shownBefore)
        {
            // Not met in the loop above, so it has left the list and its old place must be painted
            // over.
            if (visual.LastShown.Frame != _frame)
            {
                _changed.Add(visual.LastShown.Pixels);
            }
        }
    }

    /// <summary>
    /// A mask's parent must come before it in the list, since its entry is read while the later
    /// ones are being added.
    /// </summary>
    private void LookAtMasks()
    {
        _maskLooks.Clear();
        for (var i = 0; i < _list.MaskCount; i++)
        {
            var item = _list.MaskAt(i);
            var size = item.Mask.Object.Size;
            var (above, within) = item.Parent < 0 ? (1, (SKRect)Screen) : _maskLooks[item.Parent];
            // The parent's look goes into the hash, so a change to an outer mask also repaints
            // what lies in the inner ones. An inverted mask shows what is outside its rectangle,
            // so it cannot narrow the pixels.
            _maskLooks.Add((
                HashCode.Combine(above, item.Mask.Look, item.ToPixels, size),
                item.Mask.Inverted ? within : SKRect.Intersect(Around(item.ToPixels, size, 1), within)));
        }
    }

    private void ReleaseKept()
    {
        _painter?.Dispose();
        _painter = null;
        _copies.Dispose();
    }
}
