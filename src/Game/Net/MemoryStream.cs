/*
 * Holds bytes in one array, where writes advance wpos and reads advance rpos, under the rule 0 <=
 * rpos <= wpos <= array length. Numbers, blobs and skips are read through take, which checks the
 * bounds before it moves rpos; readString looks for its own end. Writers need enough room
 * beforehand, while append makes it. Space before rpos is regained only by clear.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace Velmora.Game.Net;

/// <summary>
/// A byte buffer with a read and a write position; all numbers are little-endian. Reading past the written bytes
/// raises a <see cref="MalformedMessageException"/>.
/// </summary>
public sealed class MemoryStream : NumberWriter<MemoryStream>
{
    /// <summary>
    /// The starting size and the size clear returns to, not a limit: append can go beyond it.
    /// </summary>
    public const int BUFFER_MAX = 5840;

    public int rpos;
    public int wpos;
    private byte[] datas_ = new byte[BUFFER_MAX];

    public int length() => wpos - rpos;

    public int space() => datas_.Length - wpos;

    /// <summary>
    /// The live array, not a copy; an append that grows the buffer, or a clear that shrinks it,
    /// replaces it.
    /// </summary>
    public byte[] data() => datas_;

    /// <summary>
    /// Keeps the given array itself and leaves both positions alone, so the caller must set rpos
    /// and wpos to match.
    /// </summary>
    public void setData(byte[] data) => datas_ = data;

    /// <summary>The bytes not yet read, in place.</summary>
    public ReadOnlySpan<byte> unread() => datas_.AsSpan(rpos, wpos - rpos);

    /// <summary>A copy of the bytes not yet read.</summary>
    public byte[] getbuffer() => unread().ToArray();

    public void readSkip(int n) => take(n);

    public void done() => rpos = wpos;

    public bool readEOF() => BUFFER_MAX - rpos <= 0;

    public void clear()
    {
        rpos = wpos = 0;
        // Gives up an enlarged array, so that one big message does not hold its memory for good.
        if (datas_.Length > BUFFER_MAX)
        {
            datas_ = new byte[BUFFER_MAX];
        }
    }

    public void reclaimObject()
    {
        clear();
        reclaimObject(this);
    }

    public override string ToString() => string.Join(' ', getbuffer());

    public sbyte readInt8() => (sbyte)take(1)[0];

    public byte readUint8() => take(1)[0];

    public short readInt16() => readInteger<short>();

    public ushort readUint16() => readInteger<ushort>();

    public int readInt32() => readInteger<int>();

    public uint readUint32() => readInteger<uint>();

    public long readInt64() => readInteger<long>();

    public ulong readUint64() => readInteger<ulong>();

    public float readFloat() => BitConverter.Int32BitsToSingle(readInt32());

    public double readDouble() => BitConverter.Int64BitsToDouble(readInt64());

    public string readString()
    {
        // The index counts from rpos. Bytes 72 105 0 give "Hi" and move rpos by 3, the zero
        // included.
        var end = unread().IndexOf((byte)0);
        if (end < 0)
        {
            throw new MalformedMessageException("a string without its end");
        }

        var text = Encoding.ASCII.GetString(unread()[..end]);
        rpos += end + 1;
        return text;
    }

    public byte[] readBlob() => readBlobSpan().ToArray();

    public string readUtf8Blob() => Encoding.UTF8.GetString(readBlobSpan());

    /// <summary>Two 12-bit values, x and z.</summary>
    public Vector2 readPackXZ()
    {
        // Each value is a sign bit and 11 bits of size, x first. Bytes 10 08 80 (hex) give x =
        // 0x100 and z = 0x080 with its sign set, which Unpack turns into 2 and -1. The range is
        // -509 to 509.
        var bytes = take(3);
        int b0 = bytes[0], b1 = bytes[1], b2 = bytes[2];
        return new Vector2(
            Unpack((b0 & 0x80) != 0, (((b0 & 0x7F) << 4) | (b1 >> 4)) << 15),
            Unpack((b1 & 0x08) != 0, (((b1 & 0x07) << 8) | b2) << 15));
    }

    public float readPackY()
    {
        // A sign bit and 15 bits of size: 0x8800 gives -2, and the largest size is 131038.
        var v = readUint16();
        return Unpack((v & 0x8000) != 0, (v & 0x7FFF) << 12);
    }

    public T readInteger<T>()
        where T : IBinaryInteger<T>, IMinMaxValue<T> =>
        T.ReadLittleEndian(take(Unsafe.SizeOf<T>()), T.IsZero(T.MinValue));

    /// <summary>Writes as many bytes as the number is wide. The caller has made sure of the room.</summary>
    public override void writeInteger<T>(T value)
    {
        if (!value.TryWriteLittleEndian(datas_.AsSpan(wpos), out var written))
        {
            throw new InvalidOperationException("memorystream: no free!");
        }

        wpos += written;
    }

    public bool writeString(string s)
    {
        // One byte per char plus the closing zero. Without room nothing is written, so the stream
        // stays readable.
        if (s.Length + 1 > space())
        {
            Dbg.ERROR_MSG("memorystream::writeString: no free!");
            return false;
        }

        var text = datas_.AsSpan(wpos, s.Length);
        for (var i = 0; i < s.Length; i++)
        {
            // A zero inside the text would end it early and shift all that follows.
            text[i] = s[i] is > '\0' and < '\x80' ? (byte)s[i] : (byte)'?';
        }

        wpos += s.Length;
        datas_[wpos++] = 0;
        return true;
    }

    public bool writeBlob(ReadOnlySpan<byte> b)
    {
        // Counts the 4-byte length too, so a length is never written without its bytes.
        if (b.Length + 4 > space())
        {
            Dbg.ERROR_MSG("memorystream::writeBlob: no free!");
            return false;
        }

        writeInt32(b.Length);
        b.CopyTo(datas_.AsSpan(wpos));
        wpos += b.Length;
        return true;
    }

    /// <summary>The one operation that enlarges the buffer.</summary>
    public void append(ReadOnlySpan<byte> data)
    {
        if (space() < data.Length)
        {
            // Adds twice the new data: with 840 bytes free of 5840, appending 1000 gives 7840.
            Array.Resize(ref datas_, datas_.Length + (2 * data.Length));
        }

        data.CopyTo(datas_.AsSpan(wpos));
        wpos += data.Length;
    }

    public void append(byte[] data, int offset, int size) => append(data.AsSpan(offset, size));

    private static float Unpack(bool negative, int mantissa)
    {
        // The bits fill the low exponent and the fraction of a float that starts at 2, so zero
        // bits give 0 after the subtraction. Steps widen as values grow.
        var value = BitConverter.Int32BitsToSingle(0x40000000 | mantissa) - 2f;
        return negative ? -value : value;
    }

    private ReadOnlySpan<byte> readBlobSpan()
    {
        var size = readUint32();
        // Compared as unsigned before the cast, so a size above int.MaxValue is refused instead of
        // turning negative.
        return size <= (uint)length()
            ? take((int)size)
            : throw new MalformedMessageException($"a blob of {size} bytes where {length()} are left");
    }

    private ReadOnlySpan<byte> take(int n)
    {
        // As unsigned, a negative n becomes huge and fails the same test. The returned span points
        // into the buffer and holds only until its bytes are overwritten.
        if ((uint)n > (uint)length())
        {
            throw new MalformedMessageException($"{n} bytes wanted where {length()} are left");
        }

        rpos += n;
        return datas_.AsSpan(rpos - n, n);
    }
}
