/*
 * Checks that the renderer leaves out what an opaque box hides completely, and nothing else. A red
 * visual that counts its own drawings lies under a lime box of varying size, and both the count
 * and the colours on the screen are compared. Last, the box is made translucent, and the visual
 * below has to be drawn again.
 */
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class CoveredTests : IDisposable
{
    private readonly DrawingFixture _screen = new();

    [Theory]
    [InlineData(0, 0, 100, 100, false)]
    [InlineData(0, 0, 100, 60, true)]
    [InlineData(30, 0, 70, 100, true)]
    [InlineData(20, 20, 60, 60, true)]
    public void Only_what_an_opaque_cover_hides_is_left_out(int x, int y, int width, int height, bool isDrawn)
    {
        var below = _screen.Make<Counted>(0, 0, 100, 100);
        var cover = _screen.MakeBox(SKColors.Lime, x, y, width, height);
        // Two paintings tell the cases apart: what shows is drawn both times, while what is hidden
        // may be drawn once at most.
        _screen.Draw();
        _screen.Draw();

        // What is hidden is only made ready, once there is time to spare.
        Assert.InRange(below.Draws, isDrawn ? 2 : 0, isDrawn ? 2 : 1);
        // Walks along both diagonals in steps of three pixels, which cross the cover and any rim
        // it leaves.
        for (var i = 0; i < 100; i += 3)
        {
            Expect(i, i);
            Expect(99 - i, i);
        }

        // What shines through hides nothing.
        var draws = below.Draws;
        cover.Color = SKColors.Lime.WithAlpha(128);
        _screen.Draw();
        Assert.Equal(draws + 1, below.Draws);

        // The right and upper edges do not belong to the cover. With x 30 and width 70, columns 30
        // to 99 are lime and 0 to 29 red.
        void Expect(int atX, int atY) =>
            Assert.Equal(atX >= x && atX < x + width && atY >= y && atY < y + height ? SKColors.Lime : SKColors.Red, _screen[atX, atY]);
    }

    public void Dispose() => _screen.Dispose();

    /// <summary>
    /// Fills the whole stage, so any place the cover leaves open must show red.
    /// </summary>
    private sealed class Counted : Visual
    {
        public int Draws { get; private set; }

        protected internal override void Draw(in DrawContext context)
        {
            Draws++;
            using var paint = new SKPaint { Color = SKColors.Red };
            context.Canvas.DrawRect(0, 0, 100, 100, paint);
        }
    }
}
