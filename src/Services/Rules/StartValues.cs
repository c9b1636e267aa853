namespace Velmora.Services;

/// <summary>What a new player begins with.</summary>
internal static class StartValues
{
    public const uint Spins = 50;

    /// <summary>Of somebody whom the tutorials lead: they last until he has seen everything once, and then there is a gift.</summary>
    public const uint NewcomerSpins = 20;
    public const ulong Coins = 10_000;

    /// <summary>Bots that are friends from the first day.</summary>
    public const int Friends = 5;

    public const int StatuesADay = 5;

    /// <summary>Symbols of a player who looks in every day, until his own tournaments tell better.</summary>
    public const uint TournamentPace = 1000;

    /// <summary>Bots come by about this often.</summary>
    public const int SpinsBetweenVisits = 18;

    /// <summary>All tutorials. What tournaments show once has no part in it.</summary>
    public const uint TutorialsPlayed = 0x7fffffff & ~0x280000u;
}
