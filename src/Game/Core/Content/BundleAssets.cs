using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>Finds assets of any kind in packs: pictures, templates, sounds, texts, and records written as data tables.</summary>
internal static class BundleAssets
{
    private static readonly JsonSerializerOptions Form = new()
    {
        RespectNullableAnnotations = true,
        Converters = { new SpriteByName(), new TemplateByName() },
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
            return pack.HasSound(name) ? Stage.Current.Sound.Clip(name) as T : null;
        }

        if (typeof(T) == typeof(string))
        {
            return (pack.Text($"texts/{name}.xml") ?? pack.Text($"tables/{name}.json")) as T;
        }

        if (pack.Text($"tables/{name}.json") is not { } table)
        {
            return null;
        }

        try
        {
            return JsonSerializer.Deserialize<T>(table, Form);
        }
        catch (JsonException error)
        {
            Log.Exception(error, $"The table \"{name}\" of {pack.Name} counts as missing");
            return null;
        }
    }

    private sealed class SpriteByName : JsonConverter<Sprite>
    {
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
}
