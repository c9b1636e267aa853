/*
 * Posts JSON to the identity service with headers that tie the body to a user id. Send makes two
 * HMACs over the id followed by the body, one with the shared request key and one with the
 * session's ticket, and Ask unpacks the reply. The forgery goes only into the first, so
 * x-signature stops matching while x-session still does.
 */
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Tests;

/// <summary>Asks the web service in a player's name, as his game does.</summary>
/// <param name="ticket">Of his session in the game.</param>
/// <param name="forgery">Signed with the rest, but not sent.</param>
public sealed class WebUser(ServiceAddresses addresses, string id, string ticket, string forgery = "") : IDisposable
{
    private readonly HttpClient _http = new();

    public async Task<HttpResponseMessage> Send(string path, string body)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, addresses.IdentityUrl + path) { Content = new StringContent(body) };
        // Replaces the text/plain type that StringContent sets by itself.
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        using var hmac = new HMACSHA1(Encoding.UTF8.GetBytes(WebKeys.Requests));
        request.Headers.TryAddWithoutValidation("x-signature", Convert.ToBase64String(hmac.ComputeHash(Encoding.UTF8.GetBytes(id + body + forgery))));
        request.Headers.TryAddWithoutValidation("x-user-id", id);
        using var session = new HMACSHA256(Encoding.UTF8.GetBytes(ticket));
        request.Headers.TryAddWithoutValidation("x-session", Convert.ToBase64String(session.ComputeHash(Encoding.UTF8.GetBytes(id + body))));
        return await _http.SendAsync(request);
    }

    public async Task<(string? Status, JsonElement Data)> Ask(string path, string body)
    {
        using var answer = await Send(path, body);
        var reply = JsonDocument.Parse(await answer.Content.ReadAsStringAsync()).RootElement;
        // A reply without status throws; one without data gives a default element, whose ValueKind
        // is Undefined.
        return (reply.GetProperty("status").GetString(), reply.TryGetProperty("data", out var data) ? data : default);
    }

    public void Dispose() => _http.Dispose();
}
