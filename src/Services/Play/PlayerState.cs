namespace Velmora.Services;

/// <summary>A player's state as the rules write it (JSON); the store does not look inside.
/// Bots may have one too.</summary>
public sealed record PlayerState(ulong DbId, string State);
