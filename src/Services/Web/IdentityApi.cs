using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Services;

/// <summary>
/// The identity server: makes guests, knows them again, and turns a guest into a registered account
/// by a code sent to its e-mail address. Keys and error codes are those of the account overlay.
/// </summary>
internal sealed class IdentityApi(IdentityStore identities, TimeProvider clock, Action<string, string>? sendMail)
{
    private const int InvalidInput = 1;
    private const int RequestExpired = 2;
    private const int CodeNotValid = 3;
    private const int CodeExpired = 4;
    private const int InvalidOrExpiredToken = 7;
    private const int MostWrongCodes = 5;
    private const int MostEmailCharacters = 254;

    private static readonly TimeSpan CodeLifetime = TimeSpan.FromMinutes(15);

    private readonly ConcurrentDictionary<string, CodeRequest> _codes = new();

    public void Map(IEndpointRouteBuilder routes)
    {
        MapPost("init", Init);
        MapPost("me", body => identities.FindByToken(Text(body, "tk")) is { } account
            ? User(account, Text(body, "tk")!)
            : Refuse(InvalidOrExpiredToken, "the token is not valid"));
        MapPost("auth", Auth);
        MapPost("code", SubmitCode);
        MapPost("logout", LogOut);

        void MapPost(string path, Func<JsonElement, IResult> answer) =>
            routes.MapPost($"/identity/v1/{path}", async (HttpRequest request) =>
            {
                try
                {
                    using var body = await JsonDocument.ParseAsync(request.Body).ConfigureAwait(false);
                    return body.RootElement.ValueKind == JsonValueKind.Object
                        ? answer(body.RootElement)
                        : Refuse(InvalidInput, "an object was expected");
                }
                catch (JsonException)
                {
                    return Refuse(InvalidInput, "the request is not JSON");
                }
            });
    }

    private static string? Text(JsonElement body, string key) =>
        body.TryGetProperty(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString() : null;

    private static IResult Refuse(int code, string message) =>
        Results.Json(new Dictionary<string, object> { ["code"] = code, ["msg"] = message }, statusCode: StatusCodes.Status400BadRequest);

    private static IResult User(IdentityAccount account, string token) => Results.Json(new Dictionary<string, object?>
    {
        ["id"] = account.Id,
        ["tk"] = token,
        ["on"] = account.IsRegistered,
        ["email"] = account.Email,
        ["apps"] = Array.Empty<object>(),
        ["links"] = Array.Empty<object>(),
        ["c"] = false,
    });

    // A token we do not know counts as none: refusing it would keep the game from ever starting again.
    private IResult Init(JsonElement body)
    {
        var token = Text(body, "tk");
        if (identities.FindByToken(token) is { } known)
        {
            return User(known, token!);
        }

        var device = Text(body, "id");
        var guest = (device is null ? null : identities.FindGuestOf(device)) ?? identities.CreateGuest(device);
        return User(guest, identities.NewToken(guest));
    }

    private IResult Auth(JsonElement body)
    {
        var email = Text(body, "email")?.Trim().ToLowerInvariant();
        if (email is null || email.Length > MostEmailCharacters || !email.Contains('@'))
        {
            return Refuse(InvalidInput, "the e-mail address is not valid");
        }

        var now = clock.GetUtcNow();
        foreach (var (old, entry) in _codes)
        {
            if (entry.Until < now)
            {
                _codes.TryRemove(old, out _);
            }
        }

        var request = RandomNumberGenerator.GetHexString(32, lowercase: true);
        var code = RandomNumberGenerator.GetInt32(100_000, 1_000_000);
        _codes[request] = new(email, code, now + CodeLifetime, identities.FindByToken(Text(body, "tk")));
        sendMail?.Invoke(email, $"Your code: {code}");
        return Results.Json(new Dictionary<string, object> { ["req"] = request });
    }

    private IResult SubmitCode(JsonElement body)
    {
        if (Text(body, "req") is not { } id || !_codes.TryGetValue(id, out var request))
        {
            return Refuse(RequestExpired, "the request is not known any more");
        }

        if (request.Until < clock.GetUtcNow() || request.CountTry() > MostWrongCodes)
        {
            _codes.TryRemove(id, out _);
            return Refuse(CodeExpired, "the code has expired");
        }

        if (!body.TryGetProperty("code", out var code) || code.ValueKind != JsonValueKind.Number || !code.TryGetInt32(out var number) || number != request.Code)
        {
            return Refuse(CodeNotValid, "the code is wrong");
        }

        _codes.TryRemove(id, out _);
        var account = identities.FindByEmail(request.Email)
            ?? identities.Register(request.Guest is { IsRegistered: false } guest ? guest : identities.CreateGuest(null), request.Email);
        return User(account, identities.NewToken(account));
    }

    // The device plays on as a new guest; the account left behind can be taken up again by its token.
    private IResult LogOut(JsonElement body)
    {
        if (identities.FindByToken(Text(body, "tk")) is not { } account)
        {
            return Refuse(InvalidOrExpiredToken, "the token is not valid");
        }

        var guest = identities.CreateGuest(Text(body, "id"));
        return Results.Json(new Dictionary<string, object>
        {
            ["rtk"] = identities.NewToken(account),
            ["id"] = guest.Id,
            ["tk"] = identities.NewToken(guest),
        });
    }

    private sealed record CodeRequest(string Email, int Code, DateTimeOffset Until, IdentityAccount? Guest)
    {
        private int _tries;

        public int CountTry() => Interlocked.Increment(ref _tries);
    }
}
