namespace Velmora.Services;

/// <summary>Where the running services listen, in the forms the client's built-in settings take.</summary>
public sealed record ServiceAddresses(int PreLoginPort, int LoginPort, int BasePort, int WebPort)
{
    /// <summary>"host:port" of the pre-login.</summary>
    public string PreLogin => $"127.0.0.1:{PreLoginPort}";

    /// <summary>No slash at the end.</summary>
    public string Web => $"http://127.0.0.1:{WebPort}";

    /// <summary>Bundles lie under it: "/" build "/android/" quality "/" version "/" name.</summary>
    public string BundlesUrl => $"{Web}/content";

    /// <summary>{0} build, {1} platform, {2} quality, {3} version of the list.</summary>
    public string BundlesJsonUrl => $"{Web}/lists/{{0}}/{{1}}/{{2}}/{{3}}.json";

    /// <summary>Follows <see cref="BundlesUrl"/> directly; {0} version.</summary>
    public string GameSettingsJsonUrl => "/settings/{0}.json";

    /// <summary>Paths such as "v1/init" follow directly.</summary>
    public string IdentityUrl => $"{Web}/identity/";

    /// <summary>Takes log uploads.</summary>
    public string DebugUrl => $"{Web}/log";
}
