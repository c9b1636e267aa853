using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What the host hands to the rules when it starts them.</summary>
/// <param name="Store">Saved players.</param>
/// <param name="Clock">The only clock the rules may ask.</param>
/// <param name="Seed">For tests and tools that play the same again; null, and chance is the system's.</param>
/// <param name="SettingsJson">The settings document the content host serves, the same text the client reads.</param>
/// <param name="AllowsCheats">Whether the debug panel is served; cheat requests are refused otherwise.</param>
/// <param name="Log">Takes one line.</param>
public sealed record GameSetup(
    IPlayerStore Store,
    GameClock Clock,
    int? Seed,
    string SettingsJson,
    bool AllowsCheats,
    Action<string> Log)
{
    /// <summary>Ids below belong to bots.</summary>
    public const ulong FirstPlayerId = PlayerIds.First;

    /// <summary>Whether the content host has the bundle of a location (world, location); without it no client can go there.</summary>
    public Func<int, int, bool> HasLocation { get; init; } = static (_, _) => true;

    /// <summary>Another number when there is new content to load; never 0.</summary>
    public int ContentVersion { get; init; } = 1;

    /// <summary>The bits of the tutorials that new players have yet to see; the others count as played.</summary>
    public uint TutorialsToCome { get; init; }

    /// <summary>Links by which players invite others.</summary>
    public IInvitations Links { get; init; } = new NoInvitations();

    /// <summary>Serves another settings document until the next day brings its own. The rules hear of it as of any other, after this call.</summary>
    public Action<string> PublishSettings { get; init; } = static _ => { };

    private sealed class NoInvitations : IInvitations;
}
