namespace Velmora.Services;

/// <summary>Identity accounts and their tokens. A registered account's token ends when it is not used for long; a guest has no other key.</summary>
internal sealed class IdentityStore(Database database, TimeProvider clock)
{
    private const long TokenLifetime = 400 * 86400;

    private long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    public IdentityAccount? FindByToken(string? token)
    {
        if (string.IsNullOrEmpty(token))
        {
            return null;
        }

        var hash = Secret.Hash(token);
        var account = Single(
            "SELECT id, email, identities.revision FROM identities JOIN tokens ON identity = id WHERE hash = @0 AND (until IS NULL OR until > @1)", hash, Now);
        if (account is null)
        {
            return null;
        }

        // It has reached the device, which needs the one before no more.
        database.Execute("DELETE FROM tokens WHERE hash = (SELECT replaces FROM tokens WHERE hash = @0)", hash);
        if (account.IsRegistered)
        {
            // Once a day is enough.
            database.Execute(
                "UPDATE tokens SET until = @1 WHERE hash = @0 AND (until IS NULL OR until <= @2)", hash, Now + TokenLifetime, Now + TokenLifetime - 86400);
        }

        return account;
    }

    public IdentityAccount? FindByEmail(string email) => Single("SELECT id, email, revision FROM identities WHERE email = @0", email);

    public IdentityAccount? Find(long id) => Single("SELECT id, email, revision FROM identities WHERE id = @0", id);

    /// <summary>
    /// The guest that this device plays as when nobody is signed in: a lost token or a sign-out leads back to it.
    /// A registered account needs its token.
    /// </summary>
    public IdentityAccount GuestOf(string? device) => database.Transact(() =>
        (string.IsNullOrEmpty(device) ? null : Single(
            "SELECT id, email, revision FROM identities JOIN devices ON identity = id WHERE device = @0 AND email IS NULL", device))
        ?? CreateGuest(device));

    public IdentityAccount CreateGuest(string? device) => database.Transact(() =>
    {
        var id = database.Query("INSERT INTO identities (created) VALUES (@0) RETURNING id", row => row.GetInt64(0), Now).Single();
        if (!string.IsNullOrEmpty(device))
        {
            database.Execute("INSERT OR REPLACE INTO devices (device, identity) VALUES (@0, @1)", device, id);
        }

        return new IdentityAccount(id, null, 1);
    });

    public IdentityAccount Register(IdentityAccount guest, string email)
    {
        database.Execute("UPDATE identities SET email = @0, revision = revision + 1 WHERE id = @1", email, guest.Id);
        return guest with { Email = email, Revision = guest.Revision + 1 };
    }

    /// <param name="replaced">A token that is good until the new one is used: the answer with the new one may get lost.</param>
    public string NewToken(IdentityAccount account, string? replaced = null)
    {
        var token = Secret.Make();
        database.Execute("DELETE FROM tokens WHERE until <= @0", Now);
        database.Execute(
            "INSERT INTO tokens (hash, identity, until, replaces) VALUES (@0, @1, @2, @3)",
            Secret.Hash(token), account.Id, account.IsRegistered ? Now + TokenLifetime : null, replaced is null ? null : Secret.Hash(replaced));
        return token;
    }

    /// <summary>Signs the account out everywhere but on the device that holds this token.</summary>
    public void EndOtherTokens(string token, IdentityAccount account) =>
        database.Execute("DELETE FROM tokens WHERE identity = @0 AND hash <> @1", account.Id, Secret.Hash(token));

    /// <summary>Whether the device that holds this token has the account as it is now; from here on it has.</summary>
    /// <param name="port">Is part of the addresses that the device has.</param>
    public bool IsKnown(string token, IdentityAccount account, int port) => database.Execute(
        "UPDATE tokens SET revision = @0 WHERE hash = @1 AND revision <> @0", ((long)account.Revision << 16) + port, Secret.Hash(token)) == 0;

    public T Transact<T>(Func<T> work) => database.Transact(work);

    private IdentityAccount? Single(string sql, params object?[] values) =>
        database.Query(sql, row => new IdentityAccount(row.GetInt64(0), row.IsDBNull(1) ? null : row.GetString(1), row.GetInt32(2)), values)
            .FirstOrDefault();
}
