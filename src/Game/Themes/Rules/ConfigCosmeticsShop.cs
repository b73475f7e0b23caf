namespace Starlume;

/// <summary>A tile set or theme of the cosmetics shop.</summary>
public sealed class ConfigCosmeticsShopModel
{
    public const int TileSetType = 0;
    public const int ThemeType = 1;

    [Column(0)] public int id;

    /// <summary>0 is a tile set; anything else is a theme.</summary>
    [Column(1, WhenEmpty = 0)] public int type;
    [Column(2)] public string name = "";
    [Column(3, WhenEmpty = 0)] public int position;
    [Column(4)] public string? urlIcon;

    /// <summary>Names of the preview's bundle and of the item's own.</summary>
    [Column(5)] public string? urlPreview;
    [Column(6)] public string? urlData;

    /// <summary>How it is obtained: "default", "free" or "ad".</summary>
    [Column(7)] public string? currencyType;

    /// <summary>The price, in ads watched.</summary>
    [Column(8, WhenEmpty = 0)] public int amount;

    /// <summary>Text key of a label on the locked item.</summary>
    [Column(9, Optional = true)] public string tag = "";

    public bool IsTileSet => type == TileSetType;

    public ConfigCosmeticsShopModel() { }

    /// <summary>The default row of a type; an empty row for an unknown type.</summary>
    public ConfigCosmeticsShopModel(int type)
    {
        if (type is not (TileSetType or ThemeType)) return;
        this.type = type;
        id = type == TileSetType ? 101 : 201;
        name = type == TileSetType ? "tileDefault" : "themeDefault";
        urlIcon = "";
        urlPreview = "";
        urlData = "default";
        currencyType = "default";
    }
}

/// <summary>The catalogue of the cosmetics shop. Until it is loaded it lists the two default items.</summary>
public sealed class ConfigCosmeticsShop : GConfigDataTable<ConfigCosmeticsShopModel>
{
    public List<ConfigCosmeticsShopModel> TileSets { get; private set; } = [new(ConfigCosmeticsShopModel.TileSetType)];
    public List<ConfigCosmeticsShopModel> Themes { get; private set; } = [new(ConfigCosmeticsShopModel.ThemeType)];

    public ConfigCosmeticsShopModel? GetCosmeticById(int id) => isEmpty ? null : FindRecordByIndex("id", id);
    public ConfigCosmeticsShopModel? GetTileById(int id) => TileSets.Find(row => row.id == id);
    public ConfigCosmeticsShopModel? GetThemeById(int id) => Themes.Find(row => row.id == id);

    protected override void OnDataLoaded()
    {
        RebuildIndexField<int>("id");
        foreach (var row in records)
        {
            row.urlIcon = NullIfEmpty(row.urlIcon);
            row.urlPreview = NullIfEmpty(row.urlPreview);
            row.urlData = NullIfEmpty(row.urlData);
            row.currencyType = NullIfEmpty(row.currencyType);
        }

        TileSets = records.FindAll(static row => row.type == ConfigCosmeticsShopModel.TileSetType);
        Themes = records.FindAll(static row => row.type != ConfigCosmeticsShopModel.TileSetType);
        var test = ABTestManager.Instance.CosmeticShop;
        foreach (var reward in new[] { test.idRewardTile, test.idRewardTheme })
            if (reward != 0) GetCosmeticById(reward)?.currencyType = "free";
    }

    private static string? NullIfEmpty(string? text) => text is "" ? null : text;
}
