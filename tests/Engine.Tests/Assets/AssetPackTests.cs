using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class AssetPackTests
{
    [Fact]
    public void APageThatNothingShowsIsFreedAndComesBackBlurredAtFirst()
    {
        using var screen = new DrawingFixture();
        var picture = screen.Make<Picture>(0, 0, 1546, 2864);
        picture.Sprite = screen.Stage.Assets.Sprite("slot/sky");
        var page = picture.Sprite!.Page;
        page.Prepare(screen.Stage.Renderer.Pages);
        screen.Draw();
        var sharp = screen[50, 50];
        var whole = page.Image;

        picture.Object.SetActive(false);
        screen.Draw();
        screen.Draw();
        screen.Stage.Assets.ReleaseUnused();
        Assert.True(SpinWait.SpinUntil(() => whole.Handle == IntPtr.Zero, TimeSpan.FromSeconds(10)));

        screen.Stage.Renderer.Pages.LoadsAhead = true;
        picture.Object.SetActive(true);
        screen.Draw();
        Assert.InRange(screen[50, 50].Blue, sharp.Blue - 20, sharp.Blue + 20);
        Assert.True(SpinWait.SpinUntil(screen.Stage.Renderer.Pages.TakeNews, TimeSpan.FromSeconds(10)));
        screen.Draw();
        Assert.Equal(sharp, screen[50, 50]);
    }

    [Fact]
    public void OfAPageOnlyWhatIsShownLargeStaysWhole()
    {
        using var screen = new DrawingFixture();
        var picture = screen.Make<Picture>(0, 0, 100, 100);
        picture.Sprite = screen.Stage.Assets.Sprite("icons/shield")!;
        var page = picture.Sprite.Page;
        screen.Draw();
        var sharp = Colors();

        screen.Stage.Renderer.Pages.LoadsAhead = true;
        for (var frame = 0; frame < 200; frame++)
        {
            screen.Draw();
        }

        Assert.Equal(0, page.Bytes[0]);
        Assert.Equal(sharp, Colors());

        picture.Object.SetActive(false);
        screen.Draw();
        screen.Draw();
        screen.Stage.Assets.ReleaseUnused();
        Assert.Equal(0, page.Bytes[^1]);

        SKColor[] Colors() => [.. Enumerable.Range(0, 100).Select(at => screen[at, at])];
    }

    [Fact]
    public void WhatADecodedPictureTookIsReturned()
    {
        using var drawn = SKSurface.Create(new SKImageInfo(2000, 2000));
        drawn.Canvas.Clear(SKColors.Orange);
        using var picture = drawn.Snapshot();
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        var before = 0L;
        for (var i = 0; i < 60; i++)
        {
            using var codec = SKCodec.Create(file);
            using var decoded = DecodedPixels.Read(codec)!;
            using var pixels = decoded.PeekPixels();
            Assert.Equal(SKColors.Orange, pixels.GetPixelColor(1999, 1999));
            before = i == 2 ? Environment.WorkingSet : before;
        }

        Assert.InRange(Environment.WorkingSet, 0, before + 500_000_000);

        using var part = SKCodec.Create(SKData.CreateCopy(file.ToArray().AsSpan(0, (int)file.Size / 2)));
        Assert.Null(DecodedPixels.Read(part));
    }

    /// <summary>With a card it happens whenever a screen opens: the copy that stands in is sent, and its pixels go.</summary>
    [Fact]
    public async Task FreeingACopyDoesNotWaitForThePageToBeDecoded()
    {
        using var screen = new DrawingFixture();
        using var decoding = new ManualResetEventSlim();
        using var freed = new ManualResetEventSlim();
        using var page = new AtlasPage(
            () =>
            {
                decoding.Set();
                Assert.True(freed.Wait(TimeSpan.FromSeconds(10)), "The frame waits for the page.");
                return Blank(64);
            },
            () => Blank(32));
        var pages = screen.Stage.Renderer.Pages;
        page.Prepare(pages);
        pages.Find(page);
        screen.Draw();
        screen.Draw();
        screen.Draw();

        var whole = Task.Run(() => page.Image);
        decoding.Wait();
        pages.DropUnused(frames: 1);
        freed.Set();
        Assert.Equal(64, (await whole).Width);
        Assert.Equal(0, page.Bytes[1]);

        static SKImage Blank(int size)
        {
            using var surface = SKSurface.Create(new SKImageInfo(size, size));
            return surface.Snapshot();
        }
    }
}
