/*
 * Checks that a moving strip of pictures has no gaps and repeats after a full round. Colors draws
 * the stage and reads one column, so each call also renews the pixels that the next check looks
 * at.
 */
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class RacingStripTests : IDisposable
{
    private readonly DrawingFixture _screen = new();

    [Fact]
    public void A_strip_is_full_at_every_point_of_its_way_and_comes_round_again()
    {
        var strip = _screen.Make<RacingStrip>(0, 0, 40, 100);
        var picture = _screen.Stage.Assets.Sprite("quarters")!;
        (strip.Sprites, strip.Spacing, strip.Smear) = ([picture, picture, picture], 40, 4);
        var first = Colors();
        // Three pictures 40 apart make a round of 120, which twelve steps of 10 complete. So the
        // column must match the first one after the last step and differ after each one before.
        for (var step = 0; step < 12; step++)
        {
            // Looks at the frame drawn by the last call of Colors, before the strip moves on. That
            // covers the scroll positions from 0 to 110.
            Assert.All(Enumerable.Range(0, 100), y => Assert.NotEqual(SKColors.Black, _screen[20, y]));
            strip.Scroll += 10;
            Assert.Equal(step == 11, first.SequenceEqual(Colors()));
        }

        // The strip fills its own 40 by 100 and paints nothing beside it.
        Assert.Equal(new SKRectI(0, 0, 40, 100), _screen.Drawn());

        SKColor[] Colors()
        {
            _screen.Draw();
            return [.. Enumerable.Range(0, 100).Select(y => _screen[5, y])];
        }
    }

    public void Dispose() => _screen.Dispose();
}
