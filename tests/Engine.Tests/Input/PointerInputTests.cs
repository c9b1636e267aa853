/*
 * Checks what pointer, wheel and keys do to buttons, scroll views, shortcuts and drag targets, and
 * how layouts place their children. The tests put boxes on the fixture's 100 by 100 screen, feed
 * events to the stage's Input and step the stage, then look at what was clicked, logged or moved.
 * Boxes are placed from the lower left while Input counts from the top, so Drag and Look turn the
 * height over before they pass it on.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class PointerInputTests : IDisposable
{
    private readonly DrawingFixture _drawing = new();

    private PointerInput Input => _drawing.Stage.Input;

    [Fact]
    public void A_button_is_clicked_only_when_the_press_ends_on_it()
    {
        var clicks = 0;
        var button = _drawing.MakeBox(SKColors.Red, 10, 10, 30, 30).Object.Add<Button>();
        _drawing.MakeBox(SKColors.Blue, 15, 15, 5, 5, button.Object);
        button.AddListener(() => clicks++);
        Drag((17, 17));
        Assert.Equal(1, clicks);
        // Pressed on the button but let go far outside it, so the count stays at 1.
        Drag((17, 17), (80, 80));
        Assert.Equal(1, clicks);
        button.Interactable = false;
        Drag((17, 17));
        button.Interactable = true;
        // The button itself is interactable again here, so only the group on the root can hold the
        // click back.
        _drawing.Root.Add<CanvasGroup>().Interactable = false;
        Drag((17, 17));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Tab_goes_from_place_to_place_as_one_reads()
    {
        var clicked = "";
        // They are made in the order c, b, a, but stand as a at the upper left, b at the upper
        // right and c at the lower left. The order of reading therefore differs from the order of
        // making.
        foreach (var (name, x, y) in new[] { ("c", 10, 10), ("b", 60, 60), ("a", 10, 60) })
        {
            _drawing.MakeBox(SKColors.Red, x, y, 20, 20).Object.Add<Button>().AddListener(() => clicked += name);
        }

        // What covers it all answers to a tap anywhere, and what is covered to none.
        _drawing.MakeBox(SKColors.Red, 60, 10, 20, 20).Object.Add<Button>().AddListener(() => clicked += "hidden");
        _drawing.MakeBox(SKColors.Blue, 55, 5, 30, 30);
        // Nothing has been chosen yet, so this press must add no letter.
        PressMain();
        // Four steps forward give a, b, c and, round the end, a again. The one step back goes
        // round the other way to c.
        foreach (var backwards in new[] { false, false, false, false, true })
        {
            Input.PressTab(backwards);
            PressMain();
        }

        Assert.Equal("abcac", clicked);

        // Arrows go on from there.
        foreach (var arrow in new[] { Key.Up, Key.Left, Key.Right, Key.Down })
        {
            Input.Press(arrow);
            PressMain();
        }

        Assert.Equal("abcacaabc", clicked);
        // A press on empty ground drops the choice, so neither the arrow nor the main key clicks
        // anything after it.
        Drag((95, 95));
        Input.Press(Key.Left);
        PressMain();
        Assert.Equal("abcacaabc", clicked);

        void PressMain()
        {
            Input.Press(ShortcutKey.Main);
            Input.Release(ShortcutKey.Main);
            _drawing.Stage.Step();
        }
    }

    [Fact]
    public void Dragging_from_a_button_scrolls_the_list_and_does_not_click()
    {
        var clicks = 0;
        var view = _drawing.Make<ScrollView>(0, 0, 100, 100);
        var content = _drawing.MakeBox(SKColors.Red, 20, 0, 60, 300, view.Object).Object;
        var middle = content.LocalPosition.X;
        view.Content = content;
        // A height of 1 is the top of the list and 0 its end.
        view.NormalizedPosition = new Vector2(0, 1);
        _drawing.MakeBox(SKColors.Blue, 0, 200, 60, 100, content).Object.Add<Button>().AddListener(() => clicks++);
        Drag((50, 20), (50, 40), (50, 60));
        Assert.Equal(0, clicks);
        // The content is 300 high in a view of 100, which leaves 200 to scroll. Dragging up by 40
        // gives 1 - 40 / 200 = 0.8, and the range leaves room for what the drag's start and the
        // glide change.
        Assert.InRange(view.NormalizedPosition.Y, 0.5f, 0.95f);

        // Gives the glide time to run out before the place beside the scrolling is compared.
        for (var i = 0; i < 300; i++)
        {
            _drawing.Stage.Step();
        }

        // What is narrower than its view stays where it was beside the way it scrolls.
        Assert.Equal(middle, content.LocalPosition.X);
        // A turn of 100 is more than enough to pass either end, so the exact 1 and 0 show that the
        // wheel stops at the ends.
        Input.Wheel(new Vector2(0, 100));
        _drawing.Stage.Step();
        Assert.Equal(1, view.NormalizedPosition.Y);
        Input.Wheel(new Vector2(0, -100));
        _drawing.Stage.Step();
        Assert.Equal(0, view.NormalizedPosition.Y);
        view.Enabled = false;
        // Dragging down would raise the position from 0, so a view that is switched off shows
        // itself by staying there.
        Drag((50, 60), (50, 20));
        Assert.Equal(0, view.NormalizedPosition.Y);
    }

    [Fact]
    public void A_key_presses_the_topmost_button_that_a_finger_could_touch()
    {
        var log = new List<string>();
        // The event is the last resort: a back press goes to a button with the Back shortcut if
        // one can take it, so "back" is logged just once, at the end.
        _drawing.Stage.BackPressed += () => log.Add("back");
        Make("below", ShortcutKey.Main, 10, 10, 20);
        Make("close", ShortcutKey.Back, 40, 10, 20);

        // Nobody can have meant what has only just come.
        Press(ShortcutKey.Main);
        Assert.Empty(log);
        // After twenty frames the two buttons are old enough to answer, and they log "below" and
        // "close".
        for (var i = 0; i < 20; i++)
        {
            _drawing.Stage.Step();
        }

        Press(ShortcutKey.Main);
        _drawing.Stage.PressBack();
        _drawing.Stage.Step();

        // A page covers both, but a part of its own ground can be touched beside what lies on it.
        var ground = Make("ground", ShortcutKey.Back, 0, 0, 100);
        _drawing.MakeBox(SKColors.Blue, 20, 20, 60, 60, ground.Object).Object.Add<Button>();
        // The ground now lies over "below", so the main key finds nothing and the log stays as it
        // was.
        Press(ShortcutKey.Main);
        _drawing.Stage.PressBack();
        _drawing.Stage.Step();
        // With the ground switched off it still covers "close", so the next back press reaches no
        // button and raises the event.
        ground.Interactable = false;
        _drawing.Stage.PressBack();
        _drawing.Stage.Step();
        Assert.Equal(["below", "close", "ground", "back"], log);

        Button Make(string name, ShortcutKey key, float x, float y, float size)
        {
            var button = _drawing.MakeBox(SKColors.Red, x, y, size, size).Object.Add<Button>();
            button.Object.Add<Shortcut>().Key = key;
            button.AddListener(() => log.Add(name));
            return button;
        }

        void Press(ShortcutKey key)
        {
            Input.Press(key);
            Input.Release(key);
            _drawing.Stage.Step();
        }
    }

    [Fact]
    public void What_the_mouse_would_press_lights_up()
    {
        var button = _drawing.MakeBox(SKColors.DarkRed, 10, 10, 30, 30).Object.Add<Button>();
        Assert.Equal((SKColors.DarkRed, false), Look(60, 60));
        var (lit, isOver) = Look(20, 20);
        Assert.True(isOver);
        Assert.True(lit.Red > SKColors.DarkRed.Red, lit.ToString());
        button.Interactable = false;
        // The pointer is still over the box, so colour and flag can only have gone back because
        // the button is switched off.
        Assert.Equal((SKColors.DarkRed, false), Look(21, 21));

        (SKColor Color, bool IsOver) Look(float x, float y)
        {
            // The pixel read at (25, 25) lies inside the button wherever the pointer is, so a
            // change of colour there comes from the button's state.
            Input.Move(new Vector2(x, 100 - y));
            _drawing.Stage.Step();
            _drawing.Draw();
            return (_drawing[25, 25], Input.IsOverButton);
        }
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(30, false)] // held still before it is let go
    public void A_list_glides_on_only_when_it_is_thrown(int framesHeld, bool glides)
    {
        var view = _drawing.Make<ScrollView>(0, 0, 100, 100);
        view.Content = _drawing.MakeBox(SKColors.Red, 0, 0, 100, 2000, view.Object).Object;
        view.NormalizedPosition = new Vector2(0, 1);
        Input.Move(new Vector2(50, 95));
        Input.Press();
        for (var pixel = 94; pixel > 10; pixel--)
        {
            // A fast mouse reports every pixel, many in a frame.
            Input.Move(new Vector2(50, pixel));
            // Steps at 90, 80 and so on down to 20, which makes eight frames of ten pixels each.
            if (pixel % 10 == 0)
            {
                _drawing.Stage.Step();
            }
        }

        for (var i = 0; i < framesHeld; i++)
        {
            _drawing.Stage.Step();
        }

        Input.Release();
        _drawing.Stage.Step();
        // Taken only after the release, so that the way made by the drag itself does not count as
        // gliding.
        var before = view.NormalizedPosition.Y;
        for (var i = 0; i < 60; i++)
        {
            _drawing.Stage.Step();
        }

        // Ten pixels a frame carry on for some hundred more.
        Assert.Equal(glides, before - view.NormalizedPosition.Y > 0.05f);
    }

    [Fact]
    public void What_is_dragged_reaches_the_target_below_the_pointer()
    {
        var source = _drawing.MakeBox(SKColors.Red, 0, 0, 20, 20).Object.Add<Carried>();
        var target = _drawing.MakeBox(SKColors.Blue, 60, 60, 30, 30).Object.Add<Basket>();
        Drag((10, 10), (40, 40), (70, 70));
        // Distinct folds the repeated calls of the frames in between into one, so this checks the
        // order of the calls and not their number.
        Assert.Equal("start drag end", string.Join(' ', source.Calls.Distinct()));
        Assert.Same(source.Object, target.Received);
    }

    [Fact]
    public void Layouts_place_active_children_innermost_first()
    {
        var column = _drawing.Make<Column>(0, 0, 100, 100);
        (column.Spacing, column.Align) = (10, new Vector2(0, 1));
        var row = _drawing.Make<Row>(0, 0, 0, 20, column.Object);
        (row.Spacing, row.FitContent) = (5, true);
        var (first, hidden, last) = (Box(row), Box(row), Box(row));
        // A hidden child takes up neither its width nor a gap, so the row is 10 + 5 + 10 = 25
        // wide.
        hidden.SetActive(false);
        var below = Box(column);
        _drawing.Stage.Step();
        Assert.Equal(25, row.Object.Size.X);
        // The world's origin is the middle of the screen. The row takes the top 20 units, from 50
        // down to 30, and centres its boxes of 10, whose lower edge is then at 35. The last box
        // stands at -50 + 10 + 5 = -35. Below the row and a gap of 10, the next box reaches from
        // 20 down to 10.
        Assert.Equal(new Vector2(-50, 35), first.WorldPosition);
        Assert.Equal(new Vector2(-35, 35), last.WorldPosition);
        Assert.Equal(new Vector2(-50, 10), below.WorldPosition);

        SceneObject Box(Layout layout) => _drawing.MakeBox(SKColors.Red, 0, 0, 10, 10, layout.Object).Object;
    }

    public void Dispose() => _drawing.Dispose();

    /// <summary>Presses at the first place (from the lower left), moves through the others and lets go.</summary>
    private void Drag(params (int X, int Y)[] places)
    {
        for (var i = 0; i < places.Length; i++)
        {
            Input.Move(new Vector2(places[i].X, 100 - places[i].Y));
            if (i == 0)
            {
                Input.Press();
            }

            // Each place gets a frame of its own, so a drag is seen as movement over several
            // frames and not as one jump. A single place makes a plain click.
            _drawing.Stage.Step();
        }

        Input.Release();
        _drawing.Stage.Step();
    }

    /// <summary>
    /// Writes down the calls that a dragged object gets, in the order they come.
    /// </summary>
    private sealed class Carried : Behaviour, IDragged
    {
        public List<string> Calls { get; } = [];

        public void OnDragStarted(PointerEvent pointer) => Calls.Add("start");

        public void OnDragged(PointerEvent pointer) => Calls.Add("drag");

        public void OnDragEnded(PointerEvent pointer) => Calls.Add("end");
    }

    private sealed class Basket : Behaviour, IDropTarget
    {
        public SceneObject? Received { get; private set; }

        /// <summary>
        /// Keeps the object that the pointer carried, so that the test can compare it with the one
        /// picked up.
        /// </summary>
        public void OnDropped(PointerEvent pointer) => Received = pointer.Dragged;
    }
}
