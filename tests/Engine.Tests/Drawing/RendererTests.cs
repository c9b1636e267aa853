/*
 * Checks what the renderer puts above what, and that touch follows sight. The tests build small
 * scenes of boxes, draw them, and compare pixels with what HitTest finds at the same place. The
 * two count differently: the fixture reads pixels from the lower left, while HitTest and ToWorld
 * take points from the upper left, so a y of 30 in one is 70 in the other. The last test turns to
 * cost, and asks that a scene at rest is neither drawn again nor leaves garbage.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class RendererTests : IDisposable
{
    private readonly DrawingFixture _screen = new();

    [Fact]
    public void Later_siblings_higher_orders_and_higher_canvases_lie_above()
    {
        // The two boxes overlap from 20 to 60, and the place that is looked at, (40, 30), lies in
        // both.
        var lifted = _screen.MakeBox(SKColors.Red, 0, 0, 60, 60);
        _screen.MakeBox(SKColors.Lime, 20, 0, 60, 60);
        Expect(SKColors.Lime);

        var order = lifted.Object.Add<SortingOrder>();
        order.Order = 1;
        Expect(SKColors.Red);

        order.Order = -1;
        Expect(SKColors.Lime);

        // A canvas made later lies above the first one, until its order puts it below.
        var other = new SceneObject(_screen.Stage, "Other");
        var canvas = other.Add<Canvas>();
        canvas.ReferenceSize = new Vector2(100);
        _screen.MakeBox(SKColors.Blue, 0, 0, 100, 100, other);
        Expect(SKColors.Blue);

        canvas.Order = -1;
        Expect(SKColors.Lime);

        // Looks for the same box by its colour and by touch, so the order of drawing and that of
        // hitting cannot drift apart unseen.
        void Expect(SKColor color)
        {
            _screen.Draw();
            Assert.Equal(color, _screen[40, 30]);
            Assert.Equal(color, ((Box)_screen.Stage.Renderer.HitTest(new Vector2(40, 70))!).Color);
        }
    }

    [Fact]
    public void The_world_is_seen_through_the_camera_below_the_interface()
    {
        var stage = _screen.Stage;
        var camera = new SceneObject(stage, "Camera").Add<Camera>();
        // A size of 1 shows two world units in 100 pixels, or 50 pixels a unit, with the camera's
        // place in the middle. The box of 50 shrinks by 0.01 to half a unit and so covers 25
        // pixels from the centre.
        camera.OrthographicSize = 1;
        camera.Object.LocalPosition = new Vector2(5, 5);
        var world = new SceneObject(stage, "World") { LocalScale = new Vector2(0.01f), LocalPosition = new Vector2(5, 5) };
        var house = _screen.MakeBox(SKColors.Red, 0, 0, 50, 50, world);
        _screen.Draw();
        Assert.Equal(new SKRectI(50, 50, 75, 75), _screen.Drawn());

        // The point lies 10 pixels right of the centre and 10 above it. That is 0.2 units each way
        // from the camera at (5, 5).
        var point = stage.Renderer.ToWorld(new Vector2(60, 40), house.Object);
        Assert.True(Vector2.Distance(new Vector2(5.2f, 5.2f), point) < 0.001f);
        Assert.Same(house, stage.Renderer.HitTest(new Vector2(60, 40)));

        _screen.MakeBox(SKColors.Blue, 0, 0, 100, 100);
        _screen.Draw();
        Assert.Equal(SKColors.Blue, _screen[60, 60]);
    }

    [Fact]
    public void Groups_fade_what_lies_below_and_may_let_pointers_through()
    {
        var back = _screen.MakeBox(SKColors.Red, 0, 0, 100, 100);
        var outer = _screen.Make<CanvasGroup>(0, 0, 100, 100);
        var inner = _screen.Make<CanvasGroup>(0, 0, 100, 100, outer.Object);
        var front = _screen.MakeBox(SKColors.Blue, 0, 0, 100, 100, inner.Object);
        (outer.Alpha, inner.Alpha) = (0.5f, 0.5f);
        _screen.Draw();
        // The two halves multiply to a quarter, and a quarter of 255 is about 64.
        Assert.InRange(_screen[50, 50].Blue, 60, 68);

        Assert.Same(front, _screen.Stage.Renderer.HitTest(new Vector2(50)));
        // The outer group lets the pointer through for the inner one too, so the box in front is
        // passed over and the one behind it is hit.
        outer.TakesInput = false;
        _screen.Stage.Invalidate();
        Assert.Same(back, _screen.Stage.Renderer.HitTest(new Vector2(50)));
        back.Touchable = false;
        Assert.Null(_screen.Stage.Renderer.HitTest(new Vector2(50)));
    }

    [Theory]
    [InlineData(0, null, false, true, true, false)]
    [InlineData(30, null, false, true, false, false)]
    [InlineData(0, "disc", false, true, false, false)]
    [InlineData(0, null, true, false, false, true)]
    [InlineData(0, "disc", true, false, true, true)]
    public void Masks_show_what_lies_in_their_shape(float radius, string? shape, bool inverted, bool atCentre, bool atCorner, bool outside)
    {
        var mask = _screen.Make<Mask>(20, 20, 60, 60);
        (mask.Radius, mask.Sprite, mask.Inverted) = (radius, shape is null ? null : _screen.Stage.Assets.Sprite(shape), inverted);
        // Placed against the corner of the mask at (20, 20), the box covers the whole stage, so
        // what is missing of it was cut by the mask.
        _screen.MakeBox(SKColors.Red, -20, -20, 100, 100, mask.Object);
        _screen.MakeBox(SKColors.Blue, 90, 90, 10, 10);
        _screen.Draw();
        // The three places are the centre, a corner within the square of the mask and one outside
        // it. The corner at (22, 22) is almost 40 from the centre, so a radius of 30 cuts it off,
        // as the disc does.
        Assert.Equal(
            (atCentre, atCorner, outside),
            (_screen[50, 50] == SKColors.Red, _screen[22, 22] == SKColors.Red, _screen[10, 10] == SKColors.Red));
        // The blue box is no child of the mask and must show in spite of it.
        Assert.Equal(SKColors.Blue, _screen[95, 95]);
        // The same place as (10, 10) above, counted from the top. A pointer must not hit what the
        // mask hides.
        Assert.Equal(outside, _screen.Stage.Renderer.HitTest(new Vector2(10, 90)) is not null);
    }

    [Fact]
    public void A_frame_at_rest_is_not_drawn_again_and_makes_no_garbage()
    {
        var mask = _screen.Make<Mask>(0, 0, 100, 100);
        var picture = _screen.Make<Picture>(0, 0, 40, 40, mask.Object);
        picture.Sprite = _screen.Stage.Assets.Sprite("framed");
        var text = _screen.Make<Text>(0, 0, 100, 100);
        text.Style = "title";
        text.Value = "Rest";
        // The first rounds may still prepare and allocate, so the scene gets three of them to
        // settle before it is measured.
        for (var i = 0; i < 3; i++)
        {
            _screen.Draw();
            _screen.Stage.Step();
        }

        Assert.False(_screen.Stage.Renderer.NeedsDraw);
        // Counts this thread alone, so work on other threads does not disturb the result.
        var before = GC.GetAllocatedBytesForCurrentThread();
        _screen.Draw();
        _screen.Stage.Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // The change must ask for a new frame at once, without a step in between.
        picture.FillAmount = 0.5f;
        Assert.True(_screen.Stage.Renderer.NeedsDraw);
    }

    public void Dispose() => _screen.Dispose();
}
