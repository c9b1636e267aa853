/*
 * Maps the requested type to the place where a pack keeps it: templates, sprites and sounds have
 * their own lookups, string takes the raw text, and any other class is deserialized from a JSON
 * table. The list overload asks the packs from last to first and stops at the first hit, so a
 * later pack overrides an earlier one. Tables name their sprites and templates, and the nested
 * converters resolve those names through the current stage's assets, not through the pack being
 * read.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>Finds assets of any kind in packs: pictures, templates, sounds, texts, and records written as data tables.</summary>
public static class BundleAssets
{
    /// <summary>
    /// A null for a property declared as non-nullable makes the read fail instead of slipping into
    /// a record. Enum values may be written as names.
    /// </summary>
    private static readonly JsonSerializerOptions Form = new()
    {
        RespectNullableAnnotations = true,
        Converters = { new SpriteByName(), new TemplateByName(), new VectorByNumbers(), new JsonStringEnumConverter() },
    };

    /// <summary>The newest pack's asset of that name and kind, or null.</summary>
    public static T? Find<T>(IReadOnlyList<AssetPack> packs, string name)
        where T : class
    {
        for (var i = packs.Count - 1; i >= 0; i--)
        {
            if (Find<T>(packs[i], name) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    public static T? Find<T>(AssetPack pack, string name)
        where T : class
    {
        if (typeof(T) == typeof(Template))
        {
            return pack.Template(name) as T;
        }

        if (typeof(T) == typeof(Sprite))
        {
            return pack.Sprite(name) as T;
        }

        if (typeof(T) == typeof(SoundClip))
        {
            // The clip comes from the stage, so the pack is asked first; without that test a pack
            // lacking the sound would end the search through the list.
            return pack.HasSound(name) ? Stage.Current.Sound.Clip(name) as T : null;
        }

        if (typeof(T) == typeof(string))
        {
            // An XML text wins over a table of the same name, and a table comes back as unparsed
            // JSON.
            return (pack.Text($"texts/{name}.xml") ?? pack.Text($"tables/{name}.json")) as T;
        }

        if (pack.Text($"tables/{name}.json") is not { } table)
        {
            return null;
        }

        try
        {
            return Read<T>(table);
        }
        catch (JsonException error)
        {
            // Returning null lets the list overload go on to an earlier pack, whose table of that
            // name is then used.
            Log.Exception(error, $"The table \"{name}\" of {pack.Name} counts as missing");
            return null;
        }
    }

    /// <summary>Throws for a table that has another form.</summary>
    public static T Read<T>(string table)
        where T : class => JsonSerializer.Deserialize<T>(table, Form)!;

    private sealed class SpriteByName : JsonConverter<Sprite>
    {
        /// <summary>
        /// An empty name stands for no sprite and skips the lookup.
        /// </summary>
        public override Sprite? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.GetString() is { Length: > 0 } name ? Stage.Current.Assets.Sprite(name) : null;

        public override void Write(Utf8JsonWriter writer, Sprite value, JsonSerializerOptions options) => writer.WriteStringValue(value.Name);
    }

    private sealed class TemplateByName : JsonConverter<Template>
    {
        public override Template? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.GetString() is { Length: > 0 } name ? Stage.Current.Assets.Template(name) : null;

        public override void Write(Utf8JsonWriter writer, Template value, JsonSerializerOptions options) => writer.WriteStringValue(value.Name);
    }

    /// <summary>"3 -4", as in templates; a third number, the depth, means nothing here.</summary>
    private sealed class VectorByNumbers : JsonConverter<Vector2>
    {
        /// <summary>
        /// Both "3 -4" and "3 -4 5" give (3, -4), because the pattern lets at most one part follow
        /// the first two. A single part or four parts throw a JsonException, which makes Find treat
        /// the whole table as missing.
        /// </summary>
        public override Vector2 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.GetString()!.Split(' ') is [var x, var y, .. { Length: < 2 }] ? new(Number(x), Number(y)) : throw new JsonException("A place has two numbers.");

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) =>
            writer.WriteStringValue(string.Create(CultureInfo.InvariantCulture, $"{value.X} {value.Y}"));

        /// <summary>
        /// The invariant culture fixes the dot as decimal sign; on a device set to a comma locale
        /// "1.5" would otherwise be read differently.
        /// </summary>
        private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }
}
