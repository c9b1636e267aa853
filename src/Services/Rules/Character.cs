namespace Velmora.Services;

/// <summary>Who a bot is to its friends. Chances are in per cent.</summary>
/// <param name="Face">One of the built-in avatars, to go with the name.</param>
/// <param name="Hour">Of the day, when its presents come.</param>
/// <param name="Presents">To send one on a day, of its own accord.</param>
/// <param name="Statues">That a present is a statue.</param>
/// <param name="Thanks">To thank for a present.</param>
/// <param name="Minutes">Until it does, about.</param>
/// <param name="Grudge">To come for revenge.</param>
/// <param name="Mischief">How readily it strikes a friend; a weight, not a chance.</param>
internal sealed record Character(string Name, int Face, int Hour, int Presents, int Statues, int Thanks, int Minutes, int Grudge, int Mischief)
{
    private static readonly (string Name, int Face)[] Others =
    [
        ("Ines", 3), ("Gideon", 24), ("Clover", 8), ("Magnus", 25), ("Lottie", 26), ("Orson", 17), ("Beatrix", 6),
        ("Felix", 14), ("Nadia", 13), ("Quill", 31), ("Hazel", 7), ("Ambrose", 1), ("Suri", 20), ("Teodor", 19),
        ("Wren", 16), ("Cassius", 23), ("Mina", 15), ("Bruno", 10), ("Elodie", 28), ("Hector", 12), ("Ivy", 11),
        ("Lucan", 9), ("Petra", 30), ("Silas", 29), ("Zora", 3), ("Edmund", 2), ("Fleur", 18), ("Otto", 4),
        ("Celia", 27), ("Basil", 8), ("Anouk", 6), ("Linus", 21), ("Greta", 26), ("Rolf", 22), ("Odette", 16),
        ("Igor", 9), ("Tansy", 20),
    ];

    /// <summary>The neighbours whom everyone meets first, and those who live further off.</summary>
    public static IReadOnlyList<Character> All { get; } =
    [
        // Bakes before dawn, and nobody leaves with empty hands.
        new("Oona", Face: 27, Hour: 6, Presents: 30, Statues: 10, Thanks: 70, Minutes: 10, Grudge: 10, Mischief: 1),

        // Gets up late, answers later.
        new("Barnaby", Face: 10, Hour: 11, Presents: 15, Statues: 20, Thanks: 40, Minutes: 90, Grudge: 20, Mischief: 1),

        // Collects statues and shares her doubles.
        new("Tilda", Face: 11, Hour: 17, Presents: 20, Statues: 90, Thanks: 60, Minutes: 30, Grudge: 30, Mischief: 2),

        // Likes you, and your coins.
        new("Fennick", Face: 5, Hour: 22, Presents: 5, Statues: 10, Thanks: 20, Minutes: 60, Grudge: 90, Mischief: 9),

        // Has never harmed a fly.
        new("Marigold", Face: 28, Hour: 8, Presents: 40, Statues: 30, Thanks: 80, Minutes: 5, Grudge: 5, Mischief: 0),

        // Forgets no face, least of all one with a hammer.
        new("Corvin", Face: 12, Hour: 20, Presents: 10, Statues: 60, Thanks: 30, Minutes: 45, Grudge: 80, Mischief: 6),

        // Cannot sit still.
        new("Pippa", Face: 18, Hour: 15, Presents: 25, Statues: 20, Thanks: 60, Minutes: 8, Grudge: 50, Mischief: 5),

        // Writes thank-you letters by hand.
        new("Aldous", Face: 2, Hour: 7, Presents: 15, Statues: 50, Thanks: 70, Minutes: 120, Grudge: 5, Mischief: 0),

        // It is a race, and she wants to win.
        new("Juno", Face: 13, Hour: 19, Presents: 10, Statues: 10, Thanks: 50, Minutes: 15, Grudge: 95, Mischief: 8),

        // Means to thank everybody, and remembers some.
        new("Wendell", Face: 21, Hour: 13, Presents: 10, Statues: 30, Thanks: 30, Minutes: 180, Grudge: 15, Mischief: 2),

        new("Saffron", Face: 30, Hour: 12, Presents: 25, Statues: 40, Thanks: 55, Minutes: 25, Grudge: 40, Mischief: 3),
        new("Rufus", Face: 22, Hour: 21, Presents: 10, Statues: 20, Thanks: 45, Minutes: 20, Grudge: 70, Mischief: 7),
        .. Others.Select(Invent),
    ];

    private static Character Invent((string Name, int Face) who, int place)
    {
        return new(who.Name, who.Face, 6 + Trait(17, 1), 5 + Trait(30, 2), Trait(60, 3), 25 + Trait(50, 4), 5 + Trait(120, 5), Trait(95, 6), Trait(9, 7));

        int Trait(int limit, ulong kind) => Chance.Of(limit, (ulong)place, kind, 50);
    }
}
