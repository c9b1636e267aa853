/*
 * Checks the painting of changes alone, which must save work without being seen to. The first test
 * paints a randomly changing scene in full on one surface and by its changes on another, and
 * compares them each round. The second counts how many steps lead to a painting for slow, fast and
 * turning things. The third compares the first frame of a text that changes its size with the
 * frames after it. All of them step the stage before they paint, and keep one surface from frame
 * to frame, because DrawChanges builds on what is already there.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class ChangesTests : IDisposable
{
    private readonly DrawingFixture _screen = new();

    [Fact]
    public void Painting_only_the_changes_gives_the_same_frame_as_painting_everything()
    {
        using var whole = SKSurface.Create(new SKImageInfo(100, 100));
        // Larger than the stage, which is painted at (10, 5), so an offset that is forgotten
        // somewhere shows up as a difference.
        using var kept = SKSurface.Create(new SKImageInfo(120, 110));
        // A fixed seed gives the same scenes in each run, so a failing round can be repeated by
        // its number.
        var random = new Random(7);
        var stage = _screen.Stage;
        var group = _screen.Make<CanvasGroup>(0, 0, 100, 100);
        var mask = _screen.Make<Mask>(30, 30, 60, 60);
        var objects = new List<SceneObject>();
        for (var i = 0; i < 200; i++)
        {
            // A roll whose condition does not hold goes to the default and adds an object. So the
            // scene fills up from nothing, and 10 and 11 add one in any case.
            switch (random.Next(12))
            {
                case < 5 when objects.Count > 0:
                    var moved = objects[random.Next(objects.Count)];
                    moved.AnchoredPosition = new Vector2(random.Next(100), random.Next(100));
                    moved.LocalRotation = random.Next(360);
                    break;
                case 5 when objects.Count > 0:
                    objects[random.Next(objects.Count)].SetAsFirstSibling();
                    break;
                // Removes the oldest object, but leaves at least three for the other cases to work
                // on.
                case 6 when objects.Count > 3:
                    objects[0].Destroy();
                    objects.RemoveAt(0);
                    break;
                case 7:
                    group.Alpha = random.NextSingle();
                    break;
                case 8:
                    mask.Radius = random.Next(30);
                    break;
                case 9 when objects.Count > 0:
                    // With an alpha of 200 what lies below shines through, so a wrong order or a
                    // forgotten repaint beneath can be seen.
                    objects[^1].Get<Visual>()!.Color = new SKColor((uint)random.Next()).WithAlpha(200);
                    break;
                default:
                    objects.Add(MakeVisual(random.Next(3), random.Next(2) == 0 ? group.Object : mask.Object));
                    break;
            }

            stage.Step();
            // The full picture starts afresh each round, while the kept one is not cleared here.
            // Whatever DrawChanges misses stays on it and is found now or in a later round.
            whole.Canvas.Clear(SKColors.Navy);
            stage.Renderer.Draw(whole.Canvas);
            stage.Renderer.DrawChanges(kept, SKRectI.Create(10, 5, 100, 100), SKColors.Navy);
            AssertSame(whole, kept, i);
        }
    }

    [Fact]
    public void A_calm_screen_is_painted_less_often_and_a_lively_one_at_once()
    {
        using var kept = SKSurface.Create(new SKImageInfo(600, 600));
        // The canvas still counts 100 units, so one unit is now six pixels.
        _screen.Stage.ScreenSize = new Vector2(600);
        var box = _screen.Make<Box>(20, 20, 40, 40);
        // Turns the box about its middle, so that a rotation alone does not carry it away.
        box.Object.Pivot = new Vector2(0.5f);
        // Moves and turns the box a little in each step and returns how many steps led to a
        // painting. The move is given in pixels a step and divided by six to get units.
        int Painted(int steps, float move, float turn = 0)
        {
            var count = 0;
            for (var i = 0; i < steps; i++)
            {
                box.Object.AnchoredPosition += new Vector2(move / 6, 0);
                box.Object.LocalRotation += turn;
                _screen.Stage.Step();
                // DrawChanges runs when the renderer asks for it, and the step counts if it
                // painted at least one area.
                count += _screen.Stage.Renderer.NeedsDraw
                    && _screen.Stage.Renderer.DrawChanges(kept, SKRectI.Create(600, 600), SKColors.Navy).Count > 0 ? 1 : 0;
            }

            return count;
        }

        // Gets the first painting of the whole scene out of the way, so that it is not counted
        // below.
        Painted(1, 0);
        // At 0.2 pixels a step one painting in three steps is enough, each for 0.6 pixels. At two
        // pixels a step each step is painted.
        Assert.Equal(10, Painted(30, 0.2f));
        Assert.Equal(10, Painted(10, 2));

        // What turns in its place needs half the pictures, unless it races.
        Assert.Equal(15, Painted(30, 0, turn: 0.6f));
        Assert.Equal(10, Painted(10, 0, turn: 3));

        // A round picture takes its edge along.
        box.Object.Add<Mask>().Radius = 20;
        // The radius is half the side of the box, which makes it a disc. It turns at the same pace
        // as the square did and gets the same 15 pictures.
        Assert.Equal(15, Painted(30, 0, turn: 0.6f));

        // So does a film, however it moves.
        _screen.Stage.Renderer.ShowsFilm = true;
        // Sixty pixels a step would otherwise be painted at once, but here ten steps give five
        // pictures.
        Assert.Equal(5, Painted(10, 60));
        _screen.Stage.Renderer.ShowsFilm = false;

        // What was held back still comes when all stands still.
        box.Object.AnchoredPosition += new Vector2(0.1f, 0);
        // The 0.1 units are 0.6 pixels, too little to hurry. They must be painted once within five
        // steps, and not again.
        Assert.Equal(1, Painted(5, 0));
    }

    /// <summary>Its finished pixels are stretched. Those of a text that stuck out of the screen lack a part, which must not be missing when it comes in.</summary>
    [Theory]
    [InlineData(0, 1.05f)]
    [InlineData(-30, 0.7f)]
    public void A_text_that_begins_to_grow_looks_as_when_it_has_grown(float left, float scale)
    {
        using var kept = SKSurface.Create(new SKImageInfo(100, 100));
        var text = _screen.Make<Text>(left, 30, 100, 40);
        (text.Style, text.Size, text.Value) = ("header", 20, "Grown");
        // With the pivot at the right edge and half the height, the text grows and shrinks from
        // there. The next line sets the position to match, so the text does not move: 50 is 30
        // plus half of 40. The text that begins at -30 ends at 70, and at a scale of 0.7 it
        // reaches from 0 to 70, so the part that was cut off comes into view.
        text.Object.Pivot = new Vector2(1, 0.5f);
        text.Object.AnchoredPosition = new Vector2(left + 100, 50);
        var above = _screen.MakeBox(SKColors.Orange, 0, 0, 100, 100);
        above.Color = SKColors.Orange.WithAlpha(20);
        // The text rests while the box above it changes, until the renderer has made a copy of it.
        // The limit keeps the test from running for ever if none is made.
        for (var i = 0; i < 200 && _screen.Stage.Renderer.CopiedBytes == 0; i++)
        {
            Paint();
        }

        Assert.NotEqual(0, _screen.Stage.Renderer.CopiedBytes);
        // Copies may be finished later than the frame that asks for them, so the test waits before
        // it changes the scale.
        Assert.True(SpinWait.SpinUntil(() => _screen.Stage.Renderer.HasFinishedCopies, TimeSpan.FromMinutes(2)));
        text.Object.LocalScale = new Vector2(scale);
        Paint();
        using var grown = kept.PeekPixels();
        // The copy by ToArray is needed, because the next two paintings change the same pixels
        // that are read again below.
        var growing = grown.GetPixelSpan<byte>().ToArray();
        Paint();
        Paint();
        // Compares the bytes, four to a pixel, so 150 of 40,000 may change by more than 96. The
        // flicker of the box above is far too weak to count.
        var others = growing.Zip(grown.GetPixelSpan<byte>().ToArray(), static (was, now) => Math.Abs(was - now)).Count(static change => change > 96);
        Assert.True(others <= 150, $"{others} pixels differ.");

        void Paint()
        {
            // Flips the red of the faint cover between 255 and 254. Nobody sees it, but it makes
            // the whole screen change in each frame while the text stays as it is.
            above.Color = above.Color.WithRed((byte)(above.Color.Red ^ 1));
            _screen.Stage.Step();
            _screen.Stage.Renderer.DrawChanges(kept, SKRectI.Create(100, 100), SKColors.Navy, everything: true);
        }
    }

    public void Dispose() => _screen.Dispose();

    /// <summary>
    /// Smoothed edges of round masks may differ by a shade: the layers of a text are cut there one by one, or as the one picture kept of them.
    /// </summary>
    private static void AssertSame(SKSurface whole, SKSurface kept, int round)
    {
        using var expected = whole.PeekPixels();
        using var actual = kept.PeekPixels();
        var others = 0;
        for (var y = 0; y < 100; y++)
        {
            for (var x = 0; x < 100; x++)
            {
                var (a, b) = (expected.GetPixelColor(x, y), actual.GetPixelColor(x + 10, y + 5));
                // Takes the largest difference of the three channels, so a pixel counts once
                // however many of them are off. Up to five such pixels are let pass.
                if (Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue))) > 96)
                {
                    others++;
                }
            }
        }

        Assert.True(others <= 5, $"{others} pixels differ in round {round}.");
    }

    /// <summary>
    /// Makes a box for 0, a picture with fixed borders for 1 and a text for anything else, so that
    /// three ways of drawing are mixed in one scene.
    /// </summary>
    private SceneObject MakeVisual(int kind, SceneObject parent)
    {
        switch (kind)
        {
            case 0:
                return _screen.MakeBox(SKColors.Orange, 40, 40, 20, 10, parent).Object;
            case 1:
                var picture = _screen.Make<Picture>(20, 20, 30, 30, parent);
                picture.Sprite = _screen.Stage.Assets.Sprite("framed");
                return picture.Object;
            default:
                var text = _screen.Make<Text>(10, 50, 60, 20, parent);
                (text.Style, text.Size, text.Value) = ("header", 16, "Word 12");
                return text.Object;
        }
    }
}
