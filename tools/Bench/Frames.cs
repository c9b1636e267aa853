/*
 * Measures how long the engine takes for a frame and how many bytes it allocates, on a scene of
 * moving pictures, clipped groups and texts. Run builds the stage once and hands one action after
 * another to Measure, which gives the best time, the median and the garbage. DirectFrame draws
 * much the same scene straight on the canvas, as the yardstick for the ratio. The measurements
 * share one stage, so each starts from the state that the one before it left.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Bench;

/// <summary>Time and garbage of a frame of a busy scene, beside the same drawing made directly on the canvas.</summary>
internal static class Frames
{
    private const int Sprites = 300;
    private const int Texts = 30;
    private const int Masks = 6;
    private const int Measured = 60;

    private static readonly string[] Names = ["ui/star", "ui/gear", "ui/heart", "ui/bell", "ui/mail", "ui/plus", "ui/lock", "ui/play"];

    public static void Run(string[] args)
    {
        using var stage = new Stage { ScreenSize = new Vector2(1080, 1920) };
        stage.Assets.Add(PackedContent.OpenBuiltin());
        using var surface = SKSurface.Create(new SKImageInfo(1080, 1920, SKColorType.Bgra8888, SKAlphaType.Premul));
        var movers = Build(stage);

        // In turns: what else the machine does then slows both alike.
        using var direct = new DirectFrame(stage);
        // Starts above any real time, so the first measurement replaces it. After that Better
        // keeps the whole run with the lower median, its garbage included.
        var busy = new Figures(double.MaxValue, double.MaxValue, 0);
        var plain = busy;
        for (var i = 0; i < 5; i++)
        {
            busy = Better(busy, Measure(() =>
            {
                // The engine's time includes the step and the moving of 300 objects; DirectFrame
                // works out the same kind of places but has no stage to step.
                Move(stage, movers, movers.Count);
                stage.Renderer.Draw(surface.Canvas);
            }));
            plain = Better(plain, Measure(() => direct.Draw(surface.Canvas)));
        }

        // Draws the last move of the loop above, so that it is not left over for the resting
        // frames, in which nothing is moved.
        stage.Step();
        stage.Renderer.Draw(surface.Canvas);
        var rest = Measure(() =>
        {
            stage.Step();
            if (stage.Renderer.NeedsDraw)
            {
                stage.Renderer.Draw(surface.Canvas);
            }
        });
        // Does not ask NeedsDraw, so this is the garbage of drawing a scene that has not changed.
        var again = Measure(() => stage.Renderer.Draw(surface.Canvas));
        using var memory = SKSurface.Create(new SKImageInfo(1080, 1920, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var view = new SKRectI(0, 0, 1080, 1920);
        // This surface keeps its picture from frame to frame. Moving everything first also leaves
        // a whole picture there for the quieter case below.
        var kept = Measure(() =>
        {
            Move(stage, movers, movers.Count);
            stage.Renderer.DrawChanges(memory, view, SKColors.Black);
        });
        var quiet = Measure(() =>
        {
            // The first three pictures are children of the canvas itself, so no mask clips them.
            Move(stage, movers, 3);
            stage.Renderer.DrawChanges(memory, view, SKColors.Black);
        });
        var counters = stage.Root.GetAllInChildren<Text>();
        var amount = 1_000_000L;
        var rolling = Measure(() =>
        {
            foreach (var counter in counters)
            {
                // Each text gets a new number every time, the first being 1,012,345, and reading
                // PreferredSize puts measuring it into the time. Nothing is drawn here.
                counter.Value = (amount += 12_345).ToString("N0", CultureInfo.InvariantCulture);
                _ = counter.PreferredSize;
            }
        });

        Print("frame.busy", busy);
        Print("frame.busy.garbage", busy.Bytes, "B");
        Print("frame.direct", plain);
        Print("frame.ratio", busy.Median / plain.Median, "x");
        Print("frame.changes.busy", kept);
        Print("frame.changes.three", quiet);
        Print("frame.changes.garbage", quiet.Bytes, "B");
        // Turns milliseconds for all texts into microseconds for one: 0.3 ms over 30 texts is 10
        // us.
        Print("text.roll", rolling.Median * 1000 / Texts, "us");
        Print("text.roll.garbage", rolling.Bytes / Texts, "B");
        Print("frame.rest", rest);
        Print("frame.rest.garbage", rest.Bytes, "B");
        Print("frame.redraw.garbage", again.Bytes, "B");
    }

    private static Figures Better(Figures a, Figures b) => a.Median < b.Median ? a : b;

    private static void Print(string name, Figures figures) => Console.WriteLine(string.Create(
        CultureInfo.InvariantCulture, $"{name}: median {figures.Median:0.###} ms, best {figures.Best:0.###} ms"));

    private static void Print(string name, double value, string unit) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###} {unit}"));

    private static List<SceneObject> Build(Stage stage)
    {
        var canvas = new SceneObject(stage, "Canvas");
        canvas.Add<Canvas>();
        var parents = new List<SceneObject> { canvas };
        for (var i = 0; i < Masks; i++)
        {
            var mask = new SceneObject(stage, "Mask", canvas) { SizeDelta = new Vector2(1000, 280), AnchoredPosition = new Vector2(0, -800 + i * 300) };
            mask.Add<Mask>().Radius = 40;
            parents.Add(mask);
        }

        var movers = new List<SceneObject>();
        for (var i = 0; i < Sprites; i++)
        {
            // Whole-number division spreads the pictures in order over the canvas and the six
            // masks: 0 to 42 go to the canvas, 43 to 85 to the first mask, and so on.
            var mover = new SceneObject(stage, "Sprite", parents[i * parents.Count / Sprites]) { SizeDelta = new Vector2(100) };
            mover.Add<Picture>().Sprite = stage.Assets.FindSprite(Names[i % Names.Length]) ?? stage.Assets.Sprite(Names[0]);
            movers.Add(mover);
        }

        for (var i = 0; i < Texts; i++)
        {
            // Three columns and ten rows: text 4 stands in column 1 of row 1, counted from 0, and
            // so at 0, -720.
            var text = new SceneObject(stage, "Text", canvas)
            {
                SizeDelta = new Vector2(360, 60),
                AnchoredPosition = new Vector2(-380 + i % 3 * 380, -900 + i / 3 * 180),
            }.Add<Text>();
            text.Style = "header";
            text.Value = $"Reward {i}";
        }

        return movers;
    }

    private static void Move(Stage stage, List<SceneObject> movers, int count)
    {
        stage.Step();
        for (var i = 0; i < count; i++)
        {
            movers[i].AnchoredPosition = Place(i, stage.Clock.Frame);
        }
    }

    /// <summary>
    /// Swings up to 450 sideways and 100 up and down, out of step for each index. With its half
    /// size of 50 a picture reaches 150 from the middle, 10 more than half the height of a mask, so
    /// the masks do cut something off.
    /// </summary>
    private static Vector2 Place(int index, long frame)
    {
        var angle = index * 0.7f + frame * 0.02f;
        return new Vector2(MathF.Cos(angle) * 450, MathF.Sin(angle * 1.3f) * 100);
    }

    /// <summary>
    /// The first 30 runs are not counted, so that compiling and first-time loading stay out of the
    /// figures. The array for the times is made before the bytes are read and is not counted
    /// either; allocations on other threads are not seen. Of the 60 sorted times, index 30 serves
    /// as the median, the upper of the two middle ones.
    /// </summary>
    private static Figures Measure(Action frame)
    {
        for (var i = 0; i < 30; i++)
        {
            frame();
        }

        var times = new double[Measured];
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Measured; i++)
        {
            var start = Stopwatch.GetTimestamp();
            frame();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Array.Sort(times);
        return new Figures(times[0], times[Measured / 2], bytes / (double)Measured);
    }

    /// <param name="Best">Milliseconds of the quickest frame.</param>
    /// <param name="Median">Milliseconds of a usual one.</param>
    private readonly record struct Figures(double Best, double Median, double Bytes);

    /// <summary>The same pictures, letters and clips, drawn by hand.</summary>
    private sealed class DirectFrame : IDisposable
    {
        private readonly Sprite[] _sprites;
        private readonly SKFont _font;
        private readonly SKTextBlob[] _texts;
        private readonly SKPaint _around = new() { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = 10, Color = new SKColor(0xFF3B1B52) };

        /// <summary>Pictures move by parts of a pixel: without smoothed edges they would jump.</summary>
        private readonly SKPaint _smooth = new() { IsAntialias = true };

        private readonly SKPaint _inside;
        private readonly SKTypeface _face;
        /// <summary>
        /// A height of 1920 pixels shows 2048 units, so a unit is 0.9375 pixels.
        /// </summary>
        private readonly float _scale = 1920f / 2048;
        private int _frame;

        public DirectFrame(Stage stage)
        {
            // The pictures belong to the stage: Dispose leaves them alone, and the stage must live
            // longer than this object.
            _sprites = [.. Names.Select(n => stage.Assets.FindSprite(n) ?? stage.Assets.Sprite(Names[0])!)];
            _face = SKTypeface.FromData(SKData.CreateCopy(stage.Assets.Bytes("fonts/Inter-Bold.ttf")));
            _font = new SKFont(_face, 52) { Subpixel = true, Embolden = true, Hinting = SKFontHinting.None };
            // Made once, so that Draw pays for drawing the letters but not for laying them out.
            _texts = [.. Enumerable.Range(0, Texts).Select(i => SKTextBlob.Create($"Reward {i}", _font)!)];
            // The gradient lies on the canvas and does not move with each text, so its 50 units
            // are repeated to reach all the rows.
            _inside = new SKPaint
            {
                IsAntialias = true,
                Shader = SKShader.CreateLinearGradient(new SKPoint(0, -40), new SKPoint(0, 10), [SKColors.White, SKColors.LightBlue], SKShaderTileMode.Repeat),
            };
        }

        public void Draw(SKCanvas canvas)
        {
            _frame++;
            canvas.Save();
            // Moves the origin to the middle of the surface. Here y grows downwards and in the
            // stage upwards, hence the turned signs: the mask that Build puts at -800 is drawn at
            // 800.
            canvas.Translate(540, 960);
            canvas.Scale(_scale);
            // Group 0 is drawn without a clip, like the pictures on the canvas in Build, and each
            // later group inside one mask, with about 43 pictures to a group.
            var perGroup = Sprites / (Masks + 1f);
            for (var group = 0; group <= Masks; group++)
            {
                canvas.Save();
                if (group > 0)
                {
                    canvas.Translate(0, 800 - (group - 1) * 300);
                    using var round = new SKRoundRect(new SKRect(-500, -140, 500, 140), 40);
                    canvas.ClipRoundRect(round, SKClipOperation.Intersect, antialias: true);
                }

                for (var i = (int)(group * perGroup); i < (int)((group + 1) * perGroup); i++)
                {
                    var place = Place(i, _frame);
                    var sprite = _sprites[i % _sprites.Length];
                    canvas.DrawImage(sprite.Page.Image, sprite.Source, SKRect.Create(place.X - 50, -place.Y - 50, 100, 100), new SKSamplingOptions(SKFilterMode.Linear), _smooth);
                }

                canvas.Restore();
            }

            for (var i = 0; i < Texts; i++)
            {
                var x = -500 + i % 3 * 380;
                var y = 920 - i / 3 * 180;
                // The order makes the look: the outline 5 units lower as a shadow, the outline in
                // its place, and the gradient letters on top.
                canvas.DrawText(_texts[i], x, y + 5, _around);
                canvas.DrawText(_texts[i], x, y, _around);
                canvas.DrawText(_texts[i], x, y, _inside);
            }

            canvas.Restore();
        }

        public void Dispose()
        {
            foreach (var text in _texts)
            {
                text.Dispose();
            }

            _smooth.Dispose();
            _inside.Dispose();
            _around.Dispose();
            _font.Dispose();
            _face.Dispose();
        }
    }
}
