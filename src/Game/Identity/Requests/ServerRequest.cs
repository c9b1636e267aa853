/*
 * Sends GET and POST requests and turns each ending into a ServerResponse. Send asks the subclass
 * for a WebRequest and wraps it in a ServerRequestPromise, which waits for completion, reads the
 * text as JSON and resolves. Failures come as error responses and not as rejections, so callers
 * need only Done and must look at isError. The outcome is logged, with tokens and codes masked,
 * before the caller's handlers run.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Velmora.Game.VuvoVivovaRIR;

public interface IServerRequest<T>
{
    /// <summary>The promise always resolves; the response tells how it went.</summary>
    IPromise<ServerResponse<T>> Send();
}

public interface IServerRequestFactory
{
    IServerRequest<T> CreateGetRequest<T>(string url);

    IServerRequest<TResponse> CreatePostRequest<TRequest, TResponse>(string url, TRequest body);
}

/// <summary>One web request to the maker's services.</summary>
public abstract partial class ServerRequest<T>(string url, string userAgentString, IIdentityLogger? logger) : IServerRequest<T>
{
    protected const float Timeout = 15;

    // Keys come in any case, and texts go out as they are typed.
    protected static readonly JsonSerializerOptions Form = new()
    {
        PropertyNameCaseInsensitive = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    protected string Url { get; } = url;

    protected IReadOnlyDictionary<string, string> Headers { get; } = new Dictionary<string, string> { ["User-Agent"] = userAgentString };

    public virtual IPromise<ServerResponse<T>> Send()
    {
        // Made anew on each call, so sending the same object twice makes two web requests.
        var webRequest = CreateWebRequest();
        var promise = new ServerRequestPromise<T>(webRequest, Form);

        // First in line, so that the log tells things in their order.
        promise.Done(_ => LogWebRequest(webRequest));
        return promise;
    }

    protected abstract WebRequest CreateWebRequest();

    /// <summary>What was sent, for the log; none for requests without a body.</summary>
    protected virtual string? Describe() => null;

    protected virtual void LogWebRequest(WebRequest webRequest)
    {
        if (logger is null)
        {
            return;
        }

        // Codes typed as numbers are masked only in what was sent; in a response, a numeric "code"
        // is the error code and stays readable.
        var body = Describe() is { } sent ? $"\npost data: {MailedCode().Replace(WithoutTokens(sent), "$1***")}" : "";
        var text = $"url: {Url}{body}\nresponse code: {(int)webRequest.Status}\nresponse: {WithoutTokens(webRequest.Text)}";
        if (webRequest.Succeeded)
        {
            logger.LogDebug(text);
        }
        else
        {
            logger.LogError(text);
        }
    }

    // Whoever reads a log must not be able to play in the player's place.
    private static string WithoutTokens(string json) => Secret().Replace(json, "$1\"***\"");

    /// <summary>
    /// Matches a listed key with its string value, escaped quotes included: "tk":"abc" becomes
    /// "tk":"***". The last quote stands in brackets because a raw string cannot end in a quote
    /// next to its delimiter.
    /// </summary>
    [GeneratedRegex(""""("(?:tk|ltk|rtk|fb|code|gp|gc|sign)"\s*:\s*)"(?:[^"\\]|\\.)*["]"""", RegexOptions.IgnoreCase)]
    private static partial Regex Secret();

    /// <summary>
    /// Takes bare digits, which Secret passes over since it wants a quoted value: "code":1234
    /// becomes "code":***.
    /// </summary>
    [GeneratedRegex("""("code"\s*:\s*)\d+""")]
    private static partial Regex MailedCode();
}

public sealed class ServerPostRequest<TRequest, TResponse>(string url, TRequest postData, string userAgentString, IIdentityLogger? logger)
    : ServerRequest<TResponse>(url, userAgentString, logger)
{
    protected override WebRequest CreateWebRequest() => Stage.Current.Web.PostJson(Url, Describe(), Timeout, Headers);

    /// <summary>
    /// Serialises postData on each call, once for sending and again for the log, so the object
    /// should not change while the request is under way.
    /// </summary>
    [return: NotNull]
    protected override string Describe() => JsonSerializer.Serialize(postData, Form);
}

public sealed class ServerGetRequest<T>(string url, string userAgentString, IIdentityLogger? logger)
    : ServerRequest<T>(url, userAgentString, logger)
{
    protected override WebRequest CreateWebRequest() => Stage.Current.Web.Get(Url, Timeout, Headers);
}

/// <summary>Resolves when its web request ends, whichever way.</summary>
public sealed class ServerRequestPromise<T> : Promise<ServerResponse<T>>
{
    public ServerRequestPromise(WebRequest webRequest, JsonSerializerOptions form) => Wait(webRequest, form);

    /// <summary>
    /// Started by the constructor and awaited by nobody. If the request has already ended, the
    /// promise is resolved before the constructor returns, and handlers added later run at once.
    /// </summary>
    private async void Wait(WebRequest webRequest, JsonSerializerOptions form)
    {
        await webRequest.Completion;
        Resolve(Read(webRequest, form));
    }

    private static ServerResponse<T> Read(WebRequest webRequest, JsonSerializerOptions form)
    {
        if (webRequest.Succeeded && TryRead<T>(webRequest.Text, form, out var data))
        {
            return ServerResponse<T>.CreateSuccessfulResponse(data);
        }

        // An error body is looked for only when the server did answer with an HTTP error. An error
        // page that is not JSON, or a successful reply that cannot be read, gives an error
        // response without ErrorData.
        return webRequest is { IsNetworkError: false, IsHttpError: true } && TryRead<ErrorData>(webRequest.Text, form, out var error)
            ? ServerResponse<T>.CreateInternalErrorResponse(error)
            : ServerResponse<T>.CreateErrorResponse();
    }

    private static bool TryRead<TData>(string text, JsonSerializerOptions form, [NotNullWhen(true)] out TData? data)
    {
        try
        {
            data = JsonSerializer.Deserialize<TData>(text, form);
        }
        catch (JsonException)
        {
            data = default;
        }

        // The JSON text null parses without an exception, yet counts as unreadable.
        return data is not null;
    }
}
