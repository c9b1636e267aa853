using System.Globalization;
using System.Security.Cryptography;

namespace Velmora.Services;

internal enum CodeAnswer
{
    Right,
    Wrong,
    Unknown,
    Expired,
}

/// <summary>
/// Codes sent by e-mail. One dies after a few wrong tries, and there are only so many letters in a time: whoever guesses gains
/// little by asking for new codes, and spoils nobody else's. Letters are counted for who asks, and for the address.
/// </summary>
internal sealed class MailedCodes(Database database, TimeProvider clock)
{
    private const long Lifetime = 15 * 60;
    private const long Hour = 3600;
    private const long Day = 86400;
    private const int MostWrongTries = 5;
    private const int MostRequestsAnHour = 5;
    private const int MostRequestsADay = 12;

    /// <summary>An address gets as many letters as two may ask for: one stranger alone does not keep its owner out.</summary>
    private const int AskersOfAnAddress = 2;

    private const int MostLettersAnHour = 30;

    private long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Seconds until a code may be sent to the address; 0 for at once.</summary>
    /// <param name="asker">Null for who has lost his token. For each address, all of those count as one.</param>
    public long Wait(string email, IdentityAccount? asker)
    {
        database.Execute("DELETE FROM codes WHERE made <= @0", Now - Day);
        return new[]
        {
            After(MostLettersAnHour, Hour, "TRUE"),
            After(MostRequestsAnHour, Hour, "email = @0 AND identity IS @1"),
            After(MostRequestsADay, Day, "email = @0 AND identity IS @1"),
            After(MostRequestsAnHour * AskersOfAnAddress, Hour, "email = @0"),
            After(MostRequestsADay * AskersOfAnAddress, Day, "email = @0"),
        }.Max();

        // The oldest of so many must be that long ago.
        long After(int most, long time, string which) => database.Query(
            $"SELECT made FROM codes WHERE {which} ORDER BY made DESC LIMIT 1 OFFSET @2",
            row => Math.Max(0, row.GetInt64(0) + time - Now), email, asker?.Id, most - 1).FirstOrDefault();
    }

    /// <summary>Makes a code for an address; the request's name is needed to use it.</summary>
    /// <param name="asker">A guest becomes the address' account when it has none.</param>
    /// <param name="linkToken">A provider's login that is linked afterwards.</param>
    public (string Request, string Code) Make(string email, IdentityAccount? asker, string? linkToken)
    {
        var request = Secret.Make();
        var code = RandomNumberGenerator.GetInt32(1_000_000);
        database.Execute(
            "INSERT INTO codes (request, email, code, made, identity, link) VALUES (@0, @1, @2, @3, @4, @5)",
            Secret.Hash(request), email, Hash(request, code), Now, asker?.Id, linkToken is null ? null : Secret.Hash(linkToken));
        return (request, code.ToString("D6", CultureInfo.InvariantCulture));
    }

    /// <param name="found">Known for <see cref="CodeAnswer.Right"/>.</param>
    /// <summary>A right code stays good until it expires: its answer may have got lost on the way.</summary>
    public CodeAnswer Try(string request, int code, out CodeRequest? found)
    {
        var hash = Secret.Hash(request);
        found = null;
        var row = database.Query(
            "SELECT email, code, made, tries, identity, link FROM codes WHERE request = @0",
            row => (
                Request: new CodeRequest(row.GetString(0), row.IsDBNull(4) ? null : row.GetInt64(4), row.IsDBNull(5) ? null : (byte[])row[5]),
                Code: (byte[])row[1],
                Made: row.GetInt64(2),
                Tries: row.GetInt32(3)),
            hash);
        if (row is not [var known])
        {
            return CodeAnswer.Unknown;
        }

        if (known.Made + Lifetime <= Now || known.Tries >= MostWrongTries)
        {
            return CodeAnswer.Expired;
        }

        if (!CryptographicOperations.FixedTimeEquals(known.Code, Hash(request, code)))
        {
            database.Execute("UPDATE codes SET tries = tries + 1 WHERE request = @0", hash);
            return CodeAnswer.Wrong;
        }

        found = known.Request;
        return CodeAnswer.Right;
    }

    // The request's name is long and not kept either: the few possible codes can't be tried against the file.
    private static byte[] Hash(string request, int code) => Secret.Hash($"{request}:{code}");
}

internal sealed record CodeRequest(string Email, long? Asker, byte[]? Link);
