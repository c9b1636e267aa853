/*
 * Builds expected and sent bytes in chained calls, each appending to one list and returning the
 * same object.
 */
using System.Text;

namespace Velmora.Game.Tests.Net;

/// <summary>Writes message bodies byte by byte, without the client's own code.</summary>
public sealed class Body
{
    private readonly List<byte> _bytes = [];

    public byte[] Bytes => [.. _bytes];

    public Body U8(int v) => Raw((byte)v);

    public Body U16(int v) => Raw((byte)v, (byte)(v >> 8));

    /// <summary>
    /// Low half first, like U16 itself: 77 becomes 4D 00 00 00.
    /// </summary>
    public Body I32(int v) => U16(v).U16(v >> 16);

    public Body U64(ulong v) => I32((int)v).I32((int)(v >> 32));

    public Body Text(string v) => Raw(Encoding.ASCII.GetBytes(v)).U8(0);

    public Body Blob(byte[] v) => I32(v.Length).Raw(v);

    public Body Blob(string v) => Blob(Encoding.UTF8.GetBytes(v));

    public Body Raw(params byte[] v)
    {
        _bytes.AddRange(v);
        return this;
    }
}
