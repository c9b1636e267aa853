namespace Velmora.Services;

/// <summary>The maker's games, which the account overlay lists.</summary>
internal static class MakersGames
{
    /// <summary>This game's number.</summary>
    public const int This = 31;

    /// <param name="icons">The address below which their icons lie.</param>
    public static object[] All(string icons) =>
    [
        Game(This, "Velmora", "example.velmora", icons + "velmora.png", isRegistered: true),
        Game(32, "Cloud Harbour", "example.velmora.harbour", icons + "harbour.png", isRegistered: false),
        Game(33, "Gear Garden", "example.velmora.gears", icons + "gears.png", isRegistered: false),
        Game(34, "Lantern Run", "example.velmora.lanterns", icons + "lanterns.png", isRegistered: false),
    ];

    private static Dictionary<string, object?> Game(int id, string title, string platformId, string icon, bool isRegistered) => new()
    {
        ["id"] = id,
        ["title"] = title,
        ["platformId"] = platformId,
        ["ico"] = icon,
        ["on"] = isRegistered,
    };
}
