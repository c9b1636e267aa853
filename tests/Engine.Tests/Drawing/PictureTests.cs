/*
 * Checks how a picture puts its sprite on the screen: which way up it stands, how it turns, fills,
 * stretches, shines and takes colour. The sprites come from the pack of the fixture, where each
 * quarter has its own colour and the disc has an empty rim, so a few pixels or the outline are
 * enough to tell what happened. Each test changes a property, draws and then reads, since the
 * pixels are those of the last drawing.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class PictureTests : IDisposable
{
    private readonly DrawingFixture _screen = new();

    [Fact]
    public void A_picture_stands_upright_and_turns_counter_clockwise()
    {
        var picture = Make("quarters", 20, 20, 60, 60);
        // Moves the pivot to the middle and the position along with it, so the picture still
        // covers 20 to 80 and turns in its place.
        picture.Object.Pivot = new Vector2(0.5f);
        picture.Object.AnchoredPosition = new Vector2(50);
        Expect(SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.White);
        picture.Object.LocalRotation = 90;
        Expect(SKColors.Lime, SKColors.White, SKColors.Red, SKColors.Blue);

        // Takes the colours in the order upper left, upper right, lower left, lower right, each
        // read in the middle of its quarter. After a quarter turn counter-clockwise, lime has gone
        // from the upper right to the upper left.
        void Expect(params SKColor[] quarters)
        {
            _screen.Draw();
            Assert.Equal(quarters, new[] { _screen[35, 65], _screen[65, 65], _screen[35, 35], _screen[65, 35] });
        }
    }

    [Theory]
    [InlineData(FillMode.Horizontal, 0, 0, 25, 100)]
    [InlineData(FillMode.FromRight, 75, 0, 100, 100)]
    [InlineData(FillMode.Vertical, 0, 0, 100, 25)]
    [InlineData(FillMode.FromTop, 0, 75, 100, 100)]
    [InlineData(FillMode.Radial, 50, 50, 100, 100)]
    [InlineData(FillMode.RadialBack, 0, 50, 50, 100)]
    public void A_fill_shows_its_part(FillMode mode, int left, int bottom, int right, int top)
    {
        // A quarter of 100 leaves 25 pixels on the side the mode names. Radially it is a turn of
        // 90 degrees from the top, to the right for Radial and to the left for RadialBack.
        var picture = Make("quarters", 0, 0, 100, 100);
        (picture.FillMode, picture.FillAmount) = (mode, 0.25f);
        _screen.Draw();
        Assert.Equal(new SKRectI(left, bottom, right, top), _screen.Drawn());
    }

    [Fact]
    public void Borders_keep_their_size_while_the_middle_stretches()
    {
        var picture = Make("framed", 0, 0, 100, 100);
        _screen.Draw();

        // The cut between the colours lies in the middle of the stretched part; the corners are drawn pixel by pixel.
        Assert.Equal([SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.White], [_screen[5, 95], _screen[95, 95], _screen[5, 5], _screen[95, 5]]);
        // The borders must still be whole at a width of 30. They take 10 on each side, so the
        // pixel at 25 lies in the right one and is white; had the full picture just been cut off,
        // it would be blue.
        picture.FillAmount = 0.3f;
        _screen.Draw();
        Assert.Equal(new SKRectI(0, 0, 30, 100), _screen.Drawn());
        Assert.Equal(SKColors.White, _screen[25, 5]);
    }

    [Theory]
    [InlineData(0.6f)]
    [InlineData(0.5f)]
    [InlineData(0.8f)]
    public void A_streak_of_light_stays_within_the_picture_in_one_piece_or_cut(float part)
    {
        var picture = Make("disc", 0, 0, 100, 100);
        // A dark grey leaves room for the light to show, which on white it could not.
        picture.Color = new SKColor(60, 60, 60);
        _screen.Draw();
        var plain = Pixels();
        var shine = picture.Object.Add<Shine>();
        shine.Duration = 1;
        shine.Play();
        // Stops the streak on its way, after 30, 36 or 48 steps.
        for (var i = 0; i < part * 60; i++)
        {
            _screen.Stage.Step();
        }

        _screen.Draw();
        var whole = Pixels();
        // So nearly full that it looks the same, but no longer 1, so the picture counts as cut.
        picture.FillAmount = 0.9999f;
        _screen.Draw();
        var cut = Pixels();

        // At least 500 pixels must be lit, or the streak was not there at all, and at most 2500,
        // or it covered too much.
        Assert.InRange(whole.Zip(plain, static (a, b) => a.Red - b.Red > 20).Count(static isLit => isLit), 500, 2500);
        // Where the plain picture was black, outside the disc, nothing may have changed.
        Assert.All(whole.Zip(plain), static pair => Assert.True(pair.First == pair.Second || pair.Second != SKColors.Black));
        Assert.All(whole.Zip(cut), static pair => Assert.InRange(pair.First.Red - pair.Second.Red, -8, 8));

        // Leaves out the last column, where the cut picture ends a hundredth of a pixel early.
        SKColor[] Pixels() => [.. from y in Enumerable.Range(0, 100) from x in Enumerable.Range(0, 99) select _screen[x, y]];
    }

    [Fact]
    public void Trimmed_borders_count_and_the_aspect_is_kept()
    {
        var picture = Make("disc", 0, 0, 100, 60);
        // The full 60 by 60 fit the height and stand in the middle, from 20 to 80. Less the
        // trimmed rim of 10, the disc shows from 30 to 70 and from 10 to 50.
        picture.PreserveAspect = true;
        _screen.Draw();
        Assert.Equal(new SKRectI(30, 10, 70, 50), _screen.Drawn());
    }

    [Fact]
    public void Colours_tint_flatten_and_fade()
    {
        var picture = Make("quarters", 0, 0, 100, 100);
        // A tint multiplies: yellow has no blue, so red stays red, blue turns black and white
        // turns yellow. As a silhouette the same blue quarter takes the plain colour.
        picture.Color = SKColors.Yellow;
        _screen.Draw();
        Assert.Equal([SKColors.Red, SKColors.Black, SKColors.Yellow], [_screen[25, 75], _screen[25, 25], _screen[75, 25]]);
        picture.Silhouette = true;
        _screen.Draw();
        Assert.Equal(SKColors.Yellow, _screen[25, 25]);
        picture.Color = SKColors.Yellow.WithAlpha(128);
        _screen.Draw();
        // 128 of 255 over black gives about 128, with two shades to spare for rounding.
        Assert.InRange(_screen[25, 25].Red, 126, 130);
        (picture.Silhouette, picture.Grayscale, picture.Color) = (false, true, SKColors.White);
        _screen.Draw();
        // Red and blue alike on the red quarter show that its colour is gone.
        Assert.Equal(_screen[25, 75].Red, _screen[25, 75].Blue);
    }

    public void Dispose() => _screen.Dispose();

    private Picture Make(string sprite, float x, float y, float width, float height)
    {
        var picture = _screen.Make<Picture>(x, y, width, height);
        picture.Sprite = _screen.Stage.Assets.Sprite(sprite);
        return picture;
    }
}
