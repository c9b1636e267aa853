namespace Velmora.Services;

/// <summary>A person as another service knows him.</summary>
internal sealed record ProviderLogin(string Type, string Person, string Name);

/// <summary>A provider's login that belongs to an account.</summary>
internal sealed record IdentityLink(long Id, long Identity, ProviderLogin Login);

/// <summary>Logins of other services. Each belongs to one account, and an account has one of each service.</summary>
internal sealed class IdentityLinks(Database database, TimeProvider clock)
{
    private const long TokenLifetime = 86400;

    private const string Select = "SELECT id, identity, type, person, name FROM links WHERE ";

    private long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    public List<IdentityLink> Of(IdentityAccount account) => Query("identity = @0 ORDER BY id", account.Id);

    public IdentityLink? Find(ProviderLogin login) => Query("type = @0 AND person = @1", login.Type, login.Person).FirstOrDefault();

    public IdentityLink? Find(IdentityAccount account, string type) => Query("identity = @0 AND type = @1", account.Id, type).FirstOrDefault();

    public IdentityLink Add(IdentityAccount account, ProviderLogin login) => database.Transact(() =>
    {
        database.Execute(
            "INSERT INTO links (identity, type, person, name) VALUES (@0, @1, @2, @3)", account.Id, login.Type, login.Person, login.Name);
        Touch(account);
        return Find(login)!;
    });

    public void Remove(IdentityAccount account, long id) => database.Transact(() =>
    {
        database.Execute("DELETE FROM links WHERE id = @0 AND identity = @1", id, account.Id);
        Touch(account);
        return true;
    });

    /// <summary>Keeps a login that belongs to nobody yet, for whom it is linked to after the e-mail's code.</summary>
    public string Hold(ProviderLogin login)
    {
        var token = Secret.Make();
        database.Execute("DELETE FROM link_tokens WHERE until <= @0", Now);
        database.Execute(
            "INSERT INTO link_tokens (hash, type, person, name, until) VALUES (@0, @1, @2, @3, @4)",
            Secret.Hash(token), login.Type, login.Person, login.Name, Now + TokenLifetime);
        return token;
    }

    /// <summary>Links a login that was held, unless it found an account meanwhile or this one has another of the service.</summary>
    public void Take(IdentityAccount account, byte[] hash)
    {
        var held = database.Query(
            "SELECT type, person, name FROM link_tokens WHERE hash = @0 AND until > @1",
            row => new ProviderLogin(row.GetString(0), row.GetString(1), row.GetString(2)), hash, Now);
        if (held is [var login] && Find(login) is null && Find(account, login.Type) is null)
        {
            Add(account, login);
        }
    }

    private void Touch(IdentityAccount account) => database.Execute("UPDATE identities SET revision = revision + 1 WHERE id = @0", account.Id);

    private List<IdentityLink> Query(string where, params object?[] values) => database.Query(
        Select + where,
        row => new IdentityLink(row.GetInt64(0), row.GetInt64(1), new(row.GetString(2), row.GetString(3), row.GetString(4))),
        values);
}
