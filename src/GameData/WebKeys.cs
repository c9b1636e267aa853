using System.Security.Cryptography;
using System.Text;

namespace Velmora.GameData;

/// <summary>
/// Keys that come with every copy of the game. What they sign is told from a slip of the wire or a stray program; nobody's identity is
/// proved by them.
/// </summary>
public static class WebKeys
{
    /// <summary>Signs requests to the web service for users, referrals and links.</summary>
    public const string Requests = "Zqumpm08hsE8JNpjJOQGa2rb19FlY0mG1ylvuhfJXqIEnomef2mSJ5CMTIeg1ZTVnVv2fgKD0f6YYIgrCOX6Jhw7Hd11XzWL";

    /// <summary>Proves that a player asks who is in the game: only his own client and the services know the ticket of his session.</summary>
    public static string Prove(string ticket, string userId, byte[] body) =>
        Convert.ToBase64String(HMACSHA256.HashData(Encoding.UTF8.GetBytes(ticket), (byte[])[.. Encoding.UTF8.GetBytes(userId), .. body]));
}
