/*
 * Checks how a Text component lays out, draws and reports its words: wrapping, shrinking,
 * alignment, sharpness after scaling, markup and translated keys. The tests make a Text on the
 * fixture's screen, set its properties and look at the drawn pixels or at what the component says
 * of its own layout. Pixels and bounds count upwards from the lower left, so the Top of a drawn
 * rectangle is its lowest edge and its Bottom the highest.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class TextTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no case sees the texts or the
    /// language that another has set.
    /// </summary>
    private readonly DrawingFixture _screen = new();

    [Theory]
    [InlineData("body", "Some words that need lines", 20, 3)]
    [InlineData("body", "Несколько слов для перехода строк", 20, 4)]
    [InlineData("body", "Zoë 名前 😀", 20, 1)]
    [InlineData("title", "A very long title on one line", 24, 1)]
    [InlineData("counter", "1,234,567,890,123", 20, 1)]
    public void Everything_fits_the_rectangle(string style, string value, float size, int atLeast)
    {
        var text = _screen.Make<Text>(10, 10, 80, 80);
        (text.Style, text.Value, text.Size) = (style, value, size);
        _screen.Draw();
        // The count is a lower limit: the Russian words have to break into four lines or more,
        // while 1 asks for no break at all.
        Assert.True(text.LineCount >= atLeast, $"{text.LineCount} lines");
        var drawn = _screen.Drawn();
        Assert.False(drawn.IsEmpty);
        // The box spans 10 to 90 both ways, so glyphs may stand out by one pixel at the sides and
        // by six above and below.
        Assert.True(new SKRectI(9, 4, 91, 96).Contains(drawn), $"{drawn.Left} {drawn.Top} {drawn.Right} {drawn.Bottom}");
    }

    [Theory]
    [InlineData("+2,450,000 coins")]
    [InlineData("Другие приключения")]
    public void A_word_too_long_for_the_line_shrinks_and_stays_whole(string value)
    {
        var text = _screen.Make<Text>(10, 10, 80, 80);
        (text.Style, text.Value, text.Size) = ("body", value, 24);
        _screen.Draw();
        // Each value has one space and so two words. A break inside the long word would make a
        // third line, so exactly two shows that it was shrunk instead.
        Assert.Equal(2, text.LineCount);
    }

    [Fact]
    public void No_line_begins_with_a_hyphen()
    {
        // Wide enough for the first word alone, not with its hyphen.
        var text = _screen.Make<Text>(10, 10, 80, 80);
        (text.Style, text.Size, text.Value) = ("dark", 20, "Harbour");
        // This draw lays out "Harbour" alone, so that the next line can take the word's width from
        // Fit and leave only two units beside it.
        _screen.Draw();
        text.Object.Size = text.Object.Size with { X = text.Fit.To.X - text.Fit.From.X + 2 };
        text.Value = "Harbour-master";
        _screen.Draw();
        Assert.Equal(2, text.LineCount);
        // The hyphen has to stay on the first line with "Harbour", and as there is no room for it
        // the whole text is scaled down.
        Assert.True(text.Fit.Scale < 1);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_text_tells_whether_and_where_it_can_be_read(int maxLines, bool isCut)
    {
        // The box starts at the origin and fills the screen, so the bounds in Fit can be compared
        // with pixels directly.
        var text = _screen.Make<Text>(0, 0, 100, 100);
        (text.Style, text.Size, text.Wrap, text.MaxLines, text.Align) = ("dark", 20, true, maxLines, TextAlign.BottomRight);
        text.Value = "Some words that need lines";
        _screen.Draw();
        var (fit, drawn) = (text.Fit, _screen.Drawn());
        Assert.Equal(isCut, fit.IsCut);
        // Fit has to tell where the ink is, not where the box is: the left edge may differ by 3,
        // and the upper and lower edges may lie up to 10 inside the bounds.
        Assert.InRange(drawn.Left, fit.From.X - 3, fit.From.X + 3);
        Assert.InRange(drawn.Top, fit.From.Y, fit.From.Y + 10);
        Assert.InRange(drawn.Bottom, fit.To.Y - 10, fit.To.Y);
    }

    [Fact]
    public void A_text_that_has_grown_is_sharp_in_the_next_frame()
    {
        var text = _screen.Make<Text>(0, 0, 100, 40);
        (text.Style, text.Size, text.Value) = ("dark", 20, "Grown");
        text.Object.LocalScale = new Vector2(0.6f);
        // A first frame at 0.6 is needed, so that the next one finds the text at another scale
        // than it was last drawn at.
        _screen.Draw();
        text.Object.LocalScale = Vector2.One;
        _screen.Draw();
        var inMotion = Pixels();
        // The frame just after the change is a soft one, and the renderer asks for one more by
        // itself. Once that is drawn it must ask no further, or a still screen would be drawn for
        // ever.
        Assert.True(_screen.Stage.Renderer.NeedsDraw);
        _screen.Draw();
        Assert.False(_screen.Stage.Renderer.NeedsDraw);
        var atRest = Pixels();

        text.Value = "Other";
        text.Value = "Grown";
        _screen.Draw();
        // A value that goes away and comes back between two frames must give the very same pixels
        // as before.
        Assert.Equal(Pixels(), atRest);

        // In motion it is as large and as dark, only softer.
        Assert.NotEqual(atRest, inMotion);
        Assert.InRange(inMotion.Sum(pixel => pixel.Green), atRest.Sum(pixel => pixel.Green) * 0.97, atRest.Sum(pixel => pixel.Green) * 1.03);

        // Runs through the 100 by 100 screen row by row: 250 is column 50 of row 2.
        SKColor[] Pixels() => [.. Enumerable.Range(0, 10_000).Select(i => _screen[i % 100, i / 100])];
    }

    [Fact]
    public void Lines_stand_where_they_are_aligned()
    {
        var text = _screen.Make<Text>(0, 0, 100, 100);
        (text.Style, text.Size, text.Value, text.Align) = ("dark", 20, "Ab", TextAlign.TopRight);
        _screen.Draw();
        var drawn = _screen.Drawn();
        // At the top right the letters must pass 85 of the 100 units in height and begin right of
        // 60. At the bottom left the limits are mirrored.
        Assert.True(drawn is { Right: >= 97, Bottom: > 85, Left: > 60 }, drawn.ToString());
        text.Align = TextAlign.BottomLeft;
        _screen.Draw();
        drawn = _screen.Drawn();
        Assert.True(drawn is { Left: <= 3, Top: < 12, Right: < 40 }, drawn.ToString());
    }

    [Fact]
    public void Markup_colours_links_and_shows_pictures()
    {
        var text = _screen.Make<Text>(0, 0, 100, 40);
        (text.Style, text.Size, text.Align) = ("dark", 20, TextAlign.Left);
        text.Wrap = false;
        text.Value = "<link=terms><color=#FF0000>MM</color></link> <icon=quarters> 1 < 2";
        _screen.Draw();
        // Eight units in lies on the red letters inside the link, and 90 is past them.
        Assert.Equal("terms", text.LinkAt(text.Object.ToWorld(new Vector2(8, 20))));
        Assert.Null(text.LinkAt(text.Object.ToWorld(new Vector2(90, 20))));
        var colours = Enumerable.Range(0, 4000).Select(i => _screen[i % 100, i / 100]).ToHashSet();
        Assert.Contains(SKColors.Red, colours);
        // The markup names no lime, so that colour has to come from the picture.
        Assert.Contains(SKColors.Lime, colours);

        text.ReadsMarkup = false;
        var asWritten = text.PreferredSize;
        text.ReadsMarkup = true;
        // Read as plain characters the tags take up room too, so the text with its markup read
        // must be narrower.
        Assert.True(text.PreferredSize.X < asWritten.X);
    }

    [Fact]
    public void Keys_follow_the_language()
    {
        var text = _screen.Make<Text>(0, 0, 100, 100);
        text.Key = "Test/Hello";
        Assert.Equal("Hello", text.Value);
        var coins = _screen.Make<Text>(0, 0, 100, 100);
        coins.SetKey("Test/Coins", 5);
        Assert.Equal("5 coins", coins.Value);
        var own = _screen.Make<Text>(0, 0, 100, 100);
        own.Key = "Test/Hello";
        // Setting the value by hand lets go of the key, which is why "Bob" outlives the change of
        // language below.
        own.Value = "Bob";

        _screen.Stage.Texts.Language = "RU";
        Assert.Equal(["Привет", "Монет: 5", "Bob"], [text.Value, coins.Value, own.Value]);
        // "Only" has no Russian text, so another language's is given. A key that is nowhere comes
        // back as it was asked for.
        Assert.Equal("Only here", _screen.Stage.Texts.Get("Only", "Test"));
        Assert.Equal("No.Such.Key", _screen.Stage.Texts.Get("No.Such.Key", "Test"));
    }

    [Theory]
    [InlineData("<object><Text key='Test/Nothing'/></object>", "no text is named \"Nothing\" in sheet \"Test\" (EN)")]
    [InlineData("<object><Text key='Test/Only'/></object>", "(RU)")]
    [InlineData("<object><Text style='boddy'/></object>", "no text style is named \"boddy\"")]
    public void A_template_that_names_no_text_is_reported(string xml, string problem) =>
        Assert.Contains(Template.Parse("T", xml).Check(_screen.Stage), p => p.Contains(problem, StringComparison.Ordinal));

    public void Dispose() => _screen.Dispose();
}
