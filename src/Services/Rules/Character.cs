namespace Velmora.Services;

/// <summary>Who a bot is to its friends. Chances are in per cent.</summary>
/// <param name="Hour">Of the day, when its presents come.</param>
/// <param name="Presents">To send one on a day, of its own accord.</param>
/// <param name="Statues">That a present is a statue.</param>
/// <param name="Thanks">To thank for a present.</param>
/// <param name="Minutes">Until it does, about.</param>
/// <param name="Grudge">To come for revenge.</param>
/// <param name="Mischief">How readily it strikes a friend; a weight, not a chance.</param>
internal sealed record Character(string Name, int Hour, int Presents, int Statues, int Thanks, int Minutes, int Grudge, int Mischief)
{
    private static readonly string[] Others =
    [
        "Ines", "Gideon", "Clover", "Magnus", "Lottie", "Orson", "Beatrix", "Felix",
        "Nadia", "Quill", "Hazel", "Ambrose", "Suri", "Teodor", "Wren", "Cassius", "Mina", "Bruno",
        "Elodie", "Hector", "Ivy", "Lucan", "Petra", "Silas", "Zora", "Edmund", "Fleur", "Otto",
        "Celia", "Basil", "Anouk", "Linus", "Greta", "Rolf", "Odette", "Igor", "Tansy",
    ];

    /// <summary>The neighbours whom everyone meets first, and those who live further off.</summary>
    public static IReadOnlyList<Character> All { get; } =
    [
        // Bakes before dawn, and nobody leaves with empty hands.
        new("Oona", Hour: 6, Presents: 30, Statues: 10, Thanks: 70, Minutes: 10, Grudge: 10, Mischief: 1),

        // Gets up late, answers later.
        new("Barnaby", Hour: 11, Presents: 15, Statues: 20, Thanks: 40, Minutes: 90, Grudge: 20, Mischief: 1),

        // Collects statues and shares her doubles.
        new("Tilda", Hour: 17, Presents: 20, Statues: 90, Thanks: 60, Minutes: 30, Grudge: 30, Mischief: 2),

        // Likes you, and your coins.
        new("Fennick", Hour: 22, Presents: 5, Statues: 10, Thanks: 20, Minutes: 60, Grudge: 90, Mischief: 9),

        // Has never harmed a fly.
        new("Marigold", Hour: 8, Presents: 40, Statues: 30, Thanks: 80, Minutes: 5, Grudge: 5, Mischief: 0),

        // Forgets no face, least of all one with a hammer.
        new("Corvin", Hour: 20, Presents: 10, Statues: 60, Thanks: 30, Minutes: 45, Grudge: 80, Mischief: 6),

        // Cannot sit still.
        new("Pippa", Hour: 15, Presents: 25, Statues: 20, Thanks: 60, Minutes: 8, Grudge: 50, Mischief: 5),

        // Writes thank-you letters by hand.
        new("Aldous", Hour: 7, Presents: 15, Statues: 50, Thanks: 70, Minutes: 120, Grudge: 5, Mischief: 0),

        // It is a race, and she wants to win.
        new("Juno", Hour: 19, Presents: 10, Statues: 10, Thanks: 50, Minutes: 15, Grudge: 95, Mischief: 8),

        // Means to thank everybody, and remembers some.
        new("Wendell", Hour: 13, Presents: 10, Statues: 30, Thanks: 30, Minutes: 180, Grudge: 15, Mischief: 2),

        new("Saffron", Hour: 12, Presents: 25, Statues: 40, Thanks: 55, Minutes: 25, Grudge: 40, Mischief: 3),
        new("Rufus", Hour: 21, Presents: 10, Statues: 20, Thanks: 45, Minutes: 20, Grudge: 70, Mischief: 7),
        .. Others.Select(Invent),
    ];

    private static Character Invent(string name, int place)
    {
        return new(name, 6 + Trait(17, 1), 5 + Trait(30, 2), Trait(60, 3), 25 + Trait(50, 4), 5 + Trait(120, 5), Trait(95, 6), Trait(9, 7));

        int Trait(int limit, ulong kind) => Chance.Of(limit, (ulong)place, kind, 50);
    }
}
