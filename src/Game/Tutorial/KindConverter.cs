using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>A piece of logic is written as its class' name under "is", and its fields; a field that it does not have is a fault.</summary>
public sealed class KindConverter<T> : JsonConverter<T>
    where T : Node
{
    /// <summary>Steps of tutorials leave out the end that all their names share.</summary>
    private const string Suffix = "Node";

    private static readonly Dictionary<string, Type> Kinds = typeof(T).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
        .ToDictionary(NameOf);

    private JsonSerializerOptions? _strict;

    public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var written = JsonNode.Parse(ref reader) as JsonObject ?? throw new JsonException("Logic is written as an object.");
        var name = (string?)written["is"] ?? "";
        if (!Kinds.TryGetValue(name, out var kind))
        {
            throw new JsonException($"There is no {typeof(T).Name} \"{name}\".");
        }

        foreach (var unread in kind.GetCustomAttribute<UnreadAttribute>()?.Names ?? [])
        {
            written.Remove(unread);
        }

        written.Remove("is");
        _strict ??= new JsonSerializerOptions(options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };
        return (T)written.Deserialize(kind, _strict)!;
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        var written = JsonSerializer.SerializeToNode(value, value.GetType(), options)!.AsObject();
        written.Insert(0, "is", NameOf(value.GetType()));
        written.WriteTo(writer, options);
    }

    private static string NameOf(Type type) => type.Name.EndsWith(Suffix, StringComparison.Ordinal) ? type.Name[..^Suffix.Length] : type.Name;
}
