using System.Net.Http;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Velmora.Game.QSDK;

/// <summary>What the web service answers: a status, and data when it is "ok".</summary>
public sealed record ServerResponse<T>
{
    public string status { get; init; } = "";

    public T? data { get; init; }

    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsStatusOK => status == "ok";
}

/// <summary>Sends signed requests in a player's name.</summary>
public sealed class ServerRequester(string userId)
{
    private const float Timeout = 600;

    internal static readonly JsonSerializerOptions Form = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>From the next step on: who asks may be outside of any, and the answer has to come in one.</summary>
    /// <param name="body">The exact text that is sent and signed.</param>
    public void Request<T>(string body, string path, Action<ServerResponse<T>>? callback) => Stage.Current.Post(() => Send(body, path, callback));

    private async void Send<T>(string body, string path, Action<ServerResponse<T>>? callback)
    {
        var bytes = Encoding.UTF8.GetBytes(body);
        var content = new ByteArrayContent(bytes);
        content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        var request = Stage.Current.Web.Send(HttpMethod.Post, Core.Instance.gs.CurrentEnvironmentType.qsdkURL + path, content, Timeout, new Dictionary<string, string>
        {
            ["x-signature"] = ComputeHmac([.. Encoding.UTF8.GetBytes(userId), .. bytes], Encoding.UTF8.GetBytes(WebKeys.Requests)),
            ["x-user-id"] = userId,
            ["x-session"] = Net.EntityNetApp.app?.Prove(userId, bytes) ?? "",
        });
        await request.Completion;
        callback?.Invoke(request.IsNetworkError ? new ServerResponse<T> { status = request.Error } : Read<T>(request.Text, path));
    }

    public static string ComputeHmac(byte[] input, byte[] key) => Convert.ToBase64String(HMACSHA1.HashData(key, input));

    private static ServerResponse<T> Read<T>(string text, string path)
    {
        try
        {
            if (JsonSerializer.Deserialize<ServerResponse<T>>(text, Form) is { } read)
            {
                return read;
            }
        }
        catch (JsonException error)
        {
            Log.Exception(error, $"The web service's answer to {path} cannot be read and counts as a failure");
        }

        return new ServerResponse<T> { status = "Unreadable answer" };
    }
}
