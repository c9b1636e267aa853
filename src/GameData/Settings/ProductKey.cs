/*
 * Store identifiers and prices of one product for each platform; IAPProductBase.product_key is
 * linked to such an entry after reading.
 */
namespace Velmora.GameData;

public record ProductKey
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public string apple_ios { get; set; } = "";
    public double apple_ios_price { get; set; }
    public string android { get; set; } = "";
    public double android_price { get; set; }
    public string webgl { get; set; } = "";
    public double webgl_price { get; set; }
}
