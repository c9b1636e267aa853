/*
 * Takes one ImageLoader through the life of an avatar: an answer that is no picture, two pictures
 * in turn, reuse by a second view, and an address that is not on the web. The steps build on each
 * other, since the kept file and the count of requests carry over.
 */
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Game.Tests;

public sealed class ImageLoaderTests : IDisposable
{
    private readonly App _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Only_pictures_become_avatars_and_a_new_one_replaces_the_old()
    {
        var images = new ImageLoader();
        var view = new SceneObject(_app.Core.Stage, "Avatar").Add<Picture>();
        var file = Path.Combine(_app.Folder, "Icons", "5.png");
        var address = _app.Host.Address + "/me";

        _app.Host.Put("/me", "no picture");
        images.GetImage(view, address, 5, isNewAvatar: false);
        _app.WaitUntil(() => _app.Host.Requests.Count == 1);
        // Nothing announces that a download was refused, so fifty frames give the loader time to
        // deal with it before the test looks for the file.
        for (var i = 0; i < 50; i++)
        {
            _app.Step();
            Thread.Yield();
        }

        Assert.False(File.Exists(file));

        foreach (var size in new[] { 8, 16 })
        {
            _app.Host.Answers["/me"] = (200, Png(size));
            images.GetImage(view, address, 5, isNewAvatar: true);
            // The width tells the pictures apart: 16 can show up only if the second replaced the
            // first.
            _app.WaitUntil(() => view.Sprite?.Size.X == size);
        }

        var other = new SceneObject(_app.Core.Stage, "Other").Add<Picture>();
        images.GetImage(other, address, 5, isNewAvatar: false);
        // Checked without a single frame in between, so the kept picture has to be there at once.
        Assert.Equal(16, other.Sprite?.Size.X);
        // One request for the text and two for the pictures; the second view caused none.
        Assert.Equal(3, _app.Host.Requests.Count);

        images.GetImage(other, "file:///etc/hosts", 6, isNewAvatar: true);
        // The view still shows the earlier picture.
        Assert.Equal(16, other.Sprite?.Size.X);
    }

    private static byte[] Png(int size)
    {
        using var picture = new SKBitmap(size, size);
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
