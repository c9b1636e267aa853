/*
 * Lets a player sign in with a login of another service, and link such a login to an account or
 * take it off again. MapProviders adds the routes by the function that Map hands it, so each
 * answer here runs inside a transaction and gets a JSON object. An unlinked login is held under a
 * token, which the client sends with its e-mail address, and SubmitCode then gives the login to
 * the account.
 */
using System.Globalization;
using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Velmora.Services;

internal sealed partial class IdentityApi
{
    private const int FacebookTokenNotValid = 6;
    private const int AnotherAccountLinked = 8;
    private const int LinkedToAnotherUser = 9;
    private const int AppleTokenNotValid = 10;
    private const int GoogleTokenNotValid = 20;

    private void MapProviders(Action<string, Func<JsonElement, IResult>> map)
    {
        Provider("facebook", "facebook", "fb", FacebookTokenNotValid);
        Provider("google", "google", "code", GoogleTokenNotValid);
        Provider("googleplay", "googleplay", "code", GoogleTokenNotValid);
        Provider("apple", "appleid", "code", AppleTokenNotValid);
        map("service-unlink", Unlink);

        // There is no stand-in for Game Center: nobody can prove such a login here.
        map("gamecenter", _ => Refuse(InvalidInput, "Game Center is not there"));
        map("gamecenter-link", _ => Refuse(InvalidInput, "Game Center is not there"));

        // Adds a pair of routes for one service. The path and the type can differ: "apple" and
        // "apple-link" both read a login of type "appleid".
        void Provider(string path, string type, string key, int notValid)
        {
            map(path, body => TrialProviders.Read(type, Text(body, key)) is { } login ? SignIn(login) : Refuse(notValid, "the provider's token is not valid"));
            map(path + "-link", body => TrialProviders.Read(type, Text(body, key)) is { } login
                ? Link(body, login)
                : Refuse(notValid, "the provider's token is not valid"));
        }
    }

    // A login without an account is kept until the player has named one by its e-mail address.
    private IResult SignIn(ProviderLogin login)
    {
        // Both must be found: a link whose account isn't there is treated like a login without
        // one.
        if (links.Find(login) is { } link && identities.Find(link.Identity) is { } account)
        {
            return User(account, identities.NewToken(account));
        }

        return Results.Json(new Dictionary<string, object> { ["ltk"] = links.Hold(login) });
    }

    private IResult Link(JsonElement body, ProviderLogin login)
    {
        // A guest's token is refused just like an unknown one, since only registered accounts can
        // have links.
        if (identities.FindByToken(Text(body, "tk")) is not { IsRegistered: true } account)
        {
            return RefuseToken();
        }

        // The login is looked up first, so that a request sent again gets its link described once
        // more instead of an error.
        if (links.Find(login) is { } known)
        {
            return known.Identity == account.Id ? Results.Json(Describe(known)) : Refuse(LinkedToAnotherUser, "another account has this login");
        }

        // An account has at most one login of each type; a second one is refused, not exchanged.
        return links.Find(account, login.Type) is null
            ? Results.Json(Describe(links.Add(account, login)))
            : Refuse(AnotherAccountLinked, "the account has another login of this service");
    }

    private IResult Unlink(JsonElement body)
    {
        if (identities.FindByToken(Text(body, "tk")) is not { } account)
        {
            return RefuseToken();
        }

        // An id that is missing or no number removes nothing, and the answer is the same empty
        // object.
        if (long.TryParse(Text(body, "id"), CultureInfo.InvariantCulture, out var id))
        {
            links.Remove(account, id);
        }

        return Results.Json(new Dictionary<string, object>());
    }
}
