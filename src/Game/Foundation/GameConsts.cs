namespace Starlume;

/// <summary>Constants that several parts of the game share: file keys, versions, names of preferences and limits.</summary>
public static partial class GameConsts
{
    public const string IS_NEW_USER = "IS_NEW_USER";
    public const string LAST_GAME_VERSION = "LAST_GAME_VERSION";
    public const string PREF_CHEAT_TIME = "isCheat_ForceUseSystemTime";
    public const string PREF_CONFIG_GAME_MODEL = "PREF_CONFIG_GAME_MODEL";
    public const string PREF_CONFIG_LOCALIZATION_MODEL = "PREF_CONFIG_LOCALIZATION_MODEL";
    public const string USER_DATA_PROFILE = "ProfileService";
    public const string CACHE_SONGLIST_FILE_NAME = "songlist_file_name";
    public const int AB_TEST_DATA_MODEL_VERSION = 2;
    public const float HEADSET_SYNC_VAL = 0.5f;
    public const string VERSION = "1.0.3";
    public const string BUILD_NUMBER = "28";

    /// <summary>Saved files are enciphered.</summary>
    public const bool IsEncypt = true;

    /// <summary>The key of saved files. A deployment sets its own; files are readable only with the key they were written with.</summary>
    public static string SecretKey { get; } = Setting("STARLUME_FILE_KEY", "qox_blrv");

    /// <summary>Name and key of the index of downloaded files.</summary>
    public static string DB_FILE { get; } = Setting("STARLUME_DOWNLOAD_INDEX", "7204918356027461938205");
    public static string DownloadIndexKey { get; } = Setting("STARLUME_DOWNLOAD_INDEX_KEY", "lum3dex");

    /// <summary>The key of the files that hold the game's settings and versions.</summary>
    public static string GetOldEncryptionKey { get; } = Setting("STARLUME_SETTINGS_KEY", "thereisnoquickwaytocrossriver");

    /// <summary>The key of the file that holds the discount on the VIP pass.</summary>
    public static string VipDiscountKey { get; } = Setting("STARLUME_VIP_DISCOUNT_KEY", "#qe#vorly");

    private static string Setting(string name, string fallback) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } set ? set : fallback;
}
