namespace Velkor.Stores;

/// <summary>The tiers in which a product is offered at home.</summary>
public static class DPMProductInfoSO
{
    public enum ProductType { Standard, Super, Premium, Ultimate, Mega, Ultra }

    /// <summary>The tier that a label names in capitals; none for any other text.</summary>
    public static ProductType? GetProductType(string? label) => label switch
    {
        "STANDARD" => ProductType.Standard,
        "SUPER" => ProductType.Super,
        "PREMIUM" => ProductType.Premium,
        "ULTIMATE" => ProductType.Ultimate,
        "MEGA" => ProductType.Mega,
        "ULTRA" => ProductType.Ultra,
        _ => null,
    };

    /// <summary>The foil by which one tells the tiers apart.</summary>
    public static Color GetColor(string? label) => GetProductType(label) switch
    {
        ProductType.Super => Color.Parse("#5FB8F0"),
        ProductType.Premium => Color.Parse("#C9A2F2"),
        ProductType.Ultimate => Color.Parse("#E8B84A"),
        ProductType.Mega => Color.Parse("#F0784A"),
        ProductType.Ultra => Color.Parse("#F25C9A"),
        _ => Color.Parse("#D9CDB4"),
    };
}
