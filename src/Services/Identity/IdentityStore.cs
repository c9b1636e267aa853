using System.Security.Cryptography;
using System.Text;

namespace Velmora.Services;

/// <summary>Identity accounts and their tokens. Of a token only its hash is kept.</summary>
internal sealed class IdentityStore(Database database, TimeProvider clock)
{
    public IdentityAccount? FindByToken(string? token) => string.IsNullOrEmpty(token) ? null : Single(
        "SELECT id, email FROM identities JOIN tokens ON identity = id WHERE hash = @0", Hash(token));

    public IdentityAccount? FindByEmail(string email) => Single("SELECT id, email FROM identities WHERE email = @0", email);

    /// <summary>The guest of a device that has lost its token. A registered account needs its token.</summary>
    public IdentityAccount? FindGuestOf(string device) => Single(
        "SELECT id, email FROM identities JOIN devices ON identity = id WHERE device = @0 AND email IS NULL", device);

    public IdentityAccount CreateGuest(string? device) => database.Transact(() =>
    {
        var id = database.Query(
            "INSERT INTO identities (created) VALUES (@0) RETURNING id",
            row => row.GetInt64(0),
            clock.GetUtcNow().ToUnixTimeSeconds()).Single();
        if (!string.IsNullOrEmpty(device))
        {
            database.Execute("INSERT OR REPLACE INTO devices (device, identity) VALUES (@0, @1)", device, id);
        }

        return new IdentityAccount(id, null);
    });

    public IdentityAccount Register(IdentityAccount guest, string email)
    {
        database.Execute("UPDATE identities SET email = @0 WHERE id = @1", email, guest.Id);
        return guest with { Email = email };
    }

    public string NewToken(IdentityAccount account)
    {
        var token = RandomNumberGenerator.GetHexString(48, lowercase: true);
        database.Execute("INSERT INTO tokens (hash, identity) VALUES (@0, @1)", Hash(token), account.Id);
        return token;
    }

    private static byte[] Hash(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    private IdentityAccount? Single(string sql, object value) =>
        database.Query(sql, row => new IdentityAccount(row.GetInt64(0), row.IsDBNull(1) ? null : row.GetString(1)), value)
            .FirstOrDefault();
}
