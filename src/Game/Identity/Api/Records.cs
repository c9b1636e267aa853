/*
 * Carries the JSON that goes to the identity server and comes back, tied to the server's short
 * keys by attributes and set only while a record is being created. TembricIdServer fills the
 * request records, and answers that hold an account share UserResponseData as their base. A key
 * marked WhenWritingDefault drops out of the body when its value is null or false, while an empty
 * string is still written. Renaming a C# property leaves the exchange intact, but changing a
 * quoted key breaks it. UserApplicationData also chooses the name to show for an application from
 * the game's own texts.
 */
using System.Text.Json.Serialization;

namespace Velmora.Game.VuvoVivovaRIR;

// Keys, and which of them are left out when empty, are those of the identity server.

public sealed record InitRequestData
{
    /// <summary>
    /// Comes from the constructor of TembricIdServer. Its type matches the application ids in the
    /// answers, so the two can be compared without conversion.
    /// </summary>
    [JsonPropertyName("app")] public short applicationId { get; init; }

    [JsonPropertyName("p")] public byte platformId { get; init; }

    [JsonPropertyName("id")] public string? deviceId { get; init; }

    /// <summary>
    /// Null when the native call gives none, and then the key is missing instead of being sent as
    /// null.
    /// </summary>
    [JsonPropertyName("adid"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? advertisingId { get; init; }

    /// <summary>
    /// NativeManager.GetLocale answers null, so requests built by TembricIdServer go out without
    /// this key.
    /// </summary>
    [JsonPropertyName("locale"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? locale { get; init; }

    /// <summary>
    /// Holds the token last given to TembricIdServer.SetToken. Before the first such call it is
    /// null and the key is absent.
    /// </summary>
    [JsonPropertyName("tk"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? token { get; init; }

    [JsonPropertyName("gp"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? googlePlayToken { get; init; }

    [JsonPropertyName("gc"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? gameCenterToken { get; init; }

    /// <summary>
    /// Has no ignore condition of its own, so false is meant to reach the server as a value, unlike
    /// logOutFromAllDevices below, which is left out when false.
    /// </summary>
    [JsonPropertyName("f")] public bool forceReturn { get; init; }
}

/// <summary>
/// Asks for the account behind a token. The token is handed in by the caller of GetMyUser and need
/// not be the one that TembricIdServer holds.
/// </summary>
public sealed record UserRequestData
{
    [JsonPropertyName("tk")] public string? token { get; init; }

    [JsonPropertyName("f")] public bool forceReturn { get; init; }
}

/// <summary>
/// First step of a login by e-mail. The answer is an AuthResponseData, whose requestId must come
/// back in SubmitCodeRequestData together with the code.
/// </summary>
public sealed record AuthRequestData
{
    [JsonPropertyName("email")] public string? email { get; init; }

    [JsonPropertyName("app")] public short applicationId { get; init; }

    [JsonPropertyName("p")] public byte platformId { get; init; }

    [JsonPropertyName("locale"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? locale { get; init; }

    /// <summary>
    /// The token in use before this login, passed by the caller. Null leaves the key out.
    /// </summary>
    [JsonPropertyName("tk"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? token { get; init; }

    /// <summary>
    /// Takes the value of an AuthLinkToken when the e-mail login should also take in a provider
    /// login that has no account yet. Null for a plain login.
    /// </summary>
    [JsonPropertyName("ltk"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? linkToken { get; init; }
}

public sealed record SubmitCodeRequestData
{
    /// <summary>
    /// Must be the requestId of the AuthResponseData that the code belongs to, since the code alone
    /// doesn't say which login it completes.
    /// </summary>
    [JsonPropertyName("req")] public string? requestId { get; init; }

    /// <summary>Six digits as a number: leading zeros are lost on the way.</summary>
    [JsonPropertyName("code")] public uint code { get; init; }
}

public sealed record LogOutRequestData
{
    [JsonPropertyName("tk")] public string? token { get; init; }

    /// <summary>
    /// Only true is ever written: for a logout from this device alone the key is absent, because
    /// false is the default of a bool.
    /// </summary>
    [JsonPropertyName("all"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public bool logOutFromAllDevices { get; init; }

    [JsonPropertyName("id")] public string? deviceId { get; init; }

    [JsonPropertyName("adid"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? advertisingId { get; init; }

    [JsonPropertyName("locale"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? locale { get; init; }
}

/// <summary>
/// Same content as ServiceAuthRequestData except for the key of the proof: Facebook's token travels
/// under "fb", the code of the other providers under "code".
/// </summary>
public sealed record FacebookAuthRequestData
{
    [JsonPropertyName("fb")] public string? facebookToken { get; init; }

    [JsonPropertyName("app")] public short applicationId { get; init; }

    [JsonPropertyName("p")] public byte platformId { get; init; }

    [JsonPropertyName("locale"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? locale { get; init; }

    /// <summary>
    /// Here a null token isn't marked to be left out, unlike in AuthRequestData, so the two bodies
    /// differ for a caller without a previous token.
    /// </summary>
    [JsonPropertyName("tk")] public string? token { get; init; }
}

/// <summary>
/// Shared by Google Play, Google and Apple. The body doesn't name the provider; only the request
/// path tells them apart.
/// </summary>
public sealed record ServiceAuthRequestData
{
    [JsonPropertyName("code")] public string? code { get; init; }

    [JsonPropertyName("app")] public short applicationId { get; init; }

    [JsonPropertyName("p")] public byte platformId { get; init; }

    [JsonPropertyName("locale"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? locale { get; init; }

    [JsonPropertyName("tk")] public string? token { get; init; }
}

public sealed record GameCenterAuthRequestData
{
    [JsonPropertyName("app")] public short applicationId { get; init; }

    [JsonPropertyName("p")] public byte platformId { get; init; }

    [JsonPropertyName("locale"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public string? locale { get; init; }

    [JsonPropertyName("tk")] public string? token { get; init; }

    [JsonPropertyName("name")] public string? displayName { get; init; }

    /// <summary>
    /// Built from the same GameCenterCredentials as the link request, so a login and a later link
    /// prove themselves in the same way.
    /// </summary>
    [JsonPropertyName("tid")] public GameCenterSignature? teamPlayerSignature { get; init; }

    /// <summary>
    /// A second signature beside teamPlayerSignature. Null leaves out the whole nested object, not
    /// just its fields.
    /// </summary>
    [JsonPropertyName("pid"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public GameCenterSignature? playerSignatureDeprecated { get; init; }
}

/// <summary>
/// Linking needs no application, platform or locale: the token names the account that gets the new
/// login.
/// </summary>
public sealed record LinkFacebookRequestData
{
    [JsonPropertyName("tk")] public string? token { get; init; }

    [JsonPropertyName("fb")] public string? facebookToken { get; init; }
}

public sealed record LinkServiceRequestData
{
    [JsonPropertyName("tk")] public string? token { get; init; }

    [JsonPropertyName("code")] public string? code { get; init; }
}

public sealed record LinkGameCenterRequestData
{
    [JsonPropertyName("tk")] public string? token { get; init; }

    [JsonPropertyName("name")] public string? displayName { get; init; }

    [JsonPropertyName("tid")] public GameCenterSignature? teamPlayerSignature { get; init; }

    [JsonPropertyName("pid"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public GameCenterSignature? playerSignatureDeprecated { get; init; }
}

/// <summary>
/// Needs both the id and the type of the login. The matching values of a linked login are in
/// UserServiceData.
/// </summary>
public sealed record UnlinkServiceRequestData
{
    [JsonPropertyName("tk")] public string? token { get; init; }

    /// <summary>
    /// A string, as in UserServiceData.id, and not the numeric id of the account.
    /// </summary>
    [JsonPropertyName("id")] public string? serviceId { get; init; }

    [JsonPropertyName("type")] public string? type { get; init; }
}

public sealed record GameCenterSignature
{
    [JsonPropertyName("id")] public string? playerId { get; init; }

    [JsonPropertyName("key")] public string? publicKey { get; init; }

    [JsonPropertyName("sign")] public string? signature { get; init; }

    [JsonPropertyName("salt")] public string? salt { get; init; }

    /// <summary>
    /// Not nullable, so it is written as 0 when it hasn't been set.
    /// </summary>
    [JsonPropertyName("ts")] public ulong timestamp { get; init; }
}

/// <summary>What a Game Center login proves itself by.</summary>
public sealed record GameCenterCredentials
{
    [JsonPropertyName("name")] public string? displayName { get; init; }

    [JsonPropertyName("tid")] public GameCenterSignature? teamPlayerSignature { get; init; }

    [JsonPropertyName("pid"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public GameCenterSignature? playerSignatureDeprecated { get; init; }
}

/// <summary>An account as the server knows it.</summary>
public record UserResponseData
{
    /// <summary>
    /// Stays 0 when the answer has no such key, so 0 can't be told from a missing id.
    /// </summary>
    [JsonPropertyName("id")] public long id { get; init; }

    [JsonPropertyName("app")] public short applicationId { get; init; }

    /// <summary>
    /// Null in a provider's answer means that no account came with it; AuthController and
    /// LinkServicePromise both decide by this.
    /// </summary>
    [JsonPropertyName("tk")] public string? token { get; init; }

    [JsonPropertyName("email")] public string? email { get; init; }

    [JsonPropertyName("apps")] public UserApplicationData[]? applications { get; init; }

    /// <summary>
    /// Null when the key is missing, which differs from an empty list: check before going through
    /// it.
    /// </summary>
    [JsonPropertyName("links")] public List<UserServiceData>? links { get; init; }

    /// <summary>A short answer: what the device holds is still right, only the token is new.</summary>
    [JsonPropertyName("c")] public bool cached { get; init; }
}

public sealed record InitResponseData : UserResponseData
{
    [JsonPropertyName("on")] public bool isRegistered { get; init; }
}

/// <summary>The account of a provider login, or the token by which the login can be linked to one.</summary>
public sealed record ServiceAuthResponseData : UserResponseData
{
    /// <summary>
    /// Read by AuthController only when token is null. It is then wrapped in an AuthLinkToken with
    /// the provider's type.
    /// </summary>
    [JsonPropertyName("ltk")] public string? linkToken { get; init; }
}

public sealed record AuthResponseData
{
    /// <summary>
    /// Has to be kept until the player has typed the code, because SubmitCode sends it back.
    /// </summary>
    [JsonPropertyName("req")] public string? requestId { get; init; }
}

/// <summary>
/// Doesn't derive from UserResponseData: it holds an id and two tokens, but no e-mail, applications
/// or links.
/// </summary>
public sealed record LogOutResponseData
{
    [JsonPropertyName("rtk")] public string? recoveryToken { get; init; }

    [JsonPropertyName("id")] public long id { get; init; }

    [JsonPropertyName("tk")] public string? token { get; init; }
}

/// <summary>A login of another service that belongs to the account.</summary>
public sealed record UserServiceData
{
    [JsonPropertyName("id")] public string? id { get; init; }

    [JsonPropertyName("type")] public string? type { get; init; }

    [JsonPropertyName("name")] public string? userName { get; init; }

    /// <summary>The player's id within that service.</summary>
    [JsonPropertyName("iid")] public string? internalId { get; init; }
}

/// <summary>One of the maker's applications.</summary>
public sealed record UserApplicationData
{
    [JsonPropertyName("id")] public short id { get; init; }

    [JsonPropertyName("title")] public string? title { get; init; }

    /// <summary>
    /// Text here, while requests send a byte under a similar name. NameIn appends it to
    /// "Application.", so "abc" looks for the text "Application.abc" and falls back to title, which
    /// may be null.
    /// </summary>
    [JsonPropertyName("platformId")] public string? platformId { get; init; }

    [JsonPropertyName("on")] public bool isRegistered { get; init; }

    [JsonPropertyName("ico")] public string? iconUrl { get; init; }

    /// <summary>The server knows nothing of languages: where the player's has a name for the application, it counts.</summary>
    public string? NameIn(LocalizationManager texts) => texts.HasKey("Application." + platformId) ? texts.GetText("Application." + platformId) : title;
}

/// <summary>A provider login that belongs to no account yet and waits to be linked.</summary>
public sealed record AuthLinkToken(string serviceType, string value);
