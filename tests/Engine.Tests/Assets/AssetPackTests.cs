using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public sealed class AssetPackTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void PicturesThatNothingHoldsAreFreedAndComeBack()
    {
        var pack = PackedContent.OpenBuiltin();
        _stage.Assets.Add(pack);
        var held = pack.Sprite(pack.SpriteNames.First())!;
        var other = pack.SpriteNames.First(name => pack.Sprite(name)!.Page != held.Page);
        var page = PageOf(other);

        _stage.Assets.ReleaseUnused();
        GC.Collect();

        Assert.False(page.TryGetTarget(out _));
        Assert.Same(held.Page, pack.Sprite(held.Name)!.Page);
        Assert.NotEqual(IntPtr.Zero, pack.Sprite(other)!.Page.Handle);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference<SKImage> PageOf(string name) => new(pack.Sprite(name)!.Page);
    }
}
