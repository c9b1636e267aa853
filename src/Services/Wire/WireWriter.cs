/*
 * Collects bytes in one growing buffer, where each write reserves its room through Take. A message
 * of variable length is framed by Begin, the body's writes and End, which fills in the length. End
 * counts everything up to the current end as body, so it must be called before the next message is
 * begun.
 */
using System.Buffers.Binary;
using System.Text;

namespace Velmora.Services;

/// <summary>Writes little-endian values and whole messages to a client.</summary>
public sealed class WireWriter
{
    /// <summary>
    /// Two bytes of message id and two of length.
    /// </summary>
    private const int HeaderSize = 4;

    private byte[] _data = new byte[256];

    public int Length { get; private set; }

    /// <summary>
    /// A view of the current buffer. A later write may move the data to a new array, so take it
    /// again after writing; ToArray gives a lasting copy.
    /// </summary>
    public ReadOnlySpan<byte> Written => _data.AsSpan(0, Length);

    public void WriteUInt8(byte value) => Take(1)[0] = value;

    public void WriteInt8(sbyte value) => Take(1)[0] = (byte)value;

    public void WriteUInt16(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Take(2), value);

    public void WriteInt16(short value) => BinaryPrimitives.WriteInt16LittleEndian(Take(2), value);

    public void WriteUInt32(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Take(4), value);

    public void WriteInt32(int value) => BinaryPrimitives.WriteInt32LittleEndian(Take(4), value);

    public void WriteUInt64(ulong value) => BinaryPrimitives.WriteUInt64LittleEndian(Take(8), value);

    public void WriteInt64(long value) => BinaryPrimitives.WriteInt64LittleEndian(Take(8), value);

    public void WriteSingle(float value) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);

    public void WriteDouble(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Take(8), value);

    /// <summary>ASCII text and a zero byte.</summary>
    public void WriteString(string text)
    {
        // Characters outside ASCII become question marks. A zero character in the text would end
        // it early for the reader.
        WriteBytes(Encoding.ASCII.GetBytes(text));
        WriteUInt8(0);
    }

    public void WriteBlob(ReadOnlySpan<byte> bytes)
    {
        WriteUInt32((uint)bytes.Length);
        WriteBytes(bytes);
    }

    public void WriteUnicode(string text) => WriteBlob(Encoding.UTF8.GetBytes(text));

    public void WriteBytes(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Take(bytes.Length));

    /// <summary>Starts a message of variable length; give the result to <see cref="End"/>.</summary>
    public int Begin(ushort messageId)
    {
        var start = Length;
        WriteUInt16(messageId);
        // Holds the place of the length, which End fills in once the body is known.
        WriteUInt16(0);
        return start;
    }

    /// <summary>Writes the length of the message begun at this place, in the long form if it needs one.</summary>
    public void End(int start)
    {
        var size = Length - start - HeaderSize;
        // 65535 is kept as the mark of the long form, so a body of 65534 bytes is the largest with
        // a short length.
        if (size < ushort.MaxValue)
        {
            BinaryPrimitives.WriteUInt16LittleEndian(_data.AsSpan(start + 2), (ushort)size);
            return;
        }

        // Makes room for a 32-bit length after the header. The size was measured before this, so
        // the four new bytes don't count as body.
        Take(4);
        var body = start + HeaderSize;
        // Moves the body up by four bytes; Array.Copy handles the overlap of the two ranges.
        Array.Copy(_data, body, _data, body + 4, size);
        BinaryPrimitives.WriteUInt16LittleEndian(_data.AsSpan(start + 2), ushort.MaxValue);
        BinaryPrimitives.WriteUInt32LittleEndian(_data.AsSpan(body), (uint)size);
    }

    /// <summary>Forgets what was written after this length.</summary>
    public void CutTo(int length) => Length = length;

    public byte[] ToArray() => Written.ToArray();

    /// <summary>
    /// Callers must fill the whole span, since after CutTo it can still hold old bytes.
    /// </summary>
    private Span<byte> Take(int size)
    {
        if (Length + size > _data.Length)
        {
            // Doubles, or grows to just what is needed if that is more: with 250 of 256 bytes
            // used, 10 more give 512, but 600 more give 850.
            Array.Resize(ref _data, Math.Max(_data.Length * 2, Length + size));
        }

        Length += size;
        return _data.AsSpan(Length - size, size);
    }
}
