using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Where a picture has nothing to show: rings, rays and halos are half empty, and painting leaves that out.</summary>
internal sealed unsafe class EmptyParts
{
    /// <summary>Pixels that a place may be away from the one asked for.</summary>
    public const int Reach = 15;

    private const int Tile = Reach + 1;

    /// <summary>Pixels; larger are the pages of many small pictures, of which few are painted at a time.</summary>
    private const int Most = 1_500_000;

    private static readonly ConditionalWeakTable<SKImage, EmptyParts> All = [];

    private readonly bool[] _areClear;
    private readonly int _across;
    private readonly int _down;

    private EmptyParts(SKPixmap pixels)
    {
        (_across, _down) = ((pixels.Width + Tile - 1) / Tile, (pixels.Height + Tile - 1) / Tile);
        var areEmpty = new bool[_across * _down];
        Array.Fill(areEmpty, true);
        for (var y = 0; y < pixels.Height; y++)
        {
            var row = new ReadOnlySpan<int>((byte*)pixels.GetPixels() + ((nint)y * pixels.RowBytes), pixels.Width);
            for (var tile = 0; tile < _across; tile++)
            {
                ref var isEmpty = ref areEmpty[(y / Tile * _across) + tile];
                isEmpty = isEmpty && !row[(tile * Tile)..Math.Min((tile + 1) * Tile, row.Length)].ContainsAnyExcept(0);
            }
        }

        _areClear = new bool[areEmpty.Length];
        for (var i = 0; i < areEmpty.Length; i++)
        {
            _areClear[i] = IsClear(areEmpty, i % _across, i / _across);
        }
    }

    /// <summary>Looks at a picture when it is made, on any thread.</summary>
    public static void Note(SKImage image)
    {
        if ((long)image.Width * image.Height <= Most && QuickPicture.CanPaint(image))
        {
            using var pixels = image.PeekPixels();
            All.AddOrUpdate(image, new EmptyParts(pixels));
        }
    }

    /// <summary>Null for a picture that was not looked at.</summary>
    public static EmptyParts? Of(SKImage image) => All.TryGetValue(image, out var parts) ? parts : null;

    /// <summary>Whether there is nothing within <see cref="Reach"/> of a place.</summary>
    public bool IsClear(float x, float y) =>
        x >= 0 && y >= 0 && (int)x / Tile is var column && column < _across && (int)y / Tile is var row && row < _down && _areClear[(row * _across) + column];

    /// <summary>Neither the tile nor one that it touches has a pixel.</summary>
    private bool IsClear(bool[] areEmpty, int column, int row)
    {
        for (var y = Math.Max(0, row - 1); y <= Math.Min(_down - 1, row + 1); y++)
        {
            for (var x = Math.Max(0, column - 1); x <= Math.Min(_across - 1, column + 1); x++)
            {
                if (!areEmpty[(y * _across) + x])
                {
                    return false;
                }
            }
        }

        return true;
    }
}
