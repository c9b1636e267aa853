/*
 * Turns the slots balances of the settings JSON into one flat list and back. Read parses the whole
 * value, walks groups and entries through Values, and lets ReadEntry and ReadRow build the
 * records. Write goes the other way, collecting entries by group number. Both sides must agree on
 * the layout of a row, whose last three integers follow the cells.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.GameData;

/// <summary>
/// Reads "slots_balances_array": groups of entries of rows, where a group may be an array or an object whose
/// members are the entries. All entries go into one list, each with the number of its group.
/// </summary>
public sealed class SlotsBalancesConverter : JsonConverter<List<SlotsBalance>>
{
    /// <summary>Integers at the end of a row that are not cells.</summary>
    private const int Trailing = 3;

    public override List<SlotsBalance> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        // ParseValue takes the whole value off the reader, as a converter must, so a later failure
        // lies in the content and not in the JSON syntax.
        using var document = JsonDocument.ParseValue(ref reader);
        var entries = new List<SlotsBalance>();
        var group = 0;
        try
        {
            foreach (var item in Values(document.RootElement))
            {
                // AddRange runs the lazy query at once, so the lambda sees this group's number
                // before the increment, and nothing reads the document after it is disposed.
                entries.AddRange(Values(item).Select(entry => ReadEntry(entry, group)));
                group++;
            }
        }
        catch (Exception e) when (e is InvalidOperationException or KeyNotFoundException or FormatException)
        {
            // A missing member, a wrong kind of value or a number that is no Int32 surfaces as the
            // serializer's own exception type.
            throw new JsonException("slots_balances_array: " + e.Message, e);
        }

        return entries;
    }

    public override void Write(Utf8JsonWriter writer, List<SlotsBalance> value, JsonSerializerOptions options)
    {
        writer.WriteStartArray();
        // Group numbers are not written, only their order, so they come back the same only if they
        // run 0, 1, 2 without a gap.
        foreach (var group in value.GroupBy(entry => entry.group).OrderBy(group => group.Key))
        {
            writer.WriteStartArray();
            foreach (var entry in group)
            {
                writer.WriteStartObject();
                writer.WriteNumber("chance", entry.chance);
                writer.WriteStartArray("data");
                foreach (var row in entry.testData)
                {
                    writer.WriteStartObject();
                    writer.WriteNumber("chance", row.chance);
                    writer.WriteStartArray("data");
                    foreach (var cell in row.data)
                    {
                        writer.WriteNumberValue((int)cell);
                    }

                    writer.WriteNumberValue((int)row.kind);
                    writer.WriteNumberValue(row.amount);
                    writer.WriteNumberValue(row.targetIconAmount);
                    writer.WriteEndArray();
                    writer.WriteEndObject();
                }

                writer.WriteEndArray();
                writer.WriteEndObject();
            }

            writer.WriteEndArray();
        }

        writer.WriteEndArray();
    }

    private static SlotsBalance ReadEntry(JsonElement entry, int group) => new()
    {
        group = group,
        chance = entry.GetProperty("chance").GetInt32(),
        testData = [.. Values(entry.GetProperty("data")).Select(ReadRow)],
    };

    /// <summary>
    /// [1, 2, 3, 4, 50, 6] gives cells 1, 2, 3, kind 4, amount 50 and targetIconAmount 6. With
    /// fewer than three integers there are no cells, and only the last integer is kept.
    /// </summary>
    private static Slots ReadRow(JsonElement row)
    {
        var data = row.GetProperty("data").EnumerateArray().Select(number => number.GetInt32()).ToArray();
        var whole = data.Length >= Trailing;
        return new Slots
        {
            chance = row.GetProperty("chance").GetInt32(),
            data = [.. data.SkipLast(Trailing).Select(cell => (ESlot)cell)],
            kind = whole ? (ESlot)data[^3] : ESlot.nothing,
            amount = whole ? data[^2] : 0,
            targetIconAmount = data.Length > 0 ? data[^1] : 0,
        };
    }

    /// <summary>
    /// Anything but an object or an array makes EnumerateArray throw, which Read reports as a
    /// JsonException.
    /// </summary>
    private static IEnumerable<JsonElement> Values(JsonElement element) =>
        element.ValueKind == JsonValueKind.Object
            ? element.EnumerateObject().Select(member => member.Value)
            : element.EnumerateArray();
}
