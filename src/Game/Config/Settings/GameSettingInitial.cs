using Starlume.Engine;

namespace Starlume;

/// <summary>The script that a language is written in. The engine's text layout has the fonts for each.</summary>
public enum GameFont { Alphabet, Japanese, Korean, Chinese }

/// <summary>
/// Reads the build settings, and owns the two records that steer the configuration: the table versions and the game configuration.
/// Each is shipped as plain JSON and has an enciphered copy in the data folder.
/// </summary>
public sealed partial class GameSettingInitial : SingletonMono<GameSettingInitial>
{
    public const string GAME_CONFIG_FILE = "34658328956";
    public const string GAME_VERSION_DATA_FILE = "54320958";
    public const string GAME_LOCALIZATION = "localization";
    public const string TextsFolder = "texts";

    // Free megabytes below which the start warns, and below which it refuses.
    public const int softLimitMB = 40;
    public const int hardLimitMB = 20;

    // The markers that the pre-initialiser's steps leave in the preferences.
    public const string isCheckFreeSpace = "Pre_isCheckFreeSpace";
    public const string isLoadLocalFirst = "Pre_isLoadLocalFirst";
    public const string isLoadLocalGameVersions = "Pre_isLoadLocalGameVersions";
    public const string isLoadDefaultFirebaseConfig = "Pre_isLoadDefaultFirebaseConfig";
    public const string isRefreshGameVersionsData = "Pre_isRefreshGameVersionsData";
    public const string isRefreshGameConfigData = "Pre_isRefreshGameConfigData";
    public const string isRemoteConfigFetched = "Pre_isRemoteConfigFetched";
    public const string isRemoteConfigActivated = "Pre_isRemoteConfigActivated";
    public const string isAdInit = "Pre_isAdInit";

    private const string CopiesFolder = "GameCachedData/";
    private const string SourceKey = "GM_GAME_CONFIG";

    /// <summary>Raised when the font has been set up for a language.</summary>
    public static event Action<GameFont>? OnChangeFont;

    /// <summary>For developers: used in place of every theme, and of the mood effects. Normally null.</summary>
    public static Template? TestTheme { get; set; }
    public static Template? TestMoodChange { get; set; }

    public static string ENCRYPTION_KEY => GameConsts.GetOldEncryptionKey;
    public static string GameconfigWritePath => FileUtilities.GetWritablePath(GAME_CONFIG_FILE);
    public static string GameversionWritePath => FileUtilities.GetWritablePath(GAME_VERSION_DATA_FILE);

    public string configSLURL { get; private set; } = "";
    public string gameVersionSLURL { get; private set; } = "";
    public bool bDevMode { get; private set; }

    /// <inheritdoc cref="BuildSetting.needsConnection"/>
    public bool NeedsConnection { get; set; }

    /// <summary>The versions that this build ships.</summary>
    public GameVersionModel VersionFromResource { get; set; } = new();

    /// <summary>The versions that the data folder held at the start.</summary>
    public GameVersionModel VersionOldLocal { get; set; } = new();

    /// <summary>The tables of texts, as <see cref="Localization"/> loads them.</summary>
    public IReadOnlyList<(string Name, string Csv)> LocalizationData { get; set; } = [];

    private static ConfigManager Config => ConfigManager.Instance;

    public override void OnCreate()
    {
        Node.Keep();
        var settings = Read<BuildSetting>("buildsetting");
        configSLURL = settings.configUrl;
        gameVersionSLURL = settings.gameVersionUrl;
        bDevMode = settings.isDevMode;
        NeedsConnection = settings.needsConnection;
        GlobalService.settingData = settings;
    }

    /// <summary>Publishes the shipped records as `ConfigManager.versionsData` and `ConfigManager.configs`.</summary>
    public void LoadLocalGameVersions()
    {
        Config.versionsData = ShippedVersions();
        Config.configs = Read<GameConfigModel>(CopiesFolder + GAME_CONFIG_FILE);
    }

    public void LoadLocalGameVersionsData(Action? onComplete = null)
    {
        Config.versionsData = ShippedVersions();
        SaveGameVersionsData();
        onComplete?.Invoke();
    }

    /// <summary>
    /// Reads both version records, and replaces the data folder's copies when they are missing or older than the shipped ones.
    /// </summary>
    public void LoadLocalFirst()
    {
        VersionFromResource = ShippedVersions();
        GetOldVersionGame();
        if (VersionOldLocal.config < VersionFromResource.config || !FileUtilities.IsFileExist(GAME_CONFIG_FILE)
            || Prefs.GetInt(GameConsts.PREF_CONFIG_GAME_MODEL, -1) == -1)
        {
            Save(VersionFromResource, GAME_VERSION_DATA_FILE);
            Save(Read<GameConfigModel>(CopiesFolder + GAME_CONFIG_FILE), GAME_CONFIG_FILE);
            Prefs.SetInt(GameConsts.PREF_CONFIG_GAME_MODEL, VersionFromResource.config);
            Prefs.SetString(SourceKey, "RESOURCE");
        }

        Prefs.SaveSoon();
    }

    public void GetOldVersionGame() => VersionOldLocal = Load<GameVersionModel>(GAME_VERSION_DATA_FILE) ?? new();

    /// <summary>False when the file is missing or damaged, which leaves the configuration as it is.</summary>
    public bool LoadGameConfigDataFromLocal()
    {
        var stored = Load<GameConfigModel>(GAME_CONFIG_FILE);
        Config.configs = stored ?? Config.configs;
        return stored != null;
    }

    public void SaveGameVersionsData() => Save(Config.versionsData, GAME_VERSION_DATA_FILE);

    public void SaveGameConfigData() => Save(Config.configs, GAME_CONFIG_FILE);

    /// <summary>Reads the shipped texts into <see cref="LocalizationData"/>. It cannot fail.</summary>
    public void RefreshLocalizationData(Action? onComplete = null, Action<string>? onError = null)
    {
        Prefs.SetInt(GameConsts.PREF_CONFIG_LOCALIZATION_MODEL, VersionFromResource.localization);
        LocalizationData =
        [
            .. BuiltIn.PathsBelow(TextsFolder)
                .Where(path => path.EndsWith(".csv", StringComparison.Ordinal))
                .Select(path => (path, File.ReadAllText(BuiltIn.FileOf(path)!))),
        ];
        onComplete?.Invoke();
    }

    public void SetupGameFont(string language)
    {
        TextZel.currentFont = Array.Find(Enum.GetValues<GameFont>(),
            font => language.Contains(font.ToString(), StringComparison.OrdinalIgnoreCase));
        OnChangeFont?.Invoke(TextZel.currentFont);
    }

    private static GameVersionModel ShippedVersions() => Read<GameVersionModel>(CopiesFolder + GAME_VERSION_DATA_FILE);

    private static T Read<T>(string name) => JsonMapper.Plain.Read<T>(BuiltIn.Need<string>(name));

    private static T? Load<T>(string name) where T : class =>
        FileUtilities.DeserializeObjectFromFileWithoutDictionary<T>(name, ENCRYPTION_KEY);

    private static void Save<T>(T? record, string name) => FileUtilities.SerializeObjectToFile(record, name, ENCRYPTION_KEY);
}
