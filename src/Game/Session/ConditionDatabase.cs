using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>A popup and all that must hold for it to open.</summary>
public sealed class ConditionDatabase
{
    [JsonConverter(typeof(JsonStringEnumConverter))]
    public PopupType type { get; set; }

    public int priority { get; set; }

    public List<Condition> conditions { get; set; } = [];
}
