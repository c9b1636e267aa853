using System.Text.RegularExpressions;

namespace Velmora.GameData;

/// <summary>Which names players may choose.</summary>
public static partial class NameRules
{
    public const int MostCharacters = 15;

    /// <summary>The letters of the languages that players write in, as they stand in a pattern.</summary>
    public const string Letters = "a-zA-ZА-Яа-яЁёÄäÖöÜüẞßÀàÂâÆæÇçÉéÈèÊêËëÎîÏïÔôŒœÙùÛûÜüŸÿàèéìíòóùúÁáÉéÍíÑñÓóÚúÜü¿¿0-9_ ";

    /// <summary>Single spaces stand between words only.</summary>
    public static bool IsGood(string name) => name.Length <= MostCharacters && Words().IsMatch(name);

    [GeneratedRegex($@"\A(?! )(?!.*  )[{Letters}]+(?<! )\z", RegexOptions.CultureInvariant)]
    private static partial Regex Words();
}
