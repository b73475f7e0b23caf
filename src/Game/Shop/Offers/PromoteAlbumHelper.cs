using Starlume.Engine;

namespace Starlume;

/// <summary>Which albums are promoted, and at which song starts and levels their popup is due.</summary>
public static class PromoteAlbumHelper
{
    public const string DESPACITO = "46";
    public const string GLINTMOUSE = "45";

    private static readonly Dictionary<string, ABName> Tests =
        new() { [DESPACITO] = ABName.AB_ALBUM_VIP, [GLINTMOUSE] = ABName.AB_ALBUM_GLM };
    private static readonly Dictionary<string, PromoteAlbumConfig> FromTests = [];
    private static Dictionary<string, PromoteAlbumConfig>? _configured;

    public static bool IsActiveDespacitoAlbum => IsActive(DESPACITO);
    public static bool IsActiveGlintmouseAlbum => IsActive(GLINTMOUSE);

    /// <summary>The ids of all promoted albums.</summary>
    public static List<string> ActiveAlbums => [.. Configured.Keys.Union(Tests.Keys).Where(IsActive)];

    /// <summary>The last promoted album that has passed a threshold and was not followed yet.</summary>
    public static string? LastDueAlbum => ActiveAlbums.FindLast(id =>
        GetAlbumConfig(id) is { songStart.Count: > 0 } or { level.Count: > 0 }
        && !HasShownAlbum(id) && ShowAlbumShownSongStartCount(id) + SetShowAlbumShownLevelCount(id) > 0);

    private static Dictionary<string, PromoteAlbumConfig> Configured
    {
        get
        {
            if (_configured == null) Init();
            return _configured!;
        }
    }

    public static void Init() => _configured = ConfigManager.Instance.configsFrb.defaultConfig.promoteAlbumConfigList
        .Where(album => album.enable).DistinctBy(album => album.albumId).ToDictionary(album => album.albumId);

    /// <summary>A test's settings for the album, else the configured ones.</summary>
    public static PromoteAlbumConfig? GetAlbumConfig(string albumId)
    {
        if (!FromTests.ContainsKey(albumId) && Tests.TryGetValue(albumId, out var test)
            && AbtestController.Instance.GetDataOptionAb(test) is { Length: > 0 } json
            && JsonMapper.General.TryRead(json, out PromoteAlbumConfig? option, out _))
            FromTests[albumId] = option;
        return FromTests.GetValueOrDefault(albumId) ?? Configured.GetValueOrDefault(albumId);
    }

    /// <summary>Returns true once for each threshold that was passed, and so uses it up, with all those before it.</summary>
    public static bool CheckSongStart(string album, int songStart) =>
        TakeThreshold(GetAlbumConfig(album)?.songStart, songStart, SongStartKey(album));

    /// <inheritdoc cref="CheckSongStart"/>
    public static bool CheckLevel(string album, int level) => TakeThreshold(GetAlbumConfig(album)?.level, level, LevelKey(album));

    /// <summary>The player has followed the promotion, which is then over.</summary>
    public static bool HasShownAlbum(string albumId) => Prefs.GetInt("has_shown_album_" + albumId) == 1;

    public static void SetShowAlbum(string albumId)
    {
        Prefs.SetInt("has_shown_album_" + albumId, 1);
        Prefs.Save();
    }

    /// <summary>How many thresholds are used up, after adding to them if asked.</summary>
    public static int ShowAlbumShownSongStartCount(string albumId, bool add = false, int numAdd = 1) =>
        Count(SongStartKey(albumId), add ? numAdd : 0);

    /// <inheritdoc cref="ShowAlbumShownSongStartCount"/>
    public static int SetShowAlbumShownLevelCount(string albumId, bool add = false, int numAdd = 1) =>
        Count(LevelKey(albumId), add ? numAdd : 0);

    private static string SongStartKey(string albumId) => "count_shown_album_ss_" + albumId;
    private static string LevelKey(string albumId) => "count_shown_album_lv_" + albumId;

    private static bool IsActive(string albumId) =>
        (Tests.TryGetValue(albumId, out var test) && AbtestController.Instance.GetOptionAb(test) >= 0) || Configured.ContainsKey(albumId);

    private static bool TakeThreshold(List<int>? thresholds, int value, string key)
    {
        var passed = (thresholds?.FindLastIndex(threshold => value >= threshold) ?? -1) + 1;
        var fresh = passed - Prefs.GetInt(key);
        if (fresh > 0) Count(key, fresh);
        return fresh > 0;
    }

    private static int Count(string key, int added)
    {
        var count = Prefs.GetInt(key) + added;
        if (added == 0) return count;
        Prefs.SetInt(key, count);
        Prefs.Save();
        return count;
    }
}
