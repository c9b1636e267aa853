using System.Runtime.InteropServices;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Decodes a picture of any size into memory that is returned without holding up a frame.</summary>
internal static unsafe class DecodedPixels
{
    /// <summary>Null when the file does not hold all of it.</summary>
    /// <param name="returned">Hears that the memory is free again.</param>
    public static SKImage? Read(SKCodec codec, Action? returned = null)
    {
        var info = codec.Info.WithAlphaType(codec.Info.AlphaType == SKAlphaType.Unpremul ? SKAlphaType.Premul : codec.Info.AlphaType).WithColorSpace(null);
        var size = info.BytesSize64;
        var memory = NativeMemory.Alloc((nuint)size);
        if (codec.GetPixels(info, (nint)memory) != SKCodecResult.Success)
        {
            Free();
            return null;
        }

        using var pixels = new SKPixmap(info, (nint)memory);
        return SKImage.FromPixels(pixels, (_, _) => Free());

        void Free()
        {
            SystemAllocator.Empty((nint)memory, size);
            NativeMemory.Free(memory);
            returned?.Invoke();
        }
    }
}
