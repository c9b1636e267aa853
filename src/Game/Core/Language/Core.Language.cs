/*
 * Restores the saved language at the start and, from then on, saves each change and tells the
 * active texts.
 */
namespace Velmora.Game;

/// <summary>The player's language: at first the device's, then the one last chosen.</summary>
public sealed partial class Core
{
    private const string LanguageKey = "Language";

    private void StartLanguage()
    {
        var wanted = Stage.Device.Preferences.GetString(LanguageKey, Stage.Device.Facts.Language);
        if (Stage.Texts.Languages.Contains(wanted))
        {
            Stage.Texts.Language = wanted;
        }

        // Subscribed after the first assignment, so the starting language is not saved as the
        // player's choice.
        Stage.Texts.Changed += SwitchLanguage;
    }

    private void StopLanguage() => Stage.Texts.Changed -= SwitchLanguage;

    private void SwitchLanguage()
    {
        Stage.Device.Preferences.Set(LanguageKey, Stage.Texts.Language);
        // Inactive objects can be left out, since TMPLocalize refreshes its text when enabled.
        foreach (var text in Stage.Root.GetAllInChildren<ILocalize>(includeInactive: false))
        {
            text.OnLanguageSwitch();
        }
    }
}
