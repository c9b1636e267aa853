/*
 * Turns fixed-width numbers into calls of writeInteger, so a subclass supplies only that method; T
 * follows from the type of the parameter and tells the subclass how wide the value is.
 */
using System.Numerics;

namespace Velmora.Game.Net;

/// <summary>The numbers of the wire, for whatever can write an integer.</summary>
public abstract class NumberWriter<TSelf> : ObjectPool<TSelf>
    where TSelf : NumberWriter<TSelf>, new()
{
    public abstract void writeInteger<T>(T value)
        where T : IBinaryInteger<T>;

    public void writeInt8(sbyte v) => writeInteger(v);

    public void writeUint8(byte v) => writeInteger(v);

    public void writeInt16(short v) => writeInteger(v);

    public void writeUint16(ushort v) => writeInteger(v);

    public void writeInt32(int v) => writeInteger(v);

    public void writeUint32(uint v) => writeInteger(v);

    public void writeInt64(long v) => writeInteger(v);

    public void writeUint64(ulong v) => writeInteger(v);

    /// <summary>
    /// Passes on the bit pattern, not a rounded number: 1.0f becomes the int 1065353216, and a
    /// reader must turn the same bits back.
    /// </summary>
    public void writeFloat(float v) => writeInteger(BitConverter.SingleToInt32Bits(v));

    public void writeDouble(double v) => writeInteger(BitConverter.DoubleToInt64Bits(v));
}
