using Starlume.Engine;

namespace Starlume;

/// <summary>A song is played in loops, each faster than the one before. Here they begin, run frame by frame, and end.</summary>
public sealed partial class GamePlayCore
{
    /// <summary>The camera speed of a song whose begin distance is this many is four tiles a second.</summary>
    private const float ReferenceSpeed = 1900;

    /// <summary>Seconds before the first note reaches the line.</summary>
    private const float LeadIn = 2.5f;

    /// <summary>A clip that goes on for longer after its last note holds the song twice.</summary>
    private const float LongestTail = 15;

    /// <summary>Seconds after the song that a loop still lasts.</summary>
    private const float Rest = 1;

    private IGamePlayScreen? screen;
    private int nextMood;
    private int indexTile = -1;
    private bool isFirstHit;
    private bool isEndLastTile;
    private bool _isLoopUnderWay;

    /// <summary>As it was when the loop began: a tutorial that is completed meanwhile still ends with its song.</summary>
    private bool _isTutorialDone;
    private double loopStart;
    private double endOfLoop;

    // The view's place is counted in doubles: thousands of small steps would lose the music's time in single precision.
    private double viewHeight;

    /// <summary>
    /// Seconds since the song's beginning at the speed that it plays; a tile is at the line when its note's time has come.
    /// </summary>
    public double elapsedTime { get; private set; }

    /// <summary>World units a second.</summary>
    public float currentCameraSpeed => (float)Speeds.At(elapsedTime);

    /// <summary>How long the sound of one loop is.</summary>
    public double currentAudioLength { get; private set; }

    internal int NextNote { get; set; }

    /// <summary>Begins a loop; false when one runs or there is nothing to play.</summary>
    public bool StartGame()
    {
        if (isPlaying && !isEnded) return false;
        if (noteDatas.Count == 0) return false;
        if (!Sound.IsReady)
        {
            LogV2.LogWarning("can't found audio clip");
            return false;
        }

        LogV2.Log("StartGame");
        var (first, last) = (noteDatas[0], noteDatas[^1]);
        Speeds.Begin(CurrentScale, noteDatas);
        Sound.Prepare(first.timeAppearScaleApplied, CurrentScale);
        LogV2.Log($"StartTime 1st note {first.timeAppearScaleApplied}");
        var end = last.timeAppearScaleApplied + last.durationScaleApplied;
        var length = Sound.Length;
        // A player's own file may end in minutes of silence.
        if (Level.Song.Types_S == SongTypes.AUTO_GENERATED) length = Math.Min(length, end + LongestTail);
        var holdsSongTwice = length > end + LongestTail && length / 2 >= end;
        currentAudioLength = (holdsSongTwice ? length / 2 : length) / CurrentScale;
        loopStart = elapsedTime = TimeOf(first) - LeadIn;
        syncLine.WorldPosition = perfectLine.WorldPosition;
        (NextNote, nextMood, isFirstHit, isEndLastTile) = (0, 0, true, false);
        (isPlaying, isEnded) = (true, false);
        _isLoopUnderWay = true;
        // The game may have been minimised before this loop.
        isPausedByInterupt = false;
        HideResumeNote();
        shield.IfAlive()?.DeActiveBtnExit(isInteractable: true);
        if (timeToSpawnLetter != timeToSpawnLetterCheckPoint) timeToSpawnLetter = timeToSpawn1stLetter;
        OnGameStart?.Invoke(currentLoop);
        if (!HasBegun)
        {
            HasBegun = true;
            SetLettersToCollect();
            OnGameFirstStart?.Invoke();
            GMGameplay.OnFirstStart();
        }

        if (GlobalService.Instance.CurrentSongPlay is { artistId.Length: > 0 } song
            && ABTestManager.Instance.ABTestNextEvolution.isUsingMission)
            QuestManager.CheckQuestForArtist(song.artistId);
        // Testers may let the start itself complete it.
        _isTutorialDone = PlayerDataService.Instance.isTutorialDone;
        delaySync = Headset.Delay;
        playAudioPoint = loopStart + LeadIn - BeforeFirstNote - delaySync;
        BeginTutorialLoop();
        // A last tile that is missed has to leave the screen first.
        endOfLoop = Math.Max(currentAudioLength, EndOfLastNote + Rest) + Rest;
        return true;
    }

    public override void OnFrame()
    {
        // The sound of a game that goes on by a tap is first heard in the next frame, and so the view waits for it.
        if (!isPlaying || isEnded || resumedIn == Clock.Frame) return;
        var seconds = Clock.SmoothDelta;
        // A watched game is not the player's.
        if (!isInSpectatorMode)
        {
            CountPlayedTime(seconds);
            CountHeardTime();
        }

        StartBonusIfDue();
        if (elapsedTime + seconds >= endOfLoop && !IsBonusRunning)
        {
            Stop();
            if (IsPlayingTutorialSong) SkipTutorial();
            else NextLoop();
            return;
        }

        Climb(seconds);
        if (WaitsForFirstTap()) return;
        ActivateAudioIfDue();
        var moods = Level.Chart.Moods;
        if (nextMood < moods.Count && elapsedTime * CurrentScale >= moods[nextMood].time)
            MessageBus.Annouce(new Message(MessageBusType.MoodChange, moods[nextMood++].mood));
        if (!MoveTiles()) return;
        if (abtestShield) shield.IfAlive()?.CountDownShield(seconds);
        placer.TopUp();
        if (activeTiles.Count == 0) EndLastTile();
    }

    /// <summary>
    /// How far the music had gone on, measured on the board, from the last picture to a moment; negative before that picture was seen.
    /// </summary>
    internal float ClimbedUntil(double realTime)
    {
        var picture = Clock.RealTime - Clock.RealDelta;
        return isPlaying ? currentCameraSpeed * (float)(Math.Clamp(realTime - picture, 0, Clock.RealDelta) - Clock.DisplayDelay) : 0;
    }

    /// <summary>Ends the loop and clears the board.</summary>
    public void Stop()
    {
        if (Sound.IsReady) Sound.Pause();
        isPlaying = false;
        _isLoopUnderWay = false;
        CleanUpTiles();
        EndBonus();
        OnAudioPause?.Invoke();
        OnEndGame?.Invoke();
    }

    /// <summary>What follows the end of a loop: the next one, the offer of it, or the end of the game.</summary>
    public void NextLoop()
    {
        // A battle lasts until it is lost.
        var isBattle = GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE;
        var reason = isBattle ? "" : PlaylistManager.IsPlayingPlaylistMode ? "end_autoplay"
            : !_isTutorialDone ? "end_tutorial"
            : StarCrownBar.Instance is { bDisableEndlessMode: true } ? "end_songstartunique" : "";
        if (reason.Length > 0)
        {
            EndGame(reason);
            return;
        }

        if (isBattle) Repeat(isFirst: IsFirstLoop());
        else if (currentLoop <= 0 && screen != null) screen.ShowEndlessPopup(HideResumeNote, () => Repeat(isFirst: true), DeclineEndless);
        else if (currentLoop is 0 or 2) QuitGame();
        else Repeat(isFirst: false);
        if (!isInSpectatorMode) session?.Stop("user_complete_song");
    }

    public void QuitGame() => EndGame("user_quit");

    public bool IsFirstLoop() => currentLoop < 1;

    /// <summary>When a note sounds, on the clock of <see cref="elapsedTime"/>.</summary>
    internal double TimeOf(NoteData note) => note.timeAppearScaleApplied / CurrentScale;

    /// <summary>How much of the board passes the line in the first seconds of a note.</summary>
    internal float DistanceInto(NoteData note, float seconds)
    {
        var time = TimeOf(note);
        return (float)Speeds.Distance(time, time + seconds / CurrentScale);
    }

    /// <summary>How long a note's tile is. A chart that was spread has shorter ones, except for its pairs.</summary>
    internal float LengthOf(NoteData note) =>
        DistanceInto(note, note.durationScaleApplied) - (TilePlacer.IsDual(note) ? 0 : tileSizeY * (Speeds.ContentSpeed - 1));

    internal int NextTileIndex() => ++indexTile + 1;

    /// <summary>
    /// Moves the view while the game stands still. The game's clock goes to the note of the tile that will be at the line.
    /// </summary>
    internal void GoTo(float height, TileBase tile)
    {
        cam.Node.Y = height;
        viewHeight = height;
        elapsedTime = TimeOf(tile.noteData);
    }

    private static void EndGame(string reason) => MessageBus.Annouce(new Message(MessageBusType.EndGame, reason));

    private void DeclineEndless()
    {
        Counter.user_not_play_endless = true;
        QuitGame();
    }

    private void Repeat(bool isFirst)
    {
        CurrentScale += Level.Song.GetGameSpeedIncrease(isFirst);
        currentLoop++;
        StartGame();
        if (session != null && !isInSpectatorMode)
            AnalyticsTrackingPlayback.Log_Session_Start(session, AnalyticsTrackingPlayback.VALUE_SONG_START_ENDLESS_LOOP);
    }

    private void Climb(double seconds)
    {
        var before = elapsedTime;
        elapsedTime += seconds;
        viewHeight += Speeds.Distance(before, elapsedTime);
        cam.Node.Y = (float)viewHeight;
    }

    /// <summary>Lets the tiles see the view's new place; false when the game was lost over it.</summary>
    private bool MoveTiles()
    {
        var (line, below) = (syncLine.WorldPosition.Y, bottom.WorldPosition.Y);
        for (var i = 0; i < activeTiles.Count; i++)
        {
            var tile = activeTiles[i];
            tile.UpdatePosition(line);
            if (isAutoplay && tile.reachedSyncThisFrame) tile.Hit(syncLine.WorldPosition);
            if (!tile.isHit && !tile.isShieldHit && tile.IsTouchableAreaOutOfScreen(below) && !Miss(tile))
            {
                // The view goes back, and what had just gone by is in it again.
                gone.Clear();
                return false;
            }

            if (tile.IsTotallyOutOfScreen(below)) gone.Add(tile);
        }

        foreach (var tile in gone) ReuseTile(tile);
        gone.Clear();
        return true;
    }

    private void EndLastTile()
    {
        if (isEndLastTile) return;
        isEndLastTile = true;
        OnGameEndRound?.Invoke(currentLoop);
        if (currentLoop == 0) AudioEffectManager.Instance.PlayEndLess();
    }

    private void CountPlayedTime(float seconds)
    {
        const float meaningful = 15;
        var before = Counter.time_played;
        Counter.time_played += seconds;
        if (before < meaningful && Counter.time_played >= meaningful && GlobalService.Instance.CurrentSongPlay is { } song)
            AnalyticsHelper.Log_Me_Start(song, GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE ? "battle_mode" : "normal");
    }
}
