using System.Text.Json.Serialization;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The identity account as the device keeps it.</summary>
public sealed class InternalAccount
{
    [JsonPropertyName("id")] public long id { get; set; }

    [JsonPropertyName("tk")] public string? token { get; set; }

    [JsonPropertyName("on")] public bool isRegistered { get; set; }

    [JsonPropertyName("email"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? email { get; set; }

    [JsonPropertyName("apps"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public UserApplicationData[]? applications { get; set; }

    [JsonPropertyName("links"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public List<UserServiceData>? links { get; set; }

    /// <summary><see cref="TembricIdConstants.CACHE_VERSION"/> for an account built from a full answer, else 0.</summary>
    [JsonPropertyName("cv"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public int cacheVersion { get; set; }
}

/// <summary>An e-mail address that was signed in with on this device, and the token that takes it up again.</summary>
public sealed class SavedEmail
{
    [JsonPropertyName("email")] public string email { get; set; } = "";

    [JsonPropertyName("tk")] public string? token { get; set; }
}

/// <summary>A code that is on its way by e-mail. With it may wait a provider login that is to be linked afterwards.</summary>
public sealed class SavedCodeRequest
{
    [JsonPropertyName("req")] public string? requestId { get; set; }

    [JsonPropertyName("email")] public string email { get; set; } = "";

    [JsonPropertyName("ltype"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? linkType { get; set; }

    [JsonPropertyName("ltk"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? linkToken { get; set; }
}

/// <summary>All that the identity service keeps on the device.</summary>
public sealed class TembricIdLocalData
{
    [JsonPropertyName("account"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public InternalAccount? account { get; set; }

    [JsonPropertyName("emails"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public List<SavedEmail>? savedEmails { get; set; }

    [JsonPropertyName("cr"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public SavedCodeRequest? codeRequest { get; set; }
}
