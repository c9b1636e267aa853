namespace Velmora.Services;

/// <summary>The maker's games, which the account overlay lists.</summary>
internal static class MakersGames
{
    /// <summary>This game's number.</summary>
    public const int This = 31;

    public static readonly object[] All =
    [
        Game(This, "Velmora", "example.velmora", isRegistered: true),
        Game(32, "Velmora Harbour", "example.velmora.harbour", isRegistered: false),
        Game(33, "Velmora Gears", "example.velmora.gears", isRegistered: false),
        Game(34, "Velmora Lanterns", "example.velmora.lanterns", isRegistered: false),
    ];

    private static Dictionary<string, object?> Game(int id, string title, string platformId, bool isRegistered) => new()
    {
        ["id"] = id,
        ["title"] = title,
        ["platformId"] = platformId,
        ["on"] = isRegistered,
    };
}
