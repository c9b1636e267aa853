/*
 * Turns the "text_styles" table of the packs into TextStyle records and looks them up by name.
 * TryFind has Load parse the table whenever the number of packs differs from the one it last saw,
 * then searches the result. Find builds on it and puts the plain style in place of a missing one,
 * so its callers need no null check.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>The named text styles of the packs.</summary>
internal sealed class TextStyles(Stage stage)
{
    /// <summary>
    /// A key that TextStyle lacks raises a JsonException, so one misspelt property makes Load
    /// reject the whole table.
    /// </summary>
    private static readonly JsonSerializerOptions Json = new(JsonSerializerOptions.Web)
    {
        Converters = { new ColorReader(), new VectorReader() },
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    private readonly HashSet<string> _reported = [];
    private Dictionary<string, TextStyle> _styles = [];
    /// <summary>
    /// -1 equals no pack count, so the first lookup loads the table.
    /// </summary>
    private int _packs = -1;

    public TextStyle Find(string name)
    {
        if (TryFind(name) is { } style)
        {
            return style;
        }

        // Add is false for a name seen before, which keeps a text drawn again and again from
        // filling the log.
        if (_reported.Add(name) && _styles.Count > 0)
        {
            Log.Error($"No text style is named \"{name}\"; a plain one is used.");
        }

        return TextStyle.Plain;
    }

    public TextStyle? TryFind(string name)
    {
        if (_packs != stage.Assets.Packs.Count)
        {
            // Set before Load, so a missing or unreadable table is not tried again until the count
            // changes.
            _packs = stage.Assets.Packs.Count;
            Load();
        }

        return _styles.GetValueOrDefault(name);
    }

    private void Load()
    {
        if (stage.Assets.Table("text_styles") is not { } table)
        {
            return;
        }

        try
        {
            _styles = JsonSerializer.Deserialize<Dictionary<string, TextStyle>>(table, Json) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error($"The table of text styles cannot be read; texts are plain: {error.Message}");
        }
    }

    private sealed class ColorReader : JsonConverter<SKColor>
    {
        public override SKColor Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            SKColor.TryParse(reader.GetString(), out var color) ? color : throw new JsonException("A colour is \"#RRGGBB\" or \"#AARRGGBB\".");

        public override void Write(Utf8JsonWriter writer, SKColor value, JsonSerializerOptions options) => writer.WriteStringValue(value.ToString());
    }

    private sealed class VectorReader : JsonConverter<Vector2>
    {
        /// <summary>
        /// Exactly two numbers match: [3, 5] gives (3, 5), while [3] throws.
        /// </summary>
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader) is [var x, var y] ? new Vector2(x, y) : throw new JsonException("A place is [x, y].");

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, new[] { value.X, value.Y });
    }
}
