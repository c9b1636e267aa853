using System.Security.Cryptography;
using System.Text;

namespace Velmora.Services;

/// <summary>Tokens are kept as hashes only: who reads the file can sign in as nobody.</summary>
internal static class Secret
{
    public static string Make() => RandomNumberGenerator.GetHexString(48, lowercase: true);

    public static byte[] Hash(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));
}
