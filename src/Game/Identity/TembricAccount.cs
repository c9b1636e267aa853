namespace Velmora.Game;

/// <summary>The player's account at the identity service.</summary>
/// <param name="IsRegistered">It has an e-mail address or a linked login; otherwise it is a guest's.</param>
public sealed record TembricAccount(long Id, string Token, bool IsRegistered)
{
    /// <summary>Other services linked to it, by name.</summary>
    public IReadOnlyList<string> Links { get; init; } = [];

    public bool IsAnyFacebookLinked() => Links.Contains("facebook");
}
