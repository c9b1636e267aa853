using System.Globalization;
using System.Security.Cryptography;

namespace Velmora.Services;

internal enum CodeAnswer
{
    Right,
    Wrong,
    Unknown,
    Expired,
    TooManyTries,
}

/// <summary>
/// Codes sent by e-mail. One dies after a few wrong tries, and an address has only so many requests and tries in a time:
/// whoever guesses gains nothing by asking for new codes.
/// </summary>
internal sealed class MailedCodes(Database database, TimeProvider clock)
{
    private const long Lifetime = 15 * 60;
    private const long Hour = 3600;
    private const long Day = 86400;
    private const int MostWrongTries = 5;
    private const int MostRequestsAnHour = 5;
    private const int MostRequestsADay = 12;
    private const int MostWrongTriesADay = 20;

    private long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Seconds until the address may ask for a code, or try one; 0 for at once.</summary>
    public long Wait(string email, bool isRequest)
    {
        var now = Now;
        database.Execute("DELETE FROM codes WHERE made <= @0", now - Day);
        var codes = database.Query(
            "SELECT made, tries FROM codes WHERE email = @0 ORDER BY made DESC", row => (Made: row.GetInt64(0), Tries: row.GetInt32(1)), email);
        var wait = 0L;
        var tries = 0;
        for (var i = 0; i < codes.Count; i++)
        {
            tries += codes[i].Tries;
            if (tries >= MostWrongTriesADay || (isRequest && i == MostRequestsADay - 1))
            {
                return codes[i].Made + Day - now;
            }

            if (isRequest && i == MostRequestsAnHour - 1)
            {
                wait = Math.Max(0, codes[i].Made + Hour - now);
            }
        }

        return wait;
    }

    /// <summary>Makes a code for an address; the request's name is needed to use it.</summary>
    /// <param name="guest">Becomes the address' account when it has none.</param>
    /// <param name="linkToken">A provider's login that is linked afterwards.</param>
    public (string Request, string Code) Make(string email, IdentityAccount? guest, string? linkToken)
    {
        var request = Secret.Make();
        var code = RandomNumberGenerator.GetInt32(1_000_000);
        database.Execute(
            "INSERT INTO codes (request, email, code, made, identity, link) VALUES (@0, @1, @2, @3, @4, @5)",
            Secret.Hash(request), email, Hash(request, code), Now, guest?.Id, linkToken is null ? null : Secret.Hash(linkToken));
        return (request, code.ToString("D6", CultureInfo.InvariantCulture));
    }

    /// <param name="found">Known for <see cref="CodeAnswer.Right"/> and <see cref="CodeAnswer.TooManyTries"/>.</param>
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

        if (Wait(known.Request.Email, isRequest: false) > 0)
        {
            found = known.Request;
            return CodeAnswer.TooManyTries;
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

internal sealed record CodeRequest(string Email, long? Guest, byte[]? Link);
