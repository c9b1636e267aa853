namespace Velmora.Services;

/// <summary>The stand-ins for other services, whose tokens name the person: "trial.PROVIDER.PERSON".</summary>
internal static class TrialProviders
{
    private const int MostPersonCharacters = 64;

    /// <summary>Whom a token proves; null when it is none of this provider's.</summary>
    /// <param name="type">The service type, which is the provider's name but for "appleid".</param>
    public static ProviderLogin? Read(string type, string? token)
    {
        var prefix = $"trial.{(type == "appleid" ? "apple" : type)}.";
        return token is not null && token.StartsWith(prefix, StringComparison.Ordinal) && token[prefix.Length..] is { Length: >= 4 and <= MostPersonCharacters } person
            ? new ProviderLogin(type, person, "Player " + person[^4..])
            : null;
    }
}
