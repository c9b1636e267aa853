using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>How a kept frame shows a visual.</summary>
/// <param name="Frame">Number of that frame; an older one means that it was not in the last.</param>
/// <param name="Index">Its place in the order of drawing.</param>
/// <param name="Mask">Stands for the masks above and their shapes.</param>
/// <param name="Pixels">What it covers.</param>
/// <param name="Since">Number of the frame since which it has looked the same.</param>
internal readonly record struct ShownState(long Frame, int Index, int Look, Matrix3x2 ToPixels, Vector2 Size, float Alpha, int Mask, SKRectI Pixels, bool IsLit, long Since)
{
    public bool IsAtRest => Frame - Since >= 3;

    public bool IsSame(in ShownState other) =>
        Look == other.Look && IsLit == other.IsLit && Alpha == other.Alpha && Mask == other.Mask && Size == other.Size && ToPixels == other.ToPixels;
}
