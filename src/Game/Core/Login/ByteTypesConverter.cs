/*
 * Converts numbers to big-endian bytes and back, and joins byte arrays into one message.
 */
namespace Velmora.Game;

/// <summary>Numbers as the pre-login sends them: the highest byte first.</summary>
public static class ByteTypesConverter
{
    /// <summary>
    /// Fills from the end, taking the lowest byte each time: 258 in 2 bytes gives 1, 2. With length
    /// 1 only the 2 is left.
    /// </summary>
    public static byte[] getBytes(ulong value, int length)
    {
        var bytes = new byte[length];
        for (var i = length - 1; i >= 0; i--)
        {
            bytes[i] = (byte)value;
            value >>= 8;
        }

        return bytes;
    }

    public static byte[] getBytes(int value, int length) => getBytes((ulong)value, length);

    public static ushort getUInt16(byte[] bytes, int start) => (ushort)((bytes[start] << 8) | bytes[start + 1]);

    /// <summary>
    /// Needs four bytes from start on.
    /// </summary>
    public static uint getUInt32(byte[] bytes, int start) => ((uint)getUInt16(bytes, start) << 16) | getUInt16(bytes, start + 2);

    public static byte[] Combine(params byte[][] arrays) => [.. arrays.SelectMany(a => a)];
}
