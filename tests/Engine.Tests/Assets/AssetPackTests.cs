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
}
