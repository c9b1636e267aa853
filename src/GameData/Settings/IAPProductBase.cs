using System.Text.Json.Serialization;

namespace Velmora.GameData;

/// <summary>What store offers and special offers have in common.</summary>
public record IAPProductBase
{
    public int id { get; set; }
    public string key { get; set; } = "";
    public int level_min { get; set; }
    public int level_max { get; set; }
    public ulong price { get; set; }

    /// <summary>Linked from product_keys once the document is read.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public ProductKey? product_key { get; set; }

    public int priority { get; set; }
    public string asset_name { get; set; } = "";
    public sbyte info_panel { get; set; }
    public EIAPProductDataType type { get; set; }
}
