/*
 * Carries text, raw bytes and entity references. Plain strings end with a zero byte, whereas
 * Unicode text and blobs go through Bundle.writeBlob, which also reserves four bytes beside the
 * content. Entity references keep only their place on the wire: they are skipped when read and
 * sent as zeros.
 */
using System.Text;

namespace Velmora.Game.Net;

/// <summary>ASCII text ended by a zero byte.</summary>
public sealed class DATATYPE_STRING : DATATYPE_BASE
{
    public override object createFromStream(MemoryStream stream) => stream.readString();

    /// <summary>
    /// Bundle reserves one byte per character and one for the end; if the write is refused, the
    /// whole bundle is not sent.
    /// </summary>
    public override void addToStream(Bundle stream, object? v) => stream.writeString((string)v!);

    public override object parseDefaultValStr(string v) => v;

    public override bool isSameType(object? v) => v is string;
}

/// <summary>UTF-8 text as a blob.</summary>
public sealed class DATATYPE_UNICODE : DATATYPE_BASE
{
    public override object createFromStream(MemoryStream stream) => stream.readUtf8Blob();

    /// <summary>
    /// Encoded first because the blob is measured in bytes, not characters: "é" is one character
    /// but two bytes.
    /// </summary>
    public override void addToStream(Bundle stream, object? v) => stream.writeBlob(Encoding.UTF8.GetBytes((string)v!));

    public override object parseDefaultValStr(string v) => v;

    public override bool isSameType(object? v) => v is string;
}

public class DATATYPE_BLOB : DATATYPE_BASE
{
    public override object createFromStream(MemoryStream stream) => stream.readBlob();

    public override void addToStream(Bundle stream, object? v) => stream.writeBlob((byte[])v!);

    public override object parseDefaultValStr(string v) => Array.Empty<byte>();

    public override bool isSameType(object? v) => v is byte[];
}

/// <summary>A value only the server's scripts understand: bytes to the client.</summary>
public sealed class DATATYPE_PYTHON : DATATYPE_BLOB;

/// <summary>A reference to an entity elsewhere. The client neither keeps nor makes one.</summary>
public sealed class DATATYPE_ENTITYCALL : DATATYPE_BASE
{
    public override object createFromStream(MemoryStream stream)
    {
        // The 16 bytes must still be consumed, or the next field would be read from the middle of
        // this one.
        stream.readSkip(16);
        return Array.Empty<byte>();
    }

    /// <summary>
    /// Ignores the value and writes 8 + 4 + 2 + 2 = 16 zero bytes, the same size that
    /// createFromStream skips.
    /// </summary>
    public override void addToStream(Bundle stream, object? v)
    {
        stream.writeUint64(0);
        stream.writeInt32(0);
        stream.writeUint16(0);
        stream.writeUint16(0);
    }

    public override object parseDefaultValStr(string v) => Array.Empty<byte>();

    public override bool isSameType(object? v) => v is byte[];
}
