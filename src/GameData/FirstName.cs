using System.Globalization;

namespace Velmora.GameData;

/// <summary>The name that players carry until they choose one. It is kept in English; each client shows it in its own language.</summary>
public static class FirstName
{
    private const string Word = "Islander ";

    public static string Of(ulong number) => string.Create(CultureInfo.InvariantCulture, $"{Word}{number}");

    /// <summary>The number in such a name; null for a name that was chosen.</summary>
    public static string? NumberIn(string name) =>
        name.StartsWith(Word, StringComparison.Ordinal) && ulong.TryParse(name.AsSpan(Word.Length), NumberStyles.None, CultureInfo.InvariantCulture, out _)
            ? name[Word.Length..]
            : null;
}
