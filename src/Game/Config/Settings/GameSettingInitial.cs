using Starlume.Engine;

namespace Starlume;

/// <summary>Loads what the build of the game sets, the records that steer the configuration, and the texts.</summary>
public sealed class GameSettingInitial : SingletonMono<GameSettingInitial>
{
    public const string GAME_CONFIG_FILE = "34658328956";
    public const string GAME_VERSION_DATA_FILE = "54320958";
    public const string GAME_LOCALIZATION = "localization";

    private const string TextsFolder = "texts";
    private const string CopiesFolder = "GameCachedData/";
    private const string LanguageChosenPref = "CHECK_LANGUAGE";

    public string configSLURL { get; private set; } = "";
    public string gameVersionSLURL { get; private set; } = "";
    public bool bDevMode { get; private set; }

    public override void OnCreate()
    {
        var settings = Read<BuildSetting>("buildsetting");
        configSLURL = settings.configUrl;
        gameVersionSLURL = settings.gameVersionUrl;
        bDevMode = settings.isDevMode;
    }

    /// <summary>Publishes the shipped records as `ConfigManager.versionsData` and `ConfigManager.configs`.</summary>
    public void LoadLocalGameVersions()
    {
        ConfigManager.Instance.versionsData = Read<GameVersionModel>(CopiesFolder + GAME_VERSION_DATA_FILE);
        ConfigManager.Instance.configs = Read<GameConfigModel>(CopiesFolder + GAME_CONFIG_FILE);
    }

    /// <summary>Loads the texts and the loading hints. The first start takes the system's language, when the game offers it; later the player's choice holds.</summary>
    public void LoadTexts()
    {
        Localization.LoadFolder(TextsFolder);
        ConfigManager.Instance.hints = [.. BuiltIn.Need<string>("hints").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)];
        if (Prefs.GetInt(LanguageChosenPref) != 0)
            return;
        Prefs.SetInt(LanguageChosenPref, 1);
        if (ConfigManager.Instance.configs?.localizeConfig.Exists(entry => entry.Contains(Device.Language)) ?? false)
            Localization.Language = Device.Language;
    }

    /// <summary>Stub: the record has no file of its own yet.</summary>
    public void SaveGameConfigData()
    {
    }

    private static T Read<T>(string name) => JsonMapper.Plain.Read<T>(BuiltIn.Need<string>(name));
}
