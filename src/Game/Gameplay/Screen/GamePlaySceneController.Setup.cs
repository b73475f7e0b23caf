using Starlume.Engine;

namespace Starlume;

/// <summary>From a loaded song and theme to a board that waits for the first tap.</summary>
public sealed partial class GamePlaySceneController
{
    /// <summary>How long the song sounds, in seconds; 0 without a sound.</summary>
    public float GetCurrentAudioDuration() => coreGamePlay.GetAudioLength();

    private void SetupGame()
    {
        ShowError(false);
        _Cosmetic.ApplyThemes();
        startTile = _Cosmetic.GetTileSet().Apply(coreGamePlay);
        LogV2.Log("OnFinished_PrepareData");
        var song = songItem!;
        coreGamePlay.Setup(song.str_SongClip, song.str_SongSpeed, song.isChangePitch, notesData, clip, song.beginDistanceBySecond, song.gameSpeedBegin);
        HideLevelLoaderUI();
        StartLogicGame(song);
        StarCrownManager.Instance.OnGameSetUp(notesData, song, GetCurrentAudioDuration());
        CheckAndShowCheckpoint(song);
    }

    private void StartLogicGame(ConfigSongDataItem song)
    {
        setLaneDefault();
        // The game that tries a theme ends with the trial, not with a lost tile.
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES) GamePlayLoseLogic.OnGameLose -= ProgressWhenGameLose;
        // The song counts as played from its first start.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(song.id, 0, 0, 0, IsUnlockedByVideo(song), song.qvnID);
        PlayerDataService.Instance.Save();
    }

    private static bool IsUnlockedByVideo(ConfigSongDataItem song)
    {
        var (id, qvnId) = AdHelper.Instance.songIdToUnlock;
        return RecordOfSong is { isWatchRewarded: true } || (song.qvnID.Length > 0 && song.qvnID == qvnId) || (song.id >= 1 && song.id == id);
    }
}
