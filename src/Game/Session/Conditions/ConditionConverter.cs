/*
 * Turns conditions into JSON and back, with the class name under "is" deciding the type. Read
 * looks the name up in Kinds and deserializes into that class; Write uses the value's runtime
 * class.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>A condition is written as its class' name under "is", and its fields.</summary>
public sealed class ConditionConverter : JsonConverter<Condition>
{
    /// <summary>
    /// A new concrete subclass in this assembly is found by itself; renaming one breaks data
    /// written under the old name.
    /// </summary>
    private static readonly Dictionary<string, Type> Kinds = typeof(Condition).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Condition)) && !type.IsAbstract)
        .ToDictionary(type => type.Name);

    public override Condition Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var written = JsonNode.Parse(ref reader) as JsonObject ?? throw new JsonException("A condition is an object.");
        var name = (string?)written["is"] ?? "";
        return Kinds.TryGetValue(name, out var kind)
            ? (Condition)written.Deserialize(kind, options)!
            : throw new JsonException($"There is no condition \"{name}\".");
    }

    public override void Write(Utf8JsonWriter writer, Condition value, JsonSerializerOptions options)
    {
        // The runtime type is given so that the subclass' fields are written too.
        var written = JsonSerializer.SerializeToNode(value, value.GetType(), options)!.AsObject();
        written.Insert(0, "is", value.GetType().Name);
        written.WriteTo(writer, options);
    }
}
