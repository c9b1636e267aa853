/*
 * Walks once through a message body from front to back. The fixed-size reads and ReadBlob go
 * through Take, which checks the size and moves on; ReadString looks for its own end. The position
 * lives in the struct, so helpers must get the reader by ref: a copy would advance alone. A caller
 * ends with ExpectEnd to reject leftover bytes.
 */
using System.Buffers.Binary;
using System.Text;

namespace Velmora.Services;

/// <summary>Reads little-endian values of one message body. Reading past its end is a fault, never garbage.</summary>
public ref struct WireReader(ReadOnlySpan<byte> body)
{
    private ReadOnlySpan<byte> _rest = body;

    public byte ReadUInt8() => Take(1)[0];

    public sbyte ReadInt8() => (sbyte)Take(1)[0];

    public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));

    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));

    public uint ReadUInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));

    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    public ulong ReadUInt64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));

    public long ReadInt64() => BinaryPrimitives.ReadInt64LittleEndian(Take(8));

    public float ReadSingle() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    public double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));

    /// <summary>ASCII text up to a zero byte.</summary>
    public string ReadString()
    {
        // Without a zero byte nothing is consumed and the read fails, even if text is left.
        var end = _rest.IndexOf((byte)0);
        if (end < 0)
        {
            throw new WireFaultException("a text has no end");
        }

        var text = Encoding.ASCII.GetString(_rest[..end]);
        _rest = _rest[(end + 1)..];
        return text;
    }

    /// <summary>
    /// The result is a view into the body, not a copy, so it is good only as long as the body's
    /// memory is.
    /// </summary>
    public ReadOnlySpan<byte> ReadBlob() => Take(ReadCount());

    public string ReadUnicode() => Encoding.UTF8.GetString(ReadBlob());

    /// <summary>A count of things that take at least a byte each, so it can't exceed what is left.</summary>
    public int ReadCount()
    {
        // Compared while still unsigned: 4,000,000,000 is refused here, whereas an earlier cast to
        // int would make it negative and let it pass.
        var count = ReadUInt32();
        return count <= _rest.Length
            ? (int)count
            : throw new WireFaultException($"a count of {count} with {_rest.Length} bytes left");
    }

    public readonly void ExpectEnd()
    {
        if (_rest.Length > 0)
        {
            throw new WireFaultException($"{_rest.Length} bytes too many");
        }
    }

    private ReadOnlySpan<byte> Take(int size)
    {
        if (size > _rest.Length)
        {
            throw new WireFaultException($"{size} bytes wanted, {_rest.Length} left");
        }

        var taken = _rest[..size];
        _rest = _rest[size..];
        return taken;
    }
}
