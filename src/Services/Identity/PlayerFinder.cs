using System.Globalization;
using System.Text.Json;

namespace Velmora.Services;

/// <summary>
/// Reads the client-data document of a login and finds the player it proves. A player can be bound to
/// several proofs, but to one identity account only; no player is ever merged or removed.
/// </summary>
internal sealed class PlayerFinder(PlayerStore players, IdentityStore identities, bool allowsDebug)
{
    private const string Identity = "qx";
    private const int MostIdCharacters = 128;

    public FoundPlayer Find(byte[] clientData)
    {
        try
        {
            using var document = JsonDocument.Parse(clientData, new() { MaxDepth = 8 });
            var root = document.RootElement;
            var isRegistered = false;
            var proof = Prove(Text(root, "new_type"), root.GetProperty("new"), ref isRegistered);
            var dbid = proof.Kind == "db"
                ? ulong.Parse(proof.Id, CultureInfo.InvariantCulture)
                : players.Transact(() => players.Find(proof) ?? Bind(proof, root));
            return new(dbid, isRegistered);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            throw new LoginRefusedException(FailureCode.BadClientData, error.Message);
        }
    }

    private static string Text(JsonElement parent, string name) => parent.GetProperty(name).GetString() ?? "";

    // A proof without a player takes over the one that the client plays, unless that one belongs to another registered account:
    // it stays where its owner finds it again. A guest's goes along.
    private ulong Bind(LoginProof proof, JsonElement root)
    {
        if (Text(root, "command") != "change" || FindOld(root) is not { } dbid)
        {
            return Start(proof);
        }

        if (proof.Kind == Identity && players.FindProof(dbid, Identity) is { } owner)
        {
            if (identities.Find(long.Parse(owner.Id, CultureInfo.InvariantCulture)) is { IsRegistered: true })
            {
                return Start(proof);
            }

            players.Unbind(owner);
        }

        players.Bind(proof, dbid);
        return dbid;
    }

    private ulong Start(LoginProof proof)
    {
        var dbid = players.Create();
        players.Bind(proof, dbid);
        return dbid;
    }

    private ulong? FindOld(JsonElement root)
    {
        try
        {
            var ignored = false;
            var old = Prove(Text(root, "old_type"), root.GetProperty("old"), ref ignored);
            return old.Kind == "db" ? null : players.Find(old);
        }
        catch (LoginRefusedException)
        {
            return null; // Not proven, so there is nothing to take over.
        }
    }

    private LoginProof Prove(string kind, JsonElement data, ref bool isRegistered)
    {
        var id = kind is "di" or "qx" or "fb" or "db" ? Text(data, "id") : "";
        if (id.Length > MostIdCharacters)
        {
            throw new LoginRefusedException(FailureCode.BadClientData, "the id is too long");
        }

        switch (kind)
        {
            case "di" when id.Length > 0:
                return new(kind, id);

            case Identity:
                var account = identities.FindByToken(Text(data, "token"));
                if (account?.Id.ToString(CultureInfo.InvariantCulture) != id)
                {
                    throw new LoginRefusedException(FailureCode.LoginNotProven, "an identity account came without its token");
                }

                isRegistered = account.IsRegistered;
                return new(kind, id);

            // The trial sign-in of the client names the person in its token.
            case "fb" when id.Length > 0 && Text(data, "token") == "trial.facebook." + id:
                return new(kind, id);

            case "db" when allowsDebug && ulong.TryParse(id, CultureInfo.InvariantCulture, out var dbid) && players.Exists(dbid):
                return new(kind, id);

            default:
                throw new LoginRefusedException(FailureCode.UnknownLoginKind, "no login by this kind");
        }
    }
}
