using Clipper2Lib;

namespace Velmora.Pack.Letters;

/// <param name="Shift">From where the shape was drawn to where it stands, rightwards.</param>
internal readonly record struct Glyph(char Letter, PathsD Shape, double Shift, double Advance);
