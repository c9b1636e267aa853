using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Velmora.Services;

/// <summary>
/// Short-lived names that carry a player from the login app to the base app. Each is good for one login.
/// </summary>
internal sealed class Tickets(TimeProvider clock)
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromMinutes(2);

    // Passwords are of any length, and kept as hashes: many of them must not fill the memory.
    private readonly ConcurrentDictionary<string, (FoundPlayer Player, byte[] Password, DateTimeOffset Until)> _open = new();

    public string Issue(FoundPlayer player, string password)
    {
        var now = clock.GetUtcNow();
        foreach (var (old, entry) in _open)
        {
            if (entry.Until < now)
            {
                _open.TryRemove(old, out _);
            }
        }

        var ticket = RandomNumberGenerator.GetHexString(32, lowercase: true);
        _open[ticket] = (player, Secret.Hash(password), now + Lifetime);
        return ticket;
    }

    public FoundPlayer? Use(string ticket, string password) =>
        _open.TryRemove(ticket, out var entry) && entry.Until >= clock.GetUtcNow() && entry.Password.AsSpan().SequenceEqual(Secret.Hash(password))
            ? entry.Player
            : null;
}
