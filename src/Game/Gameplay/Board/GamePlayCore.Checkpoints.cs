using Starlume.Engine;

namespace Starlume;

/// <summary>A game that begins in a later loop, at the player's checkpoint.</summary>
public sealed partial class GamePlayCore
{
    // The show before it
    private const float SkipSeconds = 3;
    private const float SkipSpeed = 150;

    /// <summary>The show runs; the loop begins after it.</summary>
    public bool IsSkipping { get; private set; }

    /// <summary>The player's checkpoint of the song is known, or that there is none.</summary>
    public event Action<CheckpointDataModel?>? OnCalculateCheckpointComplete;

    /// <summary>A start at a checkpoint was accepted; the show follows.</summary>
    public event Action? OnSkipToCheckpoint;

    // The star of the checkpoint that is skipped to, and the loop after it
    public int nextStar { get; private set; }
    public int nextLoop { get; private set; }

    public void TellCheckpoint(CheckpointDataModel? checkpoint) => OnCalculateCheckpointComplete?.Invoke(checkpoint);

    /// <summary>What the song earns when every tap is perfect and every tile is held to its end.</summary>
    public int FlawlessScore { get; private set; }

    /// <summary>Begins the loop after a checkpoint; false without one, or when a game runs already.</summary>
    /// <param name="completion">Called just before the loop begins.</param>
    public bool StartSkipGameToCheckPoint(CheckpointDataModel? checkpoint, Action completion)
    {
        if (checkpoint == null || isPlaying || isEnded || IsSkipping) return false;
        var score = PlayerDataService.GetTotalScoreAtStar(checkpoint.star, FlawlessScore);
        if (checkpoint.score != score)
        {
            checkpoint.score = score;
            PlayerDataService.Instance.GetPlayerData().SaveSongCheckpoint(checkpoint.songId, score, checkpoint.star, force: true);
        }

        IsSkipping = true;
        timeToSpawnLetter = timeToSpawnLetterCheckPoint;
        OnSkipToCheckpoint?.Invoke();
        shield.IfAlive()?.DeActiveBtnExit(isInteractable: false);
        nextStar = Counter.startStar = checkpoint.star;
        nextLoop = Checkpoints.LoopAfter(nextStar);
        currentLoop = nextLoop;
        CurrentScale += Level.Song.GetGameSpeedIncrease(isFirstLoop: false) * currentLoop;
        if (SkipTileEffect.Instance is { } show) show.Play(SkipSeconds, SkipSpeed, checkpoint.star, score, Begin);
        else Begin();
        return true;

        void Begin()
        {
            IsSkipping = false;
            completion();
            StartGame();
            if (session != null) AnalyticsTrackingPlayback.Log_Session_Start(session, "song_start_check_point");
        }
    }

    /// <summary>For testers: one loop plays itself at five times the pace. False when none can begin.</summary>
    public bool SkipOneLoop()
    {
        const float pace = 5;
        if (!StartGame()) return false;
        var wasAutoplay = isAutoplay;
        IsSkipping = true;
        nextLoop = currentLoop + 1;
        isAutoplay = true;
        Clock.Scale = pace;
        OnEndGame += End;
        return true;

        void End()
        {
            OnEndGame -= End;
            IsSkipping = false;
            isAutoplay = wasAutoplay;
            Clock.Scale = 1;
        }
    }

    /// <summary>For testers: the show alone, long enough to be looked at.</summary>
    public void PlaySkipEffect() => SkipTileEffect.Instance?.Play(duration: 30, speed: 100, star: 3, score: 1500, static () => { });

    private static bool IsHeld(NoteData note) =>
        note.duration > 0
        && note.type is NoteDataType.Multi or NoteDataType.Dual_Multi or NoteDataType.Multi_Sfx or NoteDataType.Dual_Multi_Sfx;
}
