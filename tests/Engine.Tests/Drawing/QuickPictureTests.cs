/*
 * Holds the quick way of painting pictures against the ordinary one. A turned, mirrored, tinted or
 * glowing picture between two boxes is painted once in full by Draw and once by DrawChanges on a
 * surface of its own, and the two may hardly differ. The notes of the renderer tell whether the
 * quick way was really taken, without which equal pixels would prove nothing about it.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class QuickPictureTests : IDisposable
{
    /// <summary>
    /// Lies away from the corner of the larger surface, so the quick way has to heed the offset.
    /// </summary>
    private static readonly SKRectI View = SKRectI.Create(20, 10, 300, 300);

    private readonly DrawingFixture _screen = new();

    [Theory]
    [InlineData("disc", 30, 250, 0xFFFFFFFF, false)]
    [InlineData("disc", 0, 200, 0xFFFFFFFF, true)]
    [InlineData("disc", 0, 30000, 0xFF80C0FF, true)]
    [InlineData("quarters", 45, 150, 0x80FFC080, false)]
    [InlineData("quarters", 100, 700, 0xFFFFFFFF, true)]
    [InlineData("quarters", -3, 280, 0xFFFF8080, false)]
    [InlineData("quarters", 0, -200, 0xC080FF80, false)]
    public void Turned_tinted_and_glowing_pictures_look_as_the_library_draws_them(string sprite, float turn, float width, uint color, bool glows)
    {
        var stage = _screen.Stage;
        stage.ScreenSize = new Vector2(300);
        // Raised together with the screen size, so that a unit stays a pixel.
        _screen.Root.Get<Canvas>()!.ReferenceSize = new Vector2(300);
        // Lies behind part of the picture, so translucent and glowing colours are mixed with two
        // different grounds.
        _screen.MakeBox(new SKColor(0xFF406040), 20, 0, 150, 300);
        // The width is made positive here and its sign goes into the scale, so -200 gives a
        // picture 200 wide and mirrored. With the pivot in the middle, it stands in the centre of
        // the stage.
        var picture = _screen.Make<Picture>(150, 150, MathF.Abs(width), 200);
        picture.Object.Pivot = new Vector2(0.5f);
        picture.Object.LocalScale = new Vector2(MathF.Sign(width), 1);
        picture.Object.LocalRotation = turn;
        (picture.Sprite, picture.Color, picture.Glow) = (stage.Assets.Sprite(sprite), new SKColor(color), glows);
        // Lies above the picture and shows that the order is kept.
        _screen.MakeBox(SKColors.Gold, 140, 140, 30, 30);
        stage.Step();

        using var whole = SKSurface.Create(new SKImageInfo(300, 300));
        whole.Canvas.Clear(SKColors.Navy);
        stage.Renderer.Draw(whole.Canvas);
        using var kept = SKSurface.Create(new SKImageInfo(330, 320));
        // Set after the full painting, so the notes count what DrawChanges does alone.
        var notes = stage.Renderer.Notes = new PaintNotes();
        stage.Renderer.DrawChanges(kept, View, SKColors.Navy);

        Assert.Equal(1, notes.Quick);
        AssertSame(whole, kept);
    }

    public void Dispose() => _screen.Dispose();

    private static void AssertSame(SKSurface whole, SKSurface kept)
    {
        using var expected = whole.PeekPixels();
        using var actual = kept.PeekPixels();
        var (others, sum) = (0, 0L);
        for (var y = 0; y < 300; y++)
        {
            for (var x = 0; x < 300; x++)
            {
                var (a, b) = (expected.GetPixelColor(x, y), actual.GetPixelColor(x + View.Left, y + View.Top));
                var difference = Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
                others += difference > 12 ? 1 : 0;
                sum += difference;
            }
        }

        // Two limits work together: at most 30 pixels may be off by more than 12, and the average
        // over all 90,000 must stay below one shade, which catches a slight error spread over the
        // whole picture.
        Assert.True(others <= 30 && sum < 90_000, $"{others} pixels differ, all by {sum / 90_000f} on average.");
    }
}
