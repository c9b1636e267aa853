/*
 * Paints the items of the draw list from the bottom up, each clipped to the pixels that FindSeen
 * has found for it, and skips those that touch none of the given parts. The list and _maskLooks
 * must be up to date before DrawItems runs, since _seen is worked out from both. Masks stay open
 * on the canvas from one item to the next; _openMask is the innermost of them, and SwitchMask
 * closes and opens only what the next item needs. An item that throws is switched off, and the
 * frame goes on without it.
 */
using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

public sealed partial class Renderer
{
    /// <summary>Of a frame, for preparing what it does not show yet.</summary>
    private static readonly TimeSpan Spare = TimeSpan.FromMilliseconds(2);

    /// <summary>Pixels of a picture that is worth an own layer.</summary>
    private const int LeastQuick = 6000;

    /// <summary>For what the mouse would press.</summary>
    private readonly SKPaint _light = new()
    {
        ColorFilter = SKColorFilter.CreateColorMatrix(
        [
            1.14f, 0, 0, 0, 0.02f,
            0, 1.14f, 0, 0, 0.02f,
            0, 0, 1.14f, 0, 0.02f,
            0, 0, 0, 1, 0,
        ]),
    };

    /// <summary>Draws the items that touch some parts of the screen.</summary>
    /// <param name="copies">Finished pixels to use where there are any.</param>
    private void DrawItems(SKCanvas canvas, IReadOnlyList<SKRectI> parts, PaintedCopies? copies = null)
    {
        FindSeen();
        var began = Stopwatch.GetTimestamp();
        var start = canvas.Save();
        // Each item sets its matrix outright, so the one that the canvas came with has to be
        // combined with it again every time.
        var ground = canvas.TotalMatrix;
        var hasGround = !ground.IsIdentity;
        _openMask = -1;
        for (var i = 0; i < _list.Count; i++)
        {
            ref readonly var item = ref _list[i];
            ref readonly var seen = ref _seen[i];
            var isSeen = Touches(parts, seen.Pixels);

            // What is hidden is drawn once all the same, into nothing: its texts are laid and its pictures sent when it appears.
            if (item.Visual.IsDestroyed || (!isSeen && (IsPlain || item.Visual.IsPrepared || Stopwatch.GetElapsedTime(began) > Spare)))
            {
                // Only what lies below the wall is prepared here, so nothing is when _wall is -1.
                // The spare time is counted from the start of the loop and shared by all items.
                if (copies is not null && i < _wall && item is { Alpha: > 0, Visual: { IsDestroyed: false, IsPrepared: true } } && Stopwatch.GetElapsedTime(began) <= Spare)
                {
                    PrepareCopy(copies, canvas, item);
                }
                else
                {
                    copies?.Keep(item.Visual);
                }

                continue;
            }

            // Hidden items leave the masks as they are: their clip is empty, so it makes no
            // difference which one is open.
            if (isSeen && item.Mask != _openMask)
            {
                SwitchMask(canvas, item.Mask, ground);
            }

            // A hidden item may have an alpha of 0 just now, so it is prepared with 1.
            var context = new DrawContext(canvas, isSeen ? item.Alpha : 1, PixelsPerUnit(item.ToPixels));
            var isLit = isSeen && item.IsLit && !item.Visual.Glows;
            // Restoring to this count undoes the clip and the light's layer, and also whatever a
            // visual that threw has left open.
            var inside = canvas.SaveCount;
            try
            {
                item.Visual.IsPrepared = true;
                Pages.IsHidden = !isSeen;
                if (copies is not null && isSeen && FindQuick(item, seen.Pixels) is { } quick)
                {
                    // What lies above the quick picture goes to the canvas returned here. No mask
                    // is left open on the old one, since FindQuick takes only items without a mask
                    // and SwitchMask has closed the others; nor has this item saved anything yet
                    // that would need restoring.
                    canvas = _painter!.Add(quick);
                    if (Notes is not null)
                    {
                        Notes.Quick++;
                        Notes.NoteDrawn(item.Visual, seen.Pixels, SKRect.Empty);
                    }

                    continue;
                }

                var hasHole = isSeen && !seen.Hole.IsEmpty;
                if (seen.IsCut || !isSeen || isLit || hasHole)
                {
                    canvas.Save();
                    // The matrix may still be that of the item before, while the seen part is in
                    // pixels of the screen. Rounding outwards keeps edges that are covered in
                    // part: 10.2 to 20.4 becomes 10 to 21.
                    canvas.SetMatrix(ground);
                    canvas.ClipRect(isSeen ? SKRectI.Ceiling(seen.Pixels, outwards: true) : SKRect.Empty);
                    if (hasHole)
                    {
                        canvas.ClipRect(seen.Hole, SKClipOperation.Difference);
                    }
                }

                if (isLit)
                {
                    // The filter is applied to the layer as a whole when it is restored below; the
                    // clip set before keeps it to the seen part.
                    canvas.SaveLayer(_light);
                }

                // A hidden item goes past the copies, because its own Draw has to run for it to be
                // prepared.
                if (!isSeen || copies?.Draw(canvas, item, context) != true)
                {
                    var matrix = ToSkia(item.ToPixels);
                    canvas.SetMatrix(hasGround ? ground.PreConcat(matrix) : matrix);
                    item.Visual.Draw(context);
                    if (isSeen)
                    {
                        Notes?.NoteDrawn(item.Visual, seen.Pixels, seen.Hole);
                    }
                }
            }
            catch (Exception error)
            {
                SwitchOff(item.Visual, error);
            }

            canvas.RestoreToCount(inside);
            Pages.IsHidden = false;
        }

        // No mask contains -1, so this ends all that the last item left open, before the canvas
        // itself is restored.
        SwitchMask(canvas, -1, ground);
        canvas.RestoreToCount(start);
    }

    /// <summary>Behind a wall waits the next screen: its copies are made before it falls, or the first frame would have to paint all of it.</summary>
    private void PrepareCopy(PaintedCopies copies, SKCanvas canvas, in DrawItem item)
    {
        Pages.IsHidden = true;
        try
        {
            copies.Prepare(item, new DrawContext(canvas, item.Alpha, PixelsPerUnit(item.ToPixels)));
        }
        catch (Exception error)
        {
            SwitchOff(item.Visual, error);
        }

        // Reached after an error too, as it is caught above; otherwise the items that follow would
        // be drawn as hidden.
        Pages.IsHidden = false;
    }

    private static void SwitchOff(Visual visual, Exception error)
    {
        Log.Exception(error, $"{visual} could not draw and is switched off");
        visual.Enabled = false;
    }

    /// <summary>For large pictures without a mask. What covers others and stands still is copied sooner.</summary>
    private QuickPicture? FindQuick(in DrawItem item, SKRect pixels) =>
        item is { Mask: < 0, IsLit: false, Visual: Picture picture } && Area(pixels) > LeastQuick && (picture.Glows || !picture.LastShown.IsAtRest) && _painter!.TakesQuick
            ? picture.FindQuick(item, PixelsPerUnit(item.ToPixels), SKRectI.Ceiling(pixels, outwards: true))
            : null;

    /// <summary>
    /// Edges that only meet do not count: 0 to 10 and 10 to 20 share no pixel.
    /// </summary>
    private static bool Touches(IReadOnlyList<SKRectI> parts, SKRect pixels)
    {
        for (var i = 0; i < parts.Count; i++)
        {
            if (pixels.IntersectsWith(parts[i]))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// The root of the area that one square unit takes, so turning and mirroring change nothing: a
    /// scale of 2 by 8 gives 4.
    /// </summary>
    private static float PixelsPerUnit(in Matrix3x2 toPixels) => MathF.Sqrt(MathF.Abs(toPixels.GetDeterminant()));

    /// <summary>
    /// Keeps open what both masks have in common. With masks 1 and 2 both inside 0, going from 1 to
    /// 2 ends 1, keeps 0 and begins 2.
    /// </summary>
    private void SwitchMask(SKCanvas canvas, int wanted, in SKMatrix ground)
    {
        while (_openMask >= 0 && !IsWithin(wanted, _openMask))
        {
            var open = _list.MaskAt(_openMask);
            // The items drawn inside have set matrices of their own, so the mask's is put back
            // before it ends.
            canvas.SetMatrix(ground.PreConcat(ToSkia(open.ToPixels)));
            open.Mask.End(canvas, _maskPaint, PixelsPerUnit(open.ToPixels));
            _openMask = open.Parent;
        }

        if (wanted != _openMask)
        {
            Open(canvas, wanted, ground);
        }
    }

    /// <summary>
    /// Begins the outer masks first, up to the one already open. That one must be -1 or contain the
    /// wanted mask, which SwitchMask sees to; otherwise the recursion would run past the outermost.
    /// </summary>
    private void Open(SKCanvas canvas, int wanted, in SKMatrix ground)
    {
        var mask = _list.MaskAt(wanted);
        if (mask.Parent != _openMask)
        {
            Open(canvas, mask.Parent, ground);
        }

        canvas.SetMatrix(ground.PreConcat(ToSkia(mask.ToPixels)));
        mask.Mask.Begin(canvas);
        _openMask = wanted;
    }

    /// <summary>
    /// A mask counts as within itself, so one that is wanted again stays open.
    /// </summary>
    private bool IsWithin(int index, int outer)
    {
        for (; index >= 0; index = _list.MaskAt(index).Parent)
        {
            if (index == outer)
            {
                return true;
            }
        }

        return false;
    }
}
