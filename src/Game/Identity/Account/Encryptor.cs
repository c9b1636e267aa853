using System.Security.Cryptography;
using System.Text;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The cipher of the files that hold tokens. Files written before must stay readable, so its form is fixed.</summary>
public sealed class Encryptor(string passPhrase, string initialisationVector)
{
    private const int KEY_SIZE = 256;
    private const int Iterations = 100;

    private readonly byte[] _key = MakeKey(Encoding.UTF8.GetBytes(passPhrase));
    private readonly byte[] _iv = Encoding.UTF8.GetBytes(initialisationVector);

    public byte[] Encrypt(string plainText)
    {
        using var aes = Cipher();
        return aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), _iv);
    }

    public string Decrypt(byte[] bytes)
    {
        using var aes = Cipher();
        return Encoding.UTF8.GetString(aes.DecryptCbc(bytes, _iv));
    }

    // The last round makes as many bytes as are asked for, with a counter in front from the second block on.
    private static byte[] MakeKey(byte[] hash)
    {
        for (var i = 1; i < Iterations; i++)
        {
            hash = SHA1.HashData(hash);
        }

        return [.. SHA1.HashData(hash), .. SHA1.HashData([(byte)'1', .. hash]).Take((KEY_SIZE / 8) - SHA1.HashSizeInBytes)];
    }

    private Aes Cipher()
    {
        var aes = Aes.Create();
        aes.Key = _key;
        return aes;
    }
}
