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
/// <param name="command">Starts the game for a second player with the link of this code.</param>
internal sealed class UsersApi(WebUsers users, SharedLinks links, GameWorld world, Func<string, string> command)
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
            ["user.find"] = (_, body) => users.Look(Id(body.GetProperty("ids")[0])),
            ["referral.add"] = AddReferral,
            ["referral.remove"] = RemoveReferral,
            ["referral.list"] = (user, _) => new JsonArray([.. users.ReferralsOf(user)]),
            ["referral.take"] = TakeReferral,

            // Programs that could take a text better than the system's own way: there are none.
            ["smart-share.check"] = (_, _) => new JsonArray(),
            ["smart-share.getShortLinkData"] = FollowLink,
        };
        foreach (var (path, answer) in answers)
        {
            routes.MapPost($"{Root}/{path}", async request => await Answer(request, answer).ConfigureAwait(false));
        }

        routes.MapPost($"{Root}/smart-share.generateShortLink", async request =>
        {
            if (await Answer(request, MakeLink).ConfigureAwait(false) is { } inviter)
            {
                await world.Invites(inviter).ConfigureAwait(false);
            }
        });

        routes.MapGet($"{Root}/smart-share", (HttpRequest request, string? shl) =>
        {
            var link = links.Find(shl ?? "");
            return SharePage.Show(request, link, command(link?.Code ?? ""));
        });
    }

    /// <summary>The same address as the identity server's: clients know one for both.</summary>
    private const string Root = "/identity";

    /// <summary>Who has asked; null when it was refused.</summary>
    private async Task<ulong?> Answer(HttpContext context, Func<ulong, JsonElement, JsonNode?> answer)
    {
        ulong? asked = null;
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body).ConfigureAwait(false);
        var reply = new JsonObject { ["status"] = "ok" };
        try
        {
            var user = await Check(context.Request.Headers, body.ToArray()).ConfigureAwait(false);
            using var document = JsonDocument.Parse(body.ToArray(), new() { MaxDepth = 4 });
            reply["data"] = answer(user, document.RootElement);
            asked = user;
        }
        catch (Exception error) when (error is RefusedException or JsonException or KeyNotFoundException or InvalidOperationException or FormatException or OverflowException or IndexOutOfRangeException)
        {
            reply["status"] = error is RefusedException ? error.Message : "Bad request";
        }

        await Results.Text(reply.ToJsonString(), "application/json").ExecuteAsync(context).ConfigureAwait(false);
        return asked;
    }

    /// <summary>
    /// Who asks, once his request is signed as it should be. Every copy of the game can sign in anybody's name, and an invitation makes
    /// friends, whom one may strike: so the player's own session in the game has to stand behind it.
    /// </summary>
    private async ValueTask<ulong> Check(IHeaderDictionary headers, byte[] body)
    {
        var user = headers["x-user-id"].ToString();
        var signature = HMACSHA1.HashData(Encoding.UTF8.GetBytes(WebKeys.Requests), (byte[])[.. Encoding.UTF8.GetBytes(user), .. body]);
        if (!IsSame(headers["x-signature"], Convert.ToBase64String(signature)))
        {
            throw new RefusedException("Bad signature");
        }

        if (!ulong.TryParse(user, NumberStyles.None, CultureInfo.InvariantCulture, out var id) || !users.IsPlayer(id))
        {
            throw new RefusedException("Unknown user");
        }

        return await world.TicketOf(id).ConfigureAwait(false) is { } ticket && IsSame(headers["x-session"], WebKeys.Prove(ticket, user, body))
            ? id
            : throw new RefusedException("Not in the game");
    }

    private static bool IsSame(string? given, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given ?? ""), Encoding.UTF8.GetBytes(expected));

    /// <summary>The code of a link to the player.</summary>
    private JsonValue MakeLink(ulong user, JsonElement body) => JsonValue.Create(links.Make(new(user, Text(body, "i"), Text(body, "t"), Text(body, "d"))));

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
