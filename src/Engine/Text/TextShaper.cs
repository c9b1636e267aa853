/*
 * Turns a text request into glyph runs, inline pictures, link areas and measures, all written into
 * a TextLayout. Lay empties the layout and tries LayCounter, which places short numbers from known
 * widths; whatever that refuses goes to LayText. LayText hands styled spans to the layout
 * library's block, evens out centred lines, and lets Collect copy the result. Both ways work with
 * the block and blob builder of the Fonts they are given, so calls that share one must not
 * overlap.
 */
using System.Buffers;
using System.Numerics;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>What a text asks of its layout.</summary>
/// <param name="Width">Lines break beyond this; null never breaks them.</param>
/// <param name="Box">Width within which lines are placed to the left, in the middle or to the right.</param>
/// <param name="Side">0 left, 0.5 middle, 1 right.</param>
internal readonly record struct TextRequest(string Text, TextStyle Style, float Size, bool Markup, float? Width, float Box, float Side, int MaxLines);

/// <summary>Puts glyphs in their places.</summary>
internal static class TextShaper
{
    /// <summary>
    /// Height of an inline picture as a part of the font size around it: 46 at size 40.
    /// </summary>
    private const float PictureHeight = 1.15f;
    /// <summary>
    /// Above this many lines EvenLines is not tried, as it lays the block out seven more times.
    /// </summary>
    private const int MostEvenLines = 6;

    /// <summary>
    /// Neither "&lt;" nor "&amp;" nor a line break is among them, so a text with markup or several
    /// lines does not take the short way.
    /// </summary>
    private static readonly SearchValues<char> CounterLetters = SearchValues.Create("0123456789 ,.:+-x/%$()KMBT");

    public static void Lay(TextLayout layout, Fonts fonts, in TextRequest request, Func<string, Sprite?> findIcon)
    {
        // This disposes the blobs of the layout before, so no run taken from it may be drawn after
        // this call. An empty text leaves no lines and a size of zero.
        layout.Clear();
        if (request.Text.Length == 0)
        {
            return;
        }

        // LayCounter writes to the layout only once it is sure to succeed, so LayText starts with
        // an empty one.
        if (!LayCounter(layout, fonts, request))
        {
            LayText(layout, fonts, request, findIcon);
        }
    }

    /// <summary>Numbers that may change every frame: one line without shaping, from widths measured once.</summary>
    private static bool LayCounter(TextLayout layout, Fonts fonts, in TextRequest request)
    {
        var text = request.Text;
        // The limit also bounds the two buffers on the stack below.
        if (text.Length > 64 || text.AsSpan().ContainsAnyExcept(CounterLetters))
        {
            return false;
        }

        var face = fonts.Sized(request.Style.Font, request.Style.Weight, request.Size);
        Span<ushort> glyphs = stackalloc ushort[text.Length];
        Span<SKPoint> places = stackalloc SKPoint[text.Length];
        var digit = face.Width('0');
        var x = 0f;
        for (var i = 0; i < text.Length; i++)
        {
            var width = face.Width(text[i]);
            // With even digits each takes the width of "0" and stands in its middle, so a changing
            // number does not jitter: a "1" of width 6 in a cell of 10 moves right by 2, and the
            // next letter starts 10 further on.
            var cell = request.Style.EvenDigits && char.IsAsciiDigit(text[i]) ? digit : width;
            glyphs[i] = face.Glyph(text[i]);
            places[i] = new SKPoint(x + (cell - width) / 2, 0);
            x += cell + request.Style.Spacing;
        }

        // No spacing follows the last letter; left in, it would push the text off its middle.
        x -= request.Style.Spacing;
        // Without a width this comparison is false, so a text that must not break is accepted at
        // any length.
        if (x > request.Width)
        {
            return false;
        }

        var metrics = face.Font.Metrics;
        var shift = (request.Box - x) * request.Side;
        for (var i = 0; i < places.Length; i++)
        {
            // Ascent is negative in Skia, so its opposite puts the baseline as far down as the
            // letters rise and the line's top at 0.
            places[i] = new SKPoint(places[i].X + shift, -metrics.Ascent);
        }

        fonts.Blobs.AddPositionedRun(glyphs, face.Font, places);
        layout.Runs.Add(new GlyphRun(fonts.Blobs.Build()!, null));
        layout.LineHeight = metrics.Descent - metrics.Ascent;
        layout.Size = new Vector2(x, layout.LineHeight);
        layout.Lines = 1;
        return true;
    }

    private static void LayText(TextLayout layout, Fonts fonts, in TextRequest request, Func<string, Sprite?> findIcon)
    {
        var style = request.Style;
        var block = fonts.Block;
        // The block still has the settings of the text before, and EvenLines changes its MaxWidth,
        // so each one is set again here.
        block.Clear();
        block.FontMapper = fonts;
        block.MaxWidth = request.Width;
        block.MaxLines = request.MaxLines > 0 ? request.MaxLines : null;
        block.EllipsisEnabled = true;
        // Collect moves the lines to their side itself, since the box may be wider than the width
        // at which lines break.
        block.Alignment = TextAlignment.Left;
        var spans = request.Markup && Markup.IsIn(request.Text)
            ? Markup.Read(request.Text, request.Size, findIcon)
            : [new MarkupSpan(request.Text, false, 1, null, null, null)];
        foreach (var span in spans)
        {
            var size = request.Size * span.SizeScale;
            var look = new SpanStyle(span)
            {
                FontFamily = style.Font,
                FontSize = size,
                FontWeight = span.Bold ? style.BoldWeight : style.Weight,
                LetterSpacing = style.Spacing,
                LineHeight = style.LineHeight,
            };
            if (span.Icon is { } icon)
            {
                // A letter keeps the place; what it lacks in width is put behind it.
                look.LetterSpacing = PictureWidth(icon, size) - fonts.Sized(style.Font, look.FontWeight, size).Width('x');
            }

            block.AddText(span.Icon is null ? span.Text : "x", look);
        }

        block.Layout();
        // A text already cut short is left alone. For one that does not break there is no width to
        // narrow.
        if (request is { Side: 0.5f, Width: { } room } && block.Lines.Count is > 1 and <= MostEvenLines && !block.Truncated)
        {
            EvenLines(block, room);
        }

        var width = Widest(block);

        layout.Size = new Vector2(width, block.MeasuredHeight);
        layout.Lines = block.Lines.Count;
        layout.BreaksWord = BreaksWord(block);
        layout.IsCut = block.Truncated;
        layout.LineHeight = block.Lines.Count > 0 ? block.Lines[0].Height : request.Size;
        // Has to follow the last Layout call, as it reads the lines from the block and moves their
        // glyphs in place.
        Collect(layout, fonts, block, request);
    }

    /// <summary>Centred lines of much the same length, rather than a last word on a line of its own.</summary>
    private static void EvenLines(TextBlock block, float room)
    {
        // Searches for the narrowest width that needs no more lines and tears no word. High stays
        // at a width that passed, or at the full room. With room 400 and a widest line of 360 it
        // starts between 180 and 400 and tries 290; six halvings bring 220 down to about 3.4.
        var lines = block.Lines.Count;
        var (low, high) = (Widest(block) / 2, room);
        for (var i = 0; i < 6; i++)
        {
            var width = (low + high) / 2;
            block.MaxWidth = width;
            block.Layout();
            if (block.Lines.Count > lines || Widest(block) > width || BreaksWord(block))
            {
                low = width;
            }
            else
            {
                high = width;
            }
        }

        // The last try may have failed, so the block is laid out once more at the width that is
        // kept.
        block.MaxWidth = high;
        block.Layout();
    }

    private static float Widest(TextBlock block)
    {
        var width = 0f;
        foreach (var line in block.Lines)
        {
            width = MathF.Max(width, line.Width);
        }

        return width;
    }

    /// <summary>
    /// Looks at the two characters on either side of each line's end. "1,000" broken behind its
    /// comma counts as torn; "well-known" broken behind its hyphen does not, nor does a break after
    /// a blank.
    /// </summary>
    private static bool BreaksWord(TextBlock block)
    {
        for (var i = 0; i < block.Lines.Count - 1; i++)
        {
            var next = block.Lines[i].End;
            if (next > 0 && next < block.CodePoints.Length && GoesOn(block.CodePoints[next - 1]) && (IsLetter(block.CodePoints[next]) || block.CodePoints[next] == '-'))
            {
                return true;
            }
        }

        return false;

        // Points and commas stand within numbers.
        static bool GoesOn(int codePoint) => codePoint is '.' or ',' || IsLetter(codePoint);

        // The Rune constructor throws on a value that is no Unicode scalar, so validity is asked
        // first.
        static bool IsLetter(int codePoint) => Rune.IsValid(codePoint) && Rune.IsLetterOrDigit(new Rune(codePoint));
    }

    /// <summary>
    /// Keeps the picture's proportions: 64 by 32 at size 40 becomes 92 wide. LayText reserves room
    /// by it and Collect draws by it, so both must use the same sum. The lower bound of 1 prevents
    /// a division by zero.
    /// </summary>
    private static float PictureWidth(Sprite picture, float size) => size * PictureHeight * picture.Size.X / MathF.Max(1, picture.Size.Y);

    private static void Collect(TextLayout layout, Fonts fonts, TextBlock block, in TextRequest request)
    {
        // One blob for all glyphs of the text's own colour, one for each that has another.
        var hasOwn = false;
        foreach (var line in block.Lines)
        {
            // Each line is moved by itself: one 60 wide in a box of 100 moves 20 when centred and
            // 40 when set to the right.
            var shift = (request.Box - line.Width) * request.Side;
            foreach (var run in line.Runs)
            {
                var span = (run.Style as SpanStyle)?.Span;
                var place = SKRect.Create(run.XCoord + shift, line.YCoord, run.Width, line.Height);
                if (span?.Link is { } link)
                {
                    // One area for each run, so a link that goes over two lines can be tapped on
                    // both.
                    layout.Links.Add(new LinkArea(place, link));
                }

                if (span?.Icon is { } icon)
                {
                    var size = run.Style.FontSize;
                    var height = size * PictureHeight;
                    // The picture's middle stands 0.36 of the size above the baseline: at size 40
                    // it reaches from 37.4 above to 8.6 below.
                    var middle = line.YCoord + line.BaseLine - size * 0.36f;
                    layout.Pictures.Add(new InlinePicture(
                        icon, SKRect.Create(place.Left, middle - height / 2, PictureWidth(icon, size), height)));
                }
                else if (run.Glyphs.Length > 0 && span?.Color is null)
                {
                    AddGlyphs(fonts, run, shift);
                    hasOwn = true;
                }
            }
        }

        if (hasOwn)
        {
            // The builder gathers runs until Build, so this blob must be finished before the
            // coloured runs are added, or they would fall into it. With nothing gathered Build
            // gives null, hence the check.
            layout.Runs.Add(new GlyphRun(fonts.Blobs.Build()!, null));
        }

        foreach (var line in block.Lines)
        {
            foreach (var run in line.Runs)
            {
                if (run.Style is SpanStyle { Span: { Icon: null, Color: { } color } } && run.Glyphs.Length > 0)
                {
                    AddGlyphs(fonts, run, (request.Box - line.Width) * request.Side);
                    layout.Runs.Add(new GlyphRun(fonts.Blobs.Build()!, color));
                }
            }
        }
    }

    private static void AddGlyphs(Fonts fonts, FontRun run, float shift)
    {
        var places = run.GlyphPositions.AsSpan();
        for (var i = 0; i < places.Length; i++)
        {
            // This writes into the run's own positions, so a run may pass here only once for each
            // layout. Collect's two passes keep to that: the first takes runs without a colour,
            // the second those with one.
            places[i].X += shift;
        }

        // The face is the one found for this run, which need not be the style's, and the size
        // already includes the span's scale.
        var font = fonts.Sized(run.Typeface, run.Style.FontWeight, run.Style.FontSize).Font;

        // The end of a line is a letter too, one that no font can draw.
        var drawn = run.CodePoints.Length > 0 && run.CodePoints[run.CodePoints.Length - 1] is '\n' or 0x2029 ? places.Length - 1 : places.Length;
        fonts.Blobs.AddPositionedRun(run.Glyphs.AsSpan()[..drawn], font, places[..drawn]);
    }

    /// <summary>The layout library's style, which remembers the span it was made for.</summary>
    private sealed class SpanStyle(MarkupSpan span) : Style
    {
        /// <summary>
        /// Collect gets the link, icon and colour back from here, as the runs it reads carry only
        /// their style.
        /// </summary>
        public MarkupSpan Span { get; } = span;
    }
}
