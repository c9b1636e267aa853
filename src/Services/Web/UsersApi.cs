using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// The small web service beside the game: a record for each user, who brought whom, and short links. Every answer is a status, which
/// is "ok" when it was done, and data.
/// </summary>
internal sealed class UsersApi(WebUsers users, SharedLinks links)
{
    private const int MostCharacters = 500;

    private static readonly string[] TextFields = ["name", "aid", "pl", "fb", "gp", "gc", "fcm"];
    private static readonly string[] NumberFields = ["level", "coins", "gv"];

    public void Map(IEndpointRouteBuilder routes)
    {
        Dictionary<string, Func<ulong, JsonElement, JsonNode?>> answers = new()
        {
            ["user.my"] = (user, _) => users.Find(user),
            ["user.save"] = Save,
            ["user.find"] = (_, body) => users.Find(Id(body.GetProperty("ids")[0])),
            ["referral.add"] = AddReferral,
            ["referral.remove"] = RemoveReferral,
            ["referral.list"] = (user, _) => new JsonArray([.. users.ReferralsOf(user)]),
            ["referral.take"] = TakeReferral,

            // Programs that could take a text better than the system's own way: there are none.
            ["smart-share.check"] = (_, _) => new JsonArray(),
            ["smart-share.generateShortLink"] = (user, body) => links.Make(new(user, Text(body, "i"), Text(body, "t"), Text(body, "d"))),
            ["smart-share.getShortLinkData"] = FollowLink,
        };
        foreach (var (path, answer) in answers)
        {
            routes.MapPost($"{Root}/{path}", request => Answer(request, answer));
        }

        routes.MapGet($"{Root}/smart-share", (HttpRequest request, string? shl) => SharePage.Show(request, links.Find(shl ?? "")));
    }

    /// <summary>The same address as the identity server's: clients know one for both.</summary>
    private const string Root = "/identity";

    private async Task Answer(HttpContext context, Func<ulong, JsonElement, JsonNode?> answer)
    {
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body).ConfigureAwait(false);
        var reply = new JsonObject { ["status"] = "ok" };
        try
        {
            var user = Check(context.Request.Headers, body.ToArray());
            using var document = JsonDocument.Parse(body.ToArray(), new() { MaxDepth = 4 });
            reply["data"] = answer(user, document.RootElement);
        }
        catch (Exception error) when (error is RefusedException or JsonException or KeyNotFoundException or InvalidOperationException or FormatException or OverflowException or IndexOutOfRangeException)
        {
            reply["status"] = error is RefusedException ? error.Message : "Bad request";
        }

        await Results.Text(reply.ToJsonString(), "application/json").ExecuteAsync(context).ConfigureAwait(false);
    }

    /// <summary>Who asks, once his request is signed as it should be.</summary>
    private ulong Check(IHeaderDictionary headers, byte[] body)
    {
        var user = headers["x-user-id"].ToString();
        var signature = HMACSHA1.HashData(Encoding.UTF8.GetBytes(WebKeys.Requests), (byte[])[.. Encoding.UTF8.GetBytes(user), .. body]);
        Span<byte> given = stackalloc byte[HMACSHA1.HashSizeInBytes];
        return !Convert.TryFromBase64String(headers["x-signature"].ToString(), given, out var length) || length != given.Length
            || !CryptographicOperations.FixedTimeEquals(signature, given) ? throw new RefusedException("Bad signature")
            : ulong.TryParse(user, NumberStyles.None, CultureInfo.InvariantCulture, out var id) && users.IsPlayer(id) ? id
            : throw new RefusedException("Unknown user");
    }

    private JsonValue Save(ulong user, JsonElement body)
    {
        var fields = new JsonObject();
        foreach (var name in TextFields.Where(name => body.TryGetProperty(name, out _)))
        {
            fields[name] = Text(body, name);
        }

        foreach (var name in NumberFields.Where(name => body.TryGetProperty(name, out _)))
        {
            fields[name] = body.GetProperty(name).GetInt32();
        }

        users.Save(user, fields, body.TryGetProperty("ref_score", out var score) ? score.GetInt32() : null);
        return Done();
    }

    private JsonValue AddReferral(ulong user, JsonElement body)
    {
        var referrer = Id(body.GetProperty("id"));
        if (!users.IsPlayer(referrer))
        {
            throw new RefusedException("Unknown user");
        }

        users.SetReferrer(user, referrer);
        return Done();
    }

    private JsonValue RemoveReferral(ulong user, JsonElement body)
    {
        users.Part(user, Id(body.GetProperty("id")));
        return Done();
    }

    private JsonValue TakeReferral(ulong user, JsonElement body) =>
        users.TakeScore(user, Id(body.GetProperty("id")), body.GetProperty("score").GetInt32()) ? Done() : throw new RefusedException("Nothing to take");

    private JsonObject FollowLink(ulong user, JsonElement body)
    {
        var link = links.Find(Text(body, "shl")) ?? throw new RefusedException("Unknown link");
        links.Follow(link, user);
        return new JsonObject
        {
            ["i"] = link.Picture,
            ["t"] = link.Title,
            ["d"] = link.Description,
            ["f"] = link.Maker.ToString(CultureInfo.InvariantCulture),
        };
    }

    private static JsonValue Done() => JsonValue.Create("done");

    private static ulong Id(JsonElement text) => ulong.Parse(text.GetString() ?? "", NumberStyles.None, CultureInfo.InvariantCulture);

    private static string Text(JsonElement body, string name) =>
        body.GetProperty(name).GetString() is { Length: <= MostCharacters } text ? text : throw new RefusedException("Too long");

    /// <summary>The status that the client reads.</summary>
    private sealed class RefusedException(string status) : Exception(status);
}
