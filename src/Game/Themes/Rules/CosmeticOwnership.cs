using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What the player may use of the cosmetic shop, and what of it a game gets. The default items change nothing: a song keeps its own
/// theme, and a theme its own tiles.
/// </summary>
public static class CosmeticOwnership
{
    /// <summary>The id of the live event's theme, else of the equipped one; null for the song's own.</summary>
    public static string? GameTheme => ThemeNamed(EventLook?.themeBundleName) ?? EquippedTheme;

    /// <summary>The template of the live event's tile set, else of the equipped one; null for the theme's own.</summary>
    public static Template? GameTiles => TilesNamed(EventLook?.tileBundleName)
        ?? (IsInUse ? TilesOf(Equipped(ConfigCosmeticsShopModel.TileSetType, Player.GetVipPass())) : null);

    private static string? EquippedTheme => IsInUse ? ThemeOf(Equipped(ConfigCosmeticsShopModel.ThemeType, Player.GetVipPass())) : null;
    private static APFeature? EventLook => MayChangeLook ? PartyListener.CurrentAPFeature : null;
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static ShopData Data => Player.GetPlayerData().ShopData;
    private static ConfigCosmeticsShop Table => ConfigManager.Instance.CosmeticsShop;

    /// <summary>A trial is there to show its own theme, and kid mode has no shop in which to take an item off.</summary>
    private static bool MayChangeLook => !ABTestManager.Instance.IsInKidMode && Player.isTutorialDone
        && GlobalService.Instance.PlayMode != GAME_PLAY_MODE.TRIALTHEMES && string.IsNullOrWhiteSpace(GMTool.forcedTheme);

    private static bool IsInUse => ABTestManager.Instance.EnableCosmeticShop && MayChangeLook;

    /// <summary>Videos watched for an item.</summary>
    public static int Progress(ConfigCosmeticsShopModel item) => Data.GetItemProgress(item.id)?.progressAmount ?? 0;

    /// <summary>A theme that was unlocked before a song counts too.</summary>
    public static bool IsUnlocked(ConfigCosmeticsShopModel item) =>
        Progress(item) >= item.amount
        || (item.currencyType == "ad" && ThemeOf(item) is { } theme && ThemeOwnership.WasUnlockedInStrip(theme));

    /// <summary>The shop has unlocked this theme, a member has equipped it, or a live event brings it.</summary>
    public static bool Grants(string themeId) =>
        themeId == GameTheme || Table.Themes.Exists(item => ThemeOf(item) == themeId && Progress(item) >= item.amount);

    /// <summary>The equipped item of a type, or the default one if that is locked or has left the table.</summary>
    public static ConfigCosmeticsShopModel Equipped(int type, bool isVip)
    {
        var fallback = new ConfigCosmeticsShopModel(type);
        var (items, id) = fallback.IsTileSet ? (Table.TileSets, Data.currentTileId) : (Table.Themes, Data.currentThemeId);
        return items.Find(item => item.id == id && (isVip || IsUnlocked(item))) ?? items.Find(item => item.id == fallback.id) ?? fallback;
    }

    public static string? ThemeOf(ConfigCosmeticsShopModel item) => item.IsTileSet ? null : ThemeNamed(item.urlData);

    public static Template? TilesOf(ConfigCosmeticsShopModel item) => item.IsTileSet ? TilesNamed(item.urlData) : null;

    private static string? ThemeNamed(string? name) =>
        ThemeIds.Normalize(name ?? "") is var id && ThemeIds.kpopThemes.Contains(id) ? id : null;

    private static Template? TilesNamed(string? name) =>
        name is { Length: > 0 } && name.All(char.IsAsciiLetterOrDigit) ? Template.TryFind("tilesets/" + name) : null;
}
