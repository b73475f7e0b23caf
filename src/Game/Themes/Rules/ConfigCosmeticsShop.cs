namespace Starlume;

/// <summary>A tile set or theme of the cosmetics shop.</summary>
public sealed class ConfigCosmeticsShopModel
{
    public int id;

    /// <summary>The price.</summary>
    public int amount;
}

/// <summary>Stub of the cosmetics shop's table: it holds the two default rows.</summary>
public sealed class ConfigCosmeticsShop : GConfigDataTable<ConfigCosmeticsShopModel>
{
    public List<ConfigCosmeticsShopModel> TileSets { get; } = [new() { id = 101 }];
    public List<ConfigCosmeticsShopModel> Themes { get; } = [new() { id = 201 }];

    public ConfigCosmeticsShopModel? GetTileById(int id) => TileSets.Find(row => row.id == id);
    public ConfigCosmeticsShopModel? GetThemeById(int id) => Themes.Find(row => row.id == id);

    public ConfigCosmeticsShopModel? GetCosmeticById(int id) => GetTileById(id) ?? GetThemeById(id);
}
