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
}

/// <summary>The table of the store's packages.</summary>
public sealed class ConfigIAPItem : GConfigDataTable<IAPItemModel>;
