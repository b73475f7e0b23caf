using System.Globalization;

namespace Starlume;

/// <summary>A package of the store.</summary>
public sealed class IAPItemModel
{
    [Column(0)] public string productDefinitionId = "";
    [Column(1)] public string googleStoreSpecificId = "";
    [Column(2)] public string appleStoreSpecificId = "";

    /// <summary>In US dollars.</summary>
    [Column(3)] public float priceDefault;

    /// <summary>"Consumable", "NonConsumable", or anything else for a subscription.</summary>
    [Column(4)] public string productType = "";

    /// <summary>The price and the currency that are reported with a purchase.</summary>
    [Column(5)] public decimal countryPriceFloat;
    [Column(6)] public string currencyCode = "";

    public string GetCurrentPriceIAP() => GetCurrentPriceIAPWhenMultiply(1);

    public string GetCurrentPriceIAPWhenMultiply(float mul) => "$" + (priceDefault * mul).ToString("0.##", CultureInfo.InvariantCulture);
}

/// <summary>
/// The table of the store's packages. Product ids are unique; only those of plans contain "week", "month", "year" or "kidmode", and
/// that of a song pack is its name.
/// </summary>
public sealed class ConfigIAPItem : GConfigDataTable<IAPItemModel>;
