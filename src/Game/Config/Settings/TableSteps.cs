/*
 * Fills the table slots of ConfigManager: the song list through a routine spread over frames, the
 * level table in one call, and the tutorial songs and song packs with new instances.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The start-up steps that load the configuration tables.</summary>
public static class TableSteps
{
    private const string SongTable = "KPop_Songlist_Main_420_newBG";
    private const string LevelTable = "Starlume_level_2018_Mar1";

    private static ConfigManager Config => ConfigManager.Instance;

    public static void LoadConfigTutorialSong() => Config.ConfigTutorialSongData = new ConfigSongData();

    public static IEnumerator OnStepDownloadSongConfig(IStartChain chain)
    {
        var songs = new ConfigSongData();
        var isRead = false;
        // The callback sets isRead at the end of the parse, so the value counts only after this
        // yield.
        yield return songs.ManualParseDataSequence(BuiltIn.Need<string>(SongTable), success => isRead = success);
        if (!isRead) LogV2.LogError($"The song table '{SongTable}' holds no song.");
        // Assigned only after parsing, so readers never get a half-read list; an empty one is
        // logged but still assigned, and the wait flag is cleared either way.
        Config.configSongData = songs;
        chain.bWaitDownloadConfig = false;
    }

    public static void StepLoadConfigUserLevel()
    {
        Config.configUserLevel = new ConfigUserLevel();
        Config.configUserLevel.LoadFromAssetPath(LevelTable);
    }

    public static void StepLoadConfigSongPack() => Config.configSongPack = new ConfigSongPack();
}
