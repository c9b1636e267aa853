namespace Velmora.Game;

/// <summary>The identity service's client.</summary>
public static class TembricId
{
    public static TembricAccount? CurrentAccount { get; set; }
}

/// <summary>The player's cross-device account.</summary>
public sealed record TembricAccount(long Id, string Token, bool IsRegistered);
