namespace Velmora.Services;

/// <summary>A player's state as the rules write it (JSON); the store does not look inside.
/// Bots may have one too.</summary>
public sealed record PlayerState(ulong DbId, string State)
{
    /// <summary>Payments that have brought the player what is in this state, and are used up with it.</summary>
    public IReadOnlyCollection<string> Payments { get; init; } = [];

    /// <summary>No login leads to the player any more, except by his number.</summary>
    public bool IsForsaken { get; init; }
}
