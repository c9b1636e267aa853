using System.Numerics;

namespace Velmora.Engine;

/// <summary>How a text came to stand in its rectangle, for whoever checks that it can be read.</summary>
/// <param name="Scale">How much smaller than wanted its letters are.</param>
/// <param name="IsCut">Lines were left out, or a word was torn.</param>
/// <param name="From">The lower left corner of its letters, in its object's units.</param>
/// <param name="To">Their upper right corner.</param>
public readonly record struct TextFit(float Scale, bool IsCut, Vector2 From, Vector2 To);

public sealed partial class Text
{
    public TextFit Fit
    {
        get
        {
            Lay();
            var size = _layout.Size * _scale;
            var corner = Object.RectMin + new Vector2((Object.Size.X - size.X) * Side, Object.Size.Y - Origin.Y - size.Y);
            return new TextFit(_scale, _layout.IsCut || _layout.BreaksWord, corner, corner + size);
        }
    }
}
