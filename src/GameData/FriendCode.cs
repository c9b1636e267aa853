namespace Velmora.GameData;

/// <summary>
/// The short code by which players add each other: a player's id in base 36, its digits moved and exchanged.
/// The tables must never change, or codes already written down name other players.
/// </summary>
public static class FriendCode
{
    public const int Length = 12;
    private const int Radix = 36;

    private static readonly int[] Index = [1, 2, 8, 9, 0, 5, 7, 10, 11, 3, 4, 6];
    private static readonly int[] Reindex = [4, 0, 1, 9, 10, 5, 11, 6, 2, 3, 7, 8];

    private static readonly string[] Mask =
    [
        "83gw7bhp16fl4qm2d0vnej9tak5rucixyzso",
        "25mbxizypnj38a07l4stfhe9vku6rwqg1cod",
        "jw301bqmi6ueahdoxnlfp825t47zyvrc9kgs",
        "1m5phfidja8q42etru9onw0k6x7ylzcsv3bg",
        "p8efnq2xrz7694cwds35auv0i1tkbhylgojm",
        "8tsjel1fxumiao90243qwkgbyn6drp7hvz5c",
        "1ymvj7fq8e5agl0swth3opc4bd6unkr29xiz",
        "luq2pjdr8ae4isznfb056g3tw7yvmohckx19",
        "ecx032wam9gd8iprou6tvh415kysqflz7nbj",
        "hd3s9zuy1vebcfxljn6tmap0r7q284ig5okw",
        "36tkvi2jsplun8cr4mbxoh9yf7qe51zgad0w",
        "gdmuhjqcp390zbr5xo26saei71yvw8ntfl4k",
    ];

    public static string IntToStr(long x)
    {
        Span<int> digits = stackalloc int[Length];
        for (var i = 0; i < Length && x > 0; i++)
        {
            digits[Index[i]] = (int)(x % Radix);
            x /= Radix;
        }

        var code = new char[Length];
        for (var i = 0; i < Length; i++)
        {
            code[i] = char.ToUpperInvariant(Mask[i][digits[i]]);
        }

        return new string(code);
    }

    /// <summary>The id behind a code, in either case; −1 when it holds a character no code can hold.</summary>
    public static long StrToInt(string code_str)
    {
        if (code_str.Length < Length)
        {
            return -1;
        }

        Span<int> digits = stackalloc int[Length];
        for (var i = 0; i < Length; i++)
        {
            var digit = Mask[i].IndexOf(char.ToLowerInvariant(code_str[i]));
            if (digit < 0)
            {
                return -1;
            }

            digits[Reindex[i]] = digit;
        }

        long value = 0;
        for (var i = Length - 1; i >= 0; i--)
        {
            value = (value * Radix) + digits[i];
        }

        return value;
    }
}
