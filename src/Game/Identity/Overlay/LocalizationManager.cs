using System.Text.Json;

namespace Velmora.Game.VuvoVivovaRIR;

public sealed record LocalizationEntry(string key, string value);

/// <summary>The overlay's texts in one language.</summary>
public sealed record LocalizationAsset(List<LocalizationEntry> entries);

/// <summary>The overlay's own texts. A missing one shows its key between two signs, never nothing.</summary>
public sealed class LocalizationManager
{
    private const string FALLBACK_LANGUAGE = "en";

    private static LocalizationManager? _instance;

    private Dictionary<string, string> _texts = [];

    public static LocalizationManager Instance
    {
        get
        {
            if (_instance is null)
            {
                _instance = new LocalizationManager();
                _instance.UpdateLanguage(FALLBACK_LANGUAGE);
            }

            return _instance;
        }
    }

    /// <summary>False when there are no texts in the language: the last one stays.</summary>
    public bool UpdateLanguage(string languageCode)
    {
        if (GetLocalizationAsset(languageCode) is not { } asset)
        {
            return false;
        }

        var texts = new Dictionary<string, string>();
        foreach (var (key, value) in asset.entries)
        {
            if (!texts.TryAdd(key, value))
            {
                Log.Error($"The account overlay has two texts \"{key}\" in \"{languageCode}\"; its language stays as it was.");
                return false;
            }
        }

        _texts = texts;
        return true;
    }

    public bool HasKey(string key) => _texts.ContainsKey(key);

    public string GetText(string key) => _texts.GetValueOrDefault(key, $"#{key}#");

    public static LocalizationAsset? GetLocalizationAsset(string languageCode) =>
        Stage.Current.Assets.Table($"Localization/localization_asset_{languageCode.ToLowerInvariant()}") is { } json
            ? JsonSerializer.Deserialize<LocalizationAsset>(json)
            : null;

    /// <summary>For a program that starts anew in the same process.</summary>
    internal static void Forget() => _instance = null;
}

/// <summary>Puts a text of the overlay into the text element on its object, each time that is shown.</summary>
public sealed class UiTextLocalizer : Behaviour, ITemplateChecked
{
    [FromTemplate] public string _localizationKey { get; set; } = "";

    public void UpdateText() => Object.Get<Text>()!.Value = LocalizationManager.Instance.GetText(_localizationKey);

    public void Check(Action<string> report)
    {
        foreach (var language in Stage.Texts.Languages)
        {
            if (LocalizationManager.GetLocalizationAsset(language)?.entries.Exists(entry => entry.key == _localizationKey) != true)
            {
                report($"the account overlay has no text \"{_localizationKey}\" ({language}).");
            }
        }
    }

    protected override void OnEnabled() => UpdateText();
}
