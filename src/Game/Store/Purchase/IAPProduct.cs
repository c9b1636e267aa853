using System.Globalization;

namespace Velmora.Game;

/// <summary>An entry of the catalogue of all that is sold, with the store's own product once the store offers it.</summary>
public class IAPProduct
{
    public required string store_key { get; init; }

    public EIAPProductDataType store_type { get; init; }

    /// <summary>Its name at each store; empty for what is not sold there.</summary>
    public string gp_key { get; init; } = "";

    public string ios_key { get; init; } = "";

    /// <summary>From the settings, shown until the store names its own.</summary>
    public float price_usd { get; init; }

    /// <summary>Key of the name under which the store sells it.</summary>
    public string title { get; init; } = "";

    public StoreProduct? product { get; set; }

    /// <summary>As players read it: "4.99 USD".</summary>
    public string PriceText => string.Create(CultureInfo.CurrentCulture, $"{GetPrice():f2} {GetCurrency()}");

    public override string ToString() =>
        $"store_key: {store_key}, gp_key: {gp_key},  product-availableToPurchase: {product?.IsAvailable.ToString() ?? "product is NULL"}";

    /// <summary>The store offers it: it can be bought.</summary>
    public virtual bool IsProductInitialized() => product is not null;

    public virtual float GetPrice() => product is null ? price_usd : (float)product.Price;

    public virtual string GetCurrency() => product?.Currency ?? "USD";
}
