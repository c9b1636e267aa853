/*
 * Handles floating-point numbers and vectors, which travel as bare components without a length or
 * a tag. Reading and writing must therefore keep the same component order, X first. Single numbers
 * are checked for being finite and in range before they are sent, while vectors are matched by
 * their exact type and not converted.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game.Net;

public sealed class DATATYPE_FLOAT : DATATYPE_BASE
{
    public override object createFromStream(MemoryStream stream) => stream.readFloat();

    /// <summary>
    /// Narrows a double to single precision, so digits beyond that are lost.
    /// </summary>
    public override void addToStream(Bundle stream, object? v) =>
        stream.writeFloat(Convert.ToSingle(v, CultureInfo.InvariantCulture));

    /// <summary>
    /// Read with the invariant culture, so "0.5" means the same on every device; text that does not
    /// parse gives 0.
    /// </summary>
    public override object parseDefaultValStr(string v) =>
        float.TryParse(v, CultureInfo.InvariantCulture, out var value) ? value : 0f;

    /// <summary>
    /// Whole numbers are refused: an argument of 3 must be given as 3f or 3d. A double of 1e39 is
    /// finite but beyond a float, and NaN fails the comparison too.
    /// </summary>
    public override bool isSameType(object? v) => v switch
    {
        float f => float.IsFinite(f),
        double d => Math.Abs(d) <= float.MaxValue,
        _ => false,
    };
}

public sealed class DATATYPE_DOUBLE : DATATYPE_BASE
{
    public override object createFromStream(MemoryStream stream) => stream.readDouble();

    public override void addToStream(Bundle stream, object? v) =>
        stream.writeDouble(Convert.ToDouble(v, CultureInfo.InvariantCulture));

    public override object parseDefaultValStr(string v) =>
        double.TryParse(v, CultureInfo.InvariantCulture, out var value) ? value : 0d;

    /// <summary>
    /// Takes a float as well, since widening it to a double loses nothing.
    /// </summary>
    public override bool isSameType(object? v) => v switch
    {
        float f => float.IsFinite(f),
        double d => double.IsFinite(d),
        _ => false,
    };
}

public sealed class DATATYPE_VECTOR2 : DATATYPE_BASE
{
    /// <summary>
    /// Arguments are evaluated from left to right, so the first four bytes become X and the next
    /// four Y.
    /// </summary>
    public override object createFromStream(MemoryStream stream) => new Vector2(stream.readFloat(), stream.readFloat());

    public override void addToStream(Bundle stream, object? v)
    {
        // Unboxing needs exactly a Vector2; another type throws here, before a byte is written.
        var vector = (Vector2)v!;
        stream.writeFloat(vector.X);
        stream.writeFloat(vector.Y);
    }

    /// <summary>
    /// The default text is not parsed; the vector starts at zero whatever it says.
    /// </summary>
    public override object parseDefaultValStr(string v) => Vector2.Zero;

    public override bool isSameType(object? v) => v is Vector2;
}

public sealed class DATATYPE_VECTOR3 : DATATYPE_BASE
{
    public override object createFromStream(MemoryStream stream) =>
        new Vector3(stream.readFloat(), stream.readFloat(), stream.readFloat());

    /// <summary>
    /// Writes 12 bytes, each component with its own room check in Bundle.
    /// </summary>
    public override void addToStream(Bundle stream, object? v)
    {
        var vector = (Vector3)v!;
        stream.writeFloat(vector.X);
        stream.writeFloat(vector.Y);
        stream.writeFloat(vector.Z);
    }

    public override object parseDefaultValStr(string v) => Vector3.Zero;

    public override bool isSameType(object? v) => v is Vector3;
}

public sealed class DATATYPE_VECTOR4 : DATATYPE_BASE
{
    /// <summary>
    /// Takes 16 bytes in the order X, Y, Z, W, which addToStream mirrors.
    /// </summary>
    public override object createFromStream(MemoryStream stream) =>
        new Vector4(stream.readFloat(), stream.readFloat(), stream.readFloat(), stream.readFloat());

    public override void addToStream(Bundle stream, object? v)
    {
        var vector = (Vector4)v!;
        stream.writeFloat(vector.X);
        stream.writeFloat(vector.Y);
        stream.writeFloat(vector.Z);
        stream.writeFloat(vector.W);
    }

    public override object parseDefaultValStr(string v) => Vector4.Zero;

    public override bool isSameType(object? v) => v is Vector4;
}
