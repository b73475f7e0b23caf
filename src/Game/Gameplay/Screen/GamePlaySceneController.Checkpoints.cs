using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Places in the song from which the player may start: they are saved when reached and shown on the bar. The same stars
/// and crowns move a sliced background on.
/// </summary>
public sealed partial class GamePlaySceneController
{
    private const int LastPhase = 4;

    public static bool InAbTestCheckPoint => AbtestController.Instance.GetOptionAb(ABName.AB_CHECKPOINT) >= 0;

    /// <summary>Checkpoints are part of this game.</summary>
    public static bool IsShowCheckpoint =>
        GlobalService.ENABLE_SUBSCRIPTION && InAbTestCheckPoint && GlobalService.Instance.PlayMode != GAME_PLAY_MODE.ONLINE
        && ABTestManager.Instance.ABTestNextEvolution.isUsingBooster && !PlaylistManager.IsPlayingPlaylistMode;

    /// <summary>They are, and the player has one in the present song, whose tile needs a star on record.</summary>
    public static bool IsShowCheckPointHaveData =>
        IsShowCheckpoint && GlobalService.Instance.CurrentSongPlay is { } song && CheckpointOf(song) != null
        && RecordOfSong is { } record && record.star + record.crown > 0;

    private static CheckpointDataModel? CheckpointOf(ConfigSongDataItem song) =>
        PlayerDataService.Instance.GetPlayerData().GetSongCheckpoint(song.GetCorrectSongId());

    private void RegisterCheckpoints()
    {
        StarCrownManager.onStarChange += onStarChanged;
        TileStart.onBeginStartInCheckpoint += OnStartFromCheckPoint;
        this.Listen(MessageBusType.FeverModeColor, OnFeverModeActivate);
        this.Listen(MessageBusType.SkipCheckPointOnboardingTooltip, OnSkipCheckPointOnboardingTooltip);
        this.Listen(MessageBusType.SkipCheckPointOnboardingDone, OnPresentationLeft);
        UntilDisabled(() =>
        {
            StarCrownManager.onStarChange -= onStarChanged;
            TileStart.onBeginStartInCheckpoint -= OnStartFromCheckPoint;
        });
    }

    private void CheckAndShowCheckpoint(ConfigSongDataItem song)
    {
        if (IsShowCheckpoint)
        {
            if (RecordOfSong is { } record)
                PlayerDataService.Instance.GenerateCheckpointForOldUser(record, song.GetCorrectSongId(), coreGamePlay.FlawlessScore);
            coreGamePlay.TellCheckpoint(CheckpointOf(song));
        }

        // The player may have chosen another song than the presentation needs.
        if (StartTiles.Checkpoint is not { Node.Active: true }) skipToCheckpoint.Cancel();
        if (IsShowCheckpoint) StarCrownBar.Instance?.CheckAndInitCheckpoints(CheckpointOf(song)?.star ?? 0, playReach: false);
    }

    /// <param name="star">Stars and crowns of this game.</param>
    /// <param name="manual">The last one was earned by playing.</param>
    private void onStarChanged(int star, bool manual)
    {
        if (GlobalService.Instance.PlayMode is not (GAME_PLAY_MODE.NORMAL or GAME_PLAY_MODE.TRIALTHEMES) || songItem is not { } song)
            return;
        if (!song.IsBlueprint) ChangeBGAB(star);
        var reached = TileStartCheckPoint.ClampCheckpointToEndLoop(star);
        if (!manual || !IsShowCheckpoint || reached < 0 || CheckpointOf(song)?.star >= reached) return;
        var score = PlayerDataService.GetTotalScoreAtStar(reached, coreGamePlay.FlawlessScore);
        PlayerDataService.Instance.GetPlayerData().SaveSongCheckpoint(song.GetCorrectSongId(), score, reached, force: false);
        if (TileStartCheckPoint.IsEndLoopCheckpoint(star)) StarCrownBar.Instance?.CheckAndInitCheckpoints(star, playReach: true);
    }

    /// <summary>The background's phases belong to the stars and the last crown. A fever of its own holds them back.</summary>
    private void ChangeBGAB(int star)
    {
        if (!sliceAnim.Alive() || star is 4 or 5 || ConfigABThemeSelection.RunSelectionTheme
            || GlobalService.Instance.moodMapListNew.Count > 0) return;
        var phase = Math.Min(star, LastPhase);
        if (FeverOption.Current.UsesSlicedBackground && coreGamePlay.IsInFeverMode()) sliceAnim.phaseBkup = phase;
        else sliceAnim.RunPhase(phase);
    }

    /// <summary>White ends the fever.</summary>
    private void OnFeverModeActivate(Message message)
    {
        if (message.data is Color color && !FeverOption.Current.LightsLanes) sliceAnim.IfAlive()?.RunBgFeverMode(color != Color.White);
    }

    private void OnStartFromCheckPoint(int star, int score)
    {
        startPlayTime = Clock.Now;
        StartRoutine(HideThemeChoices());
        onboardingCrownObject.Active = false;
        StartTiles.Hide();
    }

    /// <summary>Whoever leaves the presentation begins the song like any other, with the choices that it has kept away.</summary>
    private void OnPresentationLeft(Message message)
    {
        if (message.data is not true || !isSetUp || coreGamePlay.HasBegun) return;
        OfferThemes();
        // They were measured while hidden, before their canvas had a size.
        _usualHeights = null;
        KeepStartTileClear();
    }

    /// <summary>The tile stands out while it is explained.</summary>
    private void OnSkipCheckPointOnboardingTooltip()
    {
        if (StartTiles.Checkpoint is { } tile) TileStartCheckPoint.SetSortingLayer(tile.Node, SortingLayer.TopLayer);
    }
}
