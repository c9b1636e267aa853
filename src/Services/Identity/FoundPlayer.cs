namespace Velmora.Services;

/// <param name="IsRegistered">The player was proven by a registered identity account.</param>
internal sealed record FoundPlayer(ulong DbId, bool IsRegistered);
