/*
 * Gives the drawing tests a small stage, a bitmap to paint on and sprites whose colours are known
 * pixel by pixel. The constructor builds the stage, adds the builtin pack and one made in memory,
 * and sets up the root canvas under which Make puts new objects. Draw then paints the scene on the
 * bitmap, and the indexer and Drawn read it back with y counted upwards, as the objects are
 * placed. The pixels are those of the last Draw, so a test has to draw again after a change before
 * it looks.
 */
using System.IO.Compression;
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

/// <summary>A stage of 100 by 100 pixels with one canvas, a unit a pixel, and a small pack of its own.</summary>
public sealed class DrawingFixture : IDisposable
{
    private readonly SKBitmap _pixels = new(100, 100, SKColorType.Rgba8888, SKAlphaType.Premul);
    private readonly SKCanvas _canvas;

    public DrawingFixture()
    {
        _canvas = new SKCanvas(_pixels);
        Stage = new Stage { ScreenSize = new Vector2(100) };
        Stage.Assets.Add(PackedContent.OpenBuiltin());
        Stage.Assets.Add(new AssetPack("test", MakePack()));
        Root = new SceneObject(Stage, "Canvas");
        // The reference size equals the screen size, which makes a unit a pixel. A test that
        // changes ScreenSize has to change this too if it wants to keep that.
        Root.Add<Canvas>().ReferenceSize = new Vector2(100);
    }

    public Stage Stage { get; }

    public SceneObject Root { get; }

    /// <summary>Makes an object whose lower left corner stands at a place counted from the canvas's lower left corner.</summary>
    public T Make<T>(float x, float y, float width, float height, SceneObject? parent = null)
        where T : Behaviour, new() =>
        new SceneObject(Stage, typeof(T).Name, parent ?? Root)
        {
            // With anchors and pivot at zero the position is that of the lower left corner and
            // SizeDelta is the full size. A test that moves the pivot afterwards moves the object,
            // unless it sets the position anew.
            AnchorMin = Vector2.Zero,
            AnchorMax = Vector2.Zero,
            Pivot = Vector2.Zero,
            AnchoredPosition = new Vector2(x, y),
            SizeDelta = new Vector2(width, height),
        }.Add<T>();

    public Box MakeBox(SKColor color, float x, float y, float width, float height, SceneObject? parent = null)
    {
        var box = Make<Box>(x, y, width, height, parent);
        box.Color = color;
        return box;
    }

    /// <summary>
    /// Paints without a step, so time does not go on. The black ground is what Drawn takes for
    /// empty.
    /// </summary>
    public void Draw()
    {
        _canvas.Clear(SKColors.Black);
        Stage.Renderer.Draw(_canvas);
    }

    /// <summary>The colour at a place counted from the lower left corner.</summary>
    public SKColor this[int x, int y] => _pixels.GetPixel(x, 99 - y);

    /// <summary>The pixels that are not black.</summary>
    public SKRectI Drawn()
    {
        // Returns the smallest rectangle around all pixels that are not black. As y counts
        // upwards, Top holds the lowest row and Bottom the one above the highest: a single pixel
        // at (30, 10) gives 30, 10, 31, 11.
        var drawn = SKRectI.Empty;
        for (var y = 0; y < 100; y++)
        {
            for (var x = 0; x < 100; x++)
            {
                if (this[x, y] != SKColors.Black)
                {
                    var pixel = SKRectI.Create(x, y, 1, 1);
                    // The first pixel replaces the empty rectangle, because a union with it would
                    // reach down to the corner at (0, 0).
                    drawn = drawn.IsEmpty ? pixel : SKRectI.Union(drawn, pixel);
                }
            }
        }

        return drawn;
    }

    public void Dispose()
    {
        Stage.Dispose();
        // The canvas goes before the bitmap it paints on.
        _canvas.Dispose();
        _pixels.Dispose();
    }

    /// <summary>One picture of four quarters: red and green above, blue and white below; and a plain disc.</summary>
    private static MemoryStream MakePack()
    {
        using var page = new SKBitmap(100, 60);
        page.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(page))
        {
            // Four squares of 20 touch each other and fill the 40 by 40 pixels from (2, 2), the
            // area the sprites quarters and framed both name below.
            using var paint = new SKPaint { Color = SKColors.Red };
            canvas.DrawRect(2, 2, 20, 20, paint);
            paint.Color = SKColors.Lime;
            canvas.DrawRect(22, 2, 20, 20, paint);
            paint.Color = SKColors.Blue;
            canvas.DrawRect(2, 22, 20, 20, paint);
            paint.Color = SKColors.White;
            canvas.DrawRect(22, 22, 20, 20, paint);
            // The disc reaches from 50 to 90 and from 2 to 42. The atlas calls it a trimmed
            // picture of 60 by 60 with an empty rim of 10 on all sides.
            canvas.DrawCircle(70, 22, 20, paint);
        }

        using var png = page.Encode(SKEncodedImageFormat.Png, 100);
        // The names of the files are the paths within the pack. The sprite framed has the pixels
        // of quarters but borders of 10, and the Russian sheet lacks the key Only, which the
        // English one has.
        var files = new Dictionary<string, byte[]>
        {
            ["atlas/0.png"] = png.ToArray(),
            ["atlas/atlas.json"] = """
                {"pages": ["0.png"], "sprites": {
                  "quarters": {"page": 0, "x": 2, "y": 2, "w": 40, "h": 40, "ox": 0, "oy": 0, "width": 40, "height": 40},
                  "framed": {"page": 0, "x": 2, "y": 2, "w": 40, "h": 40, "ox": 0, "oy": 0, "width": 40, "height": 40, "slice": [10, 10, 10, 10]},
                  "disc": {"page": 0, "x": 50, "y": 2, "w": 40, "h": 40, "ox": 10, "oy": 10, "width": 60, "height": 60}
                }}
                """u8.ToArray(),
            ["texts/EN/Test.xml"] = "<sheet><t key='Hello'>Hello</t><t key='Coins'>{0} coins</t><t key='Only'>Only here</t></sheet>"u8.ToArray(),
            ["texts/RU/Test.xml"] = "<sheet><t key='Hello'>Привет</t><t key='Coins'>Монет: {0}</t></sheet>"u8.ToArray(),
        };
        var stream = new MemoryStream();
        // The archive writes its directory when it is disposed, so that has to happen before the
        // stream is read. leaveOpen keeps the stream usable after it.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (path, bytes) in files)
            {
                // Disposed at the end of each round, because an archive being created can have
                // only one entry open at a time.
                using var entry = zip.CreateEntry(path, CompressionLevel.NoCompression).Open();
                entry.Write(bytes);
            }
        }

        // The reader has to begin at the start, and writing left the position at the end.
        stream.Position = 0;
        return stream;
    }
}
