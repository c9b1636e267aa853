namespace Velmora.Game;

/// <summary>The languages that the player can choose.</summary>
public sealed class LanguagesSettings
{
    public List<LanguageElement> LanguagesList { get; set; } = [];

    /// <param name="code">Such as "EN".</param>
    /// <param name="languageName">The language's own name for itself.</param>
    public sealed record LanguageElement(string code, string languageName);
}
