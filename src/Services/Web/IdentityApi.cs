using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Services;

/// <summary>
/// The identity server: makes guests, knows them again, turns a guest into a registered account by a code sent to its
/// e-mail address, and keeps the logins of other services. Keys and error codes are those of the account overlay.
/// Each request is one transaction, and one whose answer got lost can be sent again.
/// </summary>
internal sealed partial class IdentityApi(IdentityStore identities, MailedCodes codes, IdentityLinks links, Action<string, string>? sendMail)
{
    private const int InvalidInput = 1;
    private const int RequestExpired = 2;
    private const int CodeNotValid = 3;
    private const int CodeExpired = 4;
    private const int InvalidOrExpiredToken = 7;
    private const int WaitMinutes = 31;
    private const int WaitAnHour = 32;
    private const int WaitADay = 33;
    private const int MostEmailCharacters = 254;
    private const int MostDeviceCharacters = 128;

    /// <summary>Where this host answers; it may be another port with each start.</summary>
    public int Port { get; set; }

    public void Map(IEndpointRouteBuilder routes)
    {
        MapPost("init", Init);
        MapPost("me", Me);
        MapPost("auth", Auth);
        MapPost("code", SubmitCode);
        MapPost("logout", LogOut);
        MapProviders(MapPost);

        void MapPost(string path, Func<JsonElement, IResult> answer) =>
            routes.MapPost($"/identity/v1/{path}", async (HttpRequest request) =>
            {
                // Any web page may send other kinds without being asked for its right to.
                if (!request.HasJsonContentType())
                {
                    return Refuse(InvalidInput, "the request is not called JSON");
                }

                try
                {
                    using var body = await JsonDocument.ParseAsync(request.Body).ConfigureAwait(false);
                    return body.RootElement.ValueKind == JsonValueKind.Object
                        ? identities.Transact(() => answer(body.RootElement))
                        : Refuse(InvalidInput, "an object was expected");
                }
                catch (JsonException)
                {
                    return Refuse(InvalidInput, "the request is not JSON");
                }
            });
    }

    private static string? Text(JsonElement body, string key)
    {
        try
        {
            return body.TryGetProperty(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString() : null;
        }
        catch (InvalidOperationException)
        {
            return null; // Half a letter, which no text of ours has.
        }
    }

    private static string? Device(JsonElement body) => Text(body, "id") is { Length: <= MostDeviceCharacters } device ? device : null;

    [GeneratedRegex("""^[a-z0-9._%+-]+@[a-z0-9.-]+\.[a-z]{2,}\z""")]
    private static partial Regex ValidEmail();

    private static bool Flag(JsonElement body, string key) => body.TryGetProperty(key, out var value) && value.ValueKind == JsonValueKind.True;

    private static IResult Refuse(int code, string message) =>
        Results.Json(new Dictionary<string, object> { ["code"] = code, ["msg"] = message }, statusCode: StatusCodes.Status400BadRequest);

    // The overlay says each of these in the player's language.
    private static IResult RefuseFor(long seconds) => seconds switch
    {
        <= 15 * 60 => Refuse(WaitMinutes, "try again in a quarter of an hour"),
        <= 3600 => Refuse(WaitAnHour, "try again in an hour"),
        _ => Refuse(WaitADay, "try again tomorrow"),
    };

    private static Dictionary<string, object?> Describe(IdentityLink link) => new()
    {
        ["id"] = link.Id.ToString(CultureInfo.InvariantCulture),
        ["type"] = link.Login.Type,
        ["name"] = link.Login.Name,
        ["iid"] = link.Login.Person,
    };

    private IResult User(IdentityAccount account, string token)
    {
        identities.IsKnown(token, account, Port);
        return Results.Json(new Dictionary<string, object?>
        {
            ["id"] = account.Id,
            ["app"] = MakersGames.This,
            ["tk"] = token,
            ["on"] = account.IsRegistered,
            ["email"] = account.Email,
            ["apps"] = account.IsRegistered ? MakersGames.All($"http://127.0.0.1:{Port}{ContentFiles.Icons}") : [],
            ["links"] = links.Of(account).Select(Describe),
            ["c"] = false,
        });
    }

    /// <summary>A device that has the account as it is gets a short answer, unless it asks for all.</summary>
    private IResult User(IdentityAccount account, string token, bool inFull) => inFull || !identities.IsKnown(token, account, Port)
        ? User(account, token)
        : Results.Json(new Dictionary<string, object?> { ["id"] = account.Id, ["tk"] = token, ["on"] = account.IsRegistered, ["c"] = true });

    // A token we do not know counts as none: refusing it would keep the game from ever starting again.
    private IResult Init(JsonElement body)
    {
        if (Text(body, "tk") is { } token && identities.FindByToken(token) is { } known)
        {
            return User(known, token, Flag(body, "f"));
        }

        var guest = identities.GuestOf(Device(body));
        return User(guest, identities.NewToken(guest));
    }

    private IResult Me(JsonElement body) => Text(body, "tk") is { } token && identities.FindByToken(token) is { } account
        ? User(account, token, Flag(body, "f"))
        : RefuseToken();

    private static IResult RefuseToken() => Refuse(InvalidOrExpiredToken, "the token is not valid");

    // The answer is the same whether the address has an account or not.
    private IResult Auth(JsonElement body)
    {
        var email = Text(body, "email")?.Trim().ToLowerInvariant();
        if (email is null || email.Length > MostEmailCharacters || !ValidEmail().IsMatch(email))
        {
            return Refuse(InvalidInput, "the e-mail address is not valid");
        }

        var asker = identities.FindByToken(Text(body, "tk"));
        if (codes.Wait(email, asker) is > 0 and var seconds)
        {
            return RefuseFor(seconds);
        }

        var (request, code) = codes.Make(email, asker, Text(body, "ltk"));
        sendMail?.Invoke(email, code);
        return Results.Json(new Dictionary<string, object> { ["req"] = request });
    }

    private IResult SubmitCode(JsonElement body)
    {
        var code = body.TryGetProperty("code", out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number) ? number : -1;
        switch (codes.Try(Text(body, "req") ?? "", code, out var request))
        {
            case CodeAnswer.Unknown:
                return Refuse(RequestExpired, "the request is not known any more");
            case CodeAnswer.Expired:
                return Refuse(CodeExpired, "the code has expired");
            case CodeAnswer.Wrong:
                return Refuse(CodeNotValid, "the code is wrong");
        }

        // A guest who has registered by now, on another device maybe, stays what he has become.
        var guest = request!.Asker is { } id ? identities.Find(id) : null;
        var account = identities.FindByEmail(request.Email)
            ?? identities.Register(guest is { IsRegistered: false } ? guest : identities.CreateGuest(null), request.Email);
        if (request.Link is { } held)
        {
            links.Take(account, held);
            account = identities.Find(account.Id)!;
        }

        return User(account, identities.NewToken(account));
    }

    // The device plays on as the guest it was before; the account left behind can be taken up again by the new token.
    private IResult LogOut(JsonElement body)
    {
        if (Text(body, "tk") is not { } token || identities.FindByToken(token) is not { } account)
        {
            return RefuseToken();
        }

        if (Flag(body, "all"))
        {
            identities.EndOtherTokens(token, account);
        }

        var guest = identities.GuestOf(Device(body));
        return Results.Json(new Dictionary<string, object>
        {
            ["rtk"] = identities.NewToken(account, token),
            ["id"] = guest.Id,
            ["tk"] = identities.NewToken(guest, token),
        });
    }
}
