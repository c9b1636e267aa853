namespace Velmora.Game;

/// <summary>
/// Scrambles the local files so that they do not invite editing. It takes no key and is no protection.
/// A scrambled text never begins with "{", by which readers know a plain one.
/// </summary>
public static class CryptUtils
{
    /// <summary>Only the byte 0xFF would become "{" at the start, and no UTF-8 text holds it.</summary>
    private const byte First = 0xFF ^ (byte)'{';

    /// <summary>Scrambles in place.</summary>
    public static byte[] Encode(byte[] bytes)
    {
        var before = First;
        for (var i = 0; i < bytes.Length; i++)
        {
            bytes[i] ^= before;
            before = Next(bytes[i]);
        }

        return bytes;
    }

    /// <summary>Restores in place.</summary>
    public static byte[] Decode(byte[] bytes)
    {
        var before = First;
        for (var i = 0; i < bytes.Length; i++)
        {
            var scrambled = bytes[i];
            bytes[i] ^= before;
            before = Next(scrambled);
        }

        return bytes;
    }

    public static bool IsPlain(ReadOnlySpan<byte> bytes) => bytes is [(byte)'{', ..];

    /// <summary>The file is the old one or the new one, whatever happens in between.</summary>
    public static void WriteToFile(byte[] bytes, string path) => AtomicFile.Write(path, bytes);

    private static byte Next(byte scrambled) => (byte)((scrambled * 31) + 0x5D);
}
