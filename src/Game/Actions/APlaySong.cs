/*
 * Starts the song named by an action's parameter, and in the derived class also unlocks it.
 * FindSong looks the song up in the loaded song table; Execute refuses if there is none or a game
 * is running, and otherwise records the choice and opens the game scene. APlaySongAndUnlock runs
 * that same path first and then unlocks the song whatever the outcome was.
 */
using Starlume.Engine;

namespace Starlume;

public sealed class APlaySongData : ActionData
{
    /// <summary>The song's content id, or else its catalogue id.</summary>
    public string? qvnID;
}

/// <summary>Starts a song, locked or not, unless a game is running.</summary>
public class APlaySong : BaseAction<APlaySongData>
{
    public bool IsParamValid() => FindSong() != null;

    protected override void Execute(APlaySongData? param, Action onSuccess, Action onFail)
    {
        var song = FindSong();
        if (param != null && song == null)
        {
            // Tells an unknown id from a song table that has not been loaded.
            var hasTable = ConfigManager.Instance.configSongData != null;
            EngineLog.Error(hasTable ? "[AS] not found song with id:" + ActionSystem.Quote(param.qvnID) : "[AS] null config songdata");
        }

        if (song == null || !SSSceneManager.Instance.Alive()
            || SceneManager.Instance.CurrentScene is Scenes.GamePlay or Scenes.GamePlayOnline)
        {
            onFail();
            return;
        }

        // A null, empty or blank ActionPhase falls back to "StageNew".
        var theme = string.IsNullOrWhiteSpace(song.ActionPhase) ? "StageNew" : song.ActionPhase;
        var start = new SongStart(song) { From = placement, Theme = theme }.ReportClick();
        ViewFramework.CloseAll();
        // The song is chosen before the game scene is requested. Success is then reported on the
        // request, without waiting for the scene to load.
        start.Choose();
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
        onSuccess();
    }

    protected override string Description() => "ap";

    /// <summary>
    /// An empty id or a missing table gives null without a search. The records are scanned only
    /// when the lookup by id finds nothing.
    /// </summary>
    protected ConfigSongDataItem? FindSong() =>
        actionSystemData.param?.qvnID is { Length: > 0 } key && ConfigManager.Instance.configSongData is { } table
            ? table.GetSongDataItemById(0, key) ?? table.records.Find(song => song.GetCorrectSongId() == key)
            : null;
}

/// <summary>Starts a song and unlocks it for good, even if it cannot be started now.</summary>
public sealed class APlaySongAndUnlock : APlaySong
{
    /// <summary>
    /// The callbacks are called inside the base method, so they run before the song is unlocked and
    /// saved.
    /// </summary>
    protected override void Execute(APlaySongData? param, Action onSuccess, Action onFail)
    {
        base.Execute(param, onSuccess, onFail);
        if (FindSong() is not { } song) return;
        PlayerDataService.Instance.GetPlayerData().SetUnlockMethod(song, UNLOCK_METHOD.ACTION_REWARD_SONG, "");
        PlayerDataService.Instance.ForceSave(true);
    }
}
