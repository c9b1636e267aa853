/*
 * Checks when the memory behind atlas pages and decoded pictures is held and when it is given
 * back. The page tests draw through a DrawingFixture, keep some pixels as a reference, let the
 * page be released or shrunk, and compare what is drawn afterwards. What changes at a later
 * moment, such as an image's handle or news of a loaded page, is polled up to Limit, so a hang
 * there ends as a failed assertion.
 */
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class AssetPackTests
{
    /// <summary>Only a test that fails comes near it.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(2);

    [Fact]
    public void A_page_that_nothing_shows_is_freed_and_comes_back_blurred_at_first()
    {
        using var screen = new DrawingFixture();
        var picture = screen.Make<Picture>(0, 0, 1546, 2864);
        picture.Sprite = screen.Stage.Assets.Sprite("slot/sky");
        var page = picture.Sprite!.Page;
        page.Prepare(screen.Stage.Renderer.Pages);
        screen.Draw();
        var sharp = screen[50, 50];
        var whole = page.Image;

        // Two frames go by without the picture before the release, so nothing on screen still
        // needs the page. The handle is polled because it need not be zero yet when ReleaseUnused
        // returns.
        picture.Object.SetActive(false);
        screen.Draw();
        screen.Draw();
        screen.Stage.Assets.ReleaseUnused();
        Assert.True(SpinWait.SpinUntil(() => whole.Handle == IntPtr.Zero, Limit));

        screen.Stage.Renderer.Pages.LoadsAhead = true;
        picture.Object.SetActive(true);
        screen.Draw();
        Assert.InRange(screen[50, 50].Blue, sharp.Blue - 20, sharp.Blue + 20);
        Assert.True(SpinWait.SpinUntil(screen.Stage.Renderer.Pages.TakeNews, Limit));
        screen.Draw();
        Assert.Equal(sharp, screen[50, 50]);
    }

    [Fact]
    public void Of_a_page_only_what_is_shown_large_stays_whole()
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

        // Bytes[0] belongs to the whole image and the last entry to the smallest copy. An icon
        // drawn at 100 by 100 gives up the first without changing a sampled pixel, and the last
        // goes only after the picture is hidden.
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
    public void What_a_decoded_picture_took_is_returned()
    {
        using var drawn = SKSurface.Create(new SKImageInfo(200, 200));
        drawn.Canvas.Clear(SKColors.Orange);
        using var picture = drawn.Snapshot();
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        var returned = 0;
        // The usings end in reverse order, pixels first, so the callback must not run while the
        // image is readable: 0 inside the block, 1 after it.
        using (var codec = SKCodec.Create(file))
        using (var decoded = DecodedPixels.Read(codec, () => returned++)!)
        using (var pixels = decoded.PeekPixels())
        {
            Assert.Equal(SKColors.Orange, pixels.GetPixelColor(199, 199));
            Assert.Equal(0, returned);
        }

        Assert.Equal(1, returned);

        // Half a PNG still has its header, so a codec is made, but decoding fails. Read then gives
        // null and must still call back, which takes the count from 1 to 2.
        using var part = SKCodec.Create(SKData.CreateCopy(file.ToArray().AsSpan(0, (int)file.Size / 2)));
        Assert.Null(DecodedPixels.Read(part, () => returned++));
        Assert.Equal(2, returned);
    }

    /// <summary>With a card it happens whenever a screen opens: the copy that stands in is sent, and its pixels go.</summary>
    [Fact]
    public async Task Freeing_a_copy_does_not_wait_for_the_page_to_be_decoded()
    {
        using var screen = new DrawingFixture();
        using var decoding = new ManualResetEventSlim();
        using var freed = new ManualResetEventSlim();
        using var page = new AtlasPage(
            () =>
            {
                decoding.Set();
                Assert.True(freed.Wait(Limit), "The frame waits for the page.");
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
        // The decoding thread now sits in the page's first function until freed is set, which
        // happens only after DropUnused returns. Were DropUnused to wait for that decoding, the
        // inner wait would run out and its failure would surface at the await.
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
