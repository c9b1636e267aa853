using System.Security.Cryptography;

namespace Velmora.Services;

/// <summary>A link that a player has sent out, and what it shows.</summary>
internal sealed record SharedLink(ulong Maker, string Picture, string Title, string Description)
{
    /// <summary>Letters and digits; empty until the link is made.</summary>
    public string Code { get; init; } = "";
}

/// <summary>Short links, who made them, and who has followed them.</summary>
internal sealed class SharedLinks(Database database, TimeProvider clock) : IInvitations
{
    /// <summary>Nothing that reads like another of them.</summary>
    private const string Letters = "ABCDEFGHJKMNPQRSTVWXYZ23456789";

    private const int CodeLength = 10;

    /// <summary>A player's oldest links end when there are more.</summary>
    private const int MostOfAPlayer = 50;

    private long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The code of a link. The same words again are the same link.</summary>
    public string Make(SharedLink link) => database.Transact(() =>
    {
        object[] values = [(long)link.Maker, link.Picture, link.Title, link.Description, Now];
        var known = database.Query(
            "UPDATE short_links SET made = @4 WHERE maker = @0 AND picture = @1 AND title = @2 AND description = @3 RETURNING code", row => row.GetString(0), values);
        if (known is [var code, ..])
        {
            return code;
        }

        code = RandomNumberGenerator.GetString(Letters, CodeLength);
        database.Execute("INSERT INTO short_links (maker, picture, title, description, made, code) VALUES (@0, @1, @2, @3, @4, @5)", [.. values, code]);
        database.Execute(
            "DELETE FROM short_links WHERE maker = @0 AND code NOT IN (SELECT code FROM short_links WHERE maker = @0 ORDER BY made DESC, rowid DESC LIMIT @1)",
            (long)link.Maker, MostOfAPlayer);
        return code;
    });

    public SharedLink? Find(string code) => database.Query(
        "SELECT maker, picture, title, description, code FROM short_links WHERE code = @0",
        row => new SharedLink((ulong)row.GetInt64(0), row.GetString(1), row.GetString(2), row.GetString(3)) { Code = row.GetString(4) },
        code).FirstOrDefault();

    public void Follow(SharedLink link, ulong guest) =>
        database.Execute("INSERT OR IGNORE INTO followed_links (maker, guest) SELECT @0, @1 WHERE @0 <> @1", (long)link.Maker, (long)guest);

    public bool HasInvited(ulong inviter, ulong guest) =>
        database.Query("SELECT 1 FROM followed_links WHERE maker = @0 AND guest = @1", _ => true, (long)inviter, (long)guest).Count > 0;

    public long LastInvitation(ulong inviter) =>
        database.Query("SELECT COALESCE(MAX(made), 0) FROM short_links WHERE maker = @0", row => row.GetInt64(0), (long)inviter)[0];
}
