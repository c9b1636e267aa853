/*
 * Builds the display typeface from an alphabet file and Inter Bold. Make draws the alphabet's
 * letters, fills the gaps with Inter's outlines, gives each shape its bearings and hands glyphs
 * and kerning to FontFile. Shapes are in the alphabet's units with y growing downwards from the
 * top of the capitals.
 */
using Clipper2Lib;
using SkiaSharp;

namespace Velmora.Pack.Letters;

/// <summary>The typeface of titles, buttons and amounts: capitals of our own, small capitals for lower case, and Inter's letters, fattened, for all the rest.</summary>
internal static class DisplayFont
{
    /// <summary>
    /// Height of Inter's capitals as a part of the type size; dividing a wanted height by it gives
    /// the size to ask for.
    /// </summary>
    private const double InterCapitals = 0.727;
    private const double Fatter = 22;
    private const double Space = 235;

    /// <summary>Smaller corrections of a pair are not seen.</summary>
    private const double LeastKerning = 8;

    /// <summary>
    /// Both ends of each range are included.
    /// </summary>
    private static readonly (char First, char Last)[] Borrowed = [('!', '~'), ('\u00A1', '\u017F'), ('\u0400', '\u045F'), ('\u2010', '\u2044'), ('\u20A0', '\u20BF'), ('\u2116', '\u2122'), ('\u2190', '\u2193'), ('\u2212', '\u2212')];

    public static byte[] Make(string path, string name)
    {
        var alphabet = Alphabet.Read(path);
        // Each character may come up only once, or ToDictionary throws: an alphabet that lists "A"
        // must not list "a", since Draw makes that from the capital.
        var drawn = alphabet.Letters.Keys.AsParallel().SelectMany(letter => Draw(path, alphabet, letter)).ToDictionary();
        // Sorted by character, so that neighbours get neighbouring glyph numbers and FontFile can
        // map them in long runs.
        var letters = new SortedDictionary<char, PathsD>(drawn);
        foreach (var (letter, shape) in Outlines(alphabet).Where(o => !drawn.ContainsKey(o.Letter)).AsParallel().Select(o => (o.Letter, LetterShape.Borrow(alphabet, o.Outline, Fatter))))
        {
            letters[letter] = shape;
        }

        return new FontFile(name, alphabet.Em, alphabet.Height, [.. Glyphs(alphabet, letters)], Kerning(alphabet, drawn)).ToBytes();
    }

    /// <summary>A letter, and what stands for it in lower case.</summary>
    private static IEnumerable<(char Letter, PathsD Shape)> Draw(string path, Alphabet alphabet, char letter)
    {
        var small = char.ToLowerInvariant(letter);
        try
        {
            var capital = (letter, LetterShape.Draw(alphabet, letter, alphabet.Height));
            // The small capital is moved down to stand on the same baseline: with heights of 100
            // and 80 it moves by 20. Digits and signs have no lower case and come back once.
            return small == letter ? [capital]
                : [capital, (small, Clipper.TranslatePaths(LetterShape.Draw(alphabet, letter, alphabet.SmallHeight), 0, alphabet.Height - alphabet.SmallHeight))];
        }
        catch (Exception e) when (e is FormatException or KeyNotFoundException)
        {
            throw new ContentException(path, $"the letter {letter} cannot be drawn: {e.Message}", e);
        }
    }

    private static List<(char Letter, SKPath Outline)> Outlines(Alphabet alphabet)
    {
        using var data = SKData.CreateCopy(InterFont.Read().Single(f => f.File == "Inter-Bold.ttf").Data);
        using var inter = SKTypeface.FromData(data);
        using var capitals = new SKFont(inter, (float)(alphabet.Height / InterCapitals));
        using var smalls = new SKFont(inter, (float)(alphabet.SmallHeight / InterCapitals));
        var outlines = new List<(char, SKPath)>();
        foreach (var (first, last) in Borrowed)
        {
            for (var letter = first; letter <= last; letter++)
            {
                // Lower case borrows the capital's outline at the smaller size, so "é" is a small
                // "É". Glyph 0 means that Inter lacks the character, which is then left out, as is
                // one with an empty outline.
                var capital = char.ToUpperInvariant(letter);
                var font = capital == letter ? capitals : smalls;
                if (font.GetGlyph(capital) is > 0 and var glyph && font.GetGlyphPath(glyph) is { IsEmpty: false } outline)
                {
                    outlines.Add((letter, outline));
                }
            }
        }
        return outlines;
    }

    private static IEnumerable<Glyph> Glyphs(Alphabet alphabet, SortedDictionary<char, PathsD> letters)
    {
        yield return new Glyph(' ', [], 0, Space);
        yield return new Glyph('\u00A0', [], 0, Space);
        yield return new Glyph('\u202F', [], 0, Space / 2);
        foreach (var (letter, shape) in letters)
        {
            var bounds = Clipper.GetBounds(shape);
            var (left, right) = Bearings(alphabet, new LetterSides(shape, alphabet.Height));
            // The shift puts the shape's left edge at its left bearing. For a shape from 10 to 110
            // with bearings of 5 and 7, the shift is -5 and the advance 112.
            yield return new Glyph(letter, shape, left - bounds.left, left + bounds.Width + right);
        }
    }

    /// <summary>Where the room between two letters is not the sum of what each brings.</summary>
    private static List<(char Left, char Right, double By)> Kerning(Alphabet alphabet, Dictionary<char, PathsD> drawn)
    {
        // Only the alphabet's own letters are kerned; those borrowed from Inter keep their
        // bearings.
        var sides = drawn.ToDictionary(l => l.Key, l => new LetterSides(l.Value, alphabet.Height));
        var pairs = new List<(char, char, double)>();
        foreach (var (left, leftSides) in sides)
        {
            foreach (var (right, rightSides) in sides)
            {
                // The wanted distance less what the two bearings already give: 30 - 25 - 15 = -10
                // is kept, while -5 would be below LeastKerning. Pairs with a digit, or of a
                // letter below U+0400 with one from there on, are left out.
                var by = leftSides.DistanceTo(rightSides, alphabet.Gap) - Bearings(alphabet, leftSides).Right - Bearings(alphabet, rightSides).Left;
                if (Math.Abs(by) >= LeastKerning && IsLatin(left) == IsLatin(right) && !char.IsAsciiDigit(left) && !char.IsAsciiDigit(right))
                {
                    pairs.Add((left, right, by));
                }
            }
        }
        return pairs;

        static bool IsLatin(char letter) => letter < '\u0400';
    }

    /// <summary>
    /// Each side brings half the gap less its own hollow, so a deep hollow makes a negative
    /// bearing.
    /// </summary>
    private static (double Left, double Right) Bearings(Alphabet alphabet, LetterSides sides) =>
        (alphabet.Gap / 2 - sides.LeftRoom, alphabet.Gap / 2 - sides.RightRoom);
}
