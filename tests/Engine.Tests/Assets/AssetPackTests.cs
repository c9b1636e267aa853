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
}
