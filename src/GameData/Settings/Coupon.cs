using System.Text.Json.Serialization;

namespace Velmora.GameData;

public record Coupon
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public string event_key { get; set; } = "";
    public float rate { get; set; }
    public DepositorType depositor_type { get; set; }
    public int level_min { get; set; }
    public int level_max { get; set; }
    public int info_panel { get; set; }
    public int active_period { get; set; }

    /// <summary>The running event of this coupon, found by its key while playing.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public GameEvent? couponEvent { get; set; }

    /// <summary>What a pack of this amount brings with the coupon.</summary>
    public long Raise(long amount) => (long)(amount * (decimal)rate);
}
