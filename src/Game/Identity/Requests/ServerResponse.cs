using System.Text.Json.Serialization;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Why the server refused.</summary>
public sealed record ErrorData
{
    [JsonPropertyName("code")] public int code { get; init; }

    [JsonPropertyName("msg")] public string? msg { get; init; }
}

/// <summary>
/// How a request ended: with its data, refused with an error body, or without an answer that could be read.
/// </summary>
public sealed class ServerResponse<T>
{
    private ServerResponse(bool isError, ErrorData? error, T? data) => (this.isError, internalClientError, this.data) = (isError, error, data);

    public bool isError { get; }

    /// <summary>The server's refusal; none when no answer arrived.</summary>
    public ErrorData? internalClientError { get; }

    /// <summary>Set on success only.</summary>
    public T? data { get; }

    public static ServerResponse<T> CreateErrorResponse() => new(true, null, default);

    public static ServerResponse<T> CreateInternalErrorResponse(ErrorData error) => new(true, error, default);

    public static ServerResponse<T> CreateSuccessfulResponse(T data) => new(false, null, data);
}

public static class ServerResponseExtensions
{
    public static bool IsTokenExpiredError<T>(this ServerResponse<T> response) =>
        response.internalClientError?.code == TembricIdConstants.ERROR_INVALID_OR_EXPIRED_TOKEN;
}
