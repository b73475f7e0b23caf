using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What the player may use of the cosmetic shop, and what of it a game gets. The default items change nothing: a song keeps its own
/// theme, and a theme its own tiles.
/// </summary>
public static class CosmeticOwnership
{
    /// <summary>The id of the equipped theme; null for the song's own.</summary>
    public static string? GameTheme => IsInUse ? ThemeOf(Equipped(ConfigCosmeticsShopModel.ThemeType, Player.GetVipPass())) : null;

    /// <summary>The template of the equipped tile set; null for the theme's own.</summary>
    public static Template? GameTiles => IsInUse ? TilesOf(Equipped(ConfigCosmeticsShopModel.TileSetType, Player.GetVipPass())) : null;

    private static PlayerDataService Player => PlayerDataService.Instance;
    private static ShopData Data => Player.GetPlayerData().ShopData;
    private static ConfigCosmeticsShop Table => ConfigManager.Instance.CosmeticsShop;

    /// <summary>A trial is there to show its own theme, and kid mode has no shop in which to take an item off.</summary>
    private static bool IsInUse => ABTestManager.Instance is { EnableCosmeticShop: true, IsInKidMode: false } && Player.isTutorialDone
        && GlobalService.Instance.PlayMode != GAME_PLAY_MODE.TRIALTHEMES && string.IsNullOrWhiteSpace(GMTool.forcedTheme);

    /// <summary>Videos watched for an item.</summary>
    public static int Progress(ConfigCosmeticsShopModel item) => Data.GetItemProgress(item.id)?.progressAmount ?? 0;

    /// <summary>A theme that was unlocked before a song counts too.</summary>
    public static bool IsUnlocked(ConfigCosmeticsShopModel item) =>
        Progress(item) >= item.amount || (item.currencyType == "ad" && ThemeOf(item) is { } theme && ThemeOwnership.WasUnlockedInStrip(theme));

    /// <summary>The shop has unlocked this theme, or a member has equipped it.</summary>
    public static bool Grants(string themeId) =>
        themeId == GameTheme || Table.Themes.Exists(item => ThemeOf(item) == themeId && Progress(item) >= item.amount);

    /// <summary>The equipped item of a type, or the default one if that is locked or has left the table.</summary>
    public static ConfigCosmeticsShopModel Equipped(int type, bool isVip)
    {
        var fallback = new ConfigCosmeticsShopModel(type);
        var (items, id) = fallback.IsTileSet ? (Table.TileSets, Data.currentTileId) : (Table.Themes, Data.currentThemeId);
        return items.Find(item => item.id == id && (isVip || IsUnlocked(item))) ?? items.Find(item => item.id == fallback.id) ?? fallback;
    }

    public static string? ThemeOf(ConfigCosmeticsShopModel item) =>
        !item.IsTileSet && ThemeIds.Normalize(item.urlData ?? "") is var id && ThemeIds.kpopThemes.Contains(id) ? id : null;

    public static Template? TilesOf(ConfigCosmeticsShopModel item) =>
        item is { IsTileSet: true, urlData: { } name } && name.All(char.IsAsciiLetterOrDigit) ? Template.TryFind("tilesets/" + name) : null;
}
