using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Velmora.Engine;

/// <summary>The texts of the game in the player's language, by key and sheet (texts/XX/SHEET.xml in the packs).</summary>
public sealed class Texts(Stage stage)
{
    private const string Fallback = "EN";

    private readonly Dictionary<(string Language, string Sheet), Dictionary<string, string>> _sheets = [];
    private readonly HashSet<(string, string, string)> _reported = [];
    private string _language = Fallback;
    private AssetPack? _newestPack;
    private int _packs;

    /// <summary>Another language, or other sheets, are in force.</summary>
    public event Action? Changed;

    /// <summary>Code of the current language, such as "EN" or "RU".</summary>
    public string Language
    {
        get => _language;
        set
        {
            if (_language != value)
            {
                _language = value;
                stage.Invalidate();
                Changed?.Invoke();
            }
        }
    }

    /// <summary>The languages that the packs have sheets of.</summary>
    public IReadOnlyList<string> Languages =>
    [
        .. stage.Assets.Packs
            .SelectMany(p => p.Entries("texts/"))
            .Select(e => e.Split('/')[1])
            .Where(l => l.Length > 0)
            .Distinct()
            .Order(StringComparer.Ordinal),
    ];

    /// <summary>The text of a key; one that is missing is reported once and shows its key.</summary>
    public string Get(string key, string sheet = "UI")
    {
        if ((Find(_language, sheet, key) ?? Find(Fallback, sheet, key)) is { } text)
        {
            return text;
        }

        if (_reported.Add((_language, sheet, key)))
        {
            Log.Warning($"No text is named \"{key}\" in sheet \"{sheet}\"; the key is shown.");
        }

        return key;
    }

    /// <summary>The text with its {0}, {1} filled in. A broken text shows as it stands.</summary>
    public string Format(string key, string sheet, params ReadOnlySpan<object?> values)
    {
        var text = Get(key, sheet);
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, values);
        }
        catch (FormatException)
        {
            if (_reported.Add((_language, sheet, key)))
            {
                Log.Error($"The places to fill in text \"{key}\" of sheet \"{sheet}\" ({_language}) do not fit; it is shown unfilled.");
            }

            return text;
        }
    }

    /// <summary>The form of a word that goes with a number; its text lists them all: "SPIN|SPINS", "СПИН|СПИНА|СПИНОВ".</summary>
    public string Counted(string key, long count, string sheet = "UI")
    {
        var forms = Get(key, sheet).Split('|');
        var isTeen = count / 10 % 10 == 1;
        var form = forms.Length < 3
            ? (count == 1 ? 0 : 1)
            : (count % 10) switch
            {
                1 when !isTeen => 0,
                2 or 3 or 4 when !isTeen => 1,
                _ => 2,
            };
        return forms[Math.Min(form, forms.Length - 1)];
    }

    /// <summary>Reads the sheets anew, for texts that have come or gone with a pack.</summary>
    internal void Reload()
    {
        _sheets.Clear();
        _reported.Clear();
        Changed?.Invoke();
    }

    public bool Has(string key, string sheet, string language) => Find(language, sheet, key) is not null;

    /// <summary>Cuts "Sheet/Key.Name" in two; without a sheet it is "UI".</summary>
    public static (string Sheet, string Key) Split(string path)
    {
        var slash = path.IndexOf('/');
        return slash < 0 ? ("UI", path) : (path[..slash], path[(slash + 1)..]);
    }

    private string? Find(string language, string sheet, string key)
    {
        var packs = stage.Assets.Packs;
        var newest = packs.Count > 0 ? packs[^1] : null;
        if (packs.Count != _packs || newest != _newestPack)
        {
            (_packs, _newestPack) = (packs.Count, newest);
            _sheets.Clear();
        }

        if (!_sheets.TryGetValue((language, sheet), out var texts))
        {
            texts = Load(language, sheet);
            _sheets[(language, sheet)] = texts;
        }

        return texts.GetValueOrDefault(key);
    }

    private Dictionary<string, string> Load(string language, string sheet)
    {
        var texts = new Dictionary<string, string>();
        foreach (var pack in stage.Assets.Packs)
        {
            if (pack.Text($"texts/{language}/{sheet}.xml") is not { } xml)
            {
                continue;
            }

            try
            {
                foreach (var entry in XElement.Parse(xml).Elements())
                {
                    if (entry.Attribute("key")?.Value is { } key)
                    {
                        texts[key] = entry.Value.Replace("\\n", "\n", StringComparison.Ordinal);
                    }
                }
            }
            catch (XmlException error)
            {
                Log.Error($"Sheet \"{sheet}\" ({language}) of {pack.Name} cannot be read and is left out: {error.Message}");
            }
        }

        return texts;
    }
}
